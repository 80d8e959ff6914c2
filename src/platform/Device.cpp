/*
 * Supplies the machine's clock, names, locale, random bytes, clipboard and links on Linux.
 * SystemDevice reads the model, system, language and country once when it is made, while the clock
 * is read at each call. Links checks an address before SystemLinks starts a program for it.
 */
#include "platform/Device.h"

#include <SDL.h>
#include <sodium.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <ctime>
#include <fstream>
#include <thread>

#include "engine/Text.h"

extern char** environ;

namespace Veltharn::platform {
namespace {

std::string FirstLine(const char* file) {
  std::string line;
  std::getline(std::ifstream(file), line);
  return line;
}

std::string SystemName() {
  std::ifstream release("/etc/os-release");
  // The prefix has 13 characters and the closing quote is one more: PRETTY_NAME="Foo 1" is 19
  // long, so 19 - 14 = 5 are kept.
  for (std::string line; std::getline(release, line);)
    if (line.starts_with("PRETTY_NAME=\"")) return line.substr(13, line.size() - 14);
  return "Linux";
}

std::string Locale() {
  // The first variable that is set and not empty wins, in the order of precedence that POSIX
  // gives.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(name); value && *value) return value;
  return {};
}

}  // namespace

void Device::RandomBytes(void* bytes, size_t count) const {
  // Initialized once, at the first call; sodium_init returns a negative number only on failure.
  static const bool ready = sodium_init() >= 0;
  if (!ready) std::abort();  // never hand out guessable bytes
  randombytes_buf(bytes, count);
}

SystemDevice::SystemDevice() {
  // If the file cannot be read the line is empty, and the model keeps its default.
  if (const std::string name = FirstLine("/sys/devices/virtual/dmi/id/product_name"); !name.empty())
    model = name;
  system = SystemName();
  language = LanguageOf(Locale());
  country = CountryOf(Locale());
}

int64_t SystemDevice::Now() const {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
  return std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch()).count();
}

int32_t SystemDevice::LocalOffset() const {
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  // Seconds east of UTC, with daylight saving time included when it applies.
  return static_cast<int32_t>(local.tm_gmtoff);
}

void SystemDevice::CopyToClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

SystemLanguage LanguageOf(const std::string& locale) {
  const std::string language = locale.substr(0, locale.find_first_of("_.@"));
  if (language == "zh") {
    // The script is tested before the country. "zh_TW" is Traditional by its country, plain "zh"
    // stays Chinese, and "zh_Hans_CN" yields "Ha" as its country, which is not empty and so ends
    // as Simplified.
    if (locale.find("Hant") != locale.npos) return SystemLanguage::ChineseTraditional;
    const std::string country = locale.size() > 4 && locale[2] == '_' ? locale.substr(3, 2) : "";
    if (country == "TW" || country == "HK" || country == "MO") return SystemLanguage::ChineseTraditional;
    return country.empty() ? SystemLanguage::Chinese : SystemLanguage::ChineseSimplified;
  }
  return language == "id"   ? SystemLanguage::Indonesian
         : language == "ko" ? SystemLanguage::Korean
         : language == "th" ? SystemLanguage::Thai
         : language == "vi" ? SystemLanguage::Vietnamese
                            : SystemLanguage::Other;
}

std::string CountryOf(const std::string& locale) {
  const std::string name = locale.substr(0, locale.find_first_of(".@"));
  const size_t before = name.rfind('_');  // zh_Hant_TW names a script first
  // Exactly two characters must follow the last underscore: "en_US.UTF-8" gives "us", while
  // "zh_Hant" and "C" give nothing.
  if (before == name.npos || name.size() != before + 3) return {};
  std::string country = name.substr(before + 1);
  for (char& c : country) {
    if (c < 'A' || c > 'Z') return {};
    c = static_cast<char>(c - 'A' + 'a');
  }
  return country;
}

bool Links::Open(const std::string& address) {
  // Without a colon find returns npos, and npos + 1 is 0, so the scheme is empty and the address
  // is refused.
  const std::string scheme = engine::ToUpperAscii(address.substr(0, address.find(':') + 1));
  if (scheme != "HTTP:" && scheme != "HTTPS:" && scheme != "MAILTO:") return false;
  last = address;
  Start(address);
  return true;
}

void SystemLinks::Start(const std::string& address) {
  // The argument array needs writable characters, hence the copies.
  std::string program = "xdg-open", target = address;
  char* arguments[] = {program.data(), target.data(), nullptr};
  pid_t child;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) return;
  // Waiting for the child keeps it from staying behind as a zombie, and a thread of its own keeps
  // the game from blocking meanwhile.
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
}

}  // namespace Veltharn::platform
