/*
 * Steps the jump, fall, dash and reposition simulators at 30 steps a second and compares them with
 * worked values. They don't move a body: the caller asks for the speed of the coming step, calls
 * CountTimer and adds up the path itself. Constants come from the shared moveData through
 * UpdateParameter or Set, so a test that changes a value hands the data over again.
 */
#include "race/model/hero/DashSimulator.h"
#include "race/model/hero/Invincibility.h"
#include "race/model/hero/JumpSimulator.h"
#include "race/model/hero/Reposition.h"
#include "race/model/shape/FreefallSimulator.h"

namespace Veltharn::Run::Model {
namespace {

constexpr float Step = 1.0f / 30;

class RunnerMotion : public testing::Test {
 protected:
  RunnerMotion() { setting.moveData = &moveData; }
  Setting::MoveData moveData;
  Setting::IngameSetting setting;
  Setting::HeroData hero;
};

TEST_F(RunnerMotion, JumpFollowsTheParabolaOfItsLengthAndHeight) {
  JumpSimulator jump;
  jump.UpdateParameter(&setting, &moveData);
  ASSERT_TRUE(jump.StartJump());
  float speed = 0, height = 0, top = 0;
  const float expected[] = {43.95f, 83.84f, 119.66f};
  for (int step = 0; step < 23; ++step) {
    // The speed returned is the mean over the step, which keeps the sum on the parabola: 1379.59 -
    // 61 = 1318.59, and 1318.59 / 30 = 43.95. Later steps lose about 122 each, twice the first
    // half step.
    speed = jump.GetNextSpeed_y(Step, speed);
    jump.CountTimer(Step, false);
    height += speed * Step;
    top = std::max(top, height);
    if (step < 3) {
      EXPECT_NEAR(height, expected[step], 0.01f) << step;
    }
  }
  EXPECT_NEAR(top, 259.8f, 0.1f);
  EXPECT_LT(height, 0);
}

TEST_F(RunnerMotion, TwoJumpsUntilTheRunnerHasLanded) {
  JumpSimulator jump;
  EXPECT_FALSE(jump.StartJump());  // no constants yet
  jump.UpdateParameter(&setting, &moveData);
  EXPECT_TRUE(jump.StartJump());
  jump.StopJump(false);  // a dash in the air keeps the count
  EXPECT_EQ(jump.GetJumpStack(), 0);
  EXPECT_EQ(jump.GetRawJumpStack(), 1);
  EXPECT_TRUE(jump.StartJump());
  EXPECT_FALSE(jump.StartJump());

  // SetFinalUpdate marks the landing. The next CountTimer that isn't held ends the jump and frees
  // the count for new ones.
  jump.SetFinalUpdate();
  jump.CountTimer(Step, true);
  EXPECT_TRUE(jump.IsOnJump());  // waits while shocked
  jump.CountTimer(Step, false);
  EXPECT_FALSE(jump.IsOnJump());
  // The factor 2 scales the start speed, not the gravity.
  EXPECT_TRUE(jump.StartJump(2));
  EXPECT_NEAR(jump.GetNextSpeed_y(Step, 0), 2 * 1379.59f - 61, 0.1f);

  jump.SetJumpStack(7);
  EXPECT_EQ(jump.GetJumpStack(), 2);
  jump.SetJumpStack(0);
  EXPECT_EQ(jump.GetRawJumpStack(), 0);
}

TEST_F(RunnerMotion, FallsWithTheGravityOfTheJump) {
  FreefallSimulator fall;
  fall.UpdateParameter(&setting);
  EXPECT_NEAR(fall.GetNextSpeed_y(Step, -500), -61, 0.1f);  // on the ground: half a step from rest
  // In the air the last speed counts: -500 - 122 = -622.
  fall.StartFreefall();
  EXPECT_NEAR(fall.GetNextSpeed_y(Step, -500), -622, 0.1f);

  moveData.jumpHeight = 0;
  fall.UpdateParameter(&setting);
  EXPECT_EQ(fall.GetNextSpeed_y(Step, -500), -500);
  EXPECT_EQ(fall.GetSpeedChange_y(Step), 0);
}

TEST_F(RunnerMotion, DashSlowsDownAndEndsWithInvincibility) {
  moveData.dashInvincibleTime = 1;
  Invincibility invincibility;
  DashSimulator dash;
  dash.Set(&hero, &moveData, &invincibility);
  ASSERT_TRUE(dash.StartDash());
  EXPECT_EQ(dash.GetSpeed(), 1);
  // The speed falls from 4.5 by 2.25 a second and is taken in the middle of the step: 4.5 - 2.25 /
  // 60 = 4.4625, then 4.5 - 2.25 / 20 = 4.3875.
  dash.UpdateSpeed(Step);
  EXPECT_FLOAT_EQ(dash.GetSpeed(), 4.4625f);
  dash.CountTimer(Step, false);
  dash.UpdateSpeed(Step);
  EXPECT_FLOAT_EQ(dash.GetSpeed(), 4.3875f);
  for (int step = 0; step < 28; ++step) dash.CountTimer(Step, false);
  for (int step = 0; step < 100; ++step) dash.CountTimer(Step, true);  // stuck
  EXPECT_TRUE(dash.IsOnDash());
  EXPECT_FALSE(invincibility.IsInvincible());
  dash.CountTimer(2 * Step, false);
  EXPECT_FALSE(dash.IsOnDash());
  EXPECT_TRUE(invincibility.IsInvincible());

  invincibility.Clear();
  dash.StopDash();
  EXPECT_FALSE(invincibility.IsInvincible());  // once for each dash
  moveData.dashTime = 0;
  dash.UpdateParameter(&hero, &moveData);
  EXPECT_FALSE(dash.StartDash());
}

TEST_F(RunnerMotion, DashChargesRefillUpToThree) {
  hero.maxDash = 100;
  hero.dashUpPerSecond = 25;
  const struct {
    float seconds, ratio;
    int charges;
  } cases[] = {{2, 0.5f, 0}, {4, 0, 1}, {10, 0.5f, 2}, {12, 1, 3}, {50, 1, 3}};
  // A charge takes 100 / 25 = 4 seconds. 10 seconds give 2.5 charges, so count 2 and ratio 0.5;
  // with three charges the ratio stays at 1.
  for (const auto& c : cases) {
    DashSimulator dash;
    dash.Set(&hero, &moveData, nullptr);
    EXPECT_TRUE(dash.IsFullCharged());
    EXPECT_TRUE(dash.UseDash() && dash.UseDash() && dash.UseDash());
    EXPECT_FALSE(dash.UseDash());
    dash.UpdateCharger(c.seconds);
    EXPECT_EQ(dash.GetChargedCount(), c.charges) << c.seconds;
    EXPECT_FLOAT_EQ(dash.GetChargedRatio(), c.ratio) << c.seconds;
  }
}

TEST_F(RunnerMotion, RecordingEndsTheRepositionOfAReplayedRunner) {
  // The timer runs out after 2 seconds. With recorded data that alone doesn't end the reposition,
  // unless the runner is airborne.
  const struct {
    bool onAirborne, hasRecordedData, ends;
  } cases[] = {{false, false, true}, {false, true, false}, {true, true, true}};
  for (const auto& c : cases) {
    Reposition reposition;
    reposition.StartRepositionTimer(&setting);
    reposition.CountTimer(100, 1.9f, c.onAirborne, c.hasRecordedData);
    EXPECT_TRUE(reposition.IsOnRepositioning());  // real time counts
    reposition.CountTimer(0, 0.2f, c.onAirborne, c.hasRecordedData);
    EXPECT_EQ(reposition.IsOnRepositioning(), !c.ends);
  }
}

}  // namespace
}  // namespace Veltharn::Run::Model
