#include "engine/App.h"
#include "engine/Signal.h"

using namespace Veltharn::engine;

namespace {

std::string trace;

struct Part {
  Vec2 offset;
  Ref<Node> pivot;
  FIELDS(NoBase, offset, pivot)
};

class Probe : public Component {
 public:
  std::string tag;
  Ref<Node> target;
  Ref<Probe> friendly;
  std::vector<Part> parts;
  int runs = 0;
  FIELDS(Component, tag, target, friendly, parts)
  void OnCreate() override { trace += "c" + tag + " "; }
  void OnEnable() override { trace += "e" + tag + " "; }
  void OnStart() override { trace += "s" + tag + " "; }
  void OnFrame() override { trace += "f" + tag + " "; }
  void OnDisable() override { trace += "d" + tag + " "; }
  void OnDestroy() override { trace += "x" + tag + " "; }
  Routine Count() {
    for (;;) {
      ++runs;
      co_await Seconds{1};
    }
  }
  Routine Inner(int n) {
    for (int i = 0; i < n; ++i) co_await NextFrame{};
    trace += "inner ";
  }
  Routine Outer() {
    co_await Inner(0);
    co_await Inner(2);
    trace += "outer ";
  }
};
COMPONENT(Probe)

class NodeTest : public testing::Test {
 protected:
  void SetUp() override { trace.clear(); }
  std::string Taken() { return std::exchange(trace, {}); }
  Probe& Make(std::string tag, Node* parent = nullptr, bool active = true) {
    Node& n = Node::Make(tag, parent);
    n.SetActive(active);
    Probe& p = n.Add<Probe>();
    p.tag = tag;
    return p;
  }
  App app;
};

TEST_F(NodeTest, HooksRunOnceParentsFirstAndOnlyWhenEffectivelyActive) {
  Probe& a = Make("a", nullptr, false);
  Probe& b = Make("b", &a.node());
  EXPECT_EQ(Taken(), "");
  a.node().SetActive(true);
  EXPECT_EQ(Taken(), "ca cb ea eb ");
  app.Frame(0.1, 0.1);
  EXPECT_EQ(Taken(), "sa sb fa fb ");
  b.node().SetActive(false);
  b.node().SetActive(true);
  EXPECT_EQ(Taken(), "db eb ");
  Ref<Probe> ref = b;
  a.node().Destroy();
  EXPECT_FALSE(ref);
  EXPECT_EQ(Taken(), "da db xa xb ");
  ref->tag = "nobody";
  EXPECT_EQ(ref->tag, "");
}

// Adds a part to itself and ends the node below while it is being created or destroyed.
class Builder : public Probe {
 public:
  Ref<Node> last;
  void OnCreate() override {
    trace += "<";
    node().Add<Probe>().tag = "part";
    trace += "> ";
  }
  void OnDestroy() override { last->Destroy(); }
};

TEST_F(NodeTest, HooksMayChangeTheirOwnNode) {
  Node& n = Node::Make("n");
  n.SetActive(false);
  Builder& builder = n.Add<Builder>();
  builder.last = Make("below", &n).node();
  n.SetActive(true);
  EXPECT_EQ(Taken(), "<c e > cbelow e ebelow ");
  n.Destroy();
  EXPECT_EQ(Taken(), "d dpart dbelow xpart xbelow ");
}

TEST_F(NodeTest, MissingNodesJoinNoTree) {
  Node& parent = Node::Make("parent");
  Ref<Node>()->SetParent(&parent);
  EXPECT_TRUE(parent.children().empty());
}

TEST_F(NodeTest, CopiesPointIntoThemselves) {
  Probe& a = Make("a");
  Probe& b = Make("b", &a.node());
  Node& outside = Node::Make("outside");
  a.friendly = b;
  a.target = outside;
  a.parts = {{{1, 2}, b.node()}};
  a.runs = 7;
  Probe* copy = a.node().Instantiate<Probe>(nullptr);
  EXPECT_EQ(copy->friendly->node().parent(), &copy->node());
  EXPECT_EQ(copy->target, &outside);
  EXPECT_EQ(copy->parts[0].pivot.get(), &copy->friendly->node());
  EXPECT_EQ(copy->runs, 0);
}

TEST_F(NodeTest, RoutinesKeepTheirWaitsAndEndWithTheirNode) {
  Probe& a = Make("a");
  a.StartRoutine(a.Count());
  EXPECT_EQ(a.runs, 1);
  for (int i = 0; i < 25; ++i) app.Frame(0.1, 0.1);
  EXPECT_EQ(a.runs, 3);
  a.node().SetActive(false);
  a.node().SetActive(true);
  for (int i = 0; i < 25; ++i) app.Frame(0.1, 0.1);
  EXPECT_EQ(a.runs, 3);
  Taken();
  a.StartRoutine(a.Outer());
  EXPECT_EQ(Taken(), "inner ");
  app.Frame(0, 0);
  app.Frame(0, 0);
  EXPECT_EQ(Taken(), "fa fa inner outer ");
}

TEST_F(NodeTest, PosesFollowEveryMoveAbove) {
  Node& field = Node::Make("field");
  Node& a = Node::Make("a", &field);
  Node& b = Node::Make("b", &a);
  a.SetLocalPosition(Vec2{10, 0});
  b.SetLocalPosition(Vec2{1, 0});
  field.SetLocalPosition(Vec2{100, 5});
  EXPECT_EQ(b.position(), Vec3(111, 5));
  EXPECT_EQ(b.PoseIn(&field).position, Vec3(11, 0));
  a.SetLocalScale(2);
  a.SetLocalRotation(Quat::AboutZ(90));
  EXPECT_NEAR(b.position().y, 7, 1e-4);
  EXPECT_NEAR(b.PoseIn(&field).position.y, 2, 1e-4);
  b.SetPosition(Vec2{0, 0});
  EXPECT_NEAR(b.position().x, 0, 1e-4);
  a.SetLocalScale(0);
  EXPECT_EQ(a.ToLocal({5, 5, 5}), Vec3());
}

TEST_F(NodeTest, RectanglesAreRightAtOnce) {
  Node& panel = Node::Make("panel");
  panel.SetRect({{0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {}, {200, 100}});
  Node& child = Node::Make("child", &panel);
  child.SetRect({{0, 0}, {1, 0.5f}, {0.5f, 0.5f}, {}, {-20, 0}});
  EXPECT_EQ(child.size(), (Vec2{180, 50}));
  EXPECT_EQ(child.localPosition(), Vec3(100, 25));
  panel.SetSize({400, 100});
  EXPECT_EQ(child.corners()[0], Vec3(10, 0));
}

TEST(Signal, HandlersMayChangeTheListWhileItRuns) {
  App app;
  Signal<int> signal;
  Probe& owner = Node::Make("owner").Add<Probe>();
  int sum = 0;
  Connection once;
  once = signal.Connect([&](int n) {
    sum += n;
    once.Disconnect();
    signal.Connect([&](int) { sum += 1000; }).Disconnect();
  });
  signal.Add(&owner, [&](int n) { sum += 10 * n; });
  signal.Add(&owner, [&] { sum += 100; });  // it need not take what it is told
  signal(1);
  EXPECT_EQ(sum, 111);
  owner.node().Destroy();
  signal(1);
  EXPECT_EQ(sum, 111);
}

}  // namespace
