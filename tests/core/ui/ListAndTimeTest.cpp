#include "core/CoreTest.h"
#include "core/ui/InfiniteScroll.h"
#include "core/ui/ScrollHelpers.h"
#include "core/ui/SlidePanel.h"
#include "core/ui/UiTimeLabel.h"

namespace Veltharn {
namespace {

using engine::Node;
using engine::Vec2;

class ListAndTimeTest : public CoreTest {
 protected:
  static Node& Make(Node* parent, Vec2 size, Vec2 anchor = {0.5f, 0.5f}) {
    Node& node = Node::Make("", parent);
    node.SetRect({.anchorMin = anchor, .anchorMax = anchor, .pivot = anchor, .size = size});
    return node;
  }
  void Frames(int count) {
    while (count-- > 0) app.Frame(0.05f, 0.05f);
  }
  static constexpr Vec2 Top{0.5f, 1};
};

TEST_F(ListAndTimeTest, TimesAreWordsOrClocks) {
  Fill<DbLocal>("english", {"3216,{0} left", "3262,{0}d", "3263,{0}h", "3264,{0}m", "3265,{0}s"});
  auto& label = Make(nullptr, {200, 50}).Add<UiTimeLabel>();
  label.SetDescText("over");
  const auto text = [&](int seconds) { return label.SetTime(seconds), label.text; };
  EXPECT_EQ(text(3725), "02:05");
  label.useHourText = true;
  EXPECT_EQ(text(3725), "01:02:05");
  label.useHourText = false;
  label.showMinSec = true;
  EXPECT_EQ(text(3725), "62:05");
  label.withLocal = true;
  const std::pair<int, const char*> words[] = {{90061, "1d 1h"}, {86460, "1d"}, {3725, "1h 2m"}, {3600, "1h"},
                                               {119, "1m"},      {45, "45s"},   {0, "over"}};
  for (const auto& [seconds, expected] : words) EXPECT_EQ(text(seconds), expected) << seconds;
  label.isUseRestTimeText = true;
  EXPECT_EQ(text(45), "45s left");
}

TEST_F(ListAndTimeTest, AFewRowsShowALongList) {
  Node& window = Make(nullptr, {300, 400});
  window.Add<engine::ScrollView>();
  Node& content = Make(&window, {300, 0}, Top);
  Node& row = Make(&content, {300, 100}, Top);
  row.SetActive(false);
  auto& list = content.Add<InfiniteScroll>();
  list.itemPrototype = row;
  std::map<const Node*, int> shown;
  int filled = 0;
  list.onUpdateItem.Add(&list, [&](int entry, Node& node) {
    shown[&node] = entry;
    EXPECT_EQ(node.anchored().y, -100.0f * static_cast<float>(entry));
    ++filled;
  });
  list.UpdateItemData(10000);
  EXPECT_EQ(content.size().y, 1000000);
  EXPECT_EQ(std::exchange(filled, 0), 9);
  content.SetAnchored({0, 250});
  Frames(1);
  EXPECT_EQ(std::exchange(filled, 0), 1);
  content.SetAnchored({0, 500000});
  Frames(1);
  EXPECT_EQ(shown.size(), 9u);
  for (const auto& [node, entry] : shown) EXPECT_TRUE(entry >= 4999 && entry < 5008) << entry;

  list.UpdateItemData(2);
  EXPECT_EQ(content.anchored().y, 0);
  int active = 0;
  for (const auto& [node, entry] : shown) active += node->activeSelf();
  EXPECT_EQ(active, 2);
}

TEST_F(ListAndTimeTest, AnItemComesToTheMiddle) {
  Node& window = Make(nullptr, {300, 400});
  auto& view = window.Add<engine::ScrollView>();
  auto& finder = window.Add<ScrollRectEnsureVisible>();
  Node& content = Make(&window, {300, 1000}, Top);
  Node& item = Make(&content, {300, 100}, Top);
  finder.Snap = true;
  for (const auto& [y, position] : {std::pair{-450.0f, 0.5f}, {0.0f, 1.0f}, {-900.0f, 0.0f}}) {
    item.SetAnchored({0, y});
    finder.CenterOnItem(item);
    EXPECT_NEAR(view.Position().y, position, 0.001f);
  }
  content.SetSize({300, 200});  // fits: nothing to scroll
  finder.CenterOnItem(item);
  EXPECT_EQ(view.Position().y, 1);
}

TEST_F(ListAndTimeTest, AMenuSlidesOutAndBack) {
  Node& menu = Make(nullptr, {300, 400});
  auto& panel = menu.Add<SlidePanel>();
  panel.slideDatas.resize(1);
  panel.slideDatas[0].myRtf = menu;
  panel.slideDatas[0].to = {100, 0};
  panel.exitButton = Make(nullptr, {10, 10}).Add<ClickButton>();
  for (const bool out : {true, false, true}) {
    panel.StartTween();
    Frames(10);
    EXPECT_EQ(menu.anchored().x, out ? 100 : 0);
    EXPECT_EQ(panel.exitButton->node().activeSelf(), out);
  }
  panel.exitButton->onClicked();
  EXPECT_FALSE(panel.isForward());
}

}  // namespace
}  // namespace Veltharn
