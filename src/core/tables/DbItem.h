/*
 * Declares the item table, with grade, counts and the value of an item's skill by level.
 */
#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbItem, type, grade)
FLOAT_COLUMNS(DbItem, val, val_up)
STR_COLUMNS(DbItem, icon, token_icon)
LOCAL_COLUMNS(DbItem, name, info)
class DbItem_Record : public DbRecord<DbItem_Int, DbItem_Float, DbItem_Str, DbItem_Local> {};

class DbItem : public DbTable<DbItem, DbItem_Record> {
 public:
  static constexpr auto File = "item";

  // An empty table gives -1, not 0 as in the level tables.
  int GetMaxLevel() const { return GetKeys().empty() ? -1 : GetKeys().back(); }  // the largest id, in fact
  int GetTotalItemCount() const { return static_cast<int>(GetKeys().size()); }
  // Ids below 1 count as grade 1 without a lookup.
  int GetGrade(int id) const { return id < 1 ? 1 : GetInt(id, DbItem_Int::grade); }
  float GetItemSkillValue(int id, int level) const;
};

}  // namespace Veltharn
