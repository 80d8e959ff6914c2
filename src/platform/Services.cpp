#include "platform/Services.h"

#include "engine/App.h"

namespace Veltharn::platform {

Services::Services(engine::App& app) {
  app.AddSystem(engine::Phase::Results, [this] { Update(); });
}

Services& Services::Get() { return engine::App::Get().System<Services>(); }

void Services::UseSystem(const Settings& chosen, const std::filesystem::path& preferencesFile) {
  settings = chosen;
  preferences = Preferences(preferencesFile);
  http = MakeHttp();
  reachability = std::make_unique<SystemReachability>(settings.server);
  device = std::make_unique<SystemDevice>();
  if (!settings.country.empty()) device->country = settings.country;
  links = std::make_unique<SystemLinks>();
  games = std::make_unique<GamesService>(settings.player);
}

void Services::Update() {
  http->Update();
  // What is added meanwhile waits for the next frame.
  for (const auto& work : std::exchange(later_, {})) work();
}

}  // namespace Veltharn::platform
