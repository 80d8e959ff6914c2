// Puts the whole picture together in the draw phase of each frame.
#pragma once
#include "engine/App.h"
#include "engine/Painter.h"

namespace Veltharn::engine {

class Screen {
 public:
  explicit Screen(App& app);
  void Draw();

 private:
  Painter painter_;
};

}  // namespace Veltharn::engine
