#include "Options.h"

#include <charconv>
#include <string_view>

namespace Veltharn {
namespace {

bool ReadNumber(std::string_view text, int from, int to, int& number) {
  const auto [end, failed] = std::from_chars(text.data(), text.data() + text.size(), number);
  return failed == std::errc() && end == text.data() + text.size() && number >= from && number <= to;
}

}  // namespace

const char* Options::Help() {
  return "usage: veltharn [options]\n"
         "  --shot FILE.png  save a picture after the last frame; needs no display\n"
         "  --frames N       end after N frames\n"
         "  --headless       run without window and sound\n"
         "  --scene NAME     start with this scene instead of \"lobby\"\n"
         "  --lang NAME      english, korean, indonesian, chinese_simplified, chinese_traditional,\n"
         "                   vietnamese or thai\n"
         "  --size WxH       size of the picture, 1280x720 if not given\n";
}

Options Options::Read(int count, char** arguments) {
  Options o;
  for (int i = 1; i < count; ++i) {
    const std::string_view name = arguments[i];
    if (name == "--headless") {
      o.headless = true;
      continue;
    }
    if (name == "--help") {
      o.help = true;
      continue;
    }
    const bool known =
        name == "--shot" || name == "--frames" || name == "--scene" || name == "--lang" || name == "--size";
    if (!known || i + 1 == count) {
      o.error = (known ? "missing value after " : "unknown option ") + std::string(name);
      return o;
    }
    const std::string_view value = arguments[++i];
    bool good = !value.empty();
    if (name == "--shot") o.shot = value;
    if (name == "--scene") o.scene = value;
    if (name == "--lang") o.language = value;
    if (name == "--frames") good = ReadNumber(value, 1, 1 << 30, o.frames);
    if (name == "--size") {
      const size_t cross = value.find('x');
      int width = 0, height = 0;
      good = cross != value.npos && ReadNumber(value.substr(0, cross), 16, 8192, width) &&
             ReadNumber(value.substr(cross + 1), 16, 8192, height);
      o.size = {static_cast<float>(width), static_cast<float>(height)};
    }
    if (!good) {
      o.error = "bad value for " + std::string(name) + ": " + std::string(value);
      return o;
    }
  }
  if (!o.shot.empty() && !o.frames) o.frames = 60;
  return o;
}

}  // namespace Veltharn
