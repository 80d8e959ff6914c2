#include "core/LocalMngr.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {

using Outgame::Lobby;

class QuestsTest : public LobbyTest {
 protected:
  static User& user() { return *DataMngr::instance()->user(); }
};

TEST_F(QuestsTest, AClaimedStepPaysAndMakesRoomForTheNext) {
  SignIn();
  Lobby().ShowQuest();
  Tap("mainRedDotObj");  // on its tab
  EXPECT_EQ(Text("questNameLabel"), "Jump 50 times");
  const int gem = user().gem;
  Tap("confirmedButton", 0);  // not yet
  Tap("confirmedButton", 2);  // owns 3 heroes
  EXPECT_TRUE(Until([&] { return user().gem == gem + 10; }));
  EXPECT_GT(DataMngr::instance()->GetUserQuest(24)->current_step(), 1);
}

TEST_F(QuestsTest, TheBestRunnerComesFirst) {
  SignIn();
  for (const auto& [hero, point] : {std::pair(2, 900), std::pair(5, 700)}) {
    auto record = std::make_shared<StageBestRecord>();
    *record = {.tier = 1, .stage_type = 3, .map_type = 1, .hero_id = hero, .play_point = point, .step = 1};
    user().best_records.push_back(record);
  }
  Lobby().ShowChallenge();
  EXPECT_EQ(Text("heroNameLabel"), "Sena");
  EXPECT_EQ(Text("scoreLabel"), "900");
}

TEST_F(QuestsTest, AnotherLanguageShowsAtOnce) {
  SignIn();
  Lobby().ShowSettingDetail();
  EXPECT_EQ(Text("title"), "Settings");
  LocalMngr::instance()->ChangeLocal(Localization::korean);
  EXPECT_TRUE(Until([&] { return Text("title") == "설정"; }));
}

}  // namespace Veltharn
