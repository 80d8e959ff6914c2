/*
 * Declares the room table and answers both ways: from a room to its reward pack, and from a hero
 * or an emoji back to the room that lists it.
 */
#pragma once
#include "core/tables/Derived.h"

namespace Veltharn {

INT_COLUMNS(DbRoom, tier)
STR_COLUMNS(DbRoom, icon, icon_off, reward, hero_ids, emoji_ids)
LOCAL_COLUMNS(DbRoom, name)
using DbRoom_Record = DbRecord<DbRoom_Int, DbRoom_Str, DbRoom_Local>;

// Rooms to decorate.
class DbRoom : public DbTable<DbRoom, DbRoom_Record> {
 public:
  static constexpr auto File = "room";

  // The room whose completion opens it; 0 when none does.
  int GetHeroUnlockId(int hero_id) const { return heroes_.Get(*this, DbRoom_Str::hero_ids, hero_id); }
  int GetEmojiUnlockId(int emoji_id) const { return emojis_.Get(*this, DbRoom_Str::emoji_ids, emoji_id); }
  const RewardPack* GetRewardPack(int room_id) const {
    return rewards_.Get(*this, DbRoom_Str::reward, room_id, PackMap::Skip);
  }

 private:
  // One map for each list column, so a hero and an emoji with the same id do not mix.
  UnlockMap heroes_, emojis_;
  PackMap rewards_;
};

}  // namespace Veltharn
