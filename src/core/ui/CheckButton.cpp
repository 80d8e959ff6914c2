#include "core/ui/CheckButton.h"

#include "engine/Tween.h"

namespace Veltharn {

WIDGET(CheckButton)

void CheckButton::SetValue(bool checked) {
  _isChecked = checked;
  engine::StopTweens(targetImage.get());
  targetImage->SetActive(checked);
  targetImage->SetLocalScale(1);
}

void CheckButton::OnButtonClicked() {
  SetValue(!_isChecked);
  if (_isChecked)
    engine::ScaleTo(targetImage, engine::Vec2{1, 1}, targetDuration)
        .From(engine::Vec3{0, 0, 1})
        .SetEase(targetEase);
  onClicked(_isChecked);
}

}  // namespace Veltharn
