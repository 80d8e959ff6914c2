#include "engine/Fields.h"

#include <charconv>

namespace Veltharn::engine {
namespace {

using detail::Trim;

template <class T>
bool ParseNumber(std::string_view text, T& value) {
  text = Trim(text);
  const bool plus = text.starts_with('+');
  if (plus) text.remove_prefix(1);
  // One sign at most, and neither "inf" nor "nan".
  const size_t digit = text.starts_with('-') && !plus ? 1 : 0;
  if (digit >= text.size() || (text[digit] != '.' && (text[digit] < '0' || text[digit] > '9'))) return false;
  T parsed{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
  if (error != std::errc{} || end != text.data() + text.size()) return false;
  value = parsed;
  return true;
}

// Up to three numbers; returns how many, or 0 when one is malformed.
int ParseNumbers(std::string_view text, float (&out)[3]) {
  int n = 0;
  for (std::string_view part : detail::SplitList(text))
    if (n == 3 || !ParseNumber(part, out[n++])) return 0;
  return n;
}

}  // namespace

bool ParseField(std::string_view text, bool& value) {
  text = Trim(text);
  if (text != "true" && text != "false" && text != "1" && text != "0") return false;
  value = text == "true" || text == "1";
  return true;
}
bool ParseField(std::string_view text, int32_t& value) { return ParseNumber(text, value); }
bool ParseField(std::string_view text, uint32_t& value) { return ParseNumber(text, value); }
bool ParseField(std::string_view text, int64_t& value) { return ParseNumber(text, value); }
bool ParseField(std::string_view text, float& value) { return ParseNumber(text, value); }
bool ParseField(std::string_view text, double& value) { return ParseNumber(text, value); }
bool ParseField(std::string_view text, std::string& value) {
  value = text;
  return true;
}
bool ParseField(std::string_view text, Vec2& value) {
  float v[3];
  const int n = ParseNumbers(text, v);
  if (n != 1 && n != 2) return false;
  value = {v[0], n == 1 ? v[0] : v[1]};
  return true;
}
bool ParseField(std::string_view text, Vec3& value) {
  float v[3];
  const int n = ParseNumbers(text, v);
  if (n == 0) return false;
  value = n == 1 ? Vec3(v[0], v[0], v[0]) : Vec3(v[0], v[1], n == 3 ? v[2] : 0);
  return true;
}
bool ParseField(std::string_view text, Quat& value) {
  float v[3];
  const int n = ParseNumbers(text, v);
  if (n != 1 && n != 3) return false;
  value = n == 1 ? Quat::AboutZ(v[0]) : Quat::AboutY(v[1]) * Quat::AboutX(v[0]) * Quat::AboutZ(v[2]);
  return true;
}
bool ParseField(std::string_view text, Color& value) {
  text = Trim(text);
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
  uint32_t rgba = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), rgba, 16);
  if (error != std::errc{} || end != text.data() + text.size()) return false;
  if (text.size() == 7) rgba = rgba << 8 | 0xff;
  value = {(rgba >> 24) / 255.0f, (rgba >> 16 & 255) / 255.0f, (rgba >> 8 & 255) / 255.0f,
           (rgba & 255) / 255.0f};
  return true;
}

namespace detail {

std::string_view Trim(std::string_view text) {
  constexpr std::string_view Blanks = " \t\n\v\f\r";
  text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
  return text.substr(0, text.find_last_not_of(Blanks) + 1);
}

bool ParseEnum(std::string_view text, std::string_view names, int32_t& value) {
  text = Trim(text);
  if (ParseNumber(text, value)) return true;
  for (int32_t i = 0; !names.empty(); ++i) {
    const size_t comma = names.find(',');
    if (Trim(names.substr(0, comma)) == text) return value = i, true;
    if (comma == names.npos) break;
    names.remove_prefix(comma + 1);
  }
  return false;
}

std::vector<std::string_view> SplitList(std::string_view text) {
  std::vector<std::string_view> parts;
  const bool semicolons = text.find(';') != text.npos;
  while (!(text = Trim(text)).empty()) {
    const size_t end = semicolons ? text.find(';') : text.find_first_of(" \t\r\n,");
    parts.push_back(Trim(text.substr(0, end)));
    if (end == text.npos) break;
    text.remove_prefix(end + 1);
  }
  return parts;
}

}  // namespace detail
}  // namespace Veltharn::engine
