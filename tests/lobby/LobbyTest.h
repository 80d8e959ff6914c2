// The game with a player who owns everything, its own server, and a finger that taps widgets by their names.
#pragma once
#include "DirectStart.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "lobby/framework/OutgameController.h"
#include "net/DataMngr.h"
#include "platform/LocalServer.h"
#include "platform/SdlMachine.h"
#include "platform/Services.h"

namespace Veltharn {

class LobbyTest : public testing::Test {
 protected:
  explicit LobbyTest(bool rich = true) : server(VELTHARN_BINARY_DIR "/server/veltharn-server", "", rich) {
    app.machine = &machine;
    app.report = [](const std::string& fault) { ADD_FAILURE() << fault; };
    app.System<engine::Input>();
    app.System<engine::Screen>();
    platform::Settings settings;
    settings.server = server.Address();
    services.UseSystem(settings, "");
  }
  void SignIn() {
    bool signedIn = false;
    SignInAtOnce([&] { signedIn = true; });
    ASSERT_TRUE(app.LoadSceneNow("lobby"));
    ASSERT_TRUE(Until([&] { return signedIn; }, 10));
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
  void Press(engine::Key key) {
    engine::Input::Feed({.kind = engine::InputEvent::KeyDown, .key = key});
    engine::Input::Feed({.kind = engine::InputEvent::KeyUp, .key = key});
    Until([] { return true; });
  }

  // What the player sees of a widget of the topmost screen. Rows have theirs in turn: `nth` counts from 0.
  const engine::Node* Shown(std::string_view name, int nth = 0) {
    const engine::Node* found = nullptr;
    if (const auto screen = Outgame::Lobby().Top())
      screen->node().Walk(false, [&](const engine::Node& node) {
        if (!found && node.name == name && nth-- == 0) found = &node;
      });
    return found;
  }
  std::string Text(std::string_view name) {
    const engine::Node* node = Shown(name);
    return node && node->Get<engine::Label>() ? node->Get<engine::Label>()->text : "";
  }
  void Tap(std::string_view name, int nth = 0) {
    Until([] { return true; });  // lays it out
    ASSERT_TRUE(Shown(name, nth)) << name;
    Tap(Shown(name, nth));
  }
  void Tap(const engine::Node* node) {
    Until([] { return true; });
    const engine::Vec2 middle = node->ToWorld(engine::Vec3(node->box().center())).xy();
    const engine::Vec2 at = engine::Canvas::Of(*node)->view().ToScreen(middle);
    engine::Input::Feed({.kind = engine::InputEvent::Press, .position = at});
    engine::Input::Feed({.kind = engine::InputEvent::Release, .position = at});
    Until([] { return true; });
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
