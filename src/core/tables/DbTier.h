#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbTier, point, box_id, box_key_cost, box_gem_cost, reward_gem, point_advantage)
STR_COLUMNS(DbTier, icon, hero_ids, emoji_ids)
LOCAL_COLUMNS(DbTier, name)
using DbTier_Record = DbRecord<DbTier_Int, DbTier_Str, DbTier_Local>;

// The ladder that ranking points climb.
class DbTier : public DbTable<DbTier, DbTier_Record> {
 public:
  static constexpr auto File = "tier";
  static constexpr int DefaultTier = 1;

  int GetMinId() const { return GetKeys().empty() ? -1 : GetKeys().front(); }
  int GetMaxId() const { return GetKeys().empty() ? -1 : GetKeys().back(); }
  // The tier that opens it; 0 when none does.
  int GetHeroUnlockId(int hero_id) const { return heroes_.Get(*this, DbTier_Str::hero_ids, hero_id); }
  int GetEmojiUnlockId(int emoji_id) const { return emojis_.Get(*this, DbTier_Str::emoji_ids, emoji_id); }
  // A point below the first tier gives the highest one.
  int GetTier(int point) const;

 private:
  UnlockMap heroes_, emojis_;
};

}  // namespace Veltharn
