/*
 * Selects shop rows by tab and finds the one that the month premium pays for.
 */
#include "core/tables/DbShop.h"

namespace Veltharn {

int DbShop::PremiumDailyShopId() const {
  const auto& costs = costs_.All(*this, DbShop_Str::cost);
  // Searched from the end, so the last matching row wins.
  for (auto cost = costs.rbegin(); cost != costs.rend(); ++cost)
    if (cost->second->month_premium >= 1) return cost->first;
  return 0;
}

std::vector<int> DbShop::GetShopItemId(int tabType) const {
  std::vector<int> ids;
  for (const int id : GetKeys())
    if (GetInt(id, DbShop_Int::tab) == tabType) ids.push_back(id);
  return ids;
}

std::vector<Pair<int, int>> DbShop::GetShopItemIdTabOrder(int tabType) const {
  std::vector<Pair<int, int>> rows;
  for (const int id : GetShopItemId(tabType)) rows.push_back({id, GetInt(id, DbShop_Int::tab_order)});
  // Turns the key order around; `tab_order` is passed along but not sorted by.
  std::reverse(rows.begin(), rows.end());
  return rows;
}

}  // namespace Veltharn
