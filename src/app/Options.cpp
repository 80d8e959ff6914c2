#include "Options.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <string_view>

#include "core/DbLocal.h"

namespace Veltharn {
namespace {

bool ReadNumber(std::string_view text, int from, int to, int& number) {
  const auto [end, failed] = std::from_chars(text.data(), text.data() + text.size(), number);
  return failed == std::errc() && end == text.data() + text.size() && number >= from && number <= to;
}

// Calls `take` for each part of the text; false when there is none or one is no good.
bool ForEachPart(std::string_view text, char end, const std::function<bool(std::string_view)>& take) {
  for (;;) {
    const size_t length = text.find(end);
    if (!take(text.substr(0, length))) return false;
    if (length == text.npos) return true;
    text.remove_prefix(length + 1);
  }
}

bool ReadRace(std::string_view text, ChosenRace& race) {
  return ForEachPart(text, ',', [&](std::string_view part) {
    const size_t equals = part.find('=');
    const std::string_view name = part.substr(0, equals);
    int* value = name == "tier"   ? &race.tier
                 : name == "map"  ? &race.map
                 : name == "type" ? &race.type
                 : name == "hero" ? &race.hero
                                  : nullptr;
    return value && equals != part.npos && ReadNumber(part.substr(equals + 1), 1, 99, *value);
  });
}

bool ReadScreen(std::string_view text, ChosenScreen& screen) {
  const size_t equals = text.find('=');
  screen.name = text.substr(0, equals);
  return equals == text.npos || ReadNumber(text.substr(equals + 1), 0, 1 << 30, screen.id);
}

bool ReadPair(std::string_view text, char between, int from, engine::Vec2& pair) {
  const size_t middle = text.find(between);
  int x = 0, y = 0;
  if (middle == text.npos || !ReadNumber(text.substr(0, middle), from, 8192, x) ||
      !ReadNumber(text.substr(middle + 1), from, 8192, y))
    return false;
  pair = {static_cast<float>(x), static_cast<float>(y)};
  return true;
}

bool ReadPress(std::string_view text, Options::Press& press) {
  using engine::Key;
  const size_t colon = text.find(':');
  if (colon == text.npos || !ReadNumber(text.substr(0, colon), 1, 1 << 30, press.frame)) return false;
  const std::string_view what = text.substr(colon + 1);
  constexpr std::pair<std::string_view, Key> Keys[] = {
      {"space", Key::Space}, {"shift", Key::Shift}, {"enter", Key::Enter}, {"escape", Key::Escape}};
  for (const auto& [name, key] : Keys)
    if (what == name) press.key = key;
  if (what.size() == 1) press.key = static_cast<Key>(what[0]);
  return press.key != Key::None || ReadPair(what, 'x', 0, press.position);
}

}  // namespace

const char* Options::Help() {
  return "usage: veltharn [options]\n"
         "  --shot FILE.png  save a picture after the last frame; needs no display\n"
         "  --frames N       end after N frames\n"
         "  --headless       run without window and sound\n"
         "  --scene NAME     start with this scene\n"
         "  --rich           with a player who owns everything and is not kept\n"
         "  --race CHOICE    the same, beginning with a race: tier=2,map=3,type=1,hero=7\n"
         "  --screen CLASS   the same, beginning with a lobby screen: RankInfoUI, or HeroInfoUI=7\n"
         "  --press LIST     keys and clicks by frame: 200:space,260:shift,300:640x500\n"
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
    if (name == "--rich") {
      o.rich = true;
      continue;
    }
    if (name == "--help") {
      o.help = true;
      continue;
    }
    constexpr std::string_view WithValue[] = {"--shot",   "--frames", "--scene", "--race",
                                              "--screen", "--press",  "--lang",  "--size"};
    const bool known = std::find(std::begin(WithValue), std::end(WithValue), name) != std::end(WithValue);
    if (!known || i + 1 == count) {
      o.error = (known ? "missing value after " : "unknown option ") + std::string(name);
      return o;
    }
    const std::string_view value = arguments[++i];
    bool good = !value.empty();
    if (name == "--shot") o.shot = value;
    if (name == "--scene") o.scene = value;
    if (name == "--lang") o.language = value, good = std::ranges::count(LocalizationNames, value) > 0;
    if (name == "--frames") good = ReadNumber(value, 1, 1 << 30, o.frames);
    if (name == "--size") good = ReadPair(value, 'x', 16, o.size);
    if (name == "--race") o.rich = true, good = ReadRace(value, o.race.emplace());
    if (name == "--screen") o.rich = true, good = ReadScreen(value, o.screen.emplace());
    if (name == "--press")
      good = ForEachPart(value, ',', [&](auto part) { return ReadPress(part, o.presses.emplace_back()); });
    if (!good) {
      o.error = "bad value for " + std::string(name) + ": " + std::string(value);
      return o;
    }
  }
  if (!o.shot.empty() && !o.frames) o.frames = 60;
  return o;
}

}  // namespace Veltharn
