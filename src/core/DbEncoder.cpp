#include "core/DbEncoder.h"

#include <algorithm>

#include "engine/Base64.h"
#include "engine/Text.h"

namespace Veltharn::DbEncoder {
namespace {

// Undoes itself. Each byte is mixed by its distance from the last one.
template <class Bytes>
void EncodeBytes(Bytes& bytes) {
  uint8_t key = 0;
  for (size_t i = bytes.size(); i-- > 0; key += 157) bytes[i] ^= key;
}

// Characters that neither JSON nor CSV texts use, so that plain ones pass unharmed.
constexpr std::string_view Standard = "+/=", Own = "~^`";

void Replace(std::string& text, std::string_view from, std::string_view to) {
  for (size_t i = 0; i < from.size(); ++i) std::replace(text.begin(), text.end(), from[i], to[i]);
}

}  // namespace

std::string Encode(std::string_view text) {
  std::vector<uint8_t> bytes(text.begin(), text.end());
  EncodeBytes(bytes);
  std::string encoded = engine::ToBase64(bytes);
  Replace(encoded, Standard, Own);
  return encoded;
}

std::string Decode(std::string text) {
  Replace(text, Own, Standard);
  if (auto bytes = engine::FromBase64(text)) {
    EncodeBytes(*bytes);
    text.assign(bytes->begin(), bytes->end());
  }
  return engine::CleanUtf8(text);
}

}  // namespace Veltharn::DbEncoder
