#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbEmoji, reward_from)
STR_COLUMNS(DbEmoji, cost, icon)
using DbEmoji_Record = DbRecord<DbEmoji_Int, DbEmoji_Str>;

class DbEmoji : public DbTable<DbEmoji, DbEmoji_Record> {
 public:
  static constexpr auto File = "emoji";

  int GetCost(int emojiId) const {  // gems
    const RewardPack* cost = costs_.Get(*this, DbEmoji_Str::cost, emojiId);
    return cost ? cost->gem : 0;
  }

 private:
  PackMap costs_;
};

}  // namespace Veltharn
