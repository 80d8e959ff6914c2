/*
 * Derives server time from the device clock plus a stored gap, and works out waiting times and day
 * changes from it. Until SetServerTime has been called the gap is 0 and device time is used. Days
 * and periods are numbered by shifting a time by an offset and dividing, so two times belong
 * together when their numbers are equal.
 */
#include "core/ServerTimeUtil.h"

#include <algorithm>

#include "platform/Services.h"

namespace Veltharn {

ServerTimeUtil& ServerTimeUtil::instance() {
  static ServerTimeUtil util;
  return util;
}

int32_t ServerTimeUtil::GetUnixtime() const {
  return static_cast<int32_t>(platform::Services::Get().device->UnixTime());
}

int32_t ServerTimeUtil::GetServerUnixtime(bool) const { return GetUnixtime() + _serverTimeGap; }

int32_t ServerTimeUtil::GetServerElapsedDays(int32_t t) const {
  return static_cast<int32_t>(GetServerDateTime().DayNumber() - GetServerDateTime(t).DayNumber());
}

int32_t ServerTimeUtil::GetServerRestTimeToDayLimit() const {
  const DateTime now = GetServerDateTime();
  // Runs from 86400 at midnight down to 1 in the last second; it is never 0.
  return DayInSec - now.hour * HourInSec - now.minute * MinInSec - now.second;
}

int32_t ServerTimeUtil::GetElapsedTime(int32_t serverUnixtime, int32_t timer) const {
  return std::max(0, serverUnixtime - timer);
}

int32_t ServerTimeUtil::GetRestTimeToCoolEnd(int32_t serverUnixtime, int32_t maxTime, int32_t timer,
                                             bool& hasValidRestTime) const {
  const int32_t elapsed = serverUnixtime - timer;
  // With maxTime 60 and timer 100, time 130 leaves 30 and time 170 leaves 0. Time 90 lies before
  // the timer: the full 60 comes back and the flag is false.
  hasValidRestTime = elapsed >= 0;
  return hasValidRestTime ? std::max(0, maxTime - elapsed) : maxTime;
}

int32_t ServerTimeUtil::GetRestTimeToNextStart(int32_t serverUnixtime, int32_t nextTime,
                                               bool& hasValidRestTime, int32_t) const {
  const int32_t rest = nextTime - serverUnixtime;
  // Here the flag turns false once the start has passed; at the start itself, 0 is still valid.
  hasValidRestTime = rest >= 0;
  return std::max(0, rest);
}

int32_t ServerTimeUtil::GetRestTimeToDayLimitedCoolEnd(int32_t serverUnixtime, int32_t maxTime, int32_t timer,
                                                       bool& hasValidRestTime) const {
  if (!IsInDayLimit(timer)) {
    hasValidRestTime = true;
    return 0;
  }
  const int32_t rest = GetRestTimeToCoolEnd(serverUnixtime, maxTime, timer, hasValidRestTime);
  if (hasValidRestTime && rest < 1) return 0;
  const int32_t restOfDay = GetRestTimeToDayLimit(serverUnixtime);
  // The shorter wait wins: with 600 seconds of cool-down and 200 of the day left, 200 comes back,
  // and the flag is then true even for a timer in the future.
  if (restOfDay > rest) return rest;
  hasValidRestTime = true;
  return restOfDay;
}

int32_t ServerTimeUtil::GetDayLimitDayWithOffset(int32_t time, int32_t offset) const {
  return GetPeriod(time, offset, DayInSec);
}

int32_t ServerTimeUtil::GetPeriod(int32_t time, int32_t offset, int32_t period) const {
  // Time 60000 with offset 32400 and a period of 86400 gives 92400 / 86400 = 1; without the offset
  // it would be 0.
  return period < 1 || time + offset < 1 ? 0 : (time + offset) / period;
}

bool ServerTimeUtil::IsOnPeriod(int32_t time, int32_t period) const {
  return period >= 1 &&
         GetPeriod(GetServerUnixtime(), _dayLimitOffset, period) == GetPeriod(time, _dayLimitOffset, period);
}

int32_t ServerTimeUtil::GetPeriodRestTime(int32_t period) const {
  // Exactly on a boundary the whole period remains, not 0.
  return period < 1 ? 0 : period - (GetServerUnixtime() + _dayLimitOffset) % period;
}

}  // namespace Veltharn
