#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/ui/UIHelper.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {

using Outgame::Lobby;

class LeagueTest : public LobbyTest {
 protected:
  void OpenLeague() {
    SignIn();
    bool answered = false;
    DataMngr::instance()->GetRizUdeInfo(false, [&](bool) { answered = true; });
    ASSERT_TRUE(Until([&] { return answered; }));
    Lobby().ShowRizUdeLeague();
    ASSERT_TRUE(Until([&] { return !Me().rizude.rankers.empty(); }));
  }
  static User& Me() { return *DataMngr::instance()->user(); }
};

TEST_F(LeagueTest, ManyRankersShareAFewRows) {
  OpenLeague();
  Until([] { return false; }, 0.2f);
  int rows = 0;
  Shown("rankers")->Walk(true, [&](const engine::Node& node) { rows += node.name == "row"; });
  EXPECT_GT(Me().rizude.rankers.size(), 20u);
  EXPECT_LT(rows, 15);
  EXPECT_EQ(Text("nameLabel"), Me().rizude.rankers[0]->name);
}

TEST_F(LeagueTest, TheRulesCloseBeforeThePage) {
  OpenLeague();
  Tap("modeButton");
  Press(engine::Key::Escape);
  EXPECT_TRUE(Shown("rankers"));
}

TEST_F(LeagueTest, ADeckThatStaysOpenIntoTheSeasonsLastMinutesSaysSo) {
  OpenLeague();
  DataMngr::instance()->RizUdeHeroDraft(Me().rizude.heros()[0], 0, {});
  ASSERT_TRUE(Until([] { return DataMngr::instance()->GetUserRizUdeHeroId() > 0; }));
  Lobby().ShowRizUdeDeckConfig();
  ServerTimeUtil::instance().SetServerTime(Me().rizude.end_time - 300);
  Tap("gameStartButton");
  EXPECT_EQ(Text("scrollDescLabel"), UIHelper::GetLocalText(5019));
  Press(engine::Key::Enter);
  EXPECT_FALSE(Shown("rankers"));
}

TEST_F(LeagueTest, TheLastRaceTellsHowFarItIs) {
  OpenLeague();
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  const auto race = std::make_shared<RizUde_League_Record>();
  race->record_tag = "Race";
  race->stage_type = 3;
  race->hero_id = race->map_type = race->result = 1;
  race->start_point = 1480;
  race->result_point = 1500;
  Me().rizude.records = {std::make_shared<RizUde_League_Record>(), race};

  const struct {
    int end;
    bool rewardable;
    const char *read, *shown;
  } cases[] = {{now - 60, false, "", "escapeObject"},
               {now + 600, true, "", "gameRunningObject"},
               {now - 60, true, "other", "rewardButton"},
               {now - 60, true, "RACE", "resultObject"}};
  for (const auto& c : cases) {
    race->apply_time = c.end;
    race->rewardable = c.rewardable;
    LocalPrefsHelper::instance().SetString(LocalPrefsKey::userLastReadRizUdeKey, c.read);
    Lobby().UpdateRizUdeLeague();
    for (const char* object :
         {"emptyObject", "escapeObject", "gameRunningObject", "rewardButton", "resultObject"})
      EXPECT_EQ(Shown(object) != nullptr, std::string_view(object) == c.shown) << object;
  }
}

}  // namespace Veltharn
