#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbCircleLv, exp, max_members, attend_point, donate_point, donate_gold, donate_dust)
FLOAT_COLUMNS(DbCircleLv, spd_up, coin_up, point_up)
using DbCircleLv_Record = DbRecord<DbCircleLv_Int, DbCircleLv_Float>;

// Guild levels.
class DbCircleLv : public DbTable<DbCircleLv, DbCircleLv_Record> {
 public:
  static constexpr auto File = "circle_lv";
  static constexpr int DEFAULT_MEMBER_MAX_COUNT = 30;

  int GetLevel(int exp) const { return HighestReached(*this, DbCircleLv_Int::exp, exp); }
  bool IsMaxLevel(int level) const { return level >= Count(); }
  // These two go by place, not by key. Above the last level `GetExp` stays at it.
  int GetExp(int level) const { return GetInt(KeyAt(*this, std::min(level, Count())), DbCircleLv_Int::exp); }
  int GetMaxMemberCount(int level) const { return GetInt(KeyAt(*this, level), DbCircleLv_Int::max_members); }

 private:
  int Count() const { return static_cast<int>(GetKeys().size()); }
};

}  // namespace Veltharn
