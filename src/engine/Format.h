// Texts with placeholders, alike in every country: ',' groups thousands, '.' begins the decimals.
//
//   Format("{0:#,0} of {1}", 1500, name)      "1,500 of Ann"
//   Format("{0:P1}", 0.125f)                  "12.5%"
//   FormatNumber(5, "D2")                     "05"
//
// Formats: N0 N1.. P1.. D2.. and patterns such as #,0  00  0.00  0.##
#pragma once
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Veltharn::engine {

struct FormatArg {
  FormatArg() : value(int64_t{0}) {}
  template <std::integral T>
  FormatArg(T number) : value(static_cast<int64_t>(number)) {}
  FormatArg(float number) : value(number) {}
  FormatArg(double number) : value(number) {}
  FormatArg(std::string text) : value(std::move(text)) {}
  FormatArg(std::string_view text) : value(std::string(text)) {}
  FormatArg(const char* text) : value(std::string(text)) {}
  std::variant<int64_t, float, double, std::string> value;
};
using FormatArgs = std::vector<FormatArg>;

// False, with `out` untouched, for a malformed text or a missing argument.
bool TryFormat(std::string_view text, std::span<const FormatArg> args, std::string& out);
// Empty instead.
template <class... Args>
std::string Format(std::string_view text, const Args&... args) {
  const FormatArg list[] = {FormatArg(args)..., FormatArg()};
  std::string out;
  TryFormat(text, std::span(list, sizeof...(args)), out);
  return out;
}
// Empty for a malformed format.
std::string FormatNumber(const FormatArg& number, std::string_view format);

}  // namespace Veltharn::engine
