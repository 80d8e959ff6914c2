#include "platform/Fonts.h"

#include <SDL_ttf.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <map>

#include "platform/Picture.h"

namespace Veltharn::platform {
namespace {

enum Family { Latin, Thai, Korean, Simplified, Traditional, FamilyCount };

// The Chinese, Japanese and Korean fonts are one file with a face for each country.
struct FamilyFiles {
  const char *regular, *bold, *face;
};
constexpr FamilyFiles Families[FamilyCount] = {
    {"truetype/noto/NotoSans-Regular.ttf", "truetype/noto/NotoSans-Bold.ttf", "Noto Sans"},
    {"truetype/noto/NotoSansThai-Regular.ttf", "truetype/noto/NotoSansThai-Bold.ttf", "Noto Sans Thai"},
    {"opentype/noto/NotoSansCJK-Regular.ttc", "opentype/noto/NotoSansCJK-Bold.ttc", "Noto Sans CJK KR"},
    {"opentype/noto/NotoSansCJK-Regular.ttc", "opentype/noto/NotoSansCJK-Bold.ttc", "Noto Sans CJK SC"},
    {"opentype/noto/NotoSansCJK-Regular.ttc", "opentype/noto/NotoSansCJK-Bold.ttc", "Noto Sans CJK TC"},
};

// Share of the line's height. All fonts stand on one base line, whatever their own measures are.
constexpr float LetterSize = 0.74f;

TTF_Font* OpenFace(const std::string& file, const FamilyFiles& family, int size) {
  TTF_Font* font = TTF_OpenFont(file.c_str(), size);
  for (long i = 1; font && TTF_FontFaceFamilyName(font) != std::string_view(family.face); ++i) {
    if (i >= TTF_FontFaces(font)) break;
    TTF_CloseFont(font);
    font = TTF_OpenFontIndex(file.c_str(), size, i);
  }
  return font;
}

}  // namespace

Fonts::Fonts(Assets& assets, std::filesystem::path folder) : assets_(assets), folder_(std::move(folder)) {
  TTF_Init();
}

Fonts::~Fonts() {
  for (const auto& [key, font] : open_)
    if (font) TTF_CloseFont(font);
  if (TTF_WasInit()) TTF_Quit();
}

void Fonts::SetLanguage(std::string_view language) { language_ = language; }

const std::vector<int>& Fonts::Order(std::string_view language) {
  static const std::vector<int> other = {Latin, Thai, Korean};
  static const std::map<std::string, std::vector<int>, std::less<>> orders = {
      {"english", other},
      {"indonesian", other},
      {"vietnamese", other},
      {"korean", {Korean, Latin, Thai}},
      {"chinese_simplified", {Simplified, Latin, Thai, Korean}},
      {"chinese_traditional", {Traditional, Latin, Thai, Korean}},
      {"thai", {Thai, Latin, Korean}},
  };
  if (const auto it = orders.find(language); it != orders.end()) return it->second;
  assets_.ReportMissing("font", language);
  return other;
}

TTF_Font* Fonts::Open(int family, const engine::FontStyle& style) {
  const int size = std::clamp(static_cast<int>(std::lround(style.size * LetterSize)), 1, 1000);
  const std::string key =
      std::to_string(family * 4 + style.bold * 2 + style.italic) + ' ' + std::to_string(size);
  const auto [it, first] = open_.try_emplace(key, nullptr);
  if (!first) return it->second;
  const FamilyFiles& files = Families[family];
  const std::string file = (folder_ / (style.bold ? files.bold : files.regular)).string();
  TTF_Font* font = it->second = OpenFace(file, files, size);
  if (font) {
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT_SUBPIXEL);
    if (style.italic) TTF_SetFontStyle(font, TTF_STYLE_ITALIC);
  } else {
    assets_.ReportMissing("font", file);
  }
  return font;
}

std::vector<Fonts::Run> Fonts::Split(std::string_view text, const engine::FontStyle& style) {
  std::vector<Run> runs;
  const std::vector<int>& order = Order(style.font.empty() ? std::string_view(language_) : style.font);
  const auto end = static_cast<int32_t>(text.size());
  for (int32_t at = 0; at < end;) {
    const int32_t start = at;
    UChar32 c;
    U8_NEXT_OR_FFFD(text.data(), at, end, c);
    if (c < ' ' || c == 0x7f) continue;
    TTF_Font *font = nullptr, *any = nullptr;
    for (const int family : order) {
      TTF_Font* candidate = Open(family, style);
      if (!candidate) continue;
      if (!any) any = candidate;
      if (TTF_GlyphIsProvided32(candidate, c)) {
        font = candidate;
        break;
      }
    }
    if (!font) font = any;
    // Blanks and marks stay with the run that they are part of.
    if (font && !runs.empty() &&
        (runs.back().font == font || (c == ' ' && TTF_GlyphIsProvided32(runs.back().font, c))))
      runs.back().text += text.substr(start, at - start);
    else
      runs.push_back({std::string(text.substr(start, at - start)), font, 0});
  }
  for (Run& run : runs)
    if (run.font)
      TTF_SizeUTF8(run.font, run.text.c_str(), &run.width, nullptr);
    else
      run.width = static_cast<int>(std::ceil(style.size / 2));
  return runs;
}

engine::Vec2 Fonts::Measure(std::string_view text, const engine::FontStyle& style) {
  int width = 0;
  for (const Run& run : Split(text, style)) width += run.width;
  return {static_cast<float>(width), style.size};
}

Pixels Fonts::Render(std::string_view text, const engine::FontStyle& style) {
  const std::vector<Run> runs = Split(text, style);
  int width = 0;
  for (const Run& run : runs) width += run.width;
  Pixels line(std::max(width, 1), std::max(static_cast<int>(std::ceil(style.size)), 1));
  const int base = static_cast<int>(std::lround(style.size * engine::FontStyle::BaseLine));
  int left = 0;
  for (const Run& run : runs) {
    if (!run.font) {  // a bar for each letter, so that the text is not just gone
      for (int y = base / 3; y < base; ++y) std::fill_n(line.Row(y) + left, run.width * 3 / 4, 0xffffffff);
      left += run.width;
      continue;
    }
    const Pixels letters =
        TakePixels(TTF_RenderUTF8_Blended(run.font, run.text.c_str(), {255, 255, 255, 255}));
    const int top = base - TTF_FontAscent(run.font);
    for (int y = std::max(0, -top); y < letters.height && y + top < line.height; ++y)
      for (int x = 0; x < letters.width && x + left < line.width; ++x)
        if (const uint32_t c = letters.Row(y)[x]) line.Row(y + top)[x + left] = c;
    left += run.width;
  }
  return line;
}

}  // namespace Veltharn::platform
