/*
 * Declares the columns of the ad table and the class that reads them. A reward is looked up by ad
 * id through `rewards_`, which is handed the table and the column on each call.
 */
#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbAd, period, max, cooltime)
STR_COLUMNS(DbAd, ad_unit_id, reward)
LOCAL_COLUMNS(DbAd, info)
using DbAd_Record = DbRecord<DbAd_Int, DbAd_Str, DbAd_Local>;

// Places that offer rewarded ads.
class DbAd : public DbTable<DbAd, DbAd_Record> {
 public:
  static constexpr auto File = "ad";
  static constexpr int INGAME_REWARD = 1, OUTGAME_REWARD = 2, TIME_REWARD = 3;

  // Of one viewing.
  const RewardPack* GetCachedRewardPack(int adId) const {
    return rewards_.Get(*this, DbAd_Str::reward, adId, PackMap::Skip);
  }

 private:
  PackMap rewards_;
};

}  // namespace Veltharn
