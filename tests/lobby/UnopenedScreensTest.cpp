// Screens and helpers that no part of the lobby opens yet: each is put into the scene, shown and closed.
#include "core/ui/InfiniteScroll.h"
#include "lobby/LobbyTest.h"
#include "lobby/framework/DumpChange.h"
#include "lobby/framework/NamedIntArrayAttribute.h"
#include "lobby/framework/QuitHelper.h"
#include "lobby/framework/SlideUI.h"
#include "lobby/league/RankItemControllerLimited.h"
#include "lobby/rooms/ArchieveRoomUI.h"
#include "lobby/rooms/LobbyHeroUI.h"
#include "lobby/shop/HeroGambleResultItemUI.h"

namespace Veltharn {
namespace {

using engine::Node;
using namespace Outgame;

class UnopenedScreensTest : public LobbyTest {
 protected:
  UnopenedScreensTest() { SignIn(); }
  static Node& Make(Node* parent = nullptr, engine::Vec2 size = {100, 100}) {
    Node& node = Node::Make("", parent);
    node.SetRect({.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .pivot = {0.5f, 1}, .size = size});
    return node;
  }
  // On an inactive node, as scenes have them.
  template <class Screen, class View>
  static std::pair<Screen&, View&> Put() {
    Node& node = Make();
    node.SetActive(false);
    return {node.Add<Screen>(), node.Add<View>()};
  }
  // The same for a class that only its file knows.
  static Presenter& Put(const std::string& screen, const std::string& view) {
    Node& node = Make();
    node.SetActive(false);
    for (const std::string& name : {screen, view}) node.Add(*engine::ClassInfo::Find(name));
    return *node.Get<Presenter>();
  }
};

TEST_F(UnopenedScreensTest, PartsSlideInAndOut) {
  const auto [screen, view] = Put<SlideUI, SlideView>();
  Node &part = Make(&screen.node()), &from = Make(), &to = Make();
  from.SetAnchored({-300, 50});
  to.SetAnchored({20, 70});
  part.SetAnchored({-300, 10});
  part.Add<UiTweenPosition>();
  view.closeButton = Make(&screen.node()).Add<ClickButton>();
  view.slideObjects.resize(1);
  view.slideObjects[0].targetObject = part;
  view.slideObjects[0].from = from;
  view.slideObjects[0].to = to;
  view.slideObjects[0].isFixPositionY = true;
  int exits = 0;
  screen.onExit.Add(&screen, [&] { ++exits; });

  EXPECT_TRUE(screen.Enter(false));
  EXPECT_TRUE(Until([&] { return part.anchored() == engine::Vec2(20, 10); }));
  view.closeButton->onClicked();
  EXPECT_TRUE(!screen.IsOn() && exits == 1 && !view.closeButton->node().activeSelf());
  EXPECT_TRUE(Until([&] { return part.anchored() == engine::Vec2(-300, 10); }));  // still seen
}

TEST_F(UnopenedScreensTest, ARankingEndsAfterItsBest) {
  auto& rankers = DataMngr::instance()->user()->rizude.rankers;
  rankers.assign(12, std::make_shared<RizUde_League_Player>());
  Node& window = Make(nullptr, {300, 400});
  auto& scroll = window.Add<engine::ScrollView>();
  Node &content = Make(&window, {300, 0}), &row = Make(&content, {300, 100});
  content.Add<InfiniteScroll>().itemPrototype = row;
  auto& controller = content.Add<RankItemControllerLimited>();
  row.Add(*engine::ClassInfo::Find("RizUdeLeagueRankItemUI"));
  row.Add<Outgame::View>();
  controller.OnPostSetupItems();
  EXPECT_EQ(content.size(), engine::Vec2(300, 1210));
  EXPECT_EQ(scroll.movement, engine::ScrollMovement::Clamped);
  for (const auto& [entry, shown] : {std::pair(12, false), {11, true}, {30, false}, {0, true}, {-1, false}}) {
    controller.OnUpdateItem(entry, row);
    EXPECT_EQ(row.activeSelf(), shown) << entry;
  }
}

TEST_F(UnopenedScreensTest, HeroesStandInTheRoomThatIsShown) {
  const auto [screen, view] = Put<LobbyHeroUI, LobbyHeroView>();
  view.rooms.resize(2);
  for (auto& room : view.rooms) {
    room.heroGroup = Make(&screen.node());
    for (int i = 0; i < 4; ++i) room.heroAnimators.push_back(Make(room.heroGroup.get()).Add<Animator>());
  }
  ASSERT_EQ(DataMngr::instance()->CurrentRoomId(), 1);
  EXPECT_TRUE(screen.Enter(false));
  EXPECT_TRUE(view.rooms[0].heroGroup->active());
  EXPECT_FALSE(view.rooms[1].heroGroup->active());
  EXPECT_EQ(LobbyHeroUI::SlotHeroID(0), DataMngr::instance()->GetUserDeckHeroId(0));
  EXPECT_EQ(LobbyHeroUI::SlotHeroID(3), 0);
  Until([] { return true; });
  screen.Exit(false);
  EXPECT_FALSE(screen.IsOn());
}

TEST_F(UnopenedScreensTest, ARoomListsItsFurniture) {
  const auto [screen, view] = Put<Archieve::RoomUI, Archieve::RoomView>();
  screen.background = Make();
  view.tabs = Make(&screen.node()).Add<TabHandler>();
  for (int i = 0; i < 2; ++i) view.labels.push_back(Make(&screen.node()).Add<UiLabel>());
  EXPECT_TRUE(screen.Enter(1, false));
  ASSERT_GT(screen.Pieces().size(), 2u);
  EXPECT_GT(screen.Pieces()[0].item_id, screen.Pieces()[1].item_id);
  EXPECT_EQ(view.labels[0]->text, screen.HasItem(0) ? "업그레이드" : "정보");
  view.tabs->onNotify(1);
  EXPECT_TRUE(Lobby().Top());  // the piece's own screen
  screen.OnPressBackButton();
  EXPECT_TRUE(!screen.IsOn() && !screen.background->activeSelf());
}

TEST_F(UnopenedScreensTest, AHeroShowsWhatHeGained) {
  const auto [card, view] = Put<HeroGambleResultItemUI, HeroGambleResultItemView>();
  for (auto* label : {&view.heroNameLabel, &view.heroLevelLabel, &view.countLabel})
    *label = Make(&card.node()).Add<UiLabel>();
  view.arrowObject = Make(&card.node());
  EXPECT_TRUE(card.Enter(3, 1200, false));
  EXPECT_EQ(view.heroNameLabel->text, UIHelper::GetHeroName(3));
  EXPECT_EQ(view.heroLevelLabel->text, "Lv 1");
  EXPECT_EQ(view.countLabel->text, "x 1,200");
  EXPECT_FALSE(view.arrowObject->activeSelf());
  card.OnPressBackButton();
  EXPECT_FALSE(card.IsOn());
}

TEST_F(UnopenedScreensTest, TheRestOpensAndCloses) {
  Presenter& cover = Put("HeroGambleProductionUI", "HeroGambleProductionView");
  EXPECT_TRUE(cover.Enter(false));
  EXPECT_FALSE(cover.Enter(false));
  EXPECT_FALSE(Until([&] { return !cover.IsOn(); }, 0.8f));
  EXPECT_TRUE(Until([&] { return !cover.IsOn(); }, 0.4f));

  Presenter& crush = Put("BatchExtractionUI", "BatchExtractionView");
  Lobby().ShowBatchExtraction();
  EXPECT_EQ(Lobby().Top(), &crush);
  Lobby().UpdateBatchExtraction();
  Lobby().HideBatchExtraction();
  Presenter& box = Put("RewardBoxDetailUI", "RewardBoxDetailView");
  Lobby().ShowRewardBoxDetail(1);
  EXPECT_EQ(Lobby().Top(), &box);
  Press(engine::Key::Escape);
  EXPECT_FALSE(Lobby().Top());

  EXPECT_TRUE(Make().Add(*engine::ClassInfo::Find("RizUdeLeagueRuleItemUI")).active());
  EXPECT_EQ(NamedIntArrayAttribute{{"Gold"}}.names.size(), 1u);
  DumpChange speed("speed");
  std::string text;
  speed.Set(5, nullptr);
  speed.Set(5.5f, &text);
  EXPECT_EQ(text, "speed 5.50 [0.50]    ");
  QuitHelper::Quit();
  EXPECT_TRUE(app.quitting());
}

}  // namespace
}  // namespace Veltharn
