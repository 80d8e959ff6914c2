#pragma once
#include "core/ui/BaseButton.h"
#include "engine/Signal.h"

namespace Veltharn {

// A switch with two pictures.
class OnOffButton : public BaseButton {
 public:
  engine::Ref<engine::Image> backFrameImage;
  engine::Ref<engine::Node> selectFrameImage;  // shown while on
  engine::SpriteRef onSprite = nullptr, offSprite = nullptr;
  FIELDS(BaseButton, backFrameImage, selectFrameImage, onSprite, offSprite)

  engine::Signal<> onClicked;
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool on) {
    _isOn = on;
    backFrameImage->SetSprite(on ? onSprite : offSprite);
    selectFrameImage->SetActive(on);
  }

  void OnEnable() override { SetIsOn(_isOn); }

 protected:
  void OnButtonClicked() override {
    if (!_interactable) return;
    SetIsOn(!_isOn);
    onClicked();
  }

 private:
  bool _isOn = false;
};

}  // namespace Veltharn
