// Draws the pictures and texts of its node a second time, behind them.
#pragma once
#include "engine/Painter.h"

namespace Veltharn::engine {

class Shadow : public Component {
 public:
  Color color{0, 0, 0, 0.5f};
  Vec2 offset{3, -3};
  bool outline = false;  // on all sides
  FIELDS(Component, color, offset, outline)

  // Calls draw(offset, color) for each copy behind a graphic. They fade before it: they would shine through.
  template <class F>
  static void Each(const Graphic& graphic, F&& draw) {
    const float fade = graphic.color.a * graphic.color.a;
    for (const auto& c : graphic.node().components()) {
      if (&c->info() != &InfoOf<Shadow>() || !c->enabled()) continue;
      const Shadow& s = static_cast<const Shadow&>(*c);
      Color color = s.color;
      color.a *= fade * fade;
      if (!s.outline) {
        draw(s.offset, color);
        continue;
      }
      constexpr float Slant = 0.7071f;  // as far away as the straight ones: corners stay round
      for (const Vec2 side : {Vec2{1, 0}, Vec2{0, 1}, Vec2{Slant, Slant}, Vec2{Slant, -Slant}}) {
        draw(s.offset * side, color);
        draw(s.offset * side * -1, color);
      }
    }
  }
};

}  // namespace Veltharn::engine
