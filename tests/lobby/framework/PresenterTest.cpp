#include "engine/ui/Canvas.h"
#include "lobby/framework/OutgameController.h"
#include "lobby/framework/RowSet.h"

namespace Veltharn::Outgame {
namespace {

std::string events;

class Popup : public ListedPresenter {
 public:
  std::function<void(bool)> answer;
  void Buy() {
    Request([this](auto done) { answer = done; }, [this] { Log("bought"), Exit(false); },
            [this] { Log("refused"); });
  }
  void Log(const std::string& what) { events += node().name + " " + what + "; "; }

 protected:
  void Activated() override { Log("on"); }
  void Deactivated() override { Log("off"); }
};

class PresenterTest : public testing::Test {
 protected:
  PresenterTest() {
    events.clear();
    Node::Make("Lobby").Add<OutgameController>();
  }
  Popup& Make(const std::string& name, int layer) {
    Node& node = Node::Make(name);
    node.SetActive(false);
    node.Add<engine::Canvas>().layer = layer;
    node.Add<View>();
    return node.Add<Popup>();
  }
  std::string Events() { return std::exchange(events, {}); }
  engine::App app;
};

TEST_F(PresenterTest, TheBackKeyClosesTheHighestScreenAndThenTheFirstOfItsLayer) {
  Popup &a = Make("a", 1), &b = Make("b", 1), &top = Make("top", 2);
  for (Popup* screen : {&a, &top, &b}) EXPECT_TRUE(screen->Enter(false));
  EXPECT_FALSE(a.Enter(false));
  a.onExit.Add(&a, [&] { a.Log(a.IsOn() ? "still shown" : "hidden"); });
  Events();
  for (int i = 0; i < 4; ++i) Lobby().OnPressBackButton();
  EXPECT_EQ(Events(), "top off; a still shown; a off; b off; ");

  // One that waits stays, but not on the list.
  for (Popup* screen : {&a, &top, &b}) screen->Enter(false);
  top.Buy();
  Lobby().ExitAllOutgameUI();
  EXPECT_TRUE(top.IsOn() && !a.IsOn() && !b.IsOn());
  EXPECT_FALSE(Lobby().Top());
}

TEST_F(PresenterTest, LateAnswersLeaveTheNextShowingAlone) {
  Popup& shop = Make("shop", 1);
  shop.Enter(false);
  shop.Buy();
  shop.Exit(false);
  EXPECT_TRUE(shop.IsOn());
  shop.answer(false);
  shop.Buy();
  const auto late = shop.answer;
  shop.Close();
  shop.Enter(false);
  shop.Buy();
  late(true);
  EXPECT_TRUE(shop.IsOn() && !shop.CanInput());  // waits for its own
  shop.answer(true);
  EXPECT_EQ(Events(), "shop on; shop refused; shop off; shop on; shop bought; shop bought; shop off; ");
}

class Line : public Presenter {
 public:
  bool Enter(int id, bool) override { return shows = id, Open(); }
  int shows = 0;
};

TEST_F(PresenterTest, RowsKeepTheirKeysAndSpareOnesServeAgain) {
  Node& list = Node::Make("list");
  Node& item = Node::Make("item");
  item.SetActive(false);
  item.Add<View>();
  const Ref<Line> from = item.Add<Line>();
  RowSet<int, Line> rows;
  const auto shown = [&] {
    std::string text;
    for (const Line* line : list.Collect<Line>()) text += std::to_string(line->shows) + " ";
    return text;
  };
  rows.Set(from, list, std::vector{1, 2, 3});
  const Ref<Line> third = rows[3];
  rows.Set(from, list, std::vector{3, 1});
  EXPECT_EQ(shown(), "3 1 ");
  EXPECT_EQ(rows[3], third);
  rows.Set(from, list, std::vector{4, 3, 1});
  EXPECT_EQ(shown(), "4 3 1 ");
  EXPECT_EQ(list.children().size(), 3u);
}

}  // namespace
}  // namespace Veltharn::Outgame
