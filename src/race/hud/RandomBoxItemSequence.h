#pragma once
#include "engine/Node.h"
#include "engine/Tween.h"

namespace Veltharn::Run::UI {

// Shows over a runner what came out of a random box: it flies in, stays a moment and flies back.
class RandomBoxItemSequence : public engine::Component {
 public:
  engine::Ref<engine::Node> _myRtf;
  engine::Curve _positionFromEase, _positionToEase, _scaleFromEase, _scaleToEase = engine::Ease::OutBack;
  float _positionFromDuration = 0.2f, _positionToDuration = 0.25f;
  engine::Vec2 _fromPosition, _toPosition{0, 60};
  float _scaleFromDuration = 0.2f, _scaleToDuration = 0.25f;
  engine::Vec2 _fromScale, _toScale{1, 1};
  float _playTime = 0.6f;
  float itemButtonFxDelay = 0.5f;  // until the item appears in its slot
  FIELDS(Component, _myRtf, _positionFromEase, _positionToEase, _positionFromDuration, _positionToDuration,
         _fromPosition, _toPosition, _scaleFromEase, _scaleToEase, _scaleFromDuration, _scaleToDuration,
         _fromScale, _toScale, _playTime, itemButtonFxDelay)

  void StartTween();  // from the beginning when it plays
  void StopTween();

 private:
  void PutBack();
  engine::Sequence sequence;
};

}  // namespace Veltharn::Run::UI
