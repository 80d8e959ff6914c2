// The device's own settings and markers: a whole number, a float or a text for each key.
#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Veltharn::platform {

class Preferences {
 public:
  // Changes are seen at once and reach the disk with Save. Without a file everything stays in memory.
  Preferences() = default;
  explicit Preferences(std::filesystem::path file);
  // In the user's data folder ($XDG_DATA_HOME/veltharn).
  static std::filesystem::path DefaultFile();
  // Until this program ends. False when another one has the file, since each would write over the other's
  // changes.
  static bool Claim(const std::filesystem::path& file);

  // A missing key, or one that holds another type, gives the default.
  int32_t GetInt(std::string_view key, int32_t otherwise = 0) const { return Get(key, otherwise); }
  float GetFloat(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
  std::string GetString(std::string_view key, std::string_view otherwise = {}) const {
    return Get(key, std::string(otherwise));
  }
  bool HasKey(std::string_view key) const { return values_.contains(key); }

  void SetInt(std::string_view key, int32_t value) { Set(key, value); }
  void SetFloat(std::string_view key, float value) { Set(key, value); }
  void SetString(std::string_view key, std::string_view value);
  void DeleteKey(std::string_view key);

  // Replaces the file as a whole, so that a full disk or a crash leaves the old one. What could not be saved
  // is tried again with the next save.
  void Save();

 private:
  using Value = std::variant<int32_t, float, std::string>;
  template <class T>
  T Get(std::string_view key, T otherwise) const {
    const auto found = values_.find(key);
    const T* value = found == values_.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
  }
  void Set(std::string_view key, Value value);
  bool Read(const std::string& text);
  bool Write(const std::string& text) const;

  std::filesystem::path file_;
  std::map<std::string, Value, std::less<>> values_;
  bool changed_ = false;
};

}  // namespace Veltharn::platform
