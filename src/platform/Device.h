#pragma once
#include <cstdint>
#include <string>

namespace Veltharn::platform {

enum class SystemLanguage {
  Other,
  Chinese,
  ChineseSimplified,
  ChineseTraditional,
  Indonesian,
  Korean,
  Thai,
  Vietnamese
};

// The machine and the app on it. This one has fixed values, for runs that must repeat.
class Device {
 public:
  virtual ~Device() = default;

  // The clock: Unix time in steps of 100 ns, and what local time is ahead of it.
  virtual int64_t Now() const { return now; }
  virtual int32_t LocalOffset() const { return 0; }
  int64_t UnixTime() const { return Now() / 10'000'000; }

  virtual void RandomBytes(void* bytes, size_t count) const;  // good enough for secrets
  virtual void CopyToClipboard(const std::string& text) { clipboard = text; }

  std::string model = "PC", system = "Linux", country;  // country code of the mobile network, lower case
  SystemLanguage language = SystemLanguage::Other;
  int64_t now = 0;
  std::string clipboard;
};

class SystemDevice final : public Device {
 public:
  SystemDevice();
  int64_t Now() const override;
  int32_t LocalOffset() const override;
  void CopyToClipboard(const std::string& text) override;
};

// From a locale name such as "zh_TW.UTF-8".
SystemLanguage LanguageOf(const std::string& locale);
std::string CountryOf(const std::string& locale);  // lower case; empty when it names none

// Opens web pages and mails. This one only remembers them.
class Links {
 public:
  virtual ~Links() = default;
  // Refuses everything but http, https and mailto.
  bool Open(const std::string& address);
  std::string last;

 protected:
  virtual void Start(const std::string&) {}
};

class SystemLinks final : public Links {
  void Start(const std::string& address) override;
};

}  // namespace Veltharn::platform
