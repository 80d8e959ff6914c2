/*
 * Joins an item's level and tokens with the item and level tables to tell its value and whether it
 * can go up. Tokens are a running total that spending does not reduce, so the needs compared with
 * them are totals too, and progress within a level is the difference from GetUsedToken.
 */
#include "core/user/Item.h"

#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"

namespace Veltharn {

int Item_Base::GetGrade() const { return DbItem::instance().GetInt(item_id, DbItem_Int::grade); }
const DbItem_Record* Item_Base::GetInfo() const { return DbItem::instance().GetRecord(item_id); }
int Item_Base::GetUsedToken() const { return DbItemLv::instance().GetToken(GetLevel() - 1, GetGrade()); }

// Level 1 gives the bare val. With val 10 and val_up 2, level 3 gives 10 + 2 * 2 = 14.
float Item_Base::GetValue() const {
  const DbItem& items = DbItem::instance();
  return items.GetFloat(item_id, DbItem_Float::val) +
         items.GetFloat(item_id, DbItem_Float::val_up) * static_cast<float>(GetLevel() - 1);
}

int Item::GetLevelUpToken() const { return DbItemLv::instance().GetToken(GetLevel(), GetGrade()); }
int Item::GetMaxToken() const { return DbItemLv::instance().GetMaxToken(GetGrade()); }
int Item::GetLevelUpCost() const { return DbItemLv::instance().GetGold(GetLevel(), GetGrade()); }
bool Item::IsMaxLevel() const { return DbItemLv::instance().IsMaxLevel(level); }

bool Item::CanLevelUp() const {
  const User* user = LiveUser();
  return user && IsEnoughGold(user->gold) && IsEnoughToken();
}
// A need below 1 from the table refuses the level-up instead of making it free; the cost in
// IsEnoughGold works alike.
bool Item::IsEnoughToken() const {
  const int need = GetLevelUpToken();
  return need >= 1 && token >= need;
}
bool Item::IsEnoughGold(int gold) const {
  const int cost = GetLevelUpCost();
  return cost >= 1 && gold >= cost;
}

void Item::ClearTokenGold() {
  token_gold = 0;
  token = GetMaxToken();
}

void Item::CopyTo(Item& to) const {
  to.level = level;
  to.token = token;
}

}  // namespace Veltharn
