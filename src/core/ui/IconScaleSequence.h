#pragma once
#include "engine/Node.h"
#include "engine/Tween.h"

namespace Veltharn {

// An icon that pulses to be noticed.
class IconScaleSequence : public engine::Component {
 public:
  engine::Ref<engine::Node> _myRtf;  // its own node, unless set
  engine::Curve _scaleFromEase = engine::Ease::InOutSine, _scaleToEase = engine::Ease::InOutSine;
  float _scaleFromDuration = 0.45f, _scaleToDuration = 0.5f;
  engine::Vec2 _fromScale{1, 1}, _toScale{1.15f, 1.15f};
  bool _playOnAwake = true;
  FIELDS(Component, _myRtf, _scaleFromEase, _scaleToEase, _scaleFromDuration, _scaleToDuration, _fromScale,
         _toScale, _playOnAwake)

  void StartTween();
  void StopTween();  // back to its first size

  void OnEnable() override {
    if (_playOnAwake) StartTween();
  }
  void OnDisable() override { StopTween(); }

 private:
  engine::Sequence sequence;
};

}  // namespace Veltharn
