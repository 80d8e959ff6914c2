/*
 * Declares what item levels cost and finds the right column from a grade. The table finds the row
 * by level, then the record picks the cell; a missing row or grade gives 0.
 */
#pragma once
#include "core/DbTable.h"

namespace Veltharn {

// Token and gold must keep alternating by grade, since the getters compute the position.
INT_COLUMNS(DbItemLv, token1, gold1, token2, gold2, token3, gold3)

class DbItemLv_Record : public DbRecord<DbItemLv_Int> {
 public:
  // Grade 2 gives position 2, `token2`; `GetGold` gives 3, `gold2`.
  int GetToken(int grade) const { return IsGrade(grade) ? GetInt(DbItemLv_Int(2 * grade - 2)) : 0; }
  int GetGold(int grade) const { return IsGrade(grade) ? GetInt(DbItemLv_Int(2 * grade - 1)) : 0; }

 private:
  static bool IsGrade(int grade) { return grade >= 1 && grade <= 3; }
};

// What the levels of an item take, by its grade. Tokens are running totals.
class DbItemLv : public DbTable<DbItemLv, DbItemLv_Record> {
 public:
  static constexpr auto File = "item_lv";

  int GetMaxLevel() const { return GetKeys().empty() ? 0 : GetKeys().back(); }
  // In an empty table level 0 already counts as the maximum.
  bool IsMaxLevel(int level) const { return level >= GetMaxLevel(); }
  int GetMaxToken(int grade) const { return GetToken(GetMaxLevel(), grade); }
  int GetToken(int level, int grade) const {
    const DbItemLv_Record* row = GetRecord(level);
    return row ? row->GetToken(grade) : 0;
  }
  int GetGold(int level, int grade) const {
    const DbItemLv_Record* row = GetRecord(level);
    return row ? row->GetGold(grade) : 0;
  }
};

}  // namespace Veltharn
