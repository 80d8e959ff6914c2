#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbRizUdeTier, point, point_advantage)
using DbRizUdeTier_Record = DbRecord<DbRizUdeTier_Int>;

// League tiers.
class DbRizUdeTier : public DbTable<DbRizUdeTier, DbRizUdeTier_Record> {
 public:
  static constexpr auto File = "rizude_tier";

  // Points on top of each league result.
  int GetRizUdeAdvantage(int point) const {
    return GetInt(HighestReached(*this, DbRizUdeTier_Int::point, point), DbRizUdeTier_Int::point_advantage);
  }
};

}  // namespace Veltharn
