/*
 * Declares the furniture table, where a piece is found by its own id or by room and slot. The
 * getters that take a room and a slot first turn them into an id with `GetId`, then read the cell.
 */
#pragma once
#include "core/DbTable.h"

namespace Veltharn {

// Each element's id and count must stay next to each other, in this order, because
// `GetElementCell` steps over them in twos.
INT_COLUMNS(DbRoomItem, room_id, slot, reward_type, gold, elem_id1, elem_cnt1, elem_id2, elem_cnt2, elem_id3,
            elem_cnt3)
FLOAT_COLUMNS(DbRoomItem, reward)
STR_COLUMNS(DbRoomItem, icon, icon_off)
LOCAL_COLUMNS(DbRoomItem, name, desc)
using DbRoomItem_Record = DbRecord<DbRoomItem_Int, DbRoomItem_Float, DbRoomItem_Str, DbRoomItem_Local>;

// Furniture. Each piece gives a bonus in races.
class DbRoomItem : public DbTable<DbRoomItem, DbRoomItem_Record> {
 public:
  static constexpr auto File = "room_item";
  static constexpr int RewardTypeMax = 5;

  int GetId(int room_id, int slot) const;              // 0 when there is no such piece
  std::vector<int> GetRoomItemIds(int room_id) const;  // ascending
  // `idx` 0 to 2: the elements that a piece takes.
  int GetNeedElementId(int itemId, int idx) const {
    return GetElementCell(itemId, idx, DbRoomItem_Int::elem_id1);
  }
  int GetItemElementAmount(int item_id, int idx) const {
    return GetElementCell(item_id, idx, DbRoomItem_Int::elem_cnt1);
  }
  // Returns the id of the text, not the text itself.
  int GetItemLocalName(int room_id, int slot) const {
    return GetLocalId(GetId(room_id, slot), DbRoomItem_Local::name);
  }
  int GetItemLocalDesc(int room_id, int slot) const {
    return GetLocalId(GetId(room_id, slot), DbRoomItem_Local::desc);
  }
  float GetItemReward(int room_id, int slot) const { return GetItemReward(GetId(room_id, slot)); }
  float GetItemReward(int item_id) const { return GetFloat(item_id, DbRoomItem_Float::reward); }

 private:
  // `first` picks ids or counts: from `elem_cnt1`, `idx` 2 moves 4 columns on to `elem_cnt3`. An
  // index outside 0 to 2 gives 0 and never reaches another column.
  int GetElementCell(int id, int idx, DbRoomItem_Int first) const {
    return idx >= 0 && idx <= 2 ? GetInt(id, DbRoomItem_Int(static_cast<int>(first) + 2 * idx)) : 0;
  }
};

}  // namespace Veltharn
