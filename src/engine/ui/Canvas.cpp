#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/App.h"

namespace Veltharn::engine {

COMPONENT(Canvas)

namespace {

template <class F>
void EachGraphic(const Node& node, F&& f) {
  for (const auto& c : node.components())
    if (c->info().graphic && c->active()) f(static_cast<Graphic&>(*c));
}

bool HasCanvas(const Node& node) {
  for (const auto& c : node.components())
    if (&c->info() == &InfoOf<Canvas>()) return true;
  return false;
}

struct Shown {
  explicit Shown(App&) {}
  std::vector<Canvas*> all;
};
std::vector<Canvas*>& All() { return App::Get().System<Shown>().all; }

void DrawTree(const Node& node, Painter& painter) {
  if (!node.active()) return;
  painter.SetPose(node.world());
  EachGraphic(node, [&](Graphic& g) { g.Draw(painter); });
  for (const Node* child : node.children())
    if (!HasCanvas(*child)) DrawTree(*child, painter);
  painter.SetPose(node.world());
  EachGraphic(node, [&](Graphic& g) { g.DrawEnd(painter); });
}

// The last drawn is asked first.
Node* HitTree(Node& node, Vec3 world) {
  if (!node.active()) return nullptr;
  const Vec3 scale = node.world().scale;
  const bool inside = scale.x != 0 && scale.y != 0 && node.box().Contains(node.ToLocal(world).xy());
  bool touchable = false, clipped = false;
  EachGraphic(node, [&](Graphic& g) {
    touchable = touchable || g.touchable;
    clipped = clipped || g.ClipsChildren();
  });
  if (inside || !clipped)
    for (size_t i = node.children().size(); i-- > 0;)
      if (Node& child = *node.children()[i]; !HasCanvas(child))
        if (Node* hit = HitTree(child, world)) return hit;
  return inside && touchable ? &node : nullptr;
}

}  // namespace

void Canvas::Fit() {
  const Vec2 screen = TheMachine().ScreenSize();
  if (!(screen.x > 0 && screen.y > 0)) return;  // a minimised window
  const float width = std::log2(screen.x / reference.x), height = std::log2(screen.y / reference.y);
  scale_ = std::exp2(Lerp(width, height, match));
  UiRect rect = node().rect();
  rect.size = screen * (1 / scale_);
  node().SetRect(rect);
}

Painter::View Canvas::view() const {
  return {node().position().xy(), scale_, {{0, 0}, TheMachine().ScreenSize()}};
}

void Canvas::Draw(Painter& painter) const {
  painter.SetView(view());
  DrawTree(node(), painter);
}

Node* Canvas::Hit(Vec2 pixels) const { return HitTree(node(), Vec3(view().ToWorld(pixels))); }

void Canvas::OnEnable() { engine::All().push_back(this); }
void Canvas::OnDisable() { std::erase(engine::All(), this); }

std::vector<Canvas*> Canvas::All() {
  std::vector<Canvas*> all = engine::All();
  std::stable_sort(all.begin(), all.end(), [](Canvas* a, Canvas* b) { return a->order < b->order; });
  return all;
}

Canvas* Canvas::Of(const Node& node) {
  for (const Node* n = &node; n; n = n->parent())
    if (Canvas* canvas = n->Get<Canvas>()) return canvas;
  return nullptr;
}

}  // namespace Veltharn::engine
