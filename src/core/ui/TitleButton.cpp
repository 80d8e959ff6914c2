#include "core/ui/TitleButton.h"

#include "engine/Tween.h"

namespace Veltharn {

WIDGET(TitleButton)

void TitleButton::OnEnable() {
  Initialized();
  engine::ScaleTo(_myRtf, targetScale, duration).SetEase(ease).SetLoops(-1, engine::Loop::BackAndForth);
}

void TitleButton::OnDisable() {
  engine::StopTweens(_myRtf.get());
  _myRtf->SetLocalScale(1);
}

}  // namespace Veltharn
