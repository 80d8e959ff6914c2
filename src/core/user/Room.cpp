/*
 * Checks a room's slot bits against the pieces its table lists; a room without listed pieces is
 * never full, though all_of alone would say so.
 */
#include "core/user/Room.h"

#include "core/tables/DbRoomItem.h"

namespace Veltharn {

bool Room::HasAllItems() const {
  const DbRoomItem& pieces = DbRoomItem::instance();
  const auto& ids = pieces.GetRoomItemIds(room_id);
  return !ids.empty() && std::all_of(ids.begin(), ids.end(), [&](int id) {
    return HasItem(pieces.GetInt(id, DbRoomItem_Int::slot));
  });
}

}  // namespace Veltharn
