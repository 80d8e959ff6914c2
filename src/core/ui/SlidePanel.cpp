#include "core/ui/SlidePanel.h"

#include "engine/Tween.h"

namespace Veltharn {

COMPONENT(SlidePanel)

void SlidePanel::Slide(bool out) {
  if (!std::exchange(_isInit, true)) exitButton->onClicked.Add(this, [this] { StopTween(); });
  _isForward = out;
  exitButton->node().SetActive(out);
  for (const SlideObjectData& part : slideDatas) {
    engine::StopTweens(part.myRtf.get());  // of the way back
    engine::MoveTo(part.myRtf, out ? part.to : part.from, part.duration).SetEase(ease).SetDelay(part.delay);
    for (const auto& graphic : part.graphics) {
      engine::StopTweens(graphic.get());
      engine::FadeTo(graphic, out ? part.fadeAmount : 0, part.duration)
          .SetEase(engine::Ease::Linear)
          .SetDelay(part.delay);
    }
  }
}

}  // namespace Veltharn
