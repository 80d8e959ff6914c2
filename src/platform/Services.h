// What the machine offers besides picture, sound and files. Each service can be replaced. Those made here
// keep to themselves, so that tests repeat; UseSystem puts the real ones in their place.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "platform/Ads.h"
#include "platform/Analytics.h"
#include "platform/Device.h"
#include "platform/GamesService.h"
#include "platform/Http.h"
#include "platform/Notifications.h"
#include "platform/Preferences.h"
#include "platform/Reachability.h"
#include "platform/Settings.h"

namespace Veltharn::engine {
class App;
}

namespace Veltharn::platform {

class Services {
 public:
  explicit Services(engine::App& app);
  ~Services() { preferences.Save(); }
  // Those of the running app.
  static Services& Get();

  void UseSystem(const Settings& settings, const std::filesystem::path& preferencesFile);
  // At the start of the next frame.
  void Later(std::function<void()> work) { later_.push_back(std::move(work)); }

  Settings settings;
  Preferences preferences;
  std::unique_ptr<Http> http = std::make_unique<Http>();
  std::unique_ptr<Reachability> reachability = std::make_unique<Reachability>();
  std::unique_ptr<Device> device = std::make_unique<Device>();
  std::unique_ptr<Links> links = std::make_unique<Links>();
  std::unique_ptr<Notifications> notifications = std::make_unique<Notifications>();
  std::unique_ptr<Analytics> analytics = std::make_unique<Analytics>();
  std::unique_ptr<GamesService> games = std::make_unique<GamesService>();
  std::unique_ptr<Ads> ads = std::make_unique<Ads>();

 private:
  void Update();
  std::vector<std::function<void()>> later_;
};

}  // namespace Veltharn::platform
