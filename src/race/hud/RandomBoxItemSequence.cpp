/*
 * Builds one tween sequence on the first start and replays it on later ones, until stopping drops
 * it and puts the node back.
 */
#include "race/hud/RandomBoxItemSequence.h"

#include "engine/Signal.h"

namespace Veltharn::Run::UI {

using engine::MoveTo;
using engine::ScaleTo;

COMPONENT(RandomBoxItemSequence)

void RandomBoxItemSequence::StartTween() {
  if (sequence) {
    sequence.Restart();
    return;
  }
  // Each Join runs beside the move before it: with the default times 0.25 in, 0.6 of waiting and
  // 0.2 back, 1.05 in all.
  sequence.OnStart(engine::Guard(this, [this] { PutBack(); }))
      .Append(MoveTo(_myRtf, _toPosition, _positionToDuration).SetEase(_positionToEase))
      .Join(ScaleTo(_myRtf, _toScale, _scaleToDuration).SetEase(_scaleToEase))
      .Wait(_playTime)
      .Append(MoveTo(_myRtf, _fromPosition, _positionFromDuration).SetEase(_positionFromEase))
      .Join(ScaleTo(_myRtf, _fromScale, _scaleFromDuration).SetEase(_scaleFromEase))
      .Play();
}

void RandomBoxItemSequence::StopTween() {
  engine::StopTweens(_myRtf.get());
  sequence.Free();
  // An empty handle makes the next start build anew, with the field values of that moment.
  sequence = {};
  PutBack();
}

void RandomBoxItemSequence::PutBack() {
  _myRtf->SetAnchored(_fromPosition);
  _myRtf->SetLocalScale({_fromScale, _myRtf->localScale().z});
}

}  // namespace Veltharn::Run::UI
