#include "engine/Version.h"

#include <charconv>

namespace Veltharn::engine {

std::optional<Version> Version::Parse(std::string_view text) {
  Version version;
  const char *at = text.data(), *end = at + text.size();
  for (size_t i = 0; i < version.parts.size(); ++i) {
    if (at == end || *at == '-') return {};
    const auto [next, error] = std::from_chars(at, end, version.parts[i]);
    if (error != std::errc{}) return {};
    if (next == end) return i > 0 ? std::optional(version) : std::nullopt;
    if (*next != '.') return {};
    at = next + 1;
  }
  return {};
}

}  // namespace Veltharn::engine
