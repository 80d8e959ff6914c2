#pragma once
#include "engine/Painter.h"

namespace Veltharn::engine {

// What lies below it shows only inside its box.
class Clip : public Graphic {
 public:
  Clip() { touchable = false; }
  FIELDS(Graphic)
  void Draw(Painter& painter) override { painter.PushClip(node().box()); }
  void DrawEnd(Painter& painter) override { painter.PopClip(); }
  bool ClipsChildren() const override { return true; }
};

}  // namespace Veltharn::engine
