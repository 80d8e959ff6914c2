#pragma once
#include "core/ui/BaseButton.h"
#include "engine/Signal.h"

namespace Veltharn {

// Pulses for as long as it waits to be tapped.
class TitleButton : public BaseButton {
 public:
  engine::Signal<> onClicked;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  void OnButtonClicked() override {
    if (_interactable) onClicked();
  }
};

}  // namespace Veltharn
