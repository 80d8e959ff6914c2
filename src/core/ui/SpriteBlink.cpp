#include "core/ui/SpriteBlink.h"

#include "engine/App.h"

namespace Veltharn {

COMPONENT(SpriteBlink)

void SpriteBlink::SetAlpha(float alpha) const {
  if (_renderer) return _renderer->SetAlpha(alpha);
  node().Walk(true, [alpha](engine::Node& part) {
    for (const auto& c : part.components())
      if (auto* picture = dynamic_cast<engine::SpriteView*>(c.get())) picture->SetAlpha(alpha);
  });
}

void SpriteBlink::StopBlink() {
  if (!_onBlink) return;
  SetAlpha(1);
  _onBlink = _hiddenPhase = _initBlink = false;
}

void SpriteBlink::OnFrame() {
  if (!_onBlink) return;
  const double now = engine::App::Get().time.unscaled;
  if (!_initBlink) {
    _initBlink = true;
    _phaseEndTime = now;
    _hiddenPhase = false;
  }
  if (now < _phaseEndTime) return;
  // From one end to the next, so that the rhythm stays.
  _hiddenPhase = !_hiddenPhase;
  SetAlpha(_hiddenPhase ? 0.5f : 1);
  _phaseEndTime += _hiddenPhase ? _offTime : _onTime;
}

}  // namespace Veltharn
