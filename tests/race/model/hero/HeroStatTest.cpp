/*
 * Tests hit points, score and coins of a single runner without a race. Set prepares the id first
 * and then the stat, which reads from it whether the user controls the runner. Hero data, bonuses
 * and buffs are handed over by address and stay with the fixture. Damage alone does not kill: a
 * runner counts as dead only after UpdateDead, which also leaves room for a revival.
 */
#include "race/model/hero/HeroStat.h"
#include "race/record/VillainLimitData.h"

namespace Veltharn::Run::Model {
namespace {

using Setting::BuffData;
using Setting::BuffType;
using Tool::VillainLimitData;

class HeroStatTest : public testing::Test {
 protected:
  HeroStatTest() {
    VillainLimitData::instance.SetTierPoint(2, 200);  // 0.85 of everything
    data.damagePerSecond = 0;
  }
  // The tier points sit in a shared instance and would otherwise scale opponents in later tests.
  ~HeroStatTest() override { VillainLimitData::instance.Clear(); }
  void Set(bool userControl, bool undead = false) {
    id.Set(userControl, 0, userControl ? 1 : 2, nullptr, nullptr, {}, {});
    stat.Set(&id, nullptr, &data, &bonus, &buffs, undead);
  }
  Setting::HeroData data;
  HeroStat::BuffSummary bonus;
  BuffCtrl buffs;
  HeroId id;
  HeroStat stat;
};

TEST_F(HeroStatTest, RevivesOnceAtAFifthAndBeforeDeath) {
  data.maxHp = 100;
  data.SetRevivalHp(30);
  float ratio;
  Set(true);
  EXPECT_FALSE(stat.TryGetHpRatioOverDamaged(ratio));
  stat.Damage(75);
  // The unused revival counts as part of the rest: 100 - 75 leaves 25, plus the 30 in reserve.
  EXPECT_EQ(stat.GetRestHp(), 25 + 30);
  EXPECT_TRUE(stat.TryGetHpRatioOverDamaged(ratio));
  EXPECT_FLOAT_EQ(ratio, 55.0f / 75);
  // 25 - 6 = 19 falls below a fifth of 100, so the reserve is spent and becomes real: 19 + 30 =
  // 49. It works once, so the later drop to 5 brings no more.
  stat.Damage(6);
  EXPECT_TRUE(stat.IsRevived());
  EXPECT_EQ(stat.GetRestHp(), 49);
  EXPECT_TRUE(stat.TryGetHpRatioOverDamaged(ratio));
  EXPECT_FLOAT_EQ(ratio, 49.0f / 81);
  stat.Damage(44);
  EXPECT_EQ(stat.GetRestHp(), 5);

  Set(true);
  stat.Damage(75);
  // This overshoots to -5, but the revival comes before death is decided: -5 + 30 = 25.
  stat.Damage(30);
  stat.UpdateDead();
  EXPECT_FALSE(stat.IsDead());
  EXPECT_EQ(stat.GetRestHp(), 25);
}

TEST_F(HeroStatTest, DeathEndsAllGainsAndLosses) {
  Set(true);
  stat.AddScore(7, BuffType::None);
  stat.Damage(1000);
  EXPECT_FALSE(stat.IsDead());  // until it is asked for
  stat.UpdateDead();
  EXPECT_TRUE(stat.IsDead());
  EXPECT_FALSE(id.alive());
  stat.AddHp(50);
  stat.AddTreasureScore(10);
  stat.AddCoin(10);
  EXPECT_EQ(stat.GetHpRatio(), 0);
  EXPECT_EQ(stat.GetScore(), 7);
  EXPECT_EQ(stat.GetCoin(), 0);
  EXPECT_EQ(stat.PopTreasureScoreUp(), 0);

  // An undead runner survives both a loss of all hit points and a direct SetDead.
  Set(true, true);
  stat.Damage(1000);
  stat.UpdateDead();
  stat.SetDead();
  EXPECT_FALSE(stat.IsDead());

  stat.Set(&id, nullptr, nullptr, &bonus, &buffs, false);  // nobody knows his hit points
  stat.UpdateDead();
  EXPECT_TRUE(stat.IsDead());
}

TEST_F(HeroStatTest, OpponentsAreScaledToTheUsersRank) {
  data.maxHp = 900;
  bonus.SetHp(100);
  Set(false);
  // Base and bonus are added before scaling: (900 + 100) * 0.85 = 850.
  EXPECT_EQ(stat.GetMaxHp(), 850);
  stat.Damage(50);
  // Later gains are scaled too, 25 * 0.85 = 21.25, and the result is cut to 871. The rest grows
  // along with the maximum, from 800 to 821. Scores are scaled as well, coins are not.
  stat.AddMaxHp(25);
  EXPECT_EQ(stat.GetMaxHp(), 871);
  EXPECT_EQ(stat.GetRestHp(), 821);
  stat.AddScore(100, BuffType::None);
  stat.AddCoin(100);
  EXPECT_EQ(stat.GetScore(), 85);
  EXPECT_EQ(stat.GetCoin(), 100);
  Set(true);
  EXPECT_EQ(stat.GetMaxHp(), 1000);
}

TEST_F(HeroStatTest, BonusesAndBuffsMultiply) {
  bonus.SetScore(0.2f);
  bonus.SetDamage(-0.5f);
  const std::vector<BuffData> more{{BuffType::TreasureScore, 0.5f}, {BuffType::Damage, 1}};
  buffs.AddBuffs(more);
  buffs.UpdateBuffVal(true);
  Set(false);
  stat.AddTreasureScore(10);
  EXPECT_EQ(stat.GetScore(), 15);  // 10 x 1.2 x 1.5 x 0.85 = 15.3
  // Gives the amount as it was added, before any factor, and resets it.
  EXPECT_EQ(stat.PopTreasureScoreUp(), 10);
  EXPECT_EQ(stat.PopTreasureScoreUp(), 0);
  const float before = stat.GetRestHp();
  // The bonus halves the damage and the buff doubles it, so 10 stays 10.
  stat.Damage(10);
  EXPECT_FLOAT_EQ(stat.GetRestHp(), before - 10);

  // The final score is a cap, and buffs count no more.
  stat.SetAfterRaceScore(26);
  stat.AddTreasureScore(10);  // 10.2
  EXPECT_EQ(stat.GetScore(), 25);
  stat.AddTreasureScore(10);
  EXPECT_EQ(stat.GetScore(), 26);
  // Points above the cap are dropped, not stored: about 35 less 6 would still show 26.
  stat.AddScore(-6, BuffType::None);
  EXPECT_EQ(stat.GetScore(), 20);
}

TEST_F(HeroStatTest, DrainCountsRealTime) {
  data.damagePerSecond = 3;
  Set(true);
  id.AddHitEnemyScore(5);
  // The second argument is the real time: 3 per second for 2 seconds costs 6, while the 100 would
  // have killed him. The points left at the id have become score by now.
  stat.CountTimer(100, 2);
  EXPECT_FLOAT_EQ(stat.GetRestHp(), 94);
  EXPECT_EQ(stat.GetScore(), 5);
}

}  // namespace
}  // namespace Veltharn::Run::Model
