/*
 * Declares the hero table and works out a hero's values at a given level. Each value has a base
 * column and a step column, and the public getters differ just in the pair they hand to `At`.
 * Health and the two abilities grow with the hero's level, speed and the skill with the skill's
 * level, so callers must pass the right one.
 */
#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbHero, grade, hp, hp_up, spd, spd_up)
FLOAT_COLUMNS(DbHero, abil_cool, abil1_val, abil1_val_up, abil2_val, abil2_val_up, skill_val, skill_val_up)
STR_COLUMNS(DbHero, icon, emblem_icon, token_icon, abil_icon, abil_desc_icon, skill_icon, skill_abil_icon,
            hero_scripts, skill_elements)
LOCAL_COLUMNS(DbHero, name, abil_name, abil_info, skill_name, skill_info)

class DbHero_Record : public DbRecord<DbHero_Int, DbHero_Float, DbHero_Str, DbHero_Local> {
 public:
  // Parsed from the text cell on each call, so keep the result when looping.
  std::vector<int> GetSkillElements() const;  // what a skill level-up consumes
  std::vector<int> GetHeroScripts() const;    // texts spoken in the lobby
};

class DbHero : public DbTable<DbHero, DbHero_Record> {
 public:
  static constexpr auto File = "hero";

  int GetHeroTotalCount() const { return static_cast<int>(GetKeys().size()); }
  int GetGrade(int id) const { return GetInt(id, DbHero_Int::grade); }
  std::vector<int> GetSkillElements(int id) const;
  std::vector<int> GetHeroScripts(int id) const;

  // By hero level.
  int GetHpValue(int hero_id, int level) const {
    return At(hero_id, level, DbHero_Int::hp, DbHero_Int::hp_up);
  }
  float GetFirstAbilityValue(int hero_id, int level) const {
    return At(hero_id, level, DbHero_Float::abil1_val, DbHero_Float::abil1_val_up);
  }
  float GetSecondAbilityValue(int hero_id, int level) const {
    return At(hero_id, level, DbHero_Float::abil2_val, DbHero_Float::abil2_val_up);
  }
  // By skill level.
  int GetSpeedValue(int hero_id, int level) const {
    return At(hero_id, level, DbHero_Int::spd, DbHero_Int::spd_up);
  }
  float GetSkillAbilityValue(int hero_id, int level) const {
    return At(hero_id, level, DbHero_Float::skill_val, DbHero_Float::skill_val_up);
  }

 private:
  // Level 1 gives the bare base: with base 100 and step 10, level 3 gives 100 + 2 * 10 = 120.
  // Levels below 1 give 0, not the base.
  int At(int hero_id, int level, DbHero_Int base, DbHero_Int step) const {
    return level < 1 ? 0 : GetInt(hero_id, base) + (level - 1) * GetInt(hero_id, step);
  }
  // Chosen over the one above by the type of the columns; base and step must both be float
  // columns.
  float At(int hero_id, int level, DbHero_Float base, DbHero_Float step) const {
    return level < 1 ? 0 : GetFloat(hero_id, base) + GetFloat(hero_id, step) * static_cast<float>(level - 1);
  }
};

}  // namespace Veltharn
