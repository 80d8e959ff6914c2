#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbHeroLv, token1, gold1, token2, gold2, token3, gold3, token4, gold4)

class DbHeroLv_Record : public DbRecord<DbHeroLv_Int> {
 public:
  int GetToken(int grade) const { return IsGrade(grade) ? GetInt(DbHeroLv_Int(2 * grade - 2)) : 0; }
  int GetGold(int grade) const { return IsGrade(grade) ? GetInt(DbHeroLv_Int(2 * grade - 1)) : 0; }

 private:
  static bool IsGrade(int grade) { return grade >= 1 && grade <= 4; }
};

// What the levels of a hero take, by its grade. Tokens are running totals.
class DbHeroLv : public DbTable<DbHeroLv, DbHeroLv_Record> {
 public:
  static constexpr auto File = "hero_lv";

  int GetMaxLevel(int grade) const;  // the first level that cannot be left for gold
  int GetMaxToken(int grade) const { return GetToken(GetMaxLevel(grade), grade); }
  int GetToken(int level, int grade) const {
    const DbHeroLv_Record* row = GetRecord(level);
    return row ? row->GetToken(grade) : 0;
  }
  int GetGold(int level, int grade) const {
    const DbHeroLv_Record* row = GetRecord(level);
    return row ? row->GetGold(grade) : 0;
  }
};

}  // namespace Veltharn
