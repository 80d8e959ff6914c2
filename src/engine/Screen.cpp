#include "engine/Screen.h"

#include "engine/ui/Canvas.h"

namespace Veltharn::engine {

Screen::Screen(App& app) {
  app.AddSystem(Phase::Draw, [this] { Draw(); });
}

void Screen::Draw() {
  for (const Canvas* canvas : Canvas::All()) canvas->Draw(painter_);
}

}  // namespace Veltharn::engine
