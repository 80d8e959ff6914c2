// JSON text to records and back, driven by their field lists:
//
//   User user;                                  // keys that are absent or null keep the constructed values
//   const Json answer(text);
//   if (!answer.Read(user)) return;             // unreadable text, wrong type, number out of range
//   if (answer.Has("record")) ...               // presence is asked of the text, not of the record
//   std::string text = ToJson(user);
#pragma once
#include <array>
#include <charconv>
#include <cmath>
#include <concepts>
#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Fields.h"

namespace Veltharn::engine {

// One value of a parsed text; lives as long as its `Json`.
class JsonValue {
 public:
  JsonValue() = default;
  // Present and not null.
  explicit operator bool() const;
  // A member of an object; missing when there is none.
  JsonValue operator[](std::string_view key) const;
  bool Has(std::string_view key) const { return static_cast<bool>((*this)[key]); }

  // False, with the value untouched or half read, when the text holds something else.
  template <class T>
  bool Read(T& value) const;

  bool Get(bool& value) const;  // 0 and 1 count as well
  bool Get(int64_t& value) const;
  bool Get(double& value) const;
  bool Get(std::string_view& value) const;

 private:
  friend class Json;
  friend class JsonItems;
  const void* document_ = nullptr;
  size_t place_ = 0;
};

// Walks the entries of a list or the members of an object.
class JsonItems {
 public:
  enum Kind { List, Object };
  JsonItems(JsonValue container, Kind kind);
  bool ok() const { return ok_; }  // the value is of that kind
  bool Next();
  std::string_view key;
  JsonValue value;

  // Looks on from the last place, so that members asked for in the order of the text cost nothing.
  JsonValue Find(std::string_view key);

 private:
  JsonValue begin_, end_, at_;
  Kind kind_;
  bool ok_ = false;
};

class Json : public JsonValue {
 public:
  static constexpr size_t MaxBytes = 64 << 20, MaxDepth = 64;
  Json() = default;
  explicit Json(std::string_view text);
  bool ok() const { return parser_ != nullptr; }

 private:
  std::shared_ptr<void> parser_;
};

namespace detail {

template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};

template <class T>
bool ReadNumber(JsonValue json, T& value) {
  if constexpr (std::is_floating_point_v<T>) {
    double number;
    if (!json.Get(number) || std::fabs(number) > std::numeric_limits<T>::max()) return false;
    value = static_cast<T>(number);
  } else {
    int64_t number;
    if (!json.Get(number) || !std::in_range<T>(number)) return false;
    value = static_cast<T>(number);
  }
  return true;
}

template <class T>
bool ReadJson(JsonValue json, T& value) {
  if (!json) return true;
  if constexpr (std::is_same_v<T, bool>) {
    return json.Get(value);
  } else if constexpr (std::is_arithmetic_v<T>) {
    return ReadNumber(json, value);
  } else if constexpr (std::is_enum_v<T>) {
    std::underlying_type_t<T> number{};
    if (!ReadNumber(json, number)) return false;
    value = static_cast<T>(number);
    return true;
  } else if constexpr (std::is_same_v<T, std::string>) {
    std::string_view text;
    if (!json.Get(text)) return false;
    value = text;
    return true;
  } else if constexpr (IsShared<T>::value) {
    if (!value) value = std::make_shared<typename T::element_type>();
    return ReadJson(json, *value);
  } else if constexpr (IsList<T>::value) {
    JsonItems items(json, JsonItems::List);
    if (!items.ok()) return false;
    value.clear();
    while (items.Next()) {
      typename T::value_type entry{};
      if constexpr (IsShared<typename T::value_type>::value)
        entry = std::make_shared<typename T::value_type::element_type>();
      if (!ReadJson(items.value, entry)) return false;
      value.push_back(std::move(entry));
    }
    return true;
  } else if constexpr (IsArray<T>::value) {  // takes a list of any length
    JsonItems items(json, JsonItems::List);
    if (!items.ok()) return false;
    value = {};
    for (size_t i = 0; items.Next(); ++i)
      if (i < value.size() && !ReadJson(items.value, value[i])) return false;
    return true;
  } else {
    static_assert(Record<T>, "no JSON form");
    JsonItems members(json, JsonItems::Object);
    bool ok = members.ok();
    value.VisitFields([&](std::string_view name, auto& field) {
      if (ok) ok = ReadJson(members.Find(name), field);
    });
    return ok;
  }
}

void WriteJson(std::string& out, std::string_view text);

template <class T>
void WriteJson(std::string& out, const T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    out += value ? "true" : "false";
  } else if constexpr (std::is_arithmetic_v<T>) {
    char digits[32];
    const T number = std::is_floating_point_v<T> && !std::isfinite(value) ? T{} : value;
    out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
  } else if constexpr (std::is_enum_v<T>) {
    WriteJson(out, static_cast<std::underlying_type_t<T>>(value));
  } else if constexpr (std::is_same_v<T, std::string>) {
    WriteJson(out, std::string_view(value));
  } else if constexpr (IsShared<T>::value) {
    value ? WriteJson(out, *value) : WriteJson(out, typename T::element_type{});
  } else if constexpr (IsList<T>::value || IsArray<T>::value) {
    out += '[';
    bool first = true;
    for (const auto& entry : value) {
      if (!std::exchange(first, false)) out += ',';
      WriteJson<typename T::value_type>(out, entry);
    }
    out += ']';
  } else {
    static_assert(Record<T>, "no JSON form");
    out += '{';
    bool first = true;
    // Visiting hands out references that could be written to; nothing is.
    const_cast<T&>(value).VisitFields([&](std::string_view name, auto& field) {
      if (!std::exchange(first, false)) out += ',';
      ((out += '"') += name) += "\":";
      WriteJson(out, std::as_const(field));
    });
    out += '}';
  }
}

}  // namespace detail

template <class T>
bool JsonValue::Read(T& value) const {
  return *this && detail::ReadJson(*this, value);
}

template <class T>
bool FromJson(std::string_view text, T& value) {
  return Json(text).Read(value);
}

// Fields of the base first, in the order of their lists, without blanks.
template <class T>
std::string ToJson(const T& value) {
  std::string out;
  detail::WriteJson(out, value);
  return out;
}

}  // namespace Veltharn::engine
