/*
 * Makes opponents from encoded runs and checks how the numbers in them are fitted to given limits.
 * A run is written with GetStr and handed to VillainData::Make, which decodes it and yields the
 * levels, bonuses, play data and bot data that the tests read. A second part looks up how tier and
 * points scale hp and score.
 */
#include <gtest/gtest.h>

#include "race/record/VillainData.h"
#include "race/record/VillainLimitData.h"

namespace Veltharn::Run::Tool {
namespace {

constexpr int ItemIds[] = {101, 102};
constexpr VillainData::Limits Tables{40, 10, 20, ItemIds};

TEST(VillainData, TakesLevelsAndBonusesFromTheRun) {
  PlayData run;
  run.pos_y = {1, 2};
  run.heroLevel = 12;
  run.heroSkillLevel = 3;
  run.itemIdLevels = {102, 5};
  run.outgameBuff_speed = 0.5f;
  run.treasureScore = {1, 30};
  const auto villain = VillainData::Make(3, 7, {}, run.GetStr(false), "", 1, "TH", Tables);
  EXPECT_EQ(villain->GetTeamId(), 3);
  EXPECT_EQ(villain->GetLevelData().GetHeroId(), 7);
  EXPECT_EQ(villain->GetLevelData().GetLevel(), 12);
  EXPECT_EQ(villain->GetLevelData().GetCountry(), "TH");
  // Three slots although the run names one item; a slot without an item has the id -1.
  EXPECT_EQ(villain->GetLevelData().GetItems().size(), 3u);
  int level = 0;
  EXPECT_TRUE(villain->GetLevelData().TryGetItemLevel(102, level));
  EXPECT_EQ(level, 5);
  EXPECT_EQ(villain->GetOutgameBuffData().GetSpeed(), 0.5f);
  EXPECT_EQ(villain->GetPlayData().treasureScore, run.treasureScore);
  EXPECT_EQ(villain->GetBotData(), nullptr);

  const auto empty = VillainData::Make(1, 7, {}, "", "???", 0, "", Tables);
  EXPECT_EQ(empty->GetLevelData().GetLevel(), 1);
  EXPECT_TRUE(empty->GetPlayData().pos_y.empty());
  // A bot text that can't be decoded gives an empty run, not a null pointer.
  EXPECT_TRUE(empty->GetBotData()->pos_y.empty());
}

TEST(VillainData, BelievesNoImpossibleRun) {
  PlayData run;
  run.pos_y = {1, 2};
  run.heroLevel = 1'000'000;
  run.heroSkillLevel = -4;
  // 999 is not in ItemIds and is dropped, so 101 moves up to slot 0 with its level cut from 5000
  // to 20.
  run.itemIdLevels = {999, 1, 101, 5000};
  // Stored times 10000 this is 500,000,000, which still fits an int, so the large value itself
  // reaches Make and comes out as 10.
  run.outgameBuff_speed = 50'000;
  run.outgameBuff_damage = -30;
  run.outgameBuff_hp = 2'000'000'000;
  run.treasureScore = {1, -500, 2, 60};
  const auto villain = VillainData::Make(2, 7, {}, run.GetStr(false), "", 0, "", Tables);
  const auto& levels = villain->GetLevelData();
  EXPECT_EQ(levels.GetLevel(), 40);
  EXPECT_EQ(levels.GetSkillLevel(), 0);
  EXPECT_EQ(levels.GetItems()[0].GetItemId(), 101);
  EXPECT_EQ(levels.GetItems()[0].GetLevel(), 20);
  EXPECT_EQ(levels.GetItems()[1].GetItemId(), -1);
  EXPECT_EQ(villain->GetOutgameBuffData().GetSpeed(), 10);
  EXPECT_EQ(villain->GetOutgameBuffData().GetDamage(), -1);
  EXPECT_EQ(villain->GetOutgameBuffData().GetHp(), 100'000);
  // The negative score becomes 0 but keeps its step, so steps and scores stay paired.
  EXPECT_EQ(villain->GetPlayData().treasureScore, (std::vector{1, 0, 2, 60}));
}

TEST(VillainLimitData, ScalesByTierAndPoint) {
  struct {
    int tier, point;
    float ratio;
  } cases[] = {{1, 100, 0.8f},   {1, 200, 0.85f}, {1, 250, 1}, {2, 200, 0.85f}, {2, 600, 0.9f},
               {3, 1000, 0.95f}, {4, 100, 1},     {0, 0, 1},   {1001, 0, 1}};
  VillainLimitData limit;
  for (const auto& c : cases) {
    limit.SetTierPoint(c.tier, c.point);
    EXPECT_FLOAT_EQ(limit.GetHpRatio(), c.ratio) << c.tier << " " << c.point;
    EXPECT_FLOAT_EQ(limit.GetScoreRatio(), c.ratio) << c.tier << " " << c.point;
  }
  limit.SetRizUdePoint(1000);
  // Here hp and score differ, while the tiers above give one ratio for both.
  EXPECT_FLOAT_EQ(limit.GetHpRatio(), 0.95f);
  EXPECT_FLOAT_EQ(limit.GetScoreRatio(), 0.925f);
  limit.SetRizUdePoint(2500);
  EXPECT_EQ(limit.GetHpRatio(), 1);
}

}  // namespace
}  // namespace Veltharn::Run::Tool
