// The lobby, and a finger that taps widgets by their names.
#pragma once
#include "engine/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "lobby/LobbyGame.h"
#include "net/DataMngr.h"

namespace Veltharn {

class LobbyTest : public testing::Test, protected LobbyGame {
 protected:
  explicit LobbyTest(bool rich = true) : LobbyGame(rich) {
    app.report = [](const std::string& fault) { ADD_FAILURE() << fault; };
  }
  void SignIn() { ASSERT_TRUE(LobbyGame::SignIn()); }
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
  // Once he has seen it.
  void Tap(std::string_view name, int nth = 0) {
    Until([] { return false; }, 0.55f);
    ASSERT_TRUE(Shown(name, nth)) << name;
    Tap(Shown(name, nth));
  }
  void Tap(const engine::Node* node) {  // at once
    Until([] { return true; });
    TapAt(PlaceOf(node));
  }
  static engine::Vec2 PlaceOf(const engine::Node* node) {
    const engine::Vec2 middle = node->ToWorld(engine::Vec3(node->box().center())).xy();
    return engine::Canvas::Of(*node)->view().ToScreen(middle);
  }
  void TapAt(engine::Vec2 at) {
    engine::Input::Feed({.kind = engine::InputEvent::Press, .position = at});
    engine::Input::Feed({.kind = engine::InputEvent::Release, .position = at});
    Until([] { return true; });
  }
};

}  // namespace Veltharn
