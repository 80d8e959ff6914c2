// Texts are UTF-8; limits and character tests count UTF-16 units, as every other part of the game's world
// does.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Veltharn::engine {

int32_t Utf16Length(std::string_view text);
// Invalid parts become U+FFFD, in both directions.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
// Bytes from outside as a valid text.
std::string CleanUtf8(std::string bytes);

// Halves of surrogate pairs are none of these.
bool IsLetterMarkOrNumber(char16_t unit);
bool IsBlank(char16_t unit);
// Takes out every occurrence, from the left.
std::u16string RemoveIgnoreCase(std::u16string_view text, std::u16string_view word);

bool EqualsIgnoreCase(std::string_view a, std::string_view b);
std::string ToUpperAscii(std::string_view text);

// As in a form, but with "%20" for a blank.
std::string EscapeUrl(std::string_view text);

}  // namespace Veltharn::engine
