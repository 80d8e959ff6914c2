#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbHeroSkillLv, gold, element1_count, element2_count, element3_count, element4_count)
FLOAT_COLUMNS(DbHeroSkillLv, chance)
class DbHeroSkillLv_Record : public DbRecord<DbHeroSkillLv_Int, DbHeroSkillLv_Float> {};

// What it takes to leave a skill level. Level 0 makes the skill item.
class DbHeroSkillLv : public DbTable<DbHeroSkillLv, DbHeroSkillLv_Record> {
 public:
  static constexpr auto File = "hero_skill_lv";

  int GetMaxLevel() const { return GetKeys().empty() ? 0 : GetKeys().back(); }
  int GetLevelUpCost(int level) const { return level < 0 ? 0 : GetInt(level, DbHeroSkillLv_Int::gold); }
  // Of each listed element of that grade.
  int GetElementCount(int level, int grade) const {
    return grade >= 1 && grade <= 4 ? GetInt(level, DbHeroSkillLv_Int(grade)) : 0;
  }
};

}  // namespace Veltharn
