#pragma once
#include "core/ui/UiLabel.h"
#include "engine/ui/Slider.h"

namespace Veltharn {

enum class EGaugeState { Normal, Enable, Max };  // below its maximum; reached; reached for good

// A bar with "current / maximum" on it. It fills in real time when it is told to.
class GaugeHandler : public engine::Component {
 public:
  engine::Ref<engine::Slider> _targetSlider;  // its own, unless set
  engine::Ref<engine::Image> targetImage;     // shows the state
  engine::SpriteRef normalSprite = nullptr, enableSprite = nullptr, maxSprite = nullptr;
  engine::Ref<UiLabel> targetLabel;
  float lerpDuration = 0.5f;
  bool useFillAnimation = false;
  FIELDS(Component, _targetSlider, targetImage, normalSprite, enableSprite, maxSprite, targetLabel,
         lerpDuration, useFillAnimation)

  bool isFull = false;  // what it measures cannot grow any further
  engine::Signal<> onFinished;

  float MinValue() const { return _targetSlider->Min(); }
  float MaxValue() const { return _targetSlider->Max(); }
  float CurrentAmount() const { return _targetSlider->Value(); }
  float TargetAmount() const { return _targetAmount; }
  EGaugeState CurrState() const { return _currState; }
  void SetMinValue(float value);
  void SetMaxValue(float value);
  void SetTargetAmount(float value);
  // All that a view usually has to say.
  void Set(float current, float max, bool full = false);

  void OnCreate() override { FindSlider(); }

 private:
  void FindSlider();
  void Show(int amount);
  engine::Routine Fill(int from, int to);

  float _targetAmount = 0;
  EGaugeState _currState = EGaugeState::Normal;
};

}  // namespace Veltharn
