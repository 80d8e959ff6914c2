#pragma once
#include "core/ui/BaseButton.h"
#include "engine/Signal.h"

namespace Veltharn {

// Closes the screen that it belongs to: the cross, the way back, the darkness around a popup.
class ExitButton : public BaseButton {
 public:
  engine::Signal<> onExit;

 protected:
  void OnButtonClicked() override {
    if (_interactable) onExit();
  }
};

}  // namespace Veltharn
