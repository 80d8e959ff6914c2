#include "core/DbEncoder.h"

#include "engine/Base64.h"
#include "engine/Text.h"

namespace Veltharn::DbEncoder {
namespace {

// Undoes itself. Each byte is mixed by its distance from the last one.
template <class Bytes>
void EncodeBytes(Bytes& bytes) {
  auto key = static_cast<uint8_t>(157 * (bytes.size() - 1));
  for (auto& byte : bytes) {
    byte ^= key;
    key -= 157;
  }
}

// Characters that neither JSON nor CSV texts use, so that plain ones pass unharmed. A choice for each
// character, not a search, lets the compiler take many at once.
void ToOwn(std::string& text) {
  for (char& c : text) c = c == '+' ? '~' : c == '/' ? '^' : c == '=' ? '`' : c;
}
void ToStandard(std::string& text) {
  for (char& c : text) c = c == '~' ? '+' : c == '^' ? '/' : c == '`' ? '=' : c;
}

}  // namespace

std::string Encode(std::string_view text) {
  std::vector<uint8_t> bytes(text.begin(), text.end());
  EncodeBytes(bytes);
  std::string encoded = engine::ToBase64(bytes);
  ToOwn(encoded);
  return encoded;
}

std::string Decode(std::string text) {
  ToStandard(text);
  if (auto bytes = engine::FromBase64(text)) {
    EncodeBytes(*bytes);
    text.assign(bytes->begin(), bytes->end());
  }
  return engine::CleanUtf8(std::move(text));
}

}  // namespace Veltharn::DbEncoder
