/*
 * Defines the rarity grades and the table with prices, icons and names for each. Hero and item
 * values stand side by side in one row, so a grade is all a caller needs.
 */
#pragma once
#include "core/DbTable.h"

namespace Veltharn {

// Grades of heroes, items and elements; keys of the table.
enum class EHeroRarity { Normal = 1, Rare, Epic, Legendary };
// Counts from 1 to match the keys, so Legendary is 4.
enum class EItemRarity { Normal = 1, Rare, Epic, Legendary };

INT_COLUMNS(DbGrade, hero_token_gold, item_token_gold, hero_mileage_token, item_mileage_token)
FLOAT_COLUMNS(DbGrade, gradeUpChance)
STR_COLUMNS(DbGrade, hero_token_icon, item_token_icon)
LOCAL_COLUMNS(DbGrade, hero_name, item_name)
using DbGrade_Record = DbRecord<DbGrade_Int, DbGrade_Float, DbGrade_Str, DbGrade_Local>;

class DbGrade : public DbTable<DbGrade, DbGrade_Record> {
 public:
  static constexpr auto File = "grade";
};

}  // namespace Veltharn
