#include "engine/ui/Button.h"

namespace Veltharn::engine {

WIDGET(Button)

void Button::OnPointerDown(const PointerEvent&) {
  held_ = true;
  if (interactable) onPressed();
}

void Button::OnPointerClick(const PointerEvent&) {
  if (interactable) onClicked();
}

}  // namespace Veltharn::engine
