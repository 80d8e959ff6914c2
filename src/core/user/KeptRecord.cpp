/*
 * Logs an unreadable preference key once per run; the static set remembers those already reported.
 */
#include "core/user/KeptRecord.h"

#include <set>

#include "engine/Log.h"

namespace Veltharn {

void ReportUnreadable(std::string_view key) {
  static std::set<std::string, std::less<>> reported;
  if (reported.emplace(key).second) engine::Log("unreadable preference left out: " + std::string(key));
}

}  // namespace Veltharn
