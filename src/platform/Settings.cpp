#include "platform/Settings.h"

#include <cstdlib>

namespace Veltharn::platform {

Settings Settings::FromEnvironment() {
  Settings settings;
  const auto read = [](const char* name, std::string& value) {
    if (const char* text = std::getenv(name)) value = text;
  };
  read("VELTHARN_SERVER", settings.server);
  read("VELTHARN_COUNTRY", settings.country);
  read("VELTHARN_PLAYER", settings.player);
  return settings;
}

}  // namespace Veltharn::platform
