#include "core/user/Player.h"

#include "core/tables/DbUserLv.h"

namespace Veltharn {

// A new player is at level 1 even before the tables are loaded.
int Player::level() const { return exp == 0 ? 1 : DbUserLv::instance().GetLevel(exp); }

}  // namespace Veltharn
