#pragma once
#include <string>

#include "engine/Math.h"

namespace Veltharn {

struct Options {
  std::string scene = "lobby", language, shot;
  int frames = 0;  // 0: until the player leaves
  engine::Vec2 size{1280, 720};
  bool headless = false, help = false;
  std::string error;  // what is wrong with the arguments

  static Options Read(int count, char** arguments);
  static const char* Help();
};

}  // namespace Veltharn
