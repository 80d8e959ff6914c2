/*
 * Checks how rect shapes follow their nodes, hit each other and find the ground, and how the
 * field's frame is worked out. A shape keeps the last place it was given, so a moved node needs
 * UpdateRects before a query: false sweeps from the old place to the new one, true puts the shape
 * there at once. Altimeter collects shapes as candidates and looks for the height under a probe.
 */
#include "engine/App.h"
#include "race/model/shape/Altimeter.h"
#include "race/model/shape/Field.h"

using namespace Veltharn;
using namespace Veltharn::Run::Model;
using engine::App;
using Run::Setting::RectData;
using Run::Setting::RectSetData;

namespace {

class ShapeTest : public testing::Test {
 protected:
  App app;
  Node& field = Node::Make("field");
  ClassPool<VhRect> pool;

  struct Thing {
    Node* node;
    RectSetData data;
    VhRectSet shape;
  };
  std::unique_ptr<Thing> Make(Vec2 pos, std::vector<RectData> rects, float angle = 0) {
    // Held on the heap because the shape is given the address of data, which must stay valid while
    // the pointer is handed round.
    auto thing = std::make_unique<Thing>();
    thing->node = &Node::Make("thing", &field);
    thing->node->SetLocalPosition(pos);
    thing->node->SetLocalRotation(Quat::AboutZ(angle));
    thing->data.rects = std::move(rects);
    thing->shape.Set(thing->node, &thing->data, &field, &pool);
    return thing;
  }
  static void Step(Thing& thing, Vec2 pos) {
    thing.node->SetLocalPosition(pos);
    thing.shape.UpdateRects(false);
  }
};

// At 10 apart two small rects just touch, which counts as a hit. Turned by 45 degrees, a small one
// at 11 reaches 7.07 to the side, to 3.93, inside the other's edge at 5. For the large one at (62,
// 62) the upright boxes overlap, but along the diagonal its face is 87.7 - 50 = 37.7 away and the
// small one reaches 7.07. The bars cross with no corner inside the other.
TEST_F(ShapeTest, Overlap) {
  const RectData small{{}, {10, 10}}, large{{}, {100, 100}};
  struct Case {
    const char* what;
    RectData a, b;
    Vec2 b_pos;
    float b_angle;
    bool hit;
  } cases[] = {
      {"apart", small, small, {11, 0}, 0, false},
      {"edges touch", small, small, {10, 0}, 0, true},
      {"corners touch", small, small, {10, 10}, 0, true},
      {"inside", small, large, {20, 20}, 0, true},
      {"turned and inside", small, large, {20, 20}, 45, true},
      {"turned corner reaches in", small, small, {11, 0}, 45, true},
      {"boxes overlap, the turned ones do not", {{}, {100, 10}}, {{}, {100, 10}}, {0, 46}, 45, false},
      {"beside the corner of a turned one", small, large, {62, 62}, 45, false},
      {"crossing bars", {{}, {100, 4}}, {{}, {4, 100}}, {30, 30}, 0, true},
  };
  for (const Case& c : cases) {
    auto a = Make({}, {c.a}), b = Make(c.b_pos, {c.b}, c.b_angle);
    EXPECT_EQ(a->shape.DoesHit(&b->shape), c.hit) << c.what;
    EXPECT_EQ(b->shape.DoesHit(&a->shape), c.hit) << c.what << ", from the other side";
  }
}

TEST_F(ShapeTest, EmptyAndMissingShapesHitNothing) {
  auto body = Make({}, {{{}, {10, 10}}}), empty = Make({}, {});
  VhRectSet never, notPlaced;
  Vec2 scale;
  notPlaced.Set(body->node, &body->data, &field, &pool, scale);
  float rise;
  bool withRot;
  for (VhRectSet* other : {&empty->shape, &never, &notPlaced, static_cast<VhRectSet*>(nullptr)}) {
    EXPECT_FALSE(body->shape.DoesHit(other));
    EXPECT_FALSE(body->shape.TryGetStandingPos(other, rise, withRot));
  }
}

// A runner that crosses a thin thing within one step hits it half-way. A runner that is put there does not.
TEST_F(ShapeTest, FastBodiesHitWhatTheyCross) {
  auto wall = Make({50, 0}, {{{}, {20, 20}}}), runner = Make({}, {{{}, {10, 10}}});
  // Neither end of the step touches the wall at 40 to 60. The place half-way does: there the
  // runner covers 45 to 55.
  Step(*runner, {100, 0});
  EXPECT_EQ(runner->shape.GetPivotPos(0), (Vec2{100, 0}));
  EXPECT_EQ(runner->shape.GetPivotPos(1), (Vec2{0, 0}));
  EXPECT_EQ(runner->shape.GetPivotPos(2), (Vec2{50, 0}));
  EXPECT_TRUE(runner->shape.DoesHit(&wall->shape));
  float min_x, max_x;
  runner->shape.GetSweptRange_x(min_x, max_x);
  EXPECT_EQ(min_x, -5);
  EXPECT_EQ(max_x, 105);

  runner->shape.UpdateRects(false);  // standing still, it has arrived
  EXPECT_FALSE(runner->shape.DoesHit(&wall->shape));

  runner->node->SetLocalPosition(Vec2{0, 0});
  runner->shape.UpdateRects(true);
  EXPECT_FALSE(runner->shape.DoesHit(&wall->shape));
}

TEST_F(ShapeTest, FollowsItsNode) {
  auto body = Make({10, 0}, {{{0, 5}, {10, 10}}});
  field.SetLocalPosition(Vec2{-5000, 0});  // the camera moves on: nothing changes in the field's frame
  body->shape.UpdateRects(false);
  EXPECT_EQ(body->shape.GetMidPos(), (Vec2{10, 5}));

  body->node->SetActive(false);  // hidden: it stays where it was
  Step(*body, {500, 0});
  EXPECT_EQ(body->shape.GetMidPos(), (Vec2{10, 5}));
  body->node->SetActive(true);
  body->shape.UpdateRects(false);
  EXPECT_EQ(body->shape.GetMidPos(), (Vec2{500, 5}));

  body->node->SetLocalRotation(Quat::AboutZ(90));
  body->node->SetLocalScale(2);
  // The offset (0, 5) doubles to (0, 10) and turns to (-10, 0); with a half width of 10 that gives
  // 480 to 500.
  body->shape.UpdateRects(true);
  EXPECT_NEAR(body->shape.GetMin_x(), 480, 1e-3);
  EXPECT_NEAR(body->shape.GetMax_x(), 500, 1e-3);

  Node& outside = Node::Make("outside");  // not below the field's node
  body->node->SetParent(&outside);
  // The body keeps its local (500, 0), so this move puts it at (-4500, 7) in the world; less the
  // field's -5000 that is (500, 7).
  outside.SetLocalPosition(Vec2{-5000, 7});
  body->shape.UpdateRects(true);
  EXPECT_NEAR(body->shape.GetPivotPos().x, 500, 1e-3);
  EXPECT_NEAR(body->shape.GetPivotPos().y, 7, 1e-3);

  body->node->Destroy();
  body->shape.UpdateRects(false);
  EXPECT_NEAR(body->shape.GetPivotPos().x, 500, 1e-3);
}

// The bottom of a growing runner stays on the ground.
TEST_F(ShapeTest, ScaleKeepsTheBottom) {
  auto body = Make({}, {{{}, {40, 100}}});
  body->node->SetLocalScale(2);
  // At scale 2 the half height grows from 50 to 100, so the centre must rise by 50 to keep the
  // bottom at -50. The width grows to both sides: 30 - 40 = -10.
  EXPECT_EQ(body->shape.ConvertRootPos({30, 0}), (Vec2{30, 50}));
  body->shape.Set(body->node, {30, 0}, &body->data, &field, &pool);
  EXPECT_EQ(body->shape.GetMin_y(), -50);
  EXPECT_EQ(body->shape.GetMax_y(), 150);
  EXPECT_EQ(body->shape.GetMin_x(), -10);
}

TEST_F(ShapeTest, Copy) {
  auto body = Make({7, 0}, {{{0, 0}, {10, 10}}, {{20, 0}, {10, 10}}}, 90);
  VhRectSet copy;
  // The copy needs rects of its own, as the original is cleared before it is tested. Turned by 90
  // degrees, the second rect lies at (7, 20) and covers y from 15 to 25; the first ends at 5, so y
  // = 10 is free.
  body->shape.CopyTo(&copy, &pool);
  body->shape.Clear(&pool);
  auto hit = Make({7, 20}, {{{}, {1, 1}}}), gap = Make({7, 10}, {{{}, {1, 1}}});
  EXPECT_TRUE(copy.DoesHit(&hit->shape));
  EXPECT_FALSE(copy.DoesHit(&gap->shape));
}

// ------------------------------------------------------------------------------------------------- ground

TEST_F(ShapeTest, StandingHeight) {
  // The feet are at y = 0 and the ground's top is at its node's height, so rise equals ground_y. A
  // top may be slightly above the feet, 0.05 here but not 0.11, while one 300 below is still
  // found.
  const std::vector<RectData> body{{{0, 50}, {40, 100}}}, ground{{{0, -10}, {200, 20}}};
  float rise;
  bool withRot;
  struct Case {
    float ground_y;
    bool stands;
  };
  for (const Case c : {Case{0.05f, true}, Case{0.11f, false}, Case{0, true}, Case{-300, true}}) {
    auto probe = Make({}, body), floor = Make({0, c.ground_y}, ground);
    EXPECT_EQ(probe->shape.TryGetStandingPos(&floor->shape, rise, withRot), c.stands) << c.ground_y;
    EXPECT_EQ(withRot, c.stands);
    EXPECT_NEAR(rise, c.stands ? c.ground_y : 0, 1e-4);
  }
  // On a slope of 30 degrees, 10 further right is 10 * tan(30) = 5.7735 higher.
  auto slope = Make({0, -200}, ground, 30);
  auto left = Make({}, body), right = Make({10, 0}, body);
  float riseRight;
  ASSERT_TRUE(left->shape.TryGetStandingPos(&slope->shape, rise, withRot));
  ASSERT_TRUE(right->shape.TryGetStandingPos(&slope->shape, riseRight, withRot));
  EXPECT_NEAR(riseRight - rise, 5.7735f, 1e-3);
}

class AltimeterTest : public ShapeTest {
 protected:
  std::unique_ptr<Thing> probe = Make({}, {{{0, 50}, {40, 100}}});
  Altimeter altimeter;
  float rise = 0;
  Quat rot;
  std::vector<std::unique_ptr<Thing>> grounds;
  // The rect is centred 10 below the node and 20 high, so top is its upper edge at angle 0. The
  // list holds pointers, so its growth doesn't move shapes the altimeter already knows.
  void Ground(float left, float right, float top, float angle = 0) {
    grounds.push_back(Make({(left + right) / 2, top}, {{{0, -10}, {right - left, 20}}}, angle));
    altimeter.AddCandidate(&grounds.back()->shape);
  }
};

TEST_F(AltimeterTest, HighestThenNewestWins) {
  Ground(-50, 50, -100, 0.001f);
  Ground(-50, 50, -200);
  EXPECT_TRUE(altimeter.TryGetLandingPos(&probe->shape, rise, rot));
  EXPECT_NEAR(rise, -100, 1e-2);
  EXPECT_NE(rot, Quat());
  Ground(-50, 50, -99);
  Ground(-50, 50, -99, 180);  // upside down: its other side is as high
  // Turned by 180 degrees the rect lies above its node, from -119 to -99.
  grounds.back()->node->SetLocalPosition(Vec2{0, -119});
  grounds.back()->shape.UpdateRects(true);
  EXPECT_TRUE(altimeter.TryGetLandingPos(&probe->shape, rise, rot));
  EXPECT_NEAR(rise, -99, 1e-2);
  altimeter.Clear();
  EXPECT_FALSE(altimeter.TryGetLandingPos(&probe->shape, rise, rot));
  EXPECT_EQ(rise, 0);
}

// The probe's left edge is at -20, the first ground ends at -15, and the step moves it by 20.
TEST_F(AltimeterTest, WalksFromTileToTile) {
  Ground(-200, -15, 0);
  EXPECT_TRUE(altimeter.TryGetGroundPos(&probe->shape, 4, rise, rot));  // still over it

  struct Case {
    float next;
    bool found;
  };
  // The step takes the left edge to 0, past the first ground. A next one at the same height or
  // lower is found; at 30 it is above the feet and doesn't count.
  for (const Case c : {Case{0, true}, Case{-30, true}, Case{30, false}}) {
    altimeter.Clear();
    probe->shape.UpdateRects({0, 0}, true);
    Ground(-200, -15, 0);
    Ground(-15, 200, c.next);
    EXPECT_EQ(altimeter.TryGetGroundPos(&probe->shape, 20, rise, rot), c.found) << c.next;
    EXPECT_NEAR(rise, c.found ? c.next : 0, 1e-3);
  }
  altimeter.Clear();
  probe->shape.UpdateRects({0, 0}, true);
  Ground(-200, -15, 0);
  EXPECT_FALSE(altimeter.TryGetGroundPos(&probe->shape, 20, rise, rot));  // off the last piece
}

TEST_F(ShapeTest, FieldFrame) {
  Field f;
  Vec2 offset{1, 1};
  Node& node = Node::Make("n", &field);
  EXPECT_FALSE(f.TryGetInFieldOffset(&node, offset));
  EXPECT_EQ(offset, Vec2());
  f.SetTr(&field);
  f.SetCenter({1000, 20});
  EXPECT_EQ(f.min_x(), -2800);
  EXPECT_EQ(f.max_x(), 4800);
  EXPECT_EQ(f.min_y(), -520);
  EXPECT_EQ(f.max_y(), 560);
  field.SetLocalPosition(Vec2{-300, 0});
  f.SetViewPos({300, 0});
  node.SetLocalPosition(Vec3{300, 0, 9});
  // 300 in the field less the view's 300 gives 0; z plays no part.
  EXPECT_TRUE(f.TryGetInFieldOffset(&node, offset));
  EXPECT_EQ(offset, Vec2());
  Node& child = Node::Make("c", &node);
  EXPECT_TRUE(f.SetOffsetTo(&child, {10, 5}));
  EXPECT_EQ(child.localPosition(), (Vec3{10, 5, 0}));
  field.Destroy();
  EXPECT_FALSE(f.SetOffsetTo(&node, {}));
}

}  // namespace
