/*
 * Hides simdjson's DOM behind plain values and writes the strings of the way back. Json parses a
 * text and holds on to the parser, whose buffers the values point into. JsonValue looks up members
 * and converts single values, while JsonItems steps through a list or object by storing simdjson's
 * iterators in the same two plain numbers.
 */
#include "engine/Json.h"

#include <simdjson.h>

#include <bit>

namespace Veltharn::engine {
namespace {

using simdjson::dom::element;
using ListPlace = simdjson::dom::array::iterator;
using MemberPlace = simdjson::dom::object::iterator;

// All of these are a document and a place in it. Kept as plain numbers, so that the large header of the
// parser stays in this file.
template <class T>
T As(const JsonValue& value) {
  // The compiler checks only that the sizes match, so the caller must know whether the value holds
  // an element or an iterator.
  return std::bit_cast<T>(value);
}

}  // namespace

JsonValue::operator bool() const { return document_ && !As<element>(*this).is_null(); }

JsonValue JsonValue::operator[](std::string_view key) const {
  element found;
  // A missing key, a value that is no object and a null all end as a value that tests false.
  if (!document_ || As<element>(*this).at_key(key).get(found)) return {};
  return std::bit_cast<JsonValue>(found);
}

bool JsonValue::Get(bool& value) const {
  if (!document_) return false;
  if (!As<element>(*this).get(value)) return true;
  int64_t number;
  if (!Get(number) || (number != 0 && number != 1)) return false;
  value = number == 1;
  return true;
}
// A number written as 1.0 is refused here, while the double overload takes whole numbers as well.
bool JsonValue::Get(int64_t& value) const { return document_ && !As<element>(*this).get(value); }
bool JsonValue::Get(double& value) const { return document_ && !As<element>(*this).get(value); }
bool JsonValue::Get(std::string_view& value) const { return document_ && !As<element>(*this).get(value); }

JsonItems::JsonItems(JsonValue container, Kind kind) : kind_(kind) {
  // Begin, end and place stay equal after an early return, so Next ends at once.
  if (!container) return;
  if (kind == List) {
    simdjson::dom::array list;
    if (As<element>(container).get(list)) return;
    begin_ = std::bit_cast<JsonValue>(list.begin());
    end_ = std::bit_cast<JsonValue>(list.end());
  } else {
    simdjson::dom::object object;
    if (As<element>(container).get(object)) return;
    begin_ = std::bit_cast<JsonValue>(object.begin());
    end_ = std::bit_cast<JsonValue>(object.end());
  }
  at_ = begin_;
  ok_ = true;
}

bool JsonItems::Next() {
  if (at_.place_ == end_.place_) return false;
  if (kind_ == List) {
    auto place = As<ListPlace>(at_);
    value = std::bit_cast<JsonValue>(*place);
    at_ = std::bit_cast<JsonValue>(++place);
  } else {
    auto place = As<MemberPlace>(at_);
    key = place.key();
    value = std::bit_cast<JsonValue>(place.value());
    at_ = std::bit_cast<JsonValue>(++place);
  }
  return true;
}

// Searches from the last hit to the end, then from the beginning up to it. With members a, b, c,
// asking for b leaves the place at c; asking for a then tries c and wraps round. A miss leaves the
// place as it was.
JsonValue JsonItems::Find(std::string_view wanted) {
  const auto start = As<MemberPlace>(at_), end = As<MemberPlace>(end_);
  auto found = [&](MemberPlace place) {
    const JsonValue result = std::bit_cast<JsonValue>(place.value());
    at_ = std::bit_cast<JsonValue>(++place);
    return result;
  };
  for (auto place = start; place != end; ++place)
    if (place.key_equals(wanted)) return found(place);
  for (auto place = As<MemberPlace>(begin_); place != start; ++place)
    if (place.key_equals(wanted)) return found(place);
  return {};
}

Json::Json(std::string_view text) {
  // One parser with its buffers is kept for the next text, since tables hold thousands of small ones.
  static std::shared_ptr<simdjson::dom::parser> spare;
  // A count of 1 means that no Json still uses the spare; parsing with it otherwise would
  // overwrite a living document.
  auto parser = spare && spare.use_count() == 1 ? spare : std::make_shared<simdjson::dom::parser>(MaxBytes);
  if (text.size() > MaxBytes) return;
  if (parser->max_depth() != MaxDepth && parser->allocate(std::max<size_t>(text.size(), 1024), MaxDepth))
    return;
  element root;
  if (parser->parse(text.data(), text.size()).get(root)) return;
  static_cast<JsonValue&>(*this) = std::bit_cast<JsonValue>(root);
  // Larger buffers, over 4,194,304 bytes, go with their Json. The copy must come before the move
  // below.
  if (parser->capacity() <= 4 << 20) spare = parser;
  parser_ = std::move(parser);
}

namespace detail {

void WriteJson(std::string& out, std::string_view text) {
  out += '"';
  size_t written = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    const unsigned char c = text[i];
    if (c >= 0x20 && c != '"' && c != '\\') continue;
    out.append(text, written, i - written);
    written = i + 1;
    // The two strings run in parallel: the character at one position is written as the letter at
    // the same position.
    constexpr std::string_view Plain = "\"\\\b\f\n\r\t", Short = "\"\\bfnrt";
    out += '\\';
    if (const size_t at = Plain.find(c); at != Plain.npos)
      out += Short[at];
    else
      for (const char digit : {'u', '0', '0', "0123456789abcdef"[c >> 4], "0123456789abcdef"[c & 15]})
        out += digit;
  }
  out.append(text, written);
  out += '"';
}

}  // namespace detail
}  // namespace Veltharn::engine
