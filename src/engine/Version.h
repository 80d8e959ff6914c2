#pragma once
#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

namespace Veltharn::engine {

// "1.2" to "1.2.3.4". A missing part is lower than any that is there: 1.2 < 1.2.0
struct Version {
  std::array<int32_t, 4> parts{-1, -1, -1, -1};
  static std::optional<Version> Parse(std::string_view text);
  friend auto operator<=>(const Version&, const Version&) = default;
};

}  // namespace Veltharn::engine
