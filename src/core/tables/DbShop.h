#pragma once
#include "core/Pair.h"
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbShop, tab, tab_order, cnt, sale)
STR_COLUMNS(DbShop, icon, cost, reward)
LOCAL_COLUMNS(DbShop, name, info)
using DbShop_Record = DbRecord<DbShop_Int, DbShop_Str, DbShop_Local>;

class DbShop : public DbTable<DbShop, DbShop_Record> {
 public:
  static constexpr auto File = "shop";
  enum Tab { HeroBoxes = 1, ItemBoxes, AdOffers, GoodsOffers, Packages };
  // Packages with a layout of their own.
  static constexpr int MONTH_PACKAGE_ID = 1001, DUST_PACKAGE_ID = 1002, GOLD_PACKAGE_ID = 1003,
                       LEGEND_TOKEN_PACKAGE_ID = 1004, AD_REMOVE_PACKAGE_ID = 1005,
                       STARTER_TOKEN_PACKAGE_ID = 1006, FIRST_GEM_PACKAGE_ID = 1007,
                       SECOND_GEM_PACKAGE_ID = 1008;

  // Null for a row without one.
  const RewardPack* GetCost(int shop_id) const { return costs_.Get(*this, DbShop_Str::cost, shop_id); }
  const RewardPack* GetReward(int shop_id) const { return rewards_.Get(*this, DbShop_Str::reward, shop_id); }
  int PremiumDailyShopId() const;  // the daily claim of the month premium; 0 when there is none
  std::vector<int> GetShopItemId(int tabType) const;  // ascending
  // With `tab_order` as second; the largest id first.
  std::vector<Pair<int, int>> GetShopItemIdTabOrder(int tabType) const;

 private:
  PackMap costs_, rewards_;
};

}  // namespace Veltharn
