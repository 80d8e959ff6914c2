#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbUserLv, exp)
FLOAT_COLUMNS(DbUserLv, get_score, get_coin, get_shield, get_speed)
using DbUserLv_Record = DbRecord<DbUserLv_Int, DbUserLv_Float>;

// Player levels. The bonuses for races are fractions.
class DbUserLv : public DbTable<DbUserLv, DbUserLv_Record> {
 public:
  static constexpr auto File = "user_lv";

  int GetLevel(int exp) const { return HighestReached(*this, DbUserLv_Int::exp, exp); }
  bool IsMaxLevel(int level) const { return level >= Count(); }
  // These go by place, not by key. Above the last level `GetExp` stays at it and the bonuses are 0.
  int GetExp(int level) const { return GetInt(KeyAt(*this, std::min(level, Count())), DbUserLv_Int::exp); }
  float GetIncreaseScorePercent(int level) const { return Bonus(level, DbUserLv_Float::get_score); }
  float GetIncreaseCoinPercent(int level) const { return Bonus(level, DbUserLv_Float::get_coin); }
  float GetDecreaseDamagePercent(int level) const { return Bonus(level, DbUserLv_Float::get_shield); }
  float GetIncreaseSpeedPercent(int level) const { return Bonus(level, DbUserLv_Float::get_speed); }

 private:
  int Count() const { return static_cast<int>(GetKeys().size()); }
  float Bonus(int level, DbUserLv_Float column) const { return GetFloat(KeyAt(*this, level), column); }
};

}  // namespace Veltharn
