#include "core/LocalPrefsKey.h"
#include "engine/ui/Slider.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {

using engine::Key;
using Outgame::Lobby;

class NavigatorTest : public LobbyTest {
 protected:
  std::string Top() { return Lobby().Top() ? Lobby().Top()->info().name : ""; }
};

TEST_F(NavigatorTest, EnterConfirmsWhatIsOnTopAndNothingBeneath) {
  SignIn();
  Lobby().ShowLobby();
  int confirmed = 0;
  Lobby().ShowMsgDialog(
      "Sure?", "", [&] { ++confirmed; }, {}, true);
  Lobby().ShowMsg("Wait", true);  // takes all input
  Press(Key::Enter);
  EXPECT_EQ(confirmed, 0);
  Lobby().ShowMsg("Go on", false);
  Press(Key::Enter);
  EXPECT_EQ(confirmed, 1);
  Press(Key::Enter);
  EXPECT_EQ(Top(), "MainLobbyUI");

  Lobby().ShowHeroLevelUp(1, 0, 10);
  Lobby().ShowGoodsDetail(1);  // has a price, and lies above
  Press(Key::Enter);
  EXPECT_EQ(Top(), "GoodsDetailUI");
  Lobby().Top()->Exit(false);
  Press(Key::Enter);
  EXPECT_EQ(Top(), "MainLobbyUI");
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

// Escape from a certain frame on, again and again, until the hub is back.
TEST_F(NavigatorTest, TheBackKeyGoesNoFurtherThanTheShowOnTop) {
  SignIn();
  auto& lobby = Lobby();
  const auto race = std::make_shared<IngamePlayData>();
  const auto enter = [&](const char* name) { lobby.Find(*engine::ClassInfo::Find(name))->Enter(false); };
  constexpr bool Leaves = true, Stays = false;
  const std::tuple<const char*, bool, std::function<void()>> shows[]{
      {"hero box", Leaves, [&] { lobby.ShowHeroGambleBoxOpen(21, true, false); }},
      {"item box", Leaves, [&] { lobby.ShowItemGambleBoxOpen(24, true, false); }},
      {"item boxes", Leaves, [&] { lobby.ShowItemGambleBoxOpen(24, true, true); }},
      {"reward box", Leaves, [&] { lobby.ShowRewardBoxOpen(); }},
      {"season", Leaves, [&] { enter("SeasonRewardUI"); }},
      {"league", Leaves, [&] { lobby.ShowRizUdeLeagueReward(); }},
      {"room completed", Leaves, [&] { lobby.ShowRoomCompletion(1); }},
      {"room opened", Leaves, [&] { lobby.ShowRoomOpenUI(1); }},
      {"hero level", Leaves, [&] { lobby.ShowHeroLevelUp(1, 0, 10); }},
      {"item level", Leaves, [&] { lobby.ShowItemLevelUp(1, 0, 10); }},
      {"skill", Leaves, [&] { lobby.ShowHeroSkillLevelUpResult(1, true, false); }},
      {"consent", Leaves, [&] { lobby.ShowGdprDetailUI(); }},
      {"loading", Stays, [&] { lobby.ShowLoading(); }},
      {"solo result", Stays, [&] { lobby.ShowSoloMatchingResult(race); }},
      {"team result", Stays, [&] { lobby.ShowTeamMatchingResult(race); }},
      {"league solo result", Stays, [&] { lobby.ShowRizUdeSoloMatchingResult(race); }},
      {"league team result", Stays, [&] { lobby.ShowRizUdeTeamMatchingResult(race); }}};
  for (const auto& [name, leaves, show] : shows)
    for (const int wait : {0, 1, 2, 10, 40, 58, 61, 90}) {
      SCOPED_TRACE(name + (" after frames: " + std::to_string(wait)));
      lobby.ShowLobby();
      ASSERT_EQ(Top(), "MainLobbyUI");
      show();
      for (int i = 0; i < wait; ++i) Until([] { return true; });
      int presses = 0;
      do {
        Press(Key::Escape);
        ASSERT_NE(Top(), "SystemDialogUI");  // the hub asks whether to quit
      } while (Top() != "MainLobbyUI" && ++presses < 5);
      EXPECT_EQ(Top() == "MainLobbyUI", leaves);
      lobby.ExitAllOutgameUI();
      for (auto* screen : app.scenes()[0]->root().Collect<Outgame::Presenter>())
        if (screen->Get<engine::Canvas>()) screen->Close();
    }
  EXPECT_FALSE(app.quitting());
}

// An answer may come at any time.
TEST_F(NavigatorTest, RedrawingDisturbsNoScreen) {
  SignIn();
  engine::Node& scene = app.scenes()[0]->root();
  const auto look = [&] {
    std::string seen;
    scene.Walk(false, [&](const engine::Node& node) {
      const engine::Vec3 at = node.localPosition();
      const auto* label = node.Get<engine::Label>();
      const auto* slider = node.Get<engine::Slider>();
      seen += node.name + " " + std::to_string(at.x) + " " + std::to_string(at.y) + " " +
              (label ? label->text : "") + (slider ? std::to_string(slider->Value()) : "") + "\n";
    });
    return seen;
  };
  for (auto* screen : scene.Collect<Outgame::Presenter>(true)) {
    if (!screen->Get<engine::Canvas>()) continue;
    SCOPED_TRACE(screen->info().name);
    screen->Enter(1, false);
    for (int i = 0; i < 12; ++i) Until([] { return true; });
    const std::string before = look();
    Lobby().Redraw();
    EXPECT_EQ(look(), before);
    Lobby().ExitAllOutgameUI();
    screen->Close();
  }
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
