#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

STR_COLUMNS(DbTutorial, reward)
LOCAL_COLUMNS(DbTutorial, info)
using DbTutorial_Record = DbRecord<DbTutorial_Str, DbTutorial_Local>;

// Steps of the guide quest.
class DbTutorial : public DbTable<DbTutorial, DbTutorial_Record> {
 public:
  static constexpr auto File = "tutorial";

  bool TryGetIdMax(int& maxId) const {
    maxId = GetKeys().empty() ? 0 : GetKeys().back();
    return !GetKeys().empty();
  }
  const RewardPack* GetReward(int tutorial_id) const {
    return rewards_.Get(*this, DbTutorial_Str::reward, tutorial_id);
  }

 private:
  PackMap rewards_;
};

}  // namespace Veltharn
