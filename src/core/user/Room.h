#pragma once
#include "engine/Fields.h"

namespace Veltharn {

// A decoration room that the player opened.
struct Room {
  int room_id = 0;
  uint32_t item_flag = 0;  // bit s: the piece of slot s stands there
  bool complete = false;
  FIELDS(engine::NoBase, room_id, item_flag, complete)

  bool HasItem(int slot) const { return slot >= 0 && (item_flag >> (slot & 31) & 1); }
  bool HasAllItems() const;
  bool CanComplete() const { return !complete && HasAllItems(); }
};

}  // namespace Veltharn
