#include "core/ui/ImageBlink.h"

#include "engine/App.h"

namespace Veltharn {

COMPONENT(ImageBlink)

static double Now() { return engine::App::Get().time.unscaled; }

void ImageBlink::StartBlink() {
  _onBlink = true;
  _endTime = Now() + _duration;
}

void ImageBlink::StopBlink() {
  if (!_onBlink) return;
  _image->SetAlpha(0);
  _onBlink = _hiddenPhase = _initBlink = false;
}

void ImageBlink::OnFrame() {
  if (!_onBlink) return;
  if (!std::exchange(_initBlink, true)) {
    _image->SetAlpha(1);
    _phaseEndTime = Now() + _onTime;
  } else if (Now() >= _endTime) {
    StopBlink();
  } else if (Now() >= _phaseEndTime) {
    // From one end to the next, so that the rhythm stays.
    _hiddenPhase = !_hiddenPhase;
    _image->SetAlpha(_hiddenPhase ? 0 : 1);
    _phaseEndTime += _hiddenPhase ? _offTime : _onTime;
  }
}

}  // namespace Veltharn
