#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbQuest, type, step, value)
STR_COLUMNS(DbQuest, reward)
using DbQuest_Record = DbRecord<DbQuest_Int, DbQuest_Str>;

// Steps of quests.
class DbQuest : public DbTable<DbQuest, DbQuest_Record> {
 public:
  static constexpr auto File = "quest";
  static constexpr int TIER_QUEST_ID = 31;  // the quest type that follows the player's tier

  int GetId(int type, int step) const;  // 0 when there is no such step
  const RewardPack* GetReward(int quest_id) const {
    return rewards_.Get(*this, DbQuest_Str::reward, quest_id, PackMap::Skip);
  }

 private:
  Derived<std::map<std::pair<int, int>, int>> steps_;
  PackMap rewards_;
};

}  // namespace Veltharn
