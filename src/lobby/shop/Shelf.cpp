#include "engine/ui/Layout.h"

namespace Veltharn::Outgame {

// Is at least as wide as the window it scrolls in, so that few offers stand in the middle.
class Shelf : public engine::LayoutElement {
 public:
  void OnLayout() override {
    minWidth = node().parent()->size().x;
    LayoutElement::OnLayout();
  }
};

COMPONENT(Shelf)

}  // namespace Veltharn::Outgame
