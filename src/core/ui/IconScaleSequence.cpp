#include "core/ui/IconScaleSequence.h"

namespace Veltharn {

COMPONENT(IconScaleSequence)

void IconScaleSequence::StartTween() {
  if (!sequence) {
    if (!_myRtf) _myRtf = node();
    sequence.Append(engine::ScaleTo(_myRtf, _toScale, _scaleToDuration).SetEase(_scaleToEase))
        .Wait(0.05f)
        .Append(engine::ScaleTo(_myRtf, _fromScale, _scaleFromDuration).SetEase(_scaleFromEase))
        .SetLoops(-1);
  }
  StopTween();
  sequence.Play();
}

void IconScaleSequence::StopTween() {
  sequence.Rewind();
  _myRtf->SetLocalScale({_fromScale.x, _fromScale.y, 1});
}

}  // namespace Veltharn
