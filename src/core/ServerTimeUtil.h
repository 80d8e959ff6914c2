// The game server's clock: all rules of time run on it, not on the device's. Times are Unix seconds. Dates
// are those of UTC+9; a server day begins at 00:00 UTC, and at 00:00 UTC+9 once the player has signed in.
#pragma once
#include <cstdint>

#include "engine/Calendar.h"

namespace Veltharn {

using engine::DateTime;

class ServerTimeUtil {
 public:
  static constexpr int32_t MinInSec = 60, HourInSec = 3600, DayInSec = 86400, KoreaDayLimitOffset = 32400;
  static ServerTimeUtil& instance();

  void SetServerTime(int32_t serverTime) { _serverTimeGap = serverTime - GetUnixtime(); }
  void SetKoreanDayLimit() { _dayLimitOffset = KoreaDayLimitOffset; }
  int32_t GetServerUnixtime(bool minusTimeDistortion = false) const;
  int32_t GetUnixtime() const;  // device clock
  int32_t GetUnixtime(const DateTime& utc) const { return static_cast<int32_t>(utc.ToUnix()); }

  // --- dates. Without a time, those of now.
  DateTime GetUtcDateTime(int32_t t) const { return DateTime::FromUnix(t); }
  DateTime GetUtcDateTime() const { return GetUtcDateTime(GetServerUnixtime()); }
  DateTime GetServerDateTime(int32_t t) const { return DateTime::FromUnix(int64_t{t} + KoreaDayLimitOffset); }
  DateTime GetServerDateTime() const { return GetServerDateTime(GetServerUnixtime()); }
  int32_t GetYearOfWeek(const DateTime& date) const { return date.WeekOfYear(); }
  int32_t GetYearOfWeek(int32_t t) const { return GetServerDateTime(t).WeekOfYear(); }
  int32_t GetYearOfWeek() const { return GetServerDateTime().WeekOfYear(); }
  int32_t GetServerElapsedTime(int32_t t) const { return GetServerUnixtime() - t; }
  int32_t GetServerElapsedDays(int32_t t) const;  // by date alone
  int32_t GetServerRestTimeToDayLimit() const;    // to the next date

  // --- elapsed and remaining time. `hasValidRestTime` is false when the timer lies in the future.
  int32_t GetElapsedTime(int32_t serverUnixtime, int32_t timer) const;
  int32_t GetElapsedTime(int32_t timer) const { return GetElapsedTime(GetServerUnixtime(), timer); }
  int32_t GetRestTimeToCoolEnd(int32_t serverUnixtime, int32_t maxTime, int32_t timer,
                               bool& hasValidRestTime) const;
  int32_t GetRestTimeToCoolEnd(int32_t maxTime, int32_t timer, bool& hasValidRestTime) const {
    return GetRestTimeToCoolEnd(GetServerUnixtime(), maxTime, timer, hasValidRestTime);
  }
  int32_t GetRestTimeToNextStart(int32_t serverUnixtime, int32_t nextTime, bool& hasValidRestTime,
                                 int32_t timeDistortion = 0) const;
  int32_t GetRestTimeToNextStart(int32_t nextTime, bool& hasValidRestTime, int32_t timeDistortion = 0) const {
    return GetRestTimeToNextStart(GetServerUnixtime(), nextTime, hasValidRestTime, timeDistortion);
  }
  // The change of the server day ends the cool-down as well.
  int32_t GetRestTimeToDayLimitedCoolEnd(int32_t serverUnixtime, int32_t maxTime, int32_t timer,
                                         bool& hasValidRestTime) const;
  int32_t GetRestTimeToDayLimitedCoolEnd(int32_t maxTime, int32_t timer, bool& hasValidRestTime) const {
    return GetRestTimeToDayLimitedCoolEnd(GetServerUnixtime(), maxTime, timer, hasValidRestTime);
  }

  // --- server days
  int32_t GetDayLimitDayWithOffset(int32_t time, int32_t offset) const;
  int32_t GetDayLimitDay(int32_t time) const { return GetDayLimitDayWithOffset(time, _dayLimitOffset); }
  int32_t GetElapsedDaysWithOffset(int32_t serverUnixtime, int32_t time, int32_t offset) const {
    return GetDayLimitDayWithOffset(serverUnixtime, offset) - GetDayLimitDayWithOffset(time, offset);
  }
  int32_t GetElapsedDaysWithOffset(int32_t time, int32_t offset) const {
    return GetElapsedDaysWithOffset(GetServerUnixtime(), time, offset);
  }
  int32_t GetElapsedDays(int32_t serverUnixtime, int32_t time) const {
    return GetElapsedDaysWithOffset(serverUnixtime, time, _dayLimitOffset);
  }
  int32_t GetElapsedDays(int32_t time) const { return GetElapsedDays(GetServerUnixtime(), time); }
  bool IsInDayLimitWithOffset(int32_t serverUnixtime, int32_t time, int32_t offset) const {
    return GetElapsedDaysWithOffset(serverUnixtime, time, offset) == 0;
  }
  bool IsInDayLimitWithOffset(int32_t time, int32_t offset) const {
    return IsInDayLimitWithOffset(GetServerUnixtime(), time, offset);
  }
  bool IsInDayLimit(int32_t serverUnixtime, int32_t time) const {
    return IsInDayLimitWithOffset(serverUnixtime, time, _dayLimitOffset);
  }
  bool IsInDayLimit(int32_t time) const { return IsInDayLimit(GetServerUnixtime(), time); }
  int32_t GetRestTimeToDayLimitWithOffset(int32_t serverUnixtime, int32_t offset) const {
    return DayInSec - (serverUnixtime + offset) % DayInSec;
  }
  int32_t GetRestTimeToDayLimitWithOffset(int32_t offset) const {
    return GetRestTimeToDayLimitWithOffset(GetServerUnixtime(), offset);
  }
  int32_t GetRestTimeToDayLimit(int32_t serverUnixtime) const {
    return GetRestTimeToDayLimitWithOffset(serverUnixtime, _dayLimitOffset);
  }
  int32_t GetRestTimeToDayLimit() const { return GetRestTimeToDayLimit(GetServerUnixtime()); }

  // --- periods of any length, counted from the change of the server day
  int32_t GetPeriod(int32_t time, int32_t offset, int32_t period) const;
  bool IsOnPeriod(int32_t time, int32_t period) const;  // in the present one
  int32_t GetPeriodRestTime(int32_t period) const;

 private:
  int32_t _serverTimeGap = 0, _dayLimitOffset = 0;
};

}  // namespace Veltharn
