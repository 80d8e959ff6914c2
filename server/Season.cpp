#include "Season.h"

#include "core/ServerTimeUtil.h"

namespace Veltharn::server {

Season Season::At(int time) {
  constexpr int FirstYear = 2026;
  constexpr int Offset = ServerTimeUtil::KoreaDayLimitOffset;
  DateTime day = ServerTimeUtil::instance().GetServerDateTime(time);
  const bool second = day.day >= 16;
  const int months = (day.year - FirstYear) * 12 + day.month - 1;
  day = {day.year, day.month, second ? 16 : 1};
  const auto start = static_cast<int>(day.ToUnix() - Offset);
  DateTime next{day.year, day.month, 16};
  if (second) next = day.month == 12 ? DateTime{day.year + 1} : DateTime{day.year, day.month + 1};
  return {std::max(months * 2 + second + 1, 1), start, static_cast<int>(next.ToUnix() - Offset)};
}

Season Season::Now() { return At(ServerTimeUtil::instance().GetServerUnixtime()); }

}  // namespace Veltharn::server
