// Pictures that stand in the world.
#pragma once
#include "engine/Painter.h"

namespace Veltharn::engine {

// One unit shows one pixel of the drawing. Turned by 180 degrees about the vertical axis it is mirrored.
class SpriteView : public Graphic {
 public:
  SpriteRef sprite = nullptr;
  int order = 0;           // higher ones lie on top at the same depth
  Vec2 pivot{0.5f, 0.5f};  // the point of the picture that stands on the node, from its bottom left corner
  bool additive = false;
  FIELDS(Graphic, sprite, order, pivot, additive)

  int DrawingOrder() const override { return order; }
  void Draw(Painter& painter) override;
};

// Shines on what lies behind it.
class Light : public Graphic {
 public:
  float intensity = 1;
  float radius = 200;
  FIELDS(Graphic, intensity, radius)
  void Draw(Painter& painter) override;

 private:
  SpriteRef glow_ = nullptr;
};

}  // namespace Veltharn::engine
