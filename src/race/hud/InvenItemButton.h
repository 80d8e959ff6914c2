#pragma once
#include "engine/SpriteView.h"

namespace Veltharn::Run::UI {

// An item button that stands in the world.
class InvenItemButton : public engine::Component {
 public:
  engine::Ref<engine::SpriteView> _icon;
  engine::Ref<engine::Node> _collider;  // where a touch presses it
  FIELDS(Component, _icon, _collider)

  void SetIcon(engine::SpriteRef sprite);  // without one it is hidden
  void ClearIcon() { SetIcon(nullptr); }
};

}  // namespace Veltharn::Run::UI
