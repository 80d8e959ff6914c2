#include "engine/Text.h"

#include <simdjson.h>
#include <unicode/uchar.h>
#include <unicode/utf16.h>
#include <unicode/utf8.h>

#include <algorithm>

namespace Veltharn::engine {
namespace {

template <class F>
void EachCodePoint(std::string_view text, F&& f) {
  const auto size = static_cast<int32_t>(text.size());
  for (int32_t i = 0; i < size;) {
    UChar32 c;
    U8_NEXT_OR_FFFD(text.data(), i, size, c);
    f(c);
  }
}

void Append(std::string& out, UChar32 c) {
  char bytes[U8_MAX_LENGTH];
  int32_t length = 0;
  U8_APPEND_UNSAFE(bytes, length, c);
  out.append(bytes, length);
}

char16_t Upper(char16_t unit) { return static_cast<char16_t>(u_toupper(unit)); }
bool SameLetter(char16_t a, char16_t b) { return a == b || Upper(a) == Upper(b); }

}  // namespace

int32_t Utf16Length(std::string_view text) {
  int32_t length = 0;
  EachCodePoint(text, [&](UChar32 c) { length += U16_LENGTH(c); });
  return length;
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string out;
  out.reserve(text.size());
  EachCodePoint(text, [&](UChar32 c) {
    if (U16_LENGTH(c) == 2) out += U16_LEAD(c);
    out += static_cast<char16_t>(U16_LENGTH(c) == 2 ? U16_TRAIL(c) : c);
  });
  return out;
}

std::string ToUtf8(std::u16string_view text) {
  std::string out;
  const auto size = static_cast<int32_t>(text.size());
  for (int32_t i = 0; i < size;) {
    UChar32 c;
    U16_NEXT_OR_FFFD(text.data(), i, size, c);
    Append(out, c);
  }
  return out;
}

std::string CleanUtf8(std::string bytes) {
  if (simdjson::validate_utf8(bytes)) return bytes;
  std::string out;
  out.reserve(bytes.size());
  EachCodePoint(bytes, [&](UChar32 c) { Append(out, c); });
  return out;
}

bool IsLetterMarkOrNumber(char16_t unit) {
  return !U16_IS_SURROGATE(unit) && (U_GET_GC_MASK(unit) & (U_GC_L_MASK | U_GC_M_MASK | U_GC_N_MASK));
}

bool IsBlank(char16_t unit) { return u_isUWhiteSpace(unit); }

std::u16string RemoveIgnoreCase(std::u16string_view text, std::u16string_view word) {
  std::u16string out;
  while (!word.empty()) {
    const auto found = std::search(text.begin(), text.end(), word.begin(), word.end(), SameLetter);
    if (found == text.end()) break;
    out.append(text.begin(), found);
    text.remove_prefix(found - text.begin() + word.size());
  }
  return out.append(text);
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  if (a == b) return true;
  const auto ascii = [](unsigned char c) { return c < 0x80; };
  if (std::all_of(a.begin(), a.end(), ascii) && std::all_of(b.begin(), b.end(), ascii))
    return a.size() == b.size() && ToUpperAscii(a) == ToUpperAscii(b);
  const std::u16string wideA = ToUtf16(a), wideB = ToUtf16(b);
  return std::equal(wideA.begin(), wideA.end(), wideB.begin(), wideB.end(), SameLetter);
}

std::string ToUpperAscii(std::string_view text) {
  std::string out(text);
  for (char& c : out)
    if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
  return out;
}

std::string EscapeUrl(std::string_view text) {
  constexpr std::string_view Plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.";
  std::string out;
  for (const unsigned char c : text) {
    if (Plain.find(static_cast<char>(c)) != Plain.npos) {
      out += static_cast<char>(c);
    } else {
      out += {'%', "0123456789ABCDEF"[c >> 4], "0123456789ABCDEF"[c & 15]};
    }
  }
  return out;
}

}  // namespace Veltharn::engine
