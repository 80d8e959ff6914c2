#include "engine/Screen.h"

#include "engine/Camera.h"
#include "engine/ui/Canvas.h"

namespace Veltharn::engine {

Screen::Screen(App& app) {
  app.AddSystem(Phase::Draw, [this] { Draw(); });
}

void Screen::Draw() {
  const std::vector<Camera*> cameras = Camera::All();
  auto camera = cameras.begin();
  for (const Canvas* canvas : Canvas::All()) {
    for (; camera != cameras.end() && (*camera)->layer <= canvas->layer; ++camera) (*camera)->Draw(painter_);
    canvas->Draw(painter_);
  }
  for (; camera != cameras.end(); ++camera) (*camera)->Draw(painter_);
}

}  // namespace Veltharn::engine
