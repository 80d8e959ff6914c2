#pragma once
#include "engine/SpriteView.h"

namespace Veltharn {

// Lets a picture in the world blink between half and full opacity, in real time.
class SpriteBlink : public engine::Component {
 public:
  engine::Ref<engine::SpriteView> _renderer;  // missing: all pictures below
  float _onTime = 0.2f, _offTime = 0.2f;
  FIELDS(Component, _renderer, _onTime, _offTime)

  void StartBlink() { _onBlink = true; }
  void StopBlink();

  void OnFrame() override;
  void OnDisable() override { StopBlink(); }

 private:
  void SetAlpha(float alpha) const;
  bool _onBlink = false, _hiddenPhase = false, _initBlink = false;
  double _phaseEndTime = 0;
};

}  // namespace Veltharn
