// What levels do: the effect of each hero and of each equipped item. A buff's value lands only where the
// template has a buff of its type.
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "race/model/UserDataReader.h"

namespace Veltharn::Run::Tool {

using Setting::BuffType;

namespace {

// First and second ability by hero level, and the skill's value by skill level.
enum Value { A1, A2, SK };
// Selects the setter that Apply calls. Revival and FasterDash change the hero itself, the rest
// change its skill.
enum Effect {
  SkillMul,  // buffs of the skill
  SkillAdd,
  TeamAdd,  // buffs for the runner's side
  TeamHp,
  ZoneMul,    // buffs for runners whom the skill's zones hit
  ZoneScore,  // score for hitting them
  Revival,
  FasterDash
};
// One row is one effect. The tables hold positive values, and a sign of -1 turns one into a
// reduction: 0.2 for hero 3 is set as -0.2 on the speed of those hit.
struct HeroEffect {
  int hero_id;
  Effect effect;
  Value value;
  float sign = 1;
  BuffType buff = BuffType::None;
};
// Rows are matched by hero id, so a hero with two effects has two rows, as 16 does. A hero without
// a row still gets hit points, cool time and speed from the tables.
constexpr HeroEffect HeroEffects[] = {
    {1, SkillMul, A1, 1, BuffType::TreasureScore},
    {2, SkillAdd, A1, 1, BuffType::Speed},
    {3, ZoneMul, A1, -1, BuffType::Speed},
    {3, SkillMul, SK, 1, BuffType::TreasureScore},
    {4, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {5, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {5, Revival, SK},
    {6, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {7, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {8, SkillMul, A1, 1, BuffType::TreasureScore},
    {9, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {10, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {11, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {12, SkillMul, A1, 1, BuffType::TreasureScore},
    {13, ZoneScore, A1},
    {14, ZoneMul, A1, -1, BuffType::Speed},
    {15, SkillAdd, A1, 1, BuffType::Speed},
    {16, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {16, SkillMul, A2, 1, BuffType::TreasureScore},
    {17, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {18, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {19, TeamAdd, A1, 1, BuffType::Speed},
    {20, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {21, SkillAdd, A1, 1, BuffType::Speed},
    {22, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {23, SkillAdd, A1, 1, BuffType::ObstacleScore},
    {23, FasterDash, SK, -1},
    {24, TeamAdd, A1, 1, BuffType::Speed},
    {24, TeamHp, A2},
};
// Has to rise with the highest id in the rows above; a hero beyond it gets no shorter cool time
// from skill levels.
constexpr int LastHeroWithEffects = 24;

// These heroes' skill levels do something else than to shorten the cool time.
constexpr bool HasShorterCool(int hero_id) {
  // The three ids left out are those with an SK row. A new SK row needs its hero left out here
  // too, or one value would both feed the effect and shorten the cool time.
  return hero_id >= 1 && hero_id <= LastHeroWithEffects && hero_id != 3 && hero_id != 5 && hero_id != 23;
}

void Apply(const HeroEffect& e, float value, Setting::HeroData& hero) {
  // These two are handled before the check for a skill, so they also work on a template that has
  // none.
  if (e.effect == Revival) return hero.SetRevivalHp(engine::ToInt(value));
  if (e.effect == FasterDash) return hero.SetMaxDashBySecUp(value);
  Setting::SkillData& skill = hero.skillData;
  if (!skill.hasSkill) return;
  switch (e.effect) {
    case SkillMul:
      return skill.SetBuffMul(e.buff, value);
    case SkillAdd:
      return skill.SetBuffAdd(e.buff, value);
    case TeamAdd:
      return skill.SetTeamBuffAdd(e.buff, value);
    case TeamHp:
      return skill.SetTeamHpUp(engine::ToInt(value));
    case ZoneMul:
      return skill.SetHitEnemyBuffMul(e.buff, value);
    case ZoneScore:
      return skill.SetHitEnemyScore(engine::ToInt(value));
    // Reached by no row, as Revival and FasterDash have already returned.
    default:
      return;
  }
}

enum class ItemEffect { None, Cool, BuffMul, Speed, Shield, HpUp };
// The defaults let a row name just what it needs: {Cool} has no buff and a sign of 1, and {} means
// no effect.
struct ItemRow {
  ItemEffect effect = ItemEffect::None;
  BuffType buff = BuffType::None;
  float sign = 1;
};
// An id not listed gives None, and InitEquippedItemData then leaves that item's values alone.
constexpr ItemRow GetItemRow(int item_id) {
  switch (item_id) {
    case 1:
    case 2:
    case 3:
    case 4:
    case 5:
    case 6:
    case 7:
    case 8:
    case 17:
    case 24:
      return {ItemEffect::Cool};
    case 9:
    case 10:
      return {ItemEffect::BuffMul, BuffType::ObstacleScore};
    case 11:
    case 12:
      return {ItemEffect::BuffMul, BuffType::TreasureScore};
    case 13:
    case 14:
      return {ItemEffect::BuffMul, BuffType::Coin};
    case 15:
    case 16:
      return {ItemEffect::Speed};
    case 18:
    case 19:
      return {ItemEffect::Shield};
    case 20:
    case 21:
      return {ItemEffect::BuffMul, BuffType::Damage, -1};
    case 22:
    case 23:
      return {ItemEffect::HpUp};
    default:
      return {};
  }
}

}  // namespace

void UserDataReader::InitHeroData(Setting::HeroData* heroData, const Setting::HeroLevelData* levelData,
                                  const Setting::IngameSetting* ingameSetting) {
  if (!heroData) return;
  // Comes before the checks, so a hero without usable level data runs with the scene's values, and
  // effects set for an earlier level do not remain under the new ones.
  heroData->RestoreSceneValues();
  const DbHero& table = DbHero::instance();
  if (!levelData || !ingameSetting || !table.HasData(levelData->GetHeroId())) return;
  const int id = levelData->GetHeroId(), level = levelData->GetLevel(),
            skillLevel = levelData->GetSkillLevel();
  // The order must match the enum Value, whose members index this array. The skill's value goes by
  // skill level, the two abilities by hero level.
  const float values[] = {table.GetFirstAbilityValue(id, level), table.GetSecondAbilityValue(id, level),
                          table.GetSkillAbilityValue(id, skillLevel)};
  // For hero 16 two rows match: the first ability value is added to ObstacleScore and the second
  // is set as the multiplier for TreasureScore.
  for (const HeroEffect& e : HeroEffects)
    if (e.hero_id == id) Apply(e, e.sign * values[e.value], *heroData);

  heroData->SetMaxHp(table.GetHpValue(id, level));
  if (heroData->skillData.hasSkill) {
    const float cool = table.GetFloat(id, DbHero_Float::abil_cool);
    // The skill value is the fraction taken off: a cool time of 10 with a value of 0.2 becomes 8,
    // while hero 3 keeps 10.
    heroData->skillData.SetCool(HasShorterCool(id) ? cool * (1 - values[SK]) : cool);
  }
  // Speed is passed on as a ratio to the race's base speed: 12 in the table against 10 gives 1.2.
  // The check avoids dividing by zero or nearly zero. The speed goes by skill level, unlike the
  // hit points.
  if (ingameSetting->moveSpeed > engine::Tolerance)
    heroData->SetSpeedBuff(static_cast<float>(table.GetSpeedValue(id, skillLevel)) /
                           ingameSetting->moveSpeed);
}

void UserDataReader::InitEquippedItemData(Setting::ItemData* itemData,
                                          const Setting::HeroLevelData* levelData) {
  if (!itemData || !itemData->IsEquippedItem()) return;
  const int id = itemData->GetEquippedItemId();
  const DbItem& table = DbItem::instance();
  if (!table.HasData(id)) return;
  // An item that the level data does not list counts as level 1, and a listed level below 1 is
  // raised to 1 before the table is read.
  int level = 1;
  if (levelData) levelData->TryGetItemLevel(id, level);
  const float value = table.GetItemSkillValue(id, std::max(level, 1));
  const ItemRow row = GetItemRow(id);
  switch (row.effect) {
    case ItemEffect::Cool:
      return itemData->SetCool(value);
    case ItemEffect::BuffMul:
      // The sign matters for items 20 and 21, whose value lowers damage: 0.1 is set as -0.1.
      return itemData->SetBuffMul(row.buff, row.sign * value);
    case ItemEffect::Speed:
      return itemData->SetSpeed(1, value);
    case ItemEffect::Shield:
      return itemData->SetShield(value);
    case ItemEffect::HpUp:
      return itemData->SetHpUp(engine::ToInt(value));
    case ItemEffect::None:
      return;
  }
}

}  // namespace Veltharn::Run::Tool
