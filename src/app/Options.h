#pragma once
#include <optional>
#include <string>
#include <vector>

#include "DirectStart.h"
#include "engine/Input.h"

namespace Veltharn {

struct Options {
  std::string scene = "lobby", language, shot;
  std::optional<ChosenRace> race;
  std::optional<ChosenScreen> screen;
  struct Press {  // a key, or a click where there is none
    int frame = 0;
    engine::Key key = engine::Key::None;
    engine::Vec2 position;
  };
  std::vector<Press> presses;
  int frames = 0;  // 0: until the player leaves
  engine::Vec2 size{1280, 720};
  bool headless = false, rich = false, help = false;
  std::string error;  // what is wrong with the arguments

  static Options Read(int count, char** arguments);
  static const char* Help();
};

}  // namespace Veltharn
