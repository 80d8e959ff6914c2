// Draws the pictures and texts of its node a second time, behind them.
#pragma once
#include "engine/Painter.h"

namespace Veltharn::engine {

class Shadow : public Component {
 public:
  Color color{0, 0, 0, 0.5f};
  Vec2 offset{3, -3};
  bool outline = false;  // on all four sides
  FIELDS(Component, color, offset, outline)

  // Calls draw(offset, color) for each copy behind a graphic. They fade before it: they would shine through.
  template <class F>
  static void Each(const Graphic& graphic, F&& draw) {
    for (const auto& c : graphic.node().components()) {
      if (&c->info() != &InfoOf<Shadow>() || !c->enabled()) continue;
      const Shadow& s = static_cast<const Shadow&>(*c);
      Color color = s.color;
      color.a *= graphic.color.a * graphic.color.a * graphic.color.a;
      draw(s.offset, color);
      if (!s.outline) continue;
      draw(s.offset * -1, color);
      draw(Vec2{s.offset.x, -s.offset.y}, color);
      draw(Vec2{-s.offset.x, s.offset.y}, color);
    }
  }
};

}  // namespace Veltharn::engine
