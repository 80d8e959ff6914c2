/*
 * Tests how BuffCtrl combines, ages and drops buffs. Tests add buffs, let time pass with
 * CountTimer and then read the speed through SpeedOf, which refreshes the values first. A buff is
 * told apart by its object or its group, not by equal values. In BuffData the type is followed by
 * a factor, an addend and a duration.
 */
#include "race/model/hero/BuffCtrl.h"

namespace Veltharn::Run::Model {
namespace {

using Setting::BuffData;
using Setting::BuffType;

class Buffs : public testing::Test {
 protected:
  float SpeedOf(float base) {
    buffs.UpdateBuffVal(false);
    return buffs.GetBuffedVal(BuffType::Speed, base);
  }
  BuffCtrl buffs;
  BuffData timed{BuffType::Speed, 0.2f, 0, 5};
  // So short a duration counts as untimed: the buff can be removed, and without that it lasts
  // until the next CountTimer.
  BuffData untimed{BuffType::Speed, 0.5f, 10, 0.00005f};
};

TEST_F(Buffs, FactorsMultiplyAndAddendsFollow) {
  EXPECT_EQ(SpeedOf(100), 100);
  // An equal copy is a buff of its own and multiplies again, while adding the same object twice
  // only restarts its time.
  const BuffData twin = timed;
  buffs.AddBuffs({});
  buffs.AddBuff(timed);
  buffs.AddBuff(twin);
  buffs.AddBuff(untimed);
  EXPECT_FLOAT_EQ(SpeedOf(100), 100 * 1.2f * 1.2f * 1.5f + 10);
  EXPECT_EQ(buffs.GetBuffedVal(BuffType::Coin, 100), 100);
  buffs.Clear();
  EXPECT_EQ(SpeedOf(100), 100);
}

TEST_F(Buffs, AddingAgainRestartsTheTime) {
  buffs.AddBuff(timed);
  // Only the second argument ages buffs; the 100 would otherwise end this one at once. 4 + 4
  // exceeds the duration of 5, so the speed of 120 shows that the second AddBuff restarted it.
  buffs.CountTimer(100, 4);
  buffs.AddBuff(timed);
  buffs.CountTimer(100, 4);
  EXPECT_FLOAT_EQ(SpeedOf(100), 120);
  buffs.CountTimer(0, 1);
  EXPECT_EQ(SpeedOf(100), 100);
}

TEST_F(Buffs, OnlyUntimedBuffsCanBeRemovedAndCountUntilTheNextAgeing) {
  buffs.AddBuff(timed);
  buffs.AddBuff(untimed);
  buffs.RemoveBuff(timed);
  buffs.RemoveBuff(untimed);
  // RemoveBuff leaves both in force for now: 100 * 1.2 * 1.5 + 10 = 190.
  EXPECT_FLOAT_EQ(SpeedOf(100), 190);
  buffs.CountTimer(0, 0.1f);
  EXPECT_FLOAT_EQ(SpeedOf(100), 120);
}

TEST_F(Buffs, TheFirstBuffOfAGroupKeepsItsValues) {
  timed.groupId = 3;
  const BuffData other{BuffType::Speed, 9, 9, 100, 3};
  buffs.AddBuff(timed);
  buffs.CountTimer(0, 4);
  // The newcomer's values and its duration of 100 are ignored, but it restarts the 5 of the first
  // buff, which therefore ends after 4 + 1.
  buffs.AddBuff(other);
  buffs.CountTimer(0, 4);
  EXPECT_FLOAT_EQ(SpeedOf(100), 120);
  buffs.CountTimer(0, 1);
  EXPECT_EQ(SpeedOf(100), 100);
}

TEST_F(Buffs, ABuffSurvivesWhoGaveIt) {
  auto item = std::make_unique<BuffData>(untimed);
  buffs.AddBuff(*item);
  item.reset();
  EXPECT_FLOAT_EQ(SpeedOf(100), 160);
}

}  // namespace
}  // namespace Veltharn::Run::Model
