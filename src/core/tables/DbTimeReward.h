#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbTimeReward, gold, gem, dust, element)
STR_COLUMNS(DbTimeReward, element_chance)
using DbTimeReward_Record = DbRecord<DbTimeReward_Int, DbTimeReward_Str>;

// What gathers within a whole day, by the number of completed rooms plus 1.
class DbTimeReward : public DbTable<DbTimeReward, DbTimeReward_Record> {
 public:
  static constexpr auto File = "time_reward";
  static constexpr int TIME_REWARD_COOLTIME = 3600, TIME_REWARD_MAX_TIME = 86400;
};

}  // namespace Veltharn
