#include "core/ui/LayeredSequence.h"

#include "engine/Tween.h"

namespace Veltharn {

COMPONENT(LayeredSequence)

void LayeredSequence::Slide(bool open) {
  constexpr float Dark = 0.7f;
  _isOn = open;
  engine::StopTweens(myRtf.get());
  engine::MoveTo(myRtf, open ? to : from, open ? toDuration : fromDuration).SetEase(open ? toEase : fromEase);
  engine::StopTweens(panel.get());
  engine::FadeTo(panel, open ? Dark : 0, fadeDuration).SetEase(engine::Ease::Linear);
}

}  // namespace Veltharn
