#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/App.h"

namespace Veltharn::engine {

WIDGET(Canvas)
[[maybe_unused]] static const bool screen = RegisterClass<ScreenCanvas>("Screen", true);

bool Canvas::Is(const Component& component) {
  return &component.info() == &InfoOf<Canvas>() || &component.info() == &InfoOf<ScreenCanvas>();
}

namespace {

template <class F>
void EachGraphic(const Node& node, F&& f) {
  for (const auto& c : node.components())
    if (c->info().graphic && c->active()) f(static_cast<Graphic&>(*c));
}

bool HasCanvas(const Node& node) {
  for (const auto& c : node.components())
    if (Canvas::Is(*c)) return true;
  return false;
}

struct Shown {
  explicit Shown(App&) {}
  std::vector<Canvas*> all;
};
std::vector<Canvas*>& Active() { return App::Get().System<Shown>().all; }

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

void Canvas::Prepare(Node& node) {
  UiRect rect;
  rect.anchorMax = {1, 1};
  rect.anchorMin = rect.size = {0, 0};
  node.SetRect(rect);
}

void Canvas::Fit() {
  if (outer_) return;
  const Painter::View view = this->view();
  const Vec2 screen = view.pixels.size;
  if (!(screen.x > 0 && screen.y > 0 && view.scale > 0)) return;  // a minimised window
  const float unit = std::pow(screen.x / reference.x, 1 - match) * std::pow(screen.y / reference.y, match);
  const Vec3 outside = node().parent() ? node().parent()->world().scale : Vec3(1, 1, 1);
  if (!(unit > 0) || outside.x == 0 || outside.y == 0) return;
  const float scale = unit / view.scale;
  node().SetLocalScale(Vec3(scale / outside.x, scale / outside.y, 1));
  node().SetPosition(view.center);
  UiRect rect = node().rect();
  if (rect.anchorMin.x != rect.anchorMax.x) rect.size.x = screen.x / unit;
  if (rect.anchorMin.y != rect.anchorMax.y) rect.size.y = screen.y / unit;
  node().SetRect(rect);
}

Painter::View Canvas::view() const {
  if (const ViewSource* source = camera.get()) return source->view();
  if (outer_) return outer_->view();
  const Vec2 screen = TheMachine().ScreenSize();
  return {{}, screen.y / 1080, {{0, 0}, screen}};
}

void Canvas::Draw(Painter& painter) const {
  painter.SetView(view());
  DrawTree(node(), painter);
}

Node* Canvas::Hit(Vec2 pixels) const { return HitTree(node(), Vec3(view().ToWorld(pixels))); }

void Canvas::OnCreate() {
  if (!node().hasRect()) Prepare(node());
}

void Canvas::OnEnable() {
  OnParentChanged();
  Active().push_back(this);
}

void Canvas::OnDisable() { std::erase(Active(), this); }

void Canvas::OnParentChanged() {
  outer_ = node().parent() ? Of(*node().parent()) : nullptr;
  Fit();
}

// Later scenes, later children and what lies deeper in the tree come on top.
static bool Below(const Node& a, const Node& b) {
  const auto depth = [](const Node* n) {
    int depth = 0;
    while ((n = n->parent())) ++depth;
    return depth;
  };
  const Node *x = &a, *y = &b;
  const int down = depth(x) - depth(y);
  for (int i = 0; i < down; ++i) x = x->parent();
  for (int i = 0; i < -down; ++i) y = y->parent();
  if (x == y) return down < 0;
  while (x->parent() != y->parent()) {
    x = x->parent();
    y = y->parent();
  }
  if (x->parent()) return x->index() < y->index();
  const auto& scenes = App::Get().scenes();
  const auto place = [&](const Node* root) {
    return std::find_if(scenes.begin(), scenes.end(), [&](const auto& s) { return &s->root() == root; });
  };
  return place(x) < place(y);  // what outlives scenes has none and comes last
}

const std::vector<Canvas*>& Canvas::All() {
  // Nearly always in order already.
  std::vector<Canvas*>& all = Active();
  const auto below = [](const Canvas* a, const Canvas* b) {
    return a->layer != b->layer ? a->layer < b->layer : Below(a->node(), b->node());
  };
  for (size_t i = 1; i < all.size(); ++i)
    for (size_t j = i; j > 0 && below(all[j], all[j - 1]); --j) std::swap(all[j], all[j - 1]);
  return all;
}

Canvas* Canvas::Of(const Node& node) {
  for (const Node* n = &node; n; n = n->parent())
    if (Canvas* canvas = n->Get<Canvas>()) return canvas;
  return nullptr;
}

Vec2 Canvas::ToLocal(const Node& node, Vec2 pixels) {
  const Canvas* canvas = Of(node);
  return canvas ? node.ToLocal(canvas->view().ToWorld(pixels)).xy() : Vec2();
}

}  // namespace Veltharn::engine
