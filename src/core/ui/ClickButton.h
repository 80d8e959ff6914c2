#pragma once
#include "core/ui/BaseButton.h"
#include "core/ui/UiLabel.h"
#include "engine/Signal.h"

namespace Veltharn {

// The general button. <ClickButton sprite=".."> brings its picture along.
class ClickButton : public BaseButton {
 public:
  engine::Ref<engine::Image> _targetImage;  // its own, unless set
  engine::Ref<UiLabel> _valueLabel;
  // Without a picture for it, a button that is not interactable turns grey.
  engine::SpriteRef originSprite = nullptr, disableSprite = nullptr;
  engine::ImageMaterial greyScale = engine::ImageMaterial::Grey;
  FIELDS(BaseButton, _targetImage, _valueLabel, originSprite, disableSprite, greyScale)

  engine::Signal<> onClicked;
  engine::Signal<> onPressed;  // when the finger goes down
  engine::Signal<> onInteractableFail;

  const std::string& TextValue() const { return _textValue; }
  void SetTextValue(const std::string& text);
  engine::SpriteRef ImageSprite() const { return _sprite; }
  void SetImageSprite(engine::SpriteRef sprite);

  void OnCreate() override;

 protected:
  void UpdateInteractable() override;
  void OnButtonClicked() override;
  void OnButtonPressed() override;

 private:
  engine::SpriteRef _sprite = nullptr;
  std::string _textValue;
};

}  // namespace Veltharn
