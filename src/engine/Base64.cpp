#include "engine/Base64.h"

#include <array>

namespace Veltharn::engine {

static constexpr std::string_view Alphabet =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
static constexpr uint32_t Bad = 1u << 31;

static constexpr std::array<uint32_t, 256> Values = [] {
  std::array<uint32_t, 256> values;
  values.fill(Bad);
  for (uint32_t i = 0; i < 64; ++i) values[static_cast<uint8_t>(Alphabet[i])] = i;
  return values;
}();

std::string ToBase64(std::span<const uint8_t> bytes) {
  std::string text((bytes.size() + 2) / 3 * 4, '=');
  char* out = text.data();
  size_t i = 0;
  for (; i + 3 <= bytes.size(); i += 3) {
    const uint32_t group = bytes[i] << 16 | bytes[i + 1] << 8 | bytes[i + 2];
    for (int shift = 18; shift >= 0; shift -= 6) *out++ = Alphabet[group >> shift & 63];
  }
  if (const size_t rest = bytes.size() - i; rest > 0) {
    const uint32_t group = bytes[i] << 16 | (rest == 2 ? bytes[i + 1] << 8 : 0);
    out[0] = Alphabet[group >> 18];
    out[1] = Alphabet[group >> 12 & 63];
    if (rest == 2) out[2] = Alphabet[group >> 6 & 63];
  }
  return text;
}

std::optional<std::vector<uint8_t>> FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  const size_t filling = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
  std::vector<uint8_t> bytes(text.size() / 4 * 3);
  uint8_t* out = bytes.data();
  uint32_t bad = 0, group = 0;
  const auto take = [&](uint8_t a, uint8_t b, uint8_t c, uint8_t d) {
    const uint32_t v[]{Values[a], Values[b], Values[c], Values[d]};
    bad |= v[0] | v[1] | v[2] | v[3];
    group = v[0] << 18 | v[1] << 12 | v[2] << 6 | v[3];
    *out++ = static_cast<uint8_t>(group >> 16);
    *out++ = static_cast<uint8_t>(group >> 8);
    *out++ = static_cast<uint8_t>(group);
  };
  if (text.empty()) return bytes;
  const char* in = text.data();
  for (const char* last = in + text.size() - 4; in < last; in += 4) take(in[0], in[1], in[2], in[3]);
  take(in[0], in[1], filling == 2 ? 'A' : in[2], filling ? 'A' : in[3]);
  // The bits that the filling cuts off must be 0.
  if (bad & Bad || group & ((1u << 8 * filling) - 1)) return std::nullopt;
  bytes.resize(bytes.size() - filling);
  return bytes;
}

}  // namespace Veltharn::engine
