/*
 * Declares the columns of the box table and the class that reads them. The column lists provide
 * enums such as `DbBox_Str`, whose enumerators name the cell to read. `GetReward` passes one of
 * these to `rewards_` together with the box id.
 */
#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbBox, gold_min, gold_max, gem_min, gem_max, hero_skill_token_min, hero_skill_token_max,
            hero3_min, hero4_min, item3_min, item4_min)
FLOAT_COLUMNS(DbBox, hero_skill_token_chance)
STR_COLUMNS(DbBox, hero_token, item_token, reward)
LOCAL_COLUMNS(DbBox, name)
using DbBox_Record = DbRecord<DbBox_Int, DbBox_Float, DbBox_Str, DbBox_Local>;

// The reward boxes of the tiers.
class DbBox : public DbTable<DbBox, DbBox_Record> {
 public:
  static constexpr auto File = "box";

  const RewardPack* GetReward(int box_id) const { return rewards_.Get(*this, DbBox_Str::reward, box_id); }

 private:
  PackMap rewards_;
};

}  // namespace Veltharn
