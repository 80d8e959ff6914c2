/*
 * Compares server dates, so the 15th and 16th fall apart while the 16th and 31st belong together.
 */
#include "core/user/HalfMonth.h"

#include "core/ServerTimeUtil.h"

namespace Veltharn {

bool IsInThisHalfMonth(int time) {
  const ServerTimeUtil& clock = ServerTimeUtil::instance();
  const auto then = clock.GetServerDateTime(time), now = clock.GetServerDateTime();
  return then.year == now.year && then.month == now.month && (then.day < 16) == (now.day < 16);
}

}  // namespace Veltharn
