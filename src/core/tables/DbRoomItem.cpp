/*
 * Searches the furniture rows by room, with or without a slot.
 */
#include "core/tables/DbRoomItem.h"

namespace Veltharn {

// Goes through the keys in order, so the first of two rows for one slot holds.
int DbRoomItem::GetId(int room_id, int slot) const {
  for (const int id : GetKeys())
    if (GetInt(id, DbRoomItem_Int::room_id) == room_id && GetInt(id, DbRoomItem_Int::slot) == slot) return id;
  return 0;
}

std::vector<int> DbRoomItem::GetRoomItemIds(int room_id) const {
  std::vector<int> ids;
  for (const int id : GetKeys())
    if (GetInt(id, DbRoomItem_Int::room_id) == room_id) ids.push_back(id);
  return ids;
}

}  // namespace Veltharn
