/*
 * Shows an item button in the world with its icon, or hides it.
 */
#include "race/hud/InvenItemButton.h"

namespace Veltharn::Run::UI {

COMPONENT(InvenItemButton)

void InvenItemButton::SetIcon(engine::SpriteRef sprite) {
  const bool on = sprite && _icon;
  if (on) _icon->sprite = sprite;
  node().SetActive(on);
}

}  // namespace Veltharn::Run::UI
