/*
 * Writes pairs as one flat JSON object, quoting and escaping text values.
 */
#include "net/SimpleJson.h"

namespace Veltharn {

void SimpleJsonPair::SetText(std::string_view text) {
  // The two strings match by position: a line feed is at 2 in Plain, and Short[2] is 'n'.
  constexpr std::string_view Plain = "\b\t\n\f\r\"\\", Short = "btnfr\"\\";
  value = '"';
  for (const char c : text) {
    const size_t at = Plain.find(c);
    if (at == Plain.npos)
      value += c;
    else
      (value += '\\') += Short[at];
  }
  value += '"';
}

std::string SimpleJson(std::span<const SimpleJsonPair> pairs) {
  // Without this, no pairs would give a lone closing brace.
  if (pairs.empty()) return {};
  std::string text;
  for (const SimpleJsonPair& pair : pairs)
    (((text += text.empty() ? "{\"" : ",\"") += pair.key) += "\":") += pair.value;
  return text += '}';
}

}  // namespace Veltharn
