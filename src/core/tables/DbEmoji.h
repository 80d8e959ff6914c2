/*
 * Declares the emoji table and tells which emojis are for sale and at what price. `SoldCount`
 * applies `IsSold` to the keys anew on each call.
 */
#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbEmoji, reward_from)
STR_COLUMNS(DbEmoji, cost, icon)
using DbEmoji_Record = DbRecord<DbEmoji_Int, DbEmoji_Str>;

class DbEmoji : public DbTable<DbEmoji, DbEmoji_Record> {
 public:
  static constexpr auto File = "emoji";

  static constexpr int Sold = 2, Won = 3;  // values of `reward_from`
  bool IsSold(int emojiId) const { return GetInt(emojiId, DbEmoji_Int::reward_from) == Sold; }
  int SoldCount() const {
    return static_cast<int>(std::ranges::count_if(GetKeys(), [this](int id) { return IsSold(id); }));
  }
  // The cost cell is read as a reward pack, of which just the gems count; no pack means 0.
  int GetCost(int emojiId) const {  // gems
    const RewardPack* cost = costs_.Get(*this, DbEmoji_Str::cost, emojiId);
    return cost ? cost->gem : 0;
  }

 private:
  PackMap costs_;
};

}  // namespace Veltharn
