// The writer of most request bodies. Booleans are 1 and 0, which the server expects there.
#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Veltharn {

class SimpleJsonPair {
 public:
  template <class T>
  SimpleJsonPair(std::string_view key, const T& value) : key(key) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
      SetText(value);
    else
      this->value = ToText(value);
  }
  std::string_view key;
  std::string value;  // as written

 private:
  void SetText(std::string_view text);
  template <class T>
  static std::string ToText(const T& value) {
    if constexpr (requires { value.ToString(); })
      return value.ToString();
    else if constexpr (std::is_enum_v<T>)
      return std::to_string(static_cast<int>(value));
    else
      return std::to_string(value);
  }
  template <class T>
  static std::string ToText(const std::vector<T>& list) {
    std::string text = "[";
    for (const T& entry : list) (text += text.size() > 1 ? "," : "") += ToText(entry);
    return text += ']';
  }
};

// Empty for no pairs.
std::string SimpleJson(std::span<const SimpleJsonPair> pairs);

}  // namespace Veltharn
