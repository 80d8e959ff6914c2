/*
 * Checks how hero and item levels become race values. The tests fill the tables, set the levels
 * and let the reader write into hero or item data that already holds buffs of the right types. The
 * hero data is used again from one Init to the next, so the tests also show that values of an
 * earlier runner are reset. The expected numbers follow from a base value plus a growth for each
 * level above the first.
 */
#include "core/CoreTest.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "race/model/UserDataReader.h"

namespace Veltharn::Run::Tool {
namespace {

using Setting::BuffData;
using Setting::BuffType;

class LevelEffectsTest : public CoreTest {
 protected:
  static constexpr auto HeroColumns =
      "hp,hp_up,spd,spd_up,abil_cool,abil1_val,abil1_val_up,abil2_val,abil2_val_up,skill_val,skill_val_up";
  LevelEffectsTest() {
    zone.data.hitEnemyData.buffs = {{BuffType::Speed}};
    zone.data.hitEnemyData.score = 1;
    zones.zones = {zone};
    hero.skillData.zoneDataSet = zones;
    for (const BuffType type : {BuffType::Speed, BuffType::ObstacleScore, BuffType::TreasureScore})
      hero.skillData.buffs.push_back({type});
    hero.skillData.teamBuffData.buffs = {{BuffType::Speed}};
  }
  void Init(int hero_id, int level = 3, int skillLevel = 2) {
    Setting::HeroLevelData levels;
    levels.Set(hero_id, level, skillLevel, "");
    UserDataReader::InitHeroData(&hero, &levels, &setting);
  }
  // The type has to be in the list, since the result of the search is dereferenced unchecked; the
  // constructor adds those the tests ask for.
  static const BuffData& Get(const std::vector<BuffData>& buffs, BuffType type) {
    return *std::ranges::find(buffs, type, &BuffData::buffType);
  }
  const BuffData& Skill(BuffType type) const { return Get(hero.skillData.buffs, type); }

  engine::Node& node = engine::Node::Make("hero");
  Setting::ZoneDataContainer& zone = node.Add<Setting::ZoneDataContainer>();
  Setting::ZoneDataSet& zones = node.Add<Setting::ZoneDataSet>();
  Setting::IngameSetting& setting = node.Add<Setting::IngameSetting>();
  Setting::HeroData hero;
};

TEST_F(LevelEffectsTest, HeroesGetWhatTheirLevelsGive) {
  std::string text = std::string("\n\n\nmemo,id,") + HeroColumns;
  // The same row serves heroes 1 to 25, so differences come from the hero id alone. At level 3 the
  // first ability is 2 + 2 * 1 = 4 and the second 5 + 2 * 1 = 7; at skill level 2 the skill is
  // 0.25 + 0.25 = 0.5.
  for (int id = 1; id <= 25; ++id) text += "\n," + std::to_string(id) + ",100,10,13,13,20,2,1,5,1,0.25,0.25";
  DbHero::instance().Read(text, true);
  // A1 is 4, A2 is 7 and SK is 0.5.
  Init(1);
  EXPECT_EQ(hero.maxHp, 120);
  // Only the growth counts as a buff: two levels of 13 make 26, and at level 1 it is 0.
  EXPECT_FLOAT_EQ(hero.GetSpeedBuff(), 26.0f / 650);
  EXPECT_EQ(Skill(BuffType::TreasureScore).multiply, 4);
  EXPECT_FLOAT_EQ(hero.skillData.cool, 10);
  Init(2);
  EXPECT_EQ(Skill(BuffType::Speed).add, 4);
  EXPECT_EQ(Skill(BuffType::TreasureScore).multiply, 0) << "left by the runner before";
  Init(3);
  EXPECT_EQ(zone.data.hitEnemyData.buffs[0].multiply, -4);
  EXPECT_EQ(Skill(BuffType::TreasureScore).multiply, 0.5f);
  EXPECT_EQ(hero.skillData.cool, 20);
  Init(13);
  EXPECT_EQ(zone.data.hitEnemyData.score, 4);
  EXPECT_EQ(zone.data.hitEnemyData.buffs[0].multiply, 0);
  Init(16);
  EXPECT_EQ(Skill(BuffType::ObstacleScore).add, 4);
  EXPECT_EQ(Skill(BuffType::TreasureScore).multiply, 7);
  Init(24);
  EXPECT_EQ(hero.skillData.teamBuffData.buffs[0].add, 4);
  EXPECT_EQ(hero.skillData.teamBuffData.hpUp, 7);
  Init(25);
  EXPECT_EQ(hero.skillData.cool, 20);
  EXPECT_EQ(Skill(BuffType::ObstacleScore).add, 0);
  Init(7, 1, 0);  // no skill yet
  EXPECT_EQ(hero.skillData.cool, 20);
  EXPECT_EQ(hero.GetSpeedBuff(), 0);

  Init(5);
  EXPECT_FALSE(hero.hasRevival);
  Init(5, 1, 11);
  EXPECT_TRUE(hero.hasRevival);
  EXPECT_EQ(hero.revivalHp, 2);

  // Three rounds must give the same 85, so nothing may be added to the value of the round before.
  for (int race = 0; race < 3; ++race) {  // the view is used again and again
    Init(23, 1, 6);
    EXPECT_EQ(hero.maxDash, 85);
  }

  hero.skillData.hasSkill = false;
  Init(26);
  EXPECT_TRUE(hero.skillData.hasSkill) << "an unknown hero is as its scene made it";
  EXPECT_EQ(hero.maxHp, 100);
  // The table is shared beyond this test, so its made-up heroes have to go.
  DbHero::instance().Clear();
}

TEST_F(LevelEffectsTest, EquippedItemsGetWhatTheirLevelsGive) {
  Fill<DbItem>("type,val,val_up", {"1,1,10,0.05", "9,2,10,0.05", "15,2,0.2,0", "18,1,6,0", "20,2,0.1,0",
                                   "22,2,30.9,0", "25,2,5,0"});
  Setting::HeroLevelData levels;
  // Items 1 and 9 are worn at level 3, with the slot between them left empty. The others aren't
  // among the levels and get their base value.
  levels.SetItemCount(3);
  levels.SetItem(0, 1, 3);
  levels.SetItem(2, 9, 3);
  const auto init = [&](int id) -> Setting::ItemData& {
    auto& item = engine::Node::Make("item").Add<Setting::ItemData>();
    item.buffs = {{BuffType::ObstacleScore}, {BuffType::Damage}};
    if (id) item.SetEquippedItem(id);
    UserDataReader::InitEquippedItemData(&item, &levels);
    return item;
  };
  EXPECT_TRUE(init(1).hasCool);
  // The growth shortens the cooldown by a share: 10 * (1 - 2 * 0.05) = 9. For item 9 it is added
  // instead: 10 + 2 * 0.05 = 10.1.
  EXPECT_FLOAT_EQ(init(1).cool, 9);
  EXPECT_FLOAT_EQ(init(9).buffs[0].multiply, 10.1f);
  EXPECT_FLOAT_EQ(init(15).speedChangeData.speedAdd, 0.2f);
  EXPECT_EQ(init(15).speedChangeData.speedRatio, 1);
  EXPECT_EQ(init(18).shieldChargingData.chargingTime, 6);
  EXPECT_FLOAT_EQ(init(20).buffs[1].multiply, -0.1f);
  // The hit points are whole, so 30.9 loses its fraction.
  EXPECT_EQ(init(22).hpUpData.hpUpValue, 30);
  for (const int id : {0, 2, 25}) EXPECT_FALSE(init(id).hasCool) << id;
}

}  // namespace
}  // namespace Veltharn::Run::Tool
