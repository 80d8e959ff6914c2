// Turns text into pixels. A run may mix writing systems: each character takes the first font that has it,
// beginning with the one of the current language.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Machine.h"
#include "platform/Assets.h"
#include "platform/Raster.h"

typedef struct _TTF_Font TTF_Font;

namespace Veltharn::platform {

class Fonts {
 public:
  explicit Fonts(Assets& assets, std::filesystem::path folder = "/usr/share/fonts");
  ~Fonts();

  // "english", "korean", "indonesian", "chinese_simplified", "chinese_traditional", "vietnamese", "thai":
  // the same Chinese character is written differently in each country.
  void SetLanguage(std::string_view language);

  engine::Vec2 Measure(std::string_view utf8, const engine::FontStyle& style);
  Pixels Render(std::string_view utf8, const engine::FontStyle& style);

 private:
  struct Run {
    std::string text;
    TTF_Font* font;  // null: one letter for which there is none
    int width;
  };
  std::vector<Run> Split(std::string_view utf8, const engine::FontStyle& style);
  TTF_Font* Open(int family, const engine::FontStyle& style);
  const std::vector<int>& Order(std::string_view language);

  Assets& assets_;
  std::filesystem::path folder_;
  std::string language_ = "english";
  std::unordered_map<std::string, TTF_Font*> open_;
};

}  // namespace Veltharn::platform
