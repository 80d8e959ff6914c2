#include "engine/SpriteView.h"

namespace Veltharn::engine {

COMPONENT(SpriteView)
COMPONENT(Light)

void SpriteView::Draw(Painter& painter) {
  if (sprite) painter.Picture(sprite, {sprite->size * pivot * -1.0f, sprite->size}, color, additive);
}

void Light::Draw(Painter& painter) {
  if (!glow_) glow_ = TheMachine().FindSprite("glow");
  const Color c{color.r * intensity, color.g * intensity, color.b * intensity, color.a};
  painter.Picture(glow_, {{-radius, -radius}, {2 * radius, 2 * radius}}, c, true);
}

}  // namespace Veltharn::engine
