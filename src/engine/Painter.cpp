#include "engine/Painter.h"

namespace Veltharn::engine {

void Painter::Textured(const Texture* texture, Box box, Box uv, Color color, bool additive) {
  if (color.a <= 0 || !Visible(box)) return;
  const Vec2 lo = box.min, hi = box.max(), u0 = uv.min, u1 = uv.max();
  const Vertex a{ToScreen(lo), {u0.x, u1.y}, color}, b{ToScreen({lo.x, hi.y}), u0, color},
      c{ToScreen(hi), {u1.x, u0.y}, color}, d{ToScreen({hi.x, lo.y}), u1, color};
  const Vertex triangles[] = {a, b, c, a, c, d};
  TheMachine().Draw(texture, triangles, additive);
}

void Painter::Picture(const Sprite* sprite, Box box, Color color, bool additive) {
  if (!sprite) return Textured(nullptr, box, {}, color, additive);
  if (sprite->border <= 0) return Textured(sprite->texture, box, sprite->uv, color, additive);
  // On whole pixels, or the stretched edges, which are blended, would not meet the corners, which are not.
  const Vec2 a = ToScreen(box.min), b = ToScreen(box.max());
  if (a.x < b.x && a.y > b.y && ToScreen({box.min.x, box.max().y}).x == a.x) {
    const Vec2 unit{box.size.x / (b.x - a.x), box.size.y / (b.y - a.y)};
    const Vec2 from = box.min + Vec2{std::round(a.x) - a.x, std::round(a.y) - a.y} * unit;
    const Vec2 to = box.max() + Vec2{std::round(b.x) - b.x, std::round(b.y) - b.y} * unit;
    box = {from, to - from};
  }
  const float border = std::min({sprite->border, box.size.x / 2, box.size.y / 2});
  // Nine pieces: corners keep their size, edges stretch one way.
  const Vec2 inUv = sprite->uv.size * Vec2{sprite->border / sprite->size.x, sprite->border / sprite->size.y};
  const float xs[] = {box.min.x, box.min.x + border, box.max().x - border, box.max().x};
  const float ys[] = {box.min.y, box.min.y + border, box.max().y - border, box.max().y};
  const Vec2 u = sprite->uv.min, v = sprite->uv.max();
  const float us[] = {u.x, u.x + inUv.x, v.x - inUv.x, v.x};
  const float vs[] = {v.y, v.y - inUv.y, u.y + inUv.y, u.y};
  for (int i = 0; i < 3; ++i)
    for (int j = 0; j < 3; ++j)
      Textured(sprite->texture, {{xs[i], ys[j]}, {xs[i + 1] - xs[i], ys[j + 1] - ys[j]}},
               {{us[i], vs[j + 1]}, {us[i + 1] - us[i], vs[j] - vs[j + 1]}}, color, additive);
}

Box Painter::OnScreen(Box box) const {
  const Vec2 a = ToScreen(box.min), b = ToScreen(box.max()), c = ToScreen({box.min.x, box.max().y}),
             d = ToScreen({box.max().x, box.min.y});
  const Vec2 lo{std::min({a.x, b.x, c.x, d.x}), std::min({a.y, b.y, c.y, d.y})};
  const Vec2 hi{std::max({a.x, b.x, c.x, d.x}), std::max({a.y, b.y, c.y, d.y})};
  return {lo, hi - lo};
}

bool Painter::Visible(Box box) const {
  const Box shown = clips_.empty() ? view_.pixels : clips_.back(), asked = OnScreen(box);
  return asked.min.x < shown.max().x && asked.min.y < shown.max().y && asked.max().x > shown.min.x &&
         asked.max().y > shown.min.y;
}

void Painter::PushClip(Box box) {
  const Box asked = OnScreen(box);
  Vec2 lo = asked.min, hi = asked.max();
  if (!clips_.empty()) {
    const Box& outer = clips_.back();
    lo = {std::max(lo.x, outer.min.x), std::max(lo.y, outer.min.y)};
    hi = {std::max(lo.x, std::min(hi.x, outer.max().x)), std::max(lo.y, std::min(hi.y, outer.max().y))};
  }
  clips_.push_back({lo, hi - lo});
  TheMachine().SetClip(&clips_.back());
}

void Painter::PopClip() {
  clips_.pop_back();
  TheMachine().SetClip(clips_.empty() ? nullptr : &clips_.back());
}

}  // namespace Veltharn::engine
