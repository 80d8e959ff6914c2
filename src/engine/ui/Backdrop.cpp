#include "engine/ui/Image.h"

namespace Veltharn::engine {

// A picture behind a whole screen: it covers its node, whatever the node's shape, and is never distorted.
class Backdrop : public Image {
 public:
  FIELDS(Image)
  void Draw(Painter& painter) override {
    if (!sprite || !(sprite->size.x > 0 && sprite->size.y > 0)) return;
    const Box box = node().box();
    const Vec2 size = sprite->size * std::max(box.size.x / sprite->size.x, box.size.y / sprite->size.y);
    painter.Picture(sprite, {box.center() - size * 0.5f, size}, color);
  }
};
WIDGET(Backdrop)

}  // namespace Veltharn::engine
