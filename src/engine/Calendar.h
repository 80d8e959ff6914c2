// Dates from Unix seconds, without time zones: whoever wants one adds its seconds first.
#pragma once
#include <cstdint>

namespace Veltharn::engine {

struct DateTime {
  int32_t year = 1970, month = 1, day = 1, hour = 0, minute = 0, second = 0;

  static DateTime FromUnix(int64_t seconds);
  int64_t ToUnix() const;
  int64_t DayNumber() const;   // days since 1970-01-01
  int32_t WeekDay() const;     // 0: Sunday
  int32_t DayOfYear() const;   // from 1
  int32_t WeekOfYear() const;  // week 1 ends on the first Saturday; up to 54
  friend bool operator==(const DateTime&, const DateTime&) = default;
};

}  // namespace Veltharn::engine
