#pragma once
#include "engine/Renderer.h"
#include "engine/SpriteView.h"
#include "engine/WidgetAnimation.h"

namespace Veltharn {

// Fades what its node shows: a widget with its shadows, a light, a surface, or the first picture below.
class UiTweenAlpha : public engine::WidgetAnimation {
 public:
  float from = 1, to = 1;
  FIELDS(WidgetAnimation, from, to)

  float Value();
  void SetValue(float alpha);
  void SetStartToCurrentValue() { from = Value(); }
  void SetEndToCurrentValue() { to = Value(); }

  // From the present alpha; at once without a duration.
  static UiTweenAlpha& Begin(engine::Node& node, float duration, float alpha, float delay = 0);

 protected:
  void Progress(float factor) override { SetValue(engine::Lerp(from, to, factor)); }

 private:
  void Cache();
  bool _isCached = false;
  engine::Ref<engine::Graphic> _img;  // its shadows fade along
  engine::Ref<engine::Renderer> _mat;
  engine::Ref<engine::Light> _light;
  float _baseIntensity = 1;
};

}  // namespace Veltharn
