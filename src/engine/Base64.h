// Standard Base64: "+" and "/", "=" filling, no line breaks.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Veltharn::engine {

std::string ToBase64(std::span<const uint8_t> bytes);

// Nothing for a text that ToBase64 cannot have written.
std::optional<std::vector<uint8_t>> FromBase64(std::string_view text);

}  // namespace Veltharn::engine
