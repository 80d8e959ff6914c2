/*
 * Checks the runner's timed effects and the state next to them: shield, invincibility, speed
 * climb, hit keys and the user's own id. Set hands an object its data, Start begins an effect and
 * CountTimer moves it on. The end of an effect can pass on to another object: the booster starts
 * the shared Invincibility, and supersizing sets the Scaler going.
 */
#include "race/model/hero/Invincibility.h"
#include "race/model/hero/Shield.h"
#include "race/model/hero/SpeedLevel.h"
#include "race/model/hero/TimedEffects.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {
namespace {

TEST(TimedEffects, GoodEffectRunsInRealTimeAndLeavesInvincibility) {
  Setting::MoveData moveData;
  moveData.boosterInvincibleTime = 1;
  Invincibility invincibility;
  Booster booster;
  booster.Set(&moveData, &invincibility);
  EXPECT_EQ(booster.GetSpeed(), 2);
  booster.Start();
  // 9 + 9 is more than the 10 seconds of a boost, so it is still on only because the second Start
  // refilled the time. The next two calls have one flag raised each, which holds the countdown;
  // the last second then ends it.
  booster.CountTimer(100, 9, false, false);
  booster.Start();  // from the full duration again
  booster.CountTimer(100, 9, false, false);
  booster.CountTimer(0, 100, true, false);
  booster.CountTimer(0, 100, false, true);
  EXPECT_TRUE(booster.IsOn());
  EXPECT_FALSE(invincibility.IsInvincible());
  booster.CountTimer(0, 1, false, false);
  EXPECT_FALSE(booster.IsOn());
  EXPECT_TRUE(invincibility.IsInvincible());

  // An effect that has already ended grants nothing on Stop, and a protection time this close to 0
  // counts as none.
  invincibility.Clear();
  booster.Stop();
  EXPECT_FALSE(invincibility.IsInvincible());
  moveData.boosterInvincibleTime = 0.00005f;
  booster.Set(&moveData, &invincibility);
  booster.Start();
  booster.Stop();
  EXPECT_FALSE(invincibility.IsInvincible());
  booster.Set(nullptr, &invincibility);
  EXPECT_EQ(booster.GetSpeed(), 1);
}

TEST(TimedEffects, SupersizingGrowsAndShrinksTheRunner) {
  Setting::MoveData moveData;
  Scaler scaler;
  Supersizing size;
  size.Set(nullptr, &scaler, nullptr);
  EXPECT_FALSE(size.Start());
  size.Set(&moveData, &scaler, nullptr);
  // The height of a jump grows with the square of its start speed, so 1.5 times the height takes
  // sqrt(1.5) = 1.2247 times the speed.
  EXPECT_NEAR(size.GetJumpInitSpeedScale_y(), 1.2247f, 1e-4f);
  ASSERT_TRUE(size.Start());
  scaler.CountTimer(0.25f, false);
  scaler.CountTimer(0.25f, true);  // stuck
  EXPECT_EQ(scaler.GetScale(), (Vec2{1.5f, 1.5f}));
  EXPECT_EQ(scaler.GetScale(10, false), (Vec2{2, 2}));  // drawn ahead, never too far
  EXPECT_EQ(scaler.GetScale(), (Vec2{1.5f, 1.5f}));
  scaler.CountTimer(0.25f, false);
  EXPECT_EQ(scaler.GetScale(), (Vec2{2, 2}));
  EXPECT_FALSE(scaler.HasScaleSpeed());
  size.CountTimer(0, 10, false, false);
  EXPECT_FALSE(size.IsOn());
  scaler.CountTimer(0.5f, false);
  EXPECT_EQ(scaler.GetScale(), (Vec2{1, 1}));

  moveData.supersizingJumpHeightScale = 1.00005f;
  size.Set(&moveData, &scaler, nullptr);
  EXPECT_EQ(size.GetJumpInitSpeedScale_y(), 1);
}

TEST(TimedEffects, SirenHitsEachRunnerOnceForEachStart) {
  struct Checker : Setting::IZoneHitHeroChecker {
    int hits = 0;
    void CheckZoneHitHero(const Setting::HitEnemyData& data, HeroId*, VhRectSet*,
                          HeroHitHistory& history) override {
      EXPECT_EQ(data.damage, 5);
      EXPECT_FALSE(history.CanAddHistory(3, 2));  // its own side
      if (!history.CanAddHistory(1, 1)) return;
      history.AddHistory(1);
      ++hits;
    }
  } checker;
  Setting::GlobalHandler::instance().SetZoneHitHeroChecker(&checker);
  Setting::MoveData moveData;
  moveData.sirenDamage = 5;
  HeroId id;
  id.Set(false, 0, 3, nullptr, nullptr, nullptr, nullptr);
  Siren siren;
  siren.Set(&id, &moveData, nullptr);
  siren.CheckHitEnemy(nullptr);
  for (int start = 1; start <= 2; ++start) {
    // Start empties the history. Of the three checks that follow, the first adds key 1 and the
    // other two are turned away, so hits grows by one per start.
    siren.Start();
    for (int step = 0; step < 3; ++step) siren.CheckHitEnemy(nullptr);
    EXPECT_EQ(checker.hits, start);
  }
  // The checker lives on this stack frame, so it must be withdrawn from the global handler before
  // the test returns.
  Setting::GlobalHandler::instance().Withdraw(&checker);
  siren.CheckHitEnemy(nullptr);
}

TEST(Shield, HoldsOneBlock) {
  Shield shield;
  // Added shields wait for UpdateShield and are then cut to one: 2 and 1 more still cancel a
  // single hit.
  shield.AddShield(2);
  EXPECT_FALSE(shield.TryCancelDamage());  // not before the physics step
  shield.UpdateShield();
  shield.AddShield(1);
  shield.UpdateShield();
  EXPECT_TRUE(shield.TryCancelDamage());
  EXPECT_FALSE(shield.TryCancelDamage());
  shield.AddShield(-1);
  shield.UpdateShield();
  EXPECT_FALSE(shield.IsOnShield());
}

TEST(Invincibility, RespawnProtectionLastsThroughTheReposition) {
  Setting::IngameSetting setting;
  Invincibility invincibility;
  invincibility.StartRespawnInvincible(true);
  EXPECT_FALSE(invincibility.IsInvincible());
  invincibility.Set(&setting);
  invincibility.StartRespawnInvincible(true);
  invincibility.StartInvincible(1);  // the longer rest stays
  invincibility.CountTimer(0, 4.9f);
  EXPECT_TRUE(invincibility.IsInvincible());
  invincibility.CountTimer(0, 0.2f);
  EXPECT_FALSE(invincibility.IsInvincible());
}

TEST(SpeedLevel, ClimbsBackAfterASetback) {
  Setting::MoveData moveData;
  moveData.speedScaleMin = 0.8f;
  moveData.speedScaleMax = 1.2f;
  moveData.speedMinToMaxTime = 10;
  SpeedLevel level;
  level.Set(&moveData);
  EXPECT_EQ(level.GetSpeedScale(), 0.8f);
  // 0.8 + 0.4 * 5 / 10 = 1. After 11 of the 10 seconds the scale has stopped at its maximum.
  level.CountTimer(0, 5);
  EXPECT_FLOAT_EQ(level.GetSpeedScale(), 1);
  level.CountTimer(0, 6);
  EXPECT_EQ(level.GetSpeedScale(), 1.2f);
  level.ResvReset();
  level.CountTimer(0, 100);  // the reset wins over the end of the climb
  EXPECT_EQ(level.GetSpeedScale(), 0.8f);
}

TEST(HeroHitHistory, KeysAreOneBitForEachRunner) {
  // The user has bit 0 and opponent i has bit i + 1. Index 31 wraps round to bit 0.
  EXPECT_EQ(HeroHitHistory::MakeHeroKey(true, 0), 1);
  EXPECT_EQ(HeroHitHistory::MakeHeroKey(false, 0), 2);
  EXPECT_EQ(HeroHitHistory::MakeHeroKey(false, 2), 8);
  EXPECT_EQ(HeroHitHistory::MakeHeroKey(false, 31), 1);
}

TEST(HeroId, TheUsersHeroIsKnownWhileItLives) {
  {
    HeroId other, user;
    other.Set(false, 1, 2, nullptr, nullptr, nullptr, [] { return true; });
    EXPECT_EQ(HeroId::userControlled(), nullptr);
    EXPECT_TRUE(other.ShowAtkFailEmoji());
    EXPECT_FALSE(other.ShowAtkSuccessEmoji());
    user.Set(true, 0, 1, nullptr, nullptr, nullptr, nullptr);
    // Clearing another runner leaves the user's pointer alone; the end of this scope, which
    // destroys user, resets it.
    other.Clear();
    EXPECT_EQ(HeroId::userControlled(), &user);
  }
  EXPECT_EQ(HeroId::userControlled(), nullptr);
}

}  // namespace
}  // namespace Veltharn::Run::Model
