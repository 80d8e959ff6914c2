// The way from the deck through a race to its reward, as the player taps it.
#include <thread>

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/LobbyTest.h"
#include "lobby/SlowHttp.h"
#include "race/hud/IngameResult.h"
#include "race/model/IngameMaker.h"

namespace Veltharn {
namespace {

using Outgame::Lobby;

class MatchingTest : public LobbyTest {
 protected:
  MatchingTest() {
    auto slow = std::make_unique<SlowHttp>(std::move(services.http));
    http = slow.get();
    services.http = std::move(slow);
  }
  bool Racing() {
    const auto* maker = app.Find<Run::Control::IngameMaker>();
    return maker && maker->GetIngameMngr() && maker->GetIngameMngr()->IsMoveStarted();
  }
  bool InLobby() const { return app.scenes().size() == 1; }
  void Choose(int stageType, int mapTier) {
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::stageTypeKeyName, stageType);
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::mapTierKeyName, mapTier);
  }
  void Race() {
    Tap("gameStartButton");
    ASSERT_TRUE(Until([&] { return Racing(); }, 30));
    EXPECT_FALSE(Lobby().Top());
    ASSERT_TRUE(Until([&] { return app.Find<Run::UI::IngameResult>() != nullptr; }, 200));
    app.Find<Run::UI::IngameResult>()->OnOkClicked();
    ASSERT_TRUE(Until([&] { return InLobby(); }, 10));
  }
  // Results come out after some seconds of the server's clock.
  bool UntilLater(const std::function<bool()>& condition) {
    for (int i = 0; i < 300; ++i) {
      if (Until(condition, 1)) return true;
      std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    return false;
  }
  // A card by the name on it.
  const engine::Node* Card(const std::string& name) {
    const engine::Node* card = nullptr;
    Lobby().Top()->node().Walk(false, [&](const engine::Node& node) {
      if (node.name == "nameLabel" && node.Get<engine::Label>()->text == name) card = node.parent();
    });
    return card;
  }
  std::vector<std::string> Rivals() {
    std::vector<std::string> names;
    for (const auto& player : DataMngr::instance()->user()->record.players) names.push_back(player->tag);
    return names;
  }

  SlowHttp* http;
};

TEST_F(MatchingTest, HeroesAndItemsTakeTheirPlacesInTheDeck) {
  SignIn();
  const auto data = DataMngr::instance();
  Lobby().ShowHeroDeckConfig(0);
  Tap(Card(UIHelper::GetHeroName(24)));
  Tap("equipButton");
  EXPECT_TRUE(Until([&] { return data->GetUserDeckHeroId(0) == 24; }));

  // An item moves to the slot that is tapped, and leaves its old one empty.
  const int item = data->GetUserDeckItemId(1);
  Lobby().ShowHeroDeckConfig(1);
  Tap("slot1");  // nothing is chosen yet
  Tap(Card(UIHelper::GetItemName(item)));
  Tap("slot1");
  EXPECT_TRUE(Until([&] { return data->GetUserDeckItemId(0) == item; }));
  EXPECT_EQ(data->GetUserDeckItemId(1), 0);
}

TEST_F(MatchingTest, FromTheDeckToTheReward) {
  SignIn();
  const auto data = DataMngr::instance();
  for (const int stageType : {1, 2}) {
    Choose(stageType, data->user()->tier);
    Lobby().ShowMainLobby();
    Tap("playButton");
    Race();
    ASSERT_EQ(data->user()->records.back()->stage_type, stageType);
    Lobby().ShowRecordManage();
    EXPECT_TRUE(Shown("gameRunningObject"));
    ASSERT_TRUE(UntilLater([&] { return Shown("rewardButton") != nullptr; }));
    Tap("rewardButton");
    const bool doubled = stageType == 2;
    const engine::Node* claim = nullptr;
    app.scenes()[0]->root().Walk(false, [&](engine::Node& node) {
      if (node.name == (doubled ? "adButton" : "confirmedButton")) claim = &node;
    });
    ASSERT_TRUE(claim);
    for (int i = 0; i < 3; ++i) Tap(claim);
    EXPECT_TRUE(Until([&] { return data->user()->records.back()->rewarded; }));
    EXPECT_TRUE(Until([&] { return !claim->active(); }));
    EXPECT_TRUE(Lobby().IsActiveRecordManage());  // no tap went through to it
    Press(engine::Key::Escape);
    EXPECT_TRUE(Shown("playButton"));
  }
}

TEST_F(MatchingTest, LeagueRacesLeadBackToTheLeague) {
  SignIn();
  const auto data = DataMngr::instance();
  bool known = false;
  data->GetRizUdeInfo(false, [&](bool) { known = true; });
  ASSERT_TRUE(Until([&] { return known; }));
  Lobby().ShowRizUdeLeague();
  Lobby().ShowRizUdeDeckConfig();
  EXPECT_FALSE(Shown("hero"));  // none for this season yet
  Tap("card");
  Tap("equipButton");
  ASSERT_TRUE(Until([&] { return data->GetUserRizUdeHeroId() > 0; }));
  EXPECT_TRUE(Shown("hero"));
  Race();
  EXPECT_TRUE(Until([&] { return Shown("rankers") != nullptr; }));
  EXPECT_FALSE(data->user()->rizude.records.empty());
}

TEST_F(MatchingTest, PracticeNeedsNoMatching) {
  SignIn();
  Lobby().ShowHeroDeckConfig(0);
  DataMngr::instance()->user()->tier = 2;
  Choose(2, 1);
  Race();
  ASSERT_FALSE(DataMngr::instance()->user()->records.empty());
  EXPECT_TRUE(DataMngr::instance()->user()->records.back()->IsPractice());
}

TEST_F(MatchingTest, DevelopersChooseTheTrack) {
  SignIn();
  Lobby().ShowModeSelect();
  EXPECT_FALSE(Shown("type"));
  Lobby().isSelectStageActivate = true;
  for (const auto& [show, track] : {std::pair(&Outgame::OutgameController::ShowSoloMatching, 2),
                                    {&Outgame::OutgameController::ShowTeamMatching, 3},
                                    {&Outgame::OutgameController::ShowPracticeMatching, 1}}) {
    SCOPED_TRACE(track);
    Lobby().ExitAllOutgameUI();
    Lobby().ShowModeSelect();
    Tap("type", track - 1);
    (Lobby().*show)();
    ASSERT_TRUE(Until([&] { return Racing(); }, 30));
    EXPECT_EQ(app.Find<Run::Control::IngameMaker>()->GetIngameSetting()->GetMapType(), track);
    Lobby().UnloadStage({});
    ASSERT_TRUE(Until([&] { return InLobby() && Lobby().Top(); }));
  }
}

TEST_F(MatchingTest, StartingOverClosesTheResultToo) {
  SignIn();
  Lobby().ShowSoloMatchingResult(std::make_shared<IngamePlayData>());
  const auto results = [&] {
    return std::ranges::count_if(
        app.scenes()[0]->root().Collect<Outgame::Presenter>(),
        [](const auto* screen) { return screen->info().name == "SoloMatchingResultUI"; });
  };
  EXPECT_EQ(results(), 1);
  Lobby().Restart();
  EXPECT_EQ(results(), 0);
}

TEST_F(MatchingTest, CancellingLeavesNothingBehind) {
  SignIn();
  const auto count = [&] {
    int nodes = 0;
    for (const auto& scene : app.scenes()) scene->root().Walk(true, [&](engine::Node&) { ++nodes; });
    return nodes;
  };
  DataMngr::instance()->user()->heros.resize(1);  // fewer walk about in the lobby
  int before = 0;
  for (int i = 0; i < 50; ++i) {
    Lobby().ShowSoloMatching();
    Until([] { return false; }, static_cast<float>(i % 8) / 2);
    i % 2 ? Tap("cancelButton") : Press(engine::Key::Escape);
    ASSERT_TRUE(Until([&] { return InLobby() && Shown("playButton"); }));
    EXPECT_TRUE(SoundMngr::instance()->bgm->isPlaying());
    if (i == 10) before = count();
  }
  EXPECT_EQ(count(), before);
  EXPECT_EQ(app.time.scale, 1);

  // In the very moment in which the race is released.
  Lobby().ShowSoloMatching();
  ASSERT_TRUE(Until([&] { return !InLobby(); }));
  Lobby().SetMatchingFinished(true);
  Press(engine::Key::Escape);
  EXPECT_TRUE(Until([&] { return InLobby() && Shown("playButton"); }));
}

TEST_F(MatchingTest, ARaceHearsNothingOfWhatWasAskedBefore) {
  SignIn();
  const auto data = DataMngr::instance();
  for (const bool answered : {true, false}) {
    SCOPED_TRACE(answered);
    Lobby().ShowMainLobby();
    http->slow = "/stage/get/";
    Lobby().ShowSoloMatching();
    Until([] { return false; }, 1);
    Press(engine::Key::Escape);
    http->slow = "/shop/buy/";
    int told = 0;
    data->Buy(21, [&](bool) {  // the answer is the whole player
      ++told;
      Lobby().ShowHeroGambleBoxOpen(21, false, false);
    });
    Lobby().ShowSoloMatching();
    ASSERT_TRUE(Until([&] { return Racing(); }, 30));
    const std::vector<std::string> rivals = Rivals();
    EXPECT_EQ(rivals.size(), 5u);
    EXPECT_EQ(told, 0);
    http->Let(answered);
    Until([] { return false; }, 1);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(Lobby().Top());
    EXPECT_EQ(Rivals(), rivals);
    http->slow = "/stage/result/";
    ASSERT_TRUE(Until([&] { return app.Find<Run::UI::IngameResult>() != nullptr; }, 200));
    for (int tries = 0; tries < 3; ++tries) {
      EXPECT_FALSE(Lobby().Top());
      http->Let(answered);
      Until([] { return false; }, 1.1f);
    }
    EXPECT_EQ(Lobby().Top() == nullptr, answered);  // what the race itself lost is told
    app.Find<Run::UI::IngameResult>()->OnOkClicked();
    ASSERT_TRUE(Until([&] { return InLobby(); }, 10));
  }
}

TEST_F(MatchingTest, StartingOverAlsoEndsWhatWasToCome) {
  SignIn();
  http->slow = "/stage/get/";
  Lobby().ShowPracticeMatching();
  Lobby().Restart();
  http->Let(true);
  EXPECT_FALSE(Until([&] { return !InLobby(); }, 3));
  EXPECT_FALSE(Lobby().Find(*engine::ClassInfo::Find("PracticeMatchingUI"))->IsOn());
  http->slow.clear();
  for (int frames = 0; frames < 4; ++frames) {
    SCOPED_TRACE(frames);
    Lobby().SetMatchingFinished(true);
    ASSERT_TRUE(Lobby().LoadStage(true, false, 1, 1, 1, {}));
    for (int i = 0; i < frames; ++i) Until([] { return true; });
    Lobby().Restart();
    EXPECT_TRUE(Until([&] { return InLobby(); }, 1));
    EXPECT_FALSE(Until([&] { return !InLobby(); }, 1));
  }
}

}  // namespace
}  // namespace Veltharn
