#include "core/LocalPrefsKey.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {

using engine::Key;
using Outgame::Lobby;

class NavigatorTest : public LobbyTest {
 protected:
  std::string Top() { return Lobby().Top() ? Lobby().Top()->info().name : ""; }
};

TEST_F(NavigatorTest, EnterPressesTheGreenButtonOnTop) {
  SignIn();
  Lobby().ShowLobby();
  int confirmed = 0;
  Lobby().ShowMsgDialog(
      "Sure?", "", [&] { ++confirmed; }, {}, true);
  Press(Key::Enter);
  EXPECT_EQ(confirmed, 1);
  EXPECT_EQ(Top(), "MainLobbyUI");

  Lobby().ShowRankDetail();  // has none, and covers that of the hub
  Press(Key::Enter);
  EXPECT_EQ(Top(), "RankInfoUI");
}

TEST_F(NavigatorTest, ADialogMayAskTheNextQuestion) {
  SignIn();
  std::string said;
  Lobby().ShowMsgDialog(
      "1", "",
      [&] {
        Lobby().ShowMsgDialog(
            "2", "", [&] { said += "2"; }, true);
      },
      true);
  EXPECT_FALSE(Shown("closeButton"));
  Press(Key::Escape);
  Tap("confirmButton");
  EXPECT_EQ(Text("title"), "2");
  Tap("confirmButton");
  EXPECT_EQ(said, "2");
  EXPECT_EQ(Top(), "");

  Lobby().ShowMsgDialog(
      "3", "", [&] { said += "3"; }, [&] { said += "no"; }, false);
  Tap("confirmButton");
  Tap("confirmButton");
  Tap("closeButton");
  EXPECT_EQ(said, "233no");
  EXPECT_EQ(Top(), "");
}

TEST_F(NavigatorTest, AToastGoesByItselfAndLeavesTheBackKeyToOthers) {
  SignIn();
  Lobby().ShowRankDetail();
  int gone = 0;
  const auto count = [&] { ++gone; };
  Lobby().ShowMsg("one", 2, count);
  EXPECT_FALSE(Until([&] { return gone > 0; }, 1));
  Lobby().ShowMsg("two", 2, count);
  Press(Key::Escape);
  EXPECT_EQ(Top(), "");
  EXPECT_FALSE(Until([&] { return gone > 0; }, 1.5f));
  EXPECT_TRUE(Until([&] { return gone == 2; }, 1));
}

TEST_F(NavigatorTest, AnErrorClosesEverythingAndStartsAnew) {
  SignIn();
  Lobby().ShowLobby();
  Lobby().ShowRankDetail();
  DataMngr::instance()->ui()->ShowNetworkError();
  Press(Key::Enter);
  EXPECT_EQ(Top(), "");  // the intro movie
  EXPECT_TRUE(Until([&] { return Top() == "TitleUI"; }, 30));
  EXPECT_TRUE(Until([&] { return Press(Key::Enter), Top() == "MainLobbyUI"; }));
}

TEST_F(NavigatorTest, ARaceThatWasLeftIsToldOnce) {
  SignIn();
  services.preferences.SetInt(LocalPrefsKey::isUserForceQuitKey, 1);
  Lobby().ShowLobby();
  EXPECT_EQ(Top(), "SystemDialogUI");
  Press(Key::Enter);
  Lobby().ShowLobby();
  EXPECT_EQ(Top(), "MainLobbyUI");
}

TEST_F(NavigatorTest, RewardsFlyAndTheFirstToArriveTellsTheCounters) {
  SignIn();
  int started = 0, finished = 0, particles = 0;
  const auto flying = [&] {
    particles = 0;
    for (const auto* particle : app.scenes()[0]->root().Collect<Outgame::SpriteParticle>())
      particles += particle->active();
    return particles;
  };
  for (const auto& [type, amount, count] : {std::tuple{RewardType::Gold, 5, 1},
                                            {RewardType::Gold, 25, 2},
                                            {RewardType::Gold, 1000, 50},
                                            {RewardType::Exp, 250, 2},
                                            {RewardType::Mileage, 10, 0},
                                            {RewardType::Gem, 0, 0}}) {
    started = finished = 0;
    Lobby().SpreadParticles(
        type, nullptr, amount, [&] { ++started; }, [&] { ++finished; });
    EXPECT_EQ(flying(), count) << amount;
    Until([&] { return !flying(); }, 2);
    EXPECT_EQ(started, count > 0);
    EXPECT_EQ(finished, count > 0);
  }
}

}  // namespace Veltharn
