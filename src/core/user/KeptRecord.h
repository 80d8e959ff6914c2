// Records that the device keeps as JSON in its preferences.
#pragma once
#include <string_view>

#include "core/LocalPrefsHelper.h"
#include "engine/Json.h"

namespace Veltharn {

void ReportUnreadable(std::string_view key);

// False when there is none. A damaged one counts as none and is reported once.
template <class T>
bool ReadKept(std::string_view key, T& record) {
  const std::string text = LocalPrefs().GetString(key);
  if (text.empty()) return false;
  if (engine::FromJson(text, record)) return true;
  ReportUnreadable(key);
  return false;
}

}  // namespace Veltharn
