/*
 * Tests the movement of a runner's body against a ground that gives prepared answers. Place sets
 * the body up, and Fall hands it a speed for one step and collects two results: whether a lowest
 * height limits this step, and whether the body is on its way down. UpdatePhy only plans the
 * movement; CountTimer carries it out. The cases cover landing, the floor for protected runners,
 * repositioning, replayed runners and the change of collider.
 */
#include "race/model/FakeMobMngr.h"
#include "race/model/hero/HeroPhy.h"

namespace Veltharn::Run::Model {
namespace {

constexpr float Step = 1.0f / 30;

// Answers every question for ground in the same way.
class Ground : public FakeMobMngr {
 public:
  bool found = true;
  float delta = 0;
  Quat rot = Quat::AboutZ(10);
  int questions = 0;

  bool TryGetGroundPos(VhRectSet*, Altimeter*, float, float& deltaToHit_y, Quat& rotAtHit) override {
    ++questions;
    // Leaves the outputs untouched when nothing is found, as a body must cope with that.
    if (found) deltaToHit_y = delta, rotAtHit = rot;
    return found;
  }
  // Goes through the other query so that both kinds are counted in questions.
  bool TryGetLandingPos(VhRectSet* shape, Altimeter* altimeter, float& deltaToHit_y,
                        Quat& rotAtHit) override {
    return TryGetGroundPos(shape, altimeter, 0, deltaToHit_y, rotAtHit);
  }
};

class RunnerBody : public testing::Test {
 protected:
  void Place(float height, bool hasRecordedData = false) {
    body.Set(&setting, &hero, nullptr, nullptr, {50, height}, hasRecordedData, true);
  }
  // The speed is per second, so -300 means 10 down in this step. Both flags are outputs and hold
  // the result of the latest call.
  void Fall(float speed, bool noDeathfall = false) {
    body.UpdatePhy(Step, {650, speed}, noDeathfall, hasMinPos_y, onDown);
  }
  Ground ground;
  Setting::IngameSetting setting;
  Setting::HeroData hero;
  HeroPhy body;
  bool hasMinPos_y = false, onDown = false;
};

TEST_F(RunnerBody, LandsWithinTheStepThatReachesTheGround) {
  // At -300 the step covers 10. Ground 6 below is within reach, and the speed is cut to -6 /
  // (1/30) = -180 so that the step ends exactly on it. Ground 20 below is out of reach and leaves
  // the speed alone.
  const struct {
    float speed, delta;
    bool found, hasMinPos_y, onDown;
    float newSpeed;
  } cases[] = {
      {-300, -6, true, true, true, -180},    // lands
      {-300, 0, true, true, false, 0},       // stands
      {-300, -20, true, false, true, -300},  // too far below
      {-300, -6, false, false, true, -300},  // nothing there
      {300, 5, true, false, false, 300},     // rising
      {0, -5, true, false, false, 0},        // level
  };
  for (const auto& c : cases) {
    // Sets the body up anew so that no fall carries over from the case before.
    Place(100);
    ground.delta = c.delta;
    ground.found = c.found;
    Fall(c.speed);
    EXPECT_EQ(hasMinPos_y, c.hasMinPos_y) << c.delta;
    EXPECT_EQ(onDown, c.onDown) << c.delta;
    EXPECT_NEAR(body.GetMoveSpeed().y, c.newSpeed, 0.01f) << c.delta;
    EXPECT_EQ(body.GetMoveSpeed().x, 650);
  }
}

TEST_F(RunnerBody, TheFloorHoldsProtectedRunners) {
  ground.found = false;
  Place(-270);
  // 30 down from -270 would end at -300, but the floor for protected runners stops the body at
  // -279.5 although no ground is found.
  Fall(-900, true);
  EXPECT_TRUE(hasMinPos_y && onDown);
  EXPECT_EQ(body.GetPos(10).y, -279.5f);  // drawn ahead, it stays above too
  body.CountTimer(Step);
  EXPECT_EQ(body.GetPos().y, -279.5f);
  EXPECT_TRUE(body.IsOnFalling());
  // Now he rests on the floor: it still limits the step, but he no longer moves down. Without the
  // protection, the last call has no floor.
  Fall(-900, true);
  EXPECT_TRUE(hasMinPos_y);
  EXPECT_FALSE(onDown);
  Fall(-900, false);
  EXPECT_FALSE(hasMinPos_y);
}

TEST_F(RunnerBody, StartsAndReappearsOnTheGround) {
  ground.delta = -900;
  body.Set(&setting, &hero, nullptr, nullptr, {50, 7}, false, false);
  // The given height of 7 plays no part when the last flag is false: 7 - 900 would be -893.
  EXPECT_EQ(body.GetPos(), (Vec2{50, 100}));
  EXPECT_EQ(body.GetRot(), ground.rot);
  ground.delta = -5;
  // Here the distance is added to the given height, 30 - 5 = 25.
  body.RepositionAt({80, 30});
  EXPECT_EQ(body.GetPos(), (Vec2{80, 25}));
  EXPECT_FALSE(body.IsOnFalling());
  ground.found = false;
  body.RepositionAt({80, 30});
  // Without ground the given height is kept and the earlier slope is reset to level.
  EXPECT_EQ(body.GetPos().y, 30);
  EXPECT_EQ(body.GetRot(), Quat());
}

TEST_F(RunnerBody, ReplayedRunnersNeverAskForGround) {
  Place(40, true);
  Fall(-300);
  // The fake would report ground at distance 0, so a false flag means that it was not asked.
  EXPECT_FALSE(hasMinPos_y || onDown);
  body.RepositionAt({80, 30});
  EXPECT_EQ(ground.questions, 0);
}

TEST_F(RunnerBody, ChangesItsShapeOnlyWhenItHasTwo) {
  Place(0);
  VhRectSet* first = body.GetCollider();
  body.ChangeCollider({});
  EXPECT_EQ(body.GetCollider(), first);
  hero.hasRectColliders2 = true;
  Place(0);
  body.ChangeCollider({});
  EXPECT_NE(body.GetCollider(), first);
  // The two shapes alternate, so a second change leads back to the first.
  body.ChangeCollider({});
  EXPECT_EQ(body.GetCollider(), first);
}

}  // namespace
}  // namespace Veltharn::Run::Model
