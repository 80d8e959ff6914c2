// The game without a picture: a player, who owns everything unless told otherwise, and a server of his own.
#pragma once
#include "DirectStart.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "lobby/framework/OutgameController.h"
#include "platform/LocalServer.h"
#include "platform/SdlMachine.h"
#include "platform/Services.h"

namespace Veltharn {

class LobbyGame {
 public:
  explicit LobbyGame(bool rich = true) : server(VELTHARN_BINARY_DIR "/server/veltharn-server", "", rich) {
    app.machine = &machine;
    app.System<engine::Input>();
    app.System<engine::Screen>();
    platform::Settings settings;
    settings.server = server.Address();
    services.UseSystem(settings, "");
  }
  bool SignIn() {
    bool signedIn = false;
    SignInAtOnce([&] { signedIn = true; });
    return app.LoadSceneNow("lobby") && Until([&] { return signedIn; }, 10);
  }
  // Runs frames until the condition holds.
  bool Until(const std::function<bool()>& condition, float seconds = 5) {
    constexpr float Step = 1.0f / 30;
    for (float t = 0; t < seconds; t += Step) {
      services.http->Wait();
      app.Frame(app.Scale(Step), Step);
      if (condition()) return true;
    }
    return false;
  }

  platform::LocalServer server;
  platform::SdlMachine machine{platform::SdlMachine::Show::Nothing,
                               {1280, 720},
                               VELTHARN_SOURCE_DIR "/assets",
                               VELTHARN_BINARY_DIR "/assets"};
  engine::App app;
  platform::Services& services = app.System<platform::Services>();
};

}  // namespace Veltharn
