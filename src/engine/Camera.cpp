#include "engine/Camera.h"

#include <algorithm>

#include "engine/App.h"
#include "engine/ui/Canvas.h"

namespace Veltharn::engine {

COMPONENT(Camera)

namespace {

struct Cameras {
  explicit Cameras(App&) {}
  std::vector<Camera*> all;
};

struct Shown {
  float z;
  int order;
  Graphic* graphic;
};

// Canvases draw what is below them on their own.
void Collect(const Node& node, std::vector<Shown>& shown) {
  if (!node.active()) return;
  for (const auto& c : node.components()) {
    if (Canvas::Is(*c)) return;
    if (!c->info().graphic || !c->active()) continue;
    Graphic& graphic = static_cast<Graphic&>(*c);
    shown.push_back({node.position().z, graphic.DrawingOrder(), &graphic});
  }
  for (const Node* child : node.children()) Collect(*child, shown);
}

}  // namespace

void Camera::OnEnable() { App::Get().System<Cameras>().all.push_back(this); }
void Camera::OnDisable() { std::erase(App::Get().System<Cameras>().all, this); }

std::vector<Camera*> Camera::All() {
  std::vector<Camera*> all = App::Get().System<Cameras>().all;
  std::stable_sort(all.begin(), all.end(), [](Camera* a, Camera* b) { return a->layer < b->layer; });
  return all;
}

Ref<Camera> Camera::Main() {
  const auto& all = App::Get().System<Cameras>().all;
  const auto it = std::find_if(all.rbegin(), all.rend(), [](Camera* c) { return c->main; });
  return it == all.rend() ? nullptr : *it;
}

bool Camera::Shows(std::string_view what) const {
  return std::find(shows.begin(), shows.end(), what) != shows.end();
}

Painter::View Camera::view() const {
  const Vec2 screen = TheMachine().ScreenSize();
  const Box pixels{screen * Vec2{viewport.min.x, 1 - viewport.max().y}, screen * viewport.size};
  return {node().position().xy(), pixels.size.y / (2 * std::max(halfHeight, 1.0f)), pixels};
}

Vec2 Camera::ToViewport(Vec3 world) const {
  const Painter::View v = view();
  const Vec2 p = v.ToScreen(world.xy()) - v.pixels.min;
  if (!(v.pixels.size.x > 0 && v.pixels.size.y > 0)) return {};
  return {p.x / v.pixels.size.x, 1 - p.y / v.pixels.size.y};
}

float Camera::HalfWidth() const {
  const Vec2 size = view().pixels.size;
  return size.y > 0 ? halfHeight * size.x / size.y : 0;
}

void Camera::Draw(Painter& painter) const {
  const Painter::View v = view();
  if (!Shows("World") || !(v.pixels.size.x > 0 && v.pixels.size.y > 0)) return;
  static std::vector<Shown> shown;  // keeps its room from frame to frame
  shown.clear();
  if (root)
    Collect(*root, shown);
  else
    App::Get().ForEachRoot([](Node& top) { Collect(top, shown); });
  // Far things first; in one depth by drawing order, then as they stand in the tree.
  std::stable_sort(shown.begin(), shown.end(),
                   [](const Shown& a, const Shown& b) { return a.z != b.z ? a.z > b.z : a.order < b.order; });

  painter.SetView(v);
  painter.SetPose({});
  const Vec2 corner = v.ToWorld({v.pixels.min.x, v.pixels.max().y});
  const Box seen{corner, v.pixels.size * (1 / v.scale)};
  painter.PushClip(seen);
  if (background.a > 0) painter.Picture(nullptr, seen, background);
  for (const Shown& s : shown) {
    painter.SetPose(s.graphic->node().world());
    s.graphic->Draw(painter);
  }
  painter.PopClip();
}

}  // namespace Veltharn::engine
