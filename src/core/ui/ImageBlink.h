#pragma once
#include "engine/ui/Image.h"

namespace Veltharn {

// Lets a picture on the screen flash for a while, in real time. It ends invisible.
class ImageBlink : public engine::Component {
 public:
  engine::Ref<engine::Image> _image;
  float _onTime = 0.25f, _offTime = 0.25f;
  float _duration = 0;  // of one flash
  FIELDS(Component, _image, _onTime, _offTime, _duration)

  void StartBlink();
  void StopBlink();

  void OnFrame() override;
  void OnDisable() override { StopBlink(); }

 private:
  bool _onBlink = false, _hiddenPhase = false, _initBlink = false;
  double _phaseEndTime = 0, _endTime = 0;
};

}  // namespace Veltharn
