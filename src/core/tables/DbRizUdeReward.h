#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbRizUdeReward, gem, dust)
STR_COLUMNS(DbRizUdeReward, icon_back)
LOCAL_COLUMNS(DbRizUdeReward, name)
using DbRizUdeReward_Record = DbRecord<DbRizUdeReward_Int, DbRizUdeReward_Str, DbRizUdeReward_Local>;

// Rewards of a league season. Ids up to 30 are places, larger ones percentiles times 100.
class DbRizUdeReward : public DbTable<DbRizUdeReward, DbRizUdeReward_Record> {
 public:
  static constexpr auto File = "rizude_reward";

  int GetId(int ranking, int percent) const {
    if (ranking <= 0) return 0;
    const int threshold = ranking < 31 ? ranking : percent * 100;
    const auto& ids = GetKeys();
    const auto id = std::lower_bound(ids.begin(), ids.end(), threshold);
    return id == ids.end() ? 0 : *id;
  }
};

}  // namespace Veltharn
