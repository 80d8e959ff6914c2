#pragma once
#include "engine/App.h"

namespace Veltharn::Outgame {

// Ends the game.
struct QuitHelper {
  static void Quit() { engine::App::Get().Quit(); }
};

}  // namespace Veltharn::Outgame
