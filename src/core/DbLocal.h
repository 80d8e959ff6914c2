// Every text that a player reads, by number and language.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <unordered_map>

#include "core/IDbTable.h"

namespace Veltharn {

enum class Localization {
  english,
  korean,
  indonesian,
  chinese_simplified,
  chinese_traditional,
  vietnamese,
  thai,
  Size
};
// As the columns of the table are called.
constexpr std::array<std::string_view, 7> LocalizationNames{
    "english", "korean", "indonesian", "chinese_simplified", "chinese_traditional", "vietnamese", "thai"};

class DbLocal final : public IDbTable {
 public:
  static DbLocal& instance();

  // Empty when the current language lacks it; no other language steps in.
  const std::string& GetStr(int32_t id) const;
  bool TryGetStr(int32_t id, std::string& text) const;
  bool HasData(int32_t id) const { return Find(id) != nullptr; }

  void SetLocal(Localization language);
  Localization GetLocal() const { return field_; }

  std::string GetClientFilePath() const override { return "DB/db - local"; }
  void Clear() override;
  // A later row replaces a text only in the languages that it reaches.
  void Read(std::string_view text, bool reset = false) override;
  void ReadIconData(std::string_view text) override { Read(text, true); }

 private:
  const std::string* Find(int32_t id) const;

  Localization field_ = Localization::english;
  std::array<std::unordered_map<int32_t, std::string>, LocalizationNames.size()> dics_;
};

}  // namespace Veltharn
