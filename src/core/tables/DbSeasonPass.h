/*
 * Declares the steps of the season pass, each with a free and a paid reward. `GetMaxPassId` turns
 * points into a step, whose key then leads to both rewards.
 */
#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbSeasonPass, point)
STR_COLUMNS(DbSeasonPass, free_reward, pass_reward)
using DbSeasonPass_Record = DbRecord<DbSeasonPass_Int, DbSeasonPass_Str>;

class DbSeasonPass : public DbTable<DbSeasonPass, DbSeasonPass_Record> {
 public:
  static constexpr auto File = "season_pass";

  const RewardPack* GetFreeReward(int key) const {
    return free_.Get(*this, DbSeasonPass_Str::free_reward, key);
  }
  const RewardPack* GetPassReward(int key) const {
    return pass_.Get(*this, DbSeasonPass_Str::pass_reward, key);
  }
  int GetMaxPassId(uint32_t point) const { return HighestReached(*this, DbSeasonPass_Int::point, point); }
  // True from the last key on. An empty table is never complete, and the check also guards
  // `back()`.
  bool IsCompleteSeasonPass(int currIndex) const {
    return !GetKeys().empty() && currIndex >= GetKeys().back();
  }

 private:
  PackMap free_, pass_;
};

}  // namespace Veltharn
