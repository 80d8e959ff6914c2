#pragma once
#include <algorithm>

#include "engine/Fields.h"

namespace Veltharn {

class DbItem_Record;

struct Item_Base {
  virtual ~Item_Base() = default;

  int item_id = 0;

  virtual int GetLevel() const { return std::max(level, 1); }
  int GetGrade() const;
  const DbItem_Record* GetInfo() const;
  float GetValue() const;

 protected:
  int level = 0;
  int GetUsedToken() const;  // spent to reach the current level
  FIELDS(engine::NoBase, item_id, level)
};

// An item that the player owns.
struct Item : Item_Base {
  int token = 0;       // every one received, spent ones included
  int token_gold = 0;  // paid out for tokens above the maximum
  FIELDS(Item_Base, token, token_gold)

  // Tokens towards the next level, and how many it takes.
  int GetCurrentToken() const { return token - GetUsedToken(); }
  int GetCurrentLevelUpToken() const { return GetLevelUpToken() - GetUsedToken(); }
  int GetLevelUpToken() const;
  int GetMaxToken() const;
  int GetLevelUpCost() const;
  bool IsMaxLevel() const;
  bool CanLevelUp() const;
  bool IsEnoughToken() const;
  bool IsEnoughGold(int gold) const;
  void ClearTokenGold();

  void CopyTo(Item& to) const;  // level and tokens
};

}  // namespace Veltharn
