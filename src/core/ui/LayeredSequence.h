#pragma once
#include "engine/Curve.h"
#include "engine/ui/Image.h"

namespace Veltharn {

// A strip that slides in over a darkened picture, and out again.
class LayeredSequence : public engine::Component {
 public:
  engine::Ref<engine::Node> myRtf;     // the strip; its own node, unless set
  engine::Ref<engine::Graphic> panel;  // what lies behind it
  engine::Curve fromEase = engine::Ease::InQuad, toEase = engine::Ease::OutQuad;
  engine::Vec2 from, to;  // where it lies closed and open
  float fromDuration = 0.25f, toDuration = 0.25f, fadeDuration = 0.25f;
  FIELDS(Component, myRtf, panel, fromEase, toEase, from, to, fromDuration, toDuration, fadeDuration)

  bool IsOn() const { return _isOn; }
  void StartOpenTween() {
    if (!_isOn) Slide(true);
  }
  void StartCloseTween() {
    if (_isOn) Slide(false);
  }

  void OnCreate() override {
    if (!myRtf) myRtf = node();
  }

 private:
  void Slide(bool open);
  bool _isOn = false;
};

}  // namespace Veltharn
