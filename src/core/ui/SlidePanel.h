#pragma once
#include "core/ui/ClickButton.h"

namespace Veltharn {

// A menu whose parts slide out and fade in together. A button, perhaps the darkness beside it, brings them
// back.
class SlidePanel : public engine::Component {
 public:
  struct SlideObjectData {
    engine::Ref<engine::Node> myRtf;
    engine::Vec2 from, to;  // where it lies when in and out
    float fadeAmount = 1;   // of its pictures when out
    float duration = 0.25f, delay = 0;
    std::vector<engine::Ref<engine::Graphic>> graphics;
    FIELDS(engine::NoBase, myRtf, from, to, fadeAmount, duration, delay, graphics)
  };
  engine::Curve ease = engine::Ease::OutQuad;
  std::vector<SlideObjectData> slideDatas;
  engine::Ref<ClickButton> exitButton;  // shown while out
  FIELDS(Component, ease, slideDatas, exitButton)

  bool isForward() const { return _isForward; }  // out
  void StartTween() { Slide(!_isForward); }      // out, or back in
  void StopTween() { Slide(false); }             // in

 private:
  void Slide(bool out);
  bool _isForward = false, _isInit = false;
};

}  // namespace Veltharn
