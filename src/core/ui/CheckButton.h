#pragma once
#include "core/ui/BaseButton.h"
#include "engine/Signal.h"

namespace Veltharn {

// A box to tick; the mark pops in.
class CheckButton : public BaseButton {
 public:
  engine::Ref<engine::Node> targetImage;  // the mark
  engine::Curve targetEase = engine::Ease::OutBack;
  float targetDuration = 0.2f;
  FIELDS(BaseButton, targetImage, targetEase, targetDuration)

  engine::Signal<bool> onClicked;  // with the new value
  bool Value() const { return _isChecked; }
  void SetValue(bool checked);

  void OnEnable() override { SetValue(_isChecked); }

 protected:
  void OnButtonClicked() override;

 private:
  bool _isChecked = false;
};

}  // namespace Veltharn
