#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbBestRecord, point, reward_gem)
using DbBestRecord_Record = DbRecord<DbBestRecord_Int>;

// Steps of the challenge for best scores.
class DbBestRecord : public DbTable<DbBestRecord, DbBestRecord_Record> {
 public:
  static constexpr auto File = "best_record";

  int MaxKey() const { return GetKeys().empty() ? 0 : GetKeys().back(); }
  // Above the last step they stay at it.
  int GetTargetPoint(int tableId) const { return At(tableId, DbBestRecord_Int::point); }
  int GetReward(int tableId) const { return At(tableId, DbBestRecord_Int::reward_gem); }

 private:
  int At(int id, DbBestRecord_Int column) const {
    return id < 1 ? 0 : GetInt(std::min(id, MaxKey()), column);
  }
};

}  // namespace Veltharn
