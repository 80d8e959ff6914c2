#include "engine/App.h"
#include "engine/ui/Layout.h"

using namespace Veltharn::engine;

namespace {

// 10 wide per letter, 20 high per line; breaks anywhere.
class Letters : public Component, public Measured {
 public:
  int count = 1;
  int asked = 0;
  void Set(int n) {
    count = n;
    node().LayoutChanged();
  }
  float PreferredWidth() const override { return static_cast<float>(count) * 10; }
  float PreferredHeight(float width) const override {
    ++const_cast<Letters*>(this)->asked;
    return 20 * std::ceil(PreferredWidth() / std::max(width, 10.0f));
  }
};

class SizeLog : public Component {
 public:
  int changes = 0;
  void OnSizeChanged() override { ++changes; }
};

class LayoutTest : public testing::Test {
 protected:
  Node& Area(Vec2 size, Node* parent = nullptr) {
    Node& node = Node::Make("area", parent);
    node.SetRect({});
    node.SetSize(size);
    return node;
  }
  template <class Group>
  Group& Add(Node& parent) {
    Node& node = Node::Make("group", &parent);
    node.SetRect({});
    Group::Prepare(node);
    return node.Add<Group>();
  }
  Letters& Text(Node& parent, int count) {
    Node& node = Node::Make("text", &parent);
    node.SetRect({});
    Letters& letters = node.Add<Letters>();
    letters.count = count;
    return letters;
  }
  // From the top left corner of the parent.
  static Box In(const Node& node) {
    const Box outer = node.parent()->box(), box = node.box();
    const Vec2 min = node.localPosition().xy() + box.min;
    return {{min.x - outer.min.x, outer.max().y - min.y - box.size.y}, box.size};
  }
  void Settle() { app.Frame(0, 0); }
  App app;
};

TEST_F(LayoutTest, RowsShareWhatIsLeftAndSkipWhatIsHidden) {
  Row& row = Add<Row>(Area({400, 100}));
  row.pad = {10, 0, 10, 0};
  row.gap = 5;
  Node& first = Area({50, 40}, &row.node());
  Node& hidden = Area({500, 40}, &row.node());
  hidden.SetActive(false);
  Node& grown = Area({77, 60}, &row.node());
  grown.Add<LayoutElement>().grow = 1;
  Node& last = Area({50, 40}, &row.node());
  Settle();
  EXPECT_EQ(In(first), (Box{{10, 30}, {50, 40}}));
  EXPECT_EQ(In(grown), (Box{{65, 20}, {270, 60}}));
  EXPECT_EQ(In(last), (Box{{340, 30}, {50, 40}}));

  last.SetIndex(0);
  grown.SetActive(false);
  row.align = Align::End;
  Settle();
  EXPECT_EQ(In(last).min.x, 285);
  EXPECT_EQ(In(first).min.x, 340);

  row.SetEnabled(false);  // everything keeps its place
  last.SetLast();
  Settle();
  EXPECT_EQ(In(last).min.x, 285);
}

TEST_F(LayoutTest, ColumnsBreakTextsAndFittersFollowAnyDepth) {
  Node& content = Area({100, 7});
  UiRect rect = content.rect();
  rect.pivot = {0.5f, 1};
  content.SetRect(rect);
  Column& column = content.Add<Column>();
  content.Add<SizeFitter>();
  Row& row = Add<Row>(content);
  Letters& text = Text(row.node(), 4);
  text.node().Add<LayoutElement>().grow = 1;
  Node& mark = Area({30, 30}, &row.node());
  Letters& below = Text(content, 25);
  SizeLog& log = content.Add<SizeLog>();
  Settle();
  EXPECT_EQ(content.size(), (Vec2{100, 90}));
  EXPECT_EQ(content.localPosition().y, 0);  // hangs from its pivot
  EXPECT_EQ(In(row.node()), (Box{{0, 0}, {100, 30}}));
  EXPECT_EQ(In(text.node()), (Box{{0, 5}, {70, 20}}));
  EXPECT_EQ(In(mark).min.x, 70);
  EXPECT_EQ(In(below.node()), (Box{{0, 30}, {100, 60}}));
  EXPECT_EQ(log.changes, 1);

  const int asked = below.asked;
  for (int i = 0; i < 3; ++i) {
    below.node().SetLocalPosition(below.node().localPosition() +
                                  Vec3(1, 0, 0));  // a moving child is no change
    Settle();
  }
  EXPECT_EQ(below.asked, asked);
  EXPECT_EQ(log.changes, 1);

  text.Set(12);
  Settle();
  EXPECT_EQ(content.size().y, 100);
  EXPECT_EQ(In(below.node()).min.y, 40);

  below.node().Add<LayoutElement>().preferredWidth = 50;
  Settle();
  EXPECT_EQ(In(below.node()), (Box{{25, 40}, {50, 100}}));
  below.Get<LayoutElement>()->SetEnabled(false);
  Settle();
  EXPECT_EQ(In(below.node()).size, (Vec2{100, 60}));
  EXPECT_TRUE(column.enabled());
}

TEST_F(LayoutTest, GridsPlaceAtOnceWhenAsked) {
  Node& content = Area({340, 10});
  Grid& grid = content.Add<Grid>();
  SizeFitter& fitter = content.Add<SizeFitter>();
  grid.gap = {20, 10};
  for (int i = 0; i < 4; ++i) Area({1, 1}, &content);
  grid.Arrange();
  fitter.Fit();
  EXPECT_EQ(content.size(), (Vec2{340, 210}));
  EXPECT_EQ(In(*content.children()[2]), (Box{{240, 0}, {100, 100}}));
  EXPECT_EQ(In(*content.children()[3]), (Box{{0, 110}, {100, 100}}));
}

}  // namespace
