/*
 * Fills the game's tables from short text rows and checks the lookups built on them. Each Fill
 * names the columns after the leading id and replaces the rows of the shared table, so a reference
 * taken earlier sees the new content. The cases concentrate on the edges: ids without a row, gaps
 * between ids, empty tables, cells that cannot be read, and values outside the thresholds.
 */
#include "CoreTest.h"
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"
#include "core/tables/DbMapType.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/tables/DbRizUdeTier.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbSeasonPass.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbStageSolo.h"
#include "core/tables/DbStageTeam.h"
#include "core/tables/DbStageType.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTutorial.h"
#include "core/tables/DbUserLv.h"

namespace Veltharn {
namespace {

class TablesTest : public CoreTest {};

TEST_F(TablesTest, TierOfAPoint) {
  // Ids skip 3, and the last row has a list that cannot be read; that row must still count as a
  // tier.
  const DbTier& tiers =
      Fill<DbTier>("point,hero_ids", {"1,0,", "2,100,\"[7,0,-1]\"", "4,300,\"[7,8]\"", "5,400,[x"});
  // A point belongs to the last row whose threshold it reaches, so 99 is tier 1 and 100 is tier 2.
  // The point -5 reaches no row and is expected to give the last tier, 5.
  for (const auto& [point, tier] :
       std::map<int, int>{{0, 1}, {99, 1}, {100, 2}, {300, 4}, {5000, 5}, {-5, 5}})
    EXPECT_EQ(tiers.GetTier(point), tier) << point;
  EXPECT_EQ(tiers.GetMaxId(), 5);
  // Hero 7 stands in rows 2 and 4, and the lower tier unlocks it. The 0 and -1 in row 2 are not
  // heroes, so asking for 0 finds nothing.
  EXPECT_EQ(tiers.GetHeroUnlockId(7), 2);
  EXPECT_EQ(tiers.GetHeroUnlockId(8), 4);
  EXPECT_EQ(tiers.GetHeroUnlockId(0), 0);
  Fill<DbTier>("point,hero_ids", {"3,0,[7]"});  // what was worked out goes with the old rows
  EXPECT_EQ(tiers.GetHeroUnlockId(7), 3);
  EXPECT_EQ(tiers.GetHeroUnlockId(8), 0);
  Fill<DbTier>("point", {});
  // With no rows the tier falls back to 1, while the smallest id is -1.
  EXPECT_EQ(tiers.GetTier(50), 1);
  EXPECT_EQ(tiers.GetMinId(), -1);
}

TEST_F(TablesTest, WorldsAndModes) {
  EXPECT_EQ(Fill<DbMapType>("x", {"3,"}).MinType(), 3);
  // A single row is not enough for a largest type: here the fallback is -1, and for DbStageType
  // below it is 1. With two rows the largest id is returned.
  EXPECT_EQ(DbMapType::instance().MaxType(), -1);
  EXPECT_EQ(Fill<DbMapType>("x", {"3,", "1,"}).MaxType(), 3);
  EXPECT_EQ(Fill<DbStageType>("icon", {"3,a"}).MaxType(), 1);
  EXPECT_EQ(Fill<DbStageType>("icon", {"3,a", "4,b"}).MaxType(), 4);
}

TEST_F(TablesTest, TrackOfAWorldAndMapType) {
  // Both rows describe the same tier and map type; the second one, which also has the lower id,
  // wins.
  const DbStage& stages = Fill<DbStage>("tier,map_type,icon,element_json", {"9,1,1,old,", "5,1,1,new,NULL"});
  std::string icon;
  // 257 is 256 + 1 and must find the row of map type 1.
  EXPECT_TRUE(stages.TryGetMapIconStr(1, 257, icon));
  EXPECT_EQ(icon, "new");
  EXPECT_FALSE(stages.TryGetMapIconStr(2, 1, icon));
  // A failed lookup clears the text left by the previous one.
  EXPECT_EQ(icon, "");
  int grade, count;
  EXPECT_FALSE(stages.TryGetElement(1, 1, grade, count));
}

TEST_F(TablesTest, PocketsFollowTheChances) {
  const auto draw = [&](const std::string& entries) {
    // The entries become one quoted cell, which is why the quotes inside them are doubled.
    const DbStage& stages = Fill<DbStage>("tier,map_type,element_json", {"1,1,1,\"" + entries + "\""});
    std::map<std::pair<int, int>, int> drawn;
    for (int i = 0; i < 4000; ++i) {
      int grade, count;
      if (stages.TryGetElement(1, 1, grade, count)) ++drawn[{grade, count}];
    }
    return drawn;
  };
  const auto drawn = draw(
      R"([{""grade"":1,""chance"":0.1,""min"":5,""max"":2},{""grade"":2,""chance"":0.00001,""min"":1,""max"":1},)"
      R"({""grade"":3,""chance"":0.25,""min"":1,""max"":2}])");
  ASSERT_EQ(drawn.size(), 3u);  // the first entry takes what the chances leave over
  // Entry 3 takes 0.25, and the first entry gets the remaining 0.75 instead of its own 0.1, so
  // 4000 draws give about 3000. Its max lies below its min, and the count is then the min, 5.
  EXPECT_NEAR(drawn.at({1, 5}), 3000, 150);
  // The 1000 draws of entry 3 split evenly over counts 1 and 2. The tolerance is more than four
  // standard deviations wide, so chance alone hardly fails the test.
  EXPECT_NEAR(drawn.at({3, 1}), 500, 100);
  EXPECT_NEAR(drawn.at({3, 2}), 500, 100);
  EXPECT_TRUE(draw(R"([{""grade"":1,""chance"":0,""min"":1,""max"":1}])").empty());
  EXPECT_TRUE(draw("[{").empty());
}

TEST_F(TablesTest, RaceRewards) {
  Fill<DbTier>("point,point_advantage", {"2,0,7"});
  Fill<DbRizUdeTier>("point,point_advantage", {"1,0,0", "2,500,2", "3,1500,5"});
  const DbStageSolo& solo =
      Fill<DbStageSolo>("rank1_point,rank1_key,rank6_point,rank6_key", {"3,30,4,-10,1"});
  // 30 points for first place plus the advantage of 7 from tier 2.
  EXPECT_EQ(solo.GetRewardPoint(3, 1, 2), 37);
  EXPECT_EQ(solo.GetRewardPoint(3, 6, 1), -10);
  // Without a row for the stage the advantage is not paid either.
  EXPECT_EQ(solo.GetRewardPoint(1, 1, 2), 0);
  EXPECT_EQ(solo.GetRizUdeRewardPoint(3, 1, 1500), 35);
  for (const int rank : {-1, 0, 7}) {
    EXPECT_EQ(solo.GetRewardPoint(3, rank, 1), 0);
    EXPECT_EQ(solo.GetRewardKey(3, rank), 0);
  }
  EXPECT_EQ(solo.GetRewardKey(3, 6), 1);
  const DbStageTeam& team = Fill<DbStageTeam>("win_point,win_key,lose_point,lose_key", {"4,20,3,-8,1"});
  EXPECT_EQ(team.GetRewardPoint(4, true, 2), 27);
  // 1499 is just short of the third league tier, so the advantage is 2; it softens a loss as well:
  // -8 + 2 = -6.
  EXPECT_EQ(team.GetRizUdeRewardPoint(4, false, 1499), -6);
  EXPECT_EQ(team.GetRewardKey(4, false), 1);
  EXPECT_EQ(DbRizUdeTier::instance().GetRizUdeAdvantage(-1), 0);
}

TEST_F(TablesTest, LevelsOfHeroesAndItems) {
  // Columns for grades 3 and 5 are left out on purpose.
  const DbHeroLv& levels = Fill<DbHeroLv>("token1,gold1,token2,gold2,token4,gold4",
                                          {"1,5,10,3,20,1,1", "2,12,10,7,0,2,2", "3,20,10,9,30,4,3"});
  EXPECT_EQ(levels.GetMaxLevel(1), 3);  // never free
  // A level that costs no gold is the last one: gold2 is 0 in row 2. Grade 3 has no costs at all
  // and stops at level 1, but grade 5 is expected to reach the last row.
  EXPECT_EQ(levels.GetMaxLevel(2), 2);
  EXPECT_EQ(levels.GetMaxLevel(3), 1);
  EXPECT_EQ(levels.GetMaxLevel(5), 3);
  EXPECT_EQ(levels.GetMaxLevel(0) + levels.GetMaxLevel(6), 0);
  // The tokens of grade 2 at its highest level, row 2, and not the 9 of row 3.
  EXPECT_EQ(levels.GetMaxToken(2), 7);
  EXPECT_EQ(levels.GetToken(3, 4), 4);
  EXPECT_EQ(levels.GetGold(3, 5), 0);

  const DbItem& items = Fill<DbItem>("type,grade,val,val_up", {"1,1,2,10,0.05", "2,2,3,10,0.05"});
  EXPECT_FLOAT_EQ(items.GetItemSkillValue(1, 1), 10);
  // Type 1 shrinks by a share for each level after the first, 10 * (1 - 0.05 * 2) = 9. Type 2 adds
  // the plain amount, 10 + 0.05.
  EXPECT_FLOAT_EQ(items.GetItemSkillValue(1, 3), 9);
  EXPECT_FLOAT_EQ(items.GetItemSkillValue(2, 2), 10.05f);
  // Id 0 has no row but counts as grade 1; other ids without a row give 0.
  EXPECT_EQ(items.GetGrade(0), 1);
  EXPECT_EQ(items.GetGrade(9), 0);
  EXPECT_EQ(Fill<DbItemLv>("token1,gold1", {"1,5,80", "2,5,0"}).GetToken(2, 4), 0);

  const DbHero& heroes = Fill<DbHero>("hp,hp_up,skill_elements", {"1,200,5,NULL", "2,200,5,\"[3,7]\""});
  EXPECT_EQ(heroes.GetHpValue(1, 0), 0);
  // The base applies to level 1, so level 3 adds two steps: 200 + 2 * 5.
  EXPECT_EQ(heroes.GetHpValue(1, 3), 210);
  EXPECT_TRUE(heroes.GetSkillElements(1).empty());
  EXPECT_EQ(heroes.GetSkillElements(2), (std::vector<int>{3, 7}));
}

TEST_F(TablesTest, RandomElementsOfAGrade) {
  const DbElement& elements = Fill<DbElement>("grade", {"1,1", "2,2", "3,2", "4,4"});
  std::set<int> drawn;
  int id;
  for (int i = 0; i < 100; ++i) {
    ASSERT_TRUE(elements.TrySelectRandomElement(2, id));
    drawn.insert(id);
  }
  // With two candidates, a hundred draws miss one of them with practically no probability.
  EXPECT_EQ(drawn, (std::set<int>{2, 3}));
  EXPECT_FALSE(elements.TrySelectRandomElement(3, id));
  EXPECT_EQ(id, 0);
}

TEST_F(TablesTest, PacksOfCells) {
  const DbShop& shop =
      Fill<DbShop>("tab,tab_order,cost,reward",
                   {R"(1,5,1,"{""gem"":5}","{""gold"":7}")", R"(2,5,3,{,)",
                    R"(3,,2,null,"{""heros"":[{""hero_id"":4,""token"":2}]}")",
                    R"(4,5,2,"{""month_premium"":1}",)", R"(6,0,0,"{""month_premium"":1}",)"});
  EXPECT_EQ(shop.GetCost(1), nullptr);  // below the row that cannot be read
  EXPECT_EQ(shop.GetCost(3), nullptr);
  ASSERT_NE(shop.GetCost(4), nullptr);
  EXPECT_EQ(shop.PremiumDailyShopId(), 6);
  // The broken cost does not touch the rewards, so row 1 keeps its own.
  EXPECT_EQ(shop.GetReward(1)->gold, 7);
  EXPECT_EQ(shop.GetReward(3)->GetRewardType(), RewardType::HeroToken);
  EXPECT_EQ(shop.GetReward(3)->heros[0].token, 2);
  EXPECT_EQ(shop.GetShopItemId(5), (std::vector<int>{1, 2, 4}));
  // An empty tab cell counts as tab 0.
  EXPECT_EQ(shop.GetShopItemId(0), (std::vector<int>{3, 6}));
  // Pairs hold the id and its tab_order. They come with the highest id first and are not sorted by
  // the order.
  EXPECT_EQ(shop.GetShopItemIdTabOrder(5), (std::vector<Pair<int, int>>{{4, 2}, {2, 3}, {1, 1}}));

  const DbRoom& rooms =
      Fill<DbRoom>("reward,hero_ids", {R"(1,"{""gem"":1}",[7])", "2,{,", R"(3,"{""gem"":3}",[7])"});
  EXPECT_EQ(rooms.GetRewardPack(1)->gem, 1);  // here only that row is lost
  EXPECT_EQ(rooms.GetHeroUnlockId(7), 1);
}

TEST_F(TablesTest, KindOfAPack) {
  const auto kind = [](const char* json) { return RewardPack::MakeFromDbJson(json)->GetRewardType(); };
  EXPECT_EQ(kind(R"({""box_key"":3})"), RewardType::BoxKey);
  // A pack can hold several things, but one kind is reported: gold goes before heroes, and item
  // tokens go before emoticons.
  EXPECT_EQ(kind(R"({""gold"":50,""heros"":[{}]})"), RewardType::Gold);
  EXPECT_EQ(kind(R"({""dust_max"":5,""season_pass"":true})"), RewardType::SeasonPass);
  EXPECT_EQ(kind(R"({""item_token"":{""times"":1,""info"":[{}]},""emojis"":[1]})"), RewardType::ItemToken);
  EXPECT_EQ(kind(R"({""roomItems"":[1],""emojis"":[1]})"), RewardType::Emoji);
  // Asked directly, because the helper above would dereference the null result.
  EXPECT_EQ(RewardPack::MakeFromDbJson("NULL"), nullptr);
}

TEST_F(TablesTest, Thresholds) {
  const DbSeasonPass& pass = Fill<DbSeasonPass>("point", {"1,0", "2,100", "3,300"});
  EXPECT_EQ(pass.GetMaxPassId(0), 1);
  EXPECT_EQ(pass.GetMaxPassId(299), 2);
  // The largest unsigned value would become -1 in a signed comparison and fall below every
  // threshold.
  EXPECT_EQ(pass.GetMaxPassId(4294967295u), 3);
  EXPECT_TRUE(pass.IsCompleteSeasonPass(3));
  EXPECT_FALSE(Fill<DbSeasonPass>("point", {}).IsCompleteSeasonPass(3));

  const DbCircleLv& guild = Fill<DbCircleLv>("exp,max_members", {"1,10,20", "2,100,25", "3,300,30"});
  EXPECT_EQ(guild.GetLevel(9), 0);
  EXPECT_EQ(guild.GetLevel(100), 2);
  // Past the last level the exp stays at the last row, whereas the member count has no such limit
  // and gives 0.
  EXPECT_EQ(guild.GetExp(5), 300);
  EXPECT_EQ(guild.GetExp(0), 0);
  EXPECT_EQ(guild.GetMaxMemberCount(5), 0);
  EXPECT_TRUE(guild.IsMaxLevel(3));

  const DbUserLv& levels = Fill<DbUserLv>("exp,get_speed", {"1,0,0.1", "2,50,0.2"});
  EXPECT_EQ(levels.GetExp(40), 50);
  EXPECT_FLOAT_EQ(levels.GetIncreaseSpeedPercent(2), 0.2f);
  EXPECT_EQ(levels.GetIncreaseSpeedPercent(40), 0);

  const DbBestRecord& best = Fill<DbBestRecord>("point,reward_gem", {"1,10,1", "2,20,2"});
  EXPECT_EQ(best.GetTargetPoint(0), 0);
  EXPECT_EQ(best.GetTargetPoint(12), 20);
}

TEST_F(TablesTest, LeagueRewardOfAStanding) {
  const DbRizUdeReward& rewards =
      Fill<DbRizUdeReward>("gem", {"1,0", "2,0", "3,0", "10,0", "30,0", "500,0", "1000,0", "10000,0"});
  // Up to rank 30 the next id at or above the ranking is used, so 4 gives 10. Beyond that the
  // percentage times 100 is looked up the same way: 7 becomes 700 and gives 1000, 150 becomes
  // 15000 and finds nothing, and 0 gives the first id.
  const int cases[][3] = {{1, 0, 1},      {4, 0, 10},    {30, 0, 30}, {31, 5, 500},
                          {200, 7, 1000}, {200, 150, 0}, {0, 0, 0},   {31, 0, 1}};
  for (const auto& [ranking, percent, id] : cases) EXPECT_EQ(rewards.GetId(ranking, percent), id) << ranking;
}

TEST_F(TablesTest, StepsAndPlaces) {
  const DbQuest& quests = Fill<DbQuest>("type,step", {"5,2,1", "3,2,1", "4,2,2"});
  // Rows 5 and 3 share type and step; the lower id is expected.
  EXPECT_EQ(quests.GetId(2, 1), 3);
  EXPECT_EQ(quests.GetId(2, 0), 0);
  const DbRoomItem& pieces = Fill<DbRoomItem>("room_id,slot,elem_id1,elem_cnt1,elem_id3,elem_cnt3,reward",
                                              {"8,1,2,5,6,7,8,0.5", "3,1,0,0,0,0,0,0"});
  EXPECT_EQ(pieces.GetId(1, 2), 8);
  EXPECT_EQ(pieces.GetRoomItemIds(1), (std::vector<int>{3, 8}));
  // The index counts from 0, so 2 reads elem_id3, and indexes outside 0 to 2 give 0.
  EXPECT_EQ(pieces.GetNeedElementId(8, 2), 7);
  EXPECT_EQ(pieces.GetItemElementAmount(8, 0), 6);
  EXPECT_EQ(pieces.GetNeedElementId(8, 3) + pieces.GetNeedElementId(8, -1), 0);
  // Arguments are the room and the slot, not the id of the piece.
  EXPECT_EQ(pieces.GetItemReward(1, 2), 0.5f);
  EXPECT_EQ(pieces.GetItemReward(2, 2), 0);
}

}  // namespace
}  // namespace Veltharn
