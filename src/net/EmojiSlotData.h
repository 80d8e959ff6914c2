#pragma once
#include "engine/Fields.h"

namespace Veltharn {

// One of the places from which an emoticon is sent in a race.
struct EmojiSlotData {
  int slotId = 0, emojiId = 0;  // 0: empty
  FIELDS(engine::NoBase, slotId, emojiId)
};

}  // namespace Veltharn
