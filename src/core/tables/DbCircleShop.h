/*
 * Declares the columns of the guild shop and the class that reads them. The price is a plain
 * number in `cost_point`, while the goods come as a reward pack through `rewards_`.
 */
#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbCircleShop, cost_point)
STR_COLUMNS(DbCircleShop, icon, reward)
LOCAL_COLUMNS(DbCircleShop, name, info)
using DbCircleShop_Record = DbRecord<DbCircleShop_Int, DbCircleShop_Str, DbCircleShop_Local>;

// The guild's shop.
class DbCircleShop : public DbTable<DbCircleShop, DbCircleShop_Record> {
 public:
  static constexpr auto File = "circle_shop";

  const RewardPack* GetReward(int shop_id) const {
    return rewards_.Get(*this, DbCircleShop_Str::reward, shop_id);
  }

 private:
  PackMap rewards_;
};

}  // namespace Veltharn
