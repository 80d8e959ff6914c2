#include "engine/Calendar.h"

#include <chrono>

namespace Veltharn::engine {

namespace chrono = std::chrono;

DateTime DateTime::FromUnix(int64_t seconds) {
  const chrono::sys_seconds time{chrono::seconds{seconds}};
  const auto days = chrono::floor<chrono::days>(time);
  const chrono::year_month_day date{days};
  const auto clock = static_cast<int32_t>((time - days).count());
  return {static_cast<int32_t>(date.year()),
          static_cast<int32_t>(static_cast<unsigned>(date.month())),
          static_cast<int32_t>(static_cast<unsigned>(date.day())),
          clock / 3600,
          clock / 60 % 60,
          clock % 60};
}

int64_t DateTime::DayNumber() const {
  const chrono::year_month_day date{chrono::year{year}, chrono::month{static_cast<unsigned>(month)},
                                    chrono::day{static_cast<unsigned>(day)}};
  return chrono::sys_days{date}.time_since_epoch().count();
}

int64_t DateTime::ToUnix() const { return DayNumber() * 86400 + hour * 3600 + minute * 60 + second; }

int32_t DateTime::WeekDay() const { return static_cast<int32_t>(((DayNumber() + 4) % 7 + 7) % 7); }

int32_t DateTime::DayOfYear() const {
  return static_cast<int32_t>(DayNumber() - DateTime{year, 1, 1}.DayNumber()) + 1;
}

int32_t DateTime::WeekOfYear() const { return (DayOfYear() - 1 + DateTime{year, 1, 1}.WeekDay()) / 7 + 1; }

}  // namespace Veltharn::engine
