#pragma once
#include <utility>
#include <vector>

#include "engine/Fields.h"

namespace Veltharn {

// What the player's hero did in a race; goes to the server with the result.
struct IngameActionCount {
  int playPoint = 0, gold = 0;
  std::vector<std::pair<int, int>> elementIdCount;  // id and count, in the order in which they were found
  int attack = 0, defense = 0, jump = 0, dash = 0, destroy = 0, randomBoxUse = 0;
  FIELDS(engine::NoBase, playPoint, gold, attack, defense, jump, dash, destroy, randomBoxUse)
};

}  // namespace Veltharn
