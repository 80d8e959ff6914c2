#include "core/ui/ClickButton.h"

namespace Veltharn {

WIDGET(ClickButton)

void ClickButton::OnCreate() {
  BaseButton::OnCreate();
  if (!_targetImage) _targetImage = Get<engine::Image>();
  if (_sprite) _targetImage->SetSprite(_sprite);
  UpdateInteractable();
}

void ClickButton::SetTextValue(const std::string& text) {
  _textValue = text;
  _valueLabel->SetText(text);
}

void ClickButton::SetImageSprite(engine::SpriteRef sprite) {
  _sprite = sprite;
  _targetImage->SetSprite(sprite);
}

void ClickButton::UpdateInteractable() {
  if (disableSprite)
    _targetImage->SetSprite(_interactable ? originSprite : disableSprite);
  else
    _targetImage->material = _interactable ? engine::ImageMaterial::None : greyScale;
}

void ClickButton::OnButtonClicked() { _interactable ? onClicked() : onInteractableFail(); }

void ClickButton::OnButtonPressed() {
  if (_interactable) onPressed();
}

}  // namespace Veltharn
