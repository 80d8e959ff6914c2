#include "core/ui/GaugeHandler.h"

#include "core/ui/UIHelper.h"

namespace Veltharn {

COMPONENT(GaugeHandler)

// Views set it before it is first shown.
void GaugeHandler::FindSlider() {
  if (!_targetSlider) _targetSlider = Get<engine::Slider>();
}

void GaugeHandler::SetMinValue(float value) {
  FindSlider();
  _targetSlider->SetMin(value);
}

void GaugeHandler::SetMaxValue(float value) {
  FindSlider();
  _targetSlider->SetMax(value);
}

void GaugeHandler::SetTargetAmount(float value) {
  FindSlider();
  if (useFillAnimation && active()) {
    StartRoutine(Fill(static_cast<int>(_targetAmount), static_cast<int>(value)));
    return;
  }
  _targetAmount = value;
  _targetSlider->SetValue(value);
  Show(static_cast<int>(value));
}

void GaugeHandler::Set(float current, float max, bool full) {
  SetMinValue(0);
  SetMaxValue(max);
  isFull = full;
  SetTargetAmount(current);
}

void GaugeHandler::Show(int amount) {
  _currState = MaxValue() > static_cast<float>(amount) ? EGaugeState::Normal
               : isFull                                ? EGaugeState::Max
                                                       : EGaugeState::Enable;
  const engine::SpriteRef sprites[] = {normalSprite, enableSprite, maxSprite};
  if (const engine::SpriteRef sprite = sprites[static_cast<int>(_currState)]) targetImage->SetSprite(sprite);
  constexpr int Max = 3035;
  targetLabel->SetText(MaxValue() > 0   ? UIHelper::GetSliderText(amount, engine::RoundToInt(MaxValue()))
                       : MinValue() > 0 ? engine::Format("{0:#,0}", amount)  // nothing follows the last tier
                                        : UIHelper::GetLocalText(Max));
}

engine::Routine GaugeHandler::Fill(int from, int to) {
  for (float time = 0; time < lerpDuration; time += engine::App::Get().time.unscaledDelta) {
    const int amount = engine::RoundToInt(engine::Lerp(from, to, time / lerpDuration));
    _targetSlider->SetValue(static_cast<float>(amount));
    Show(amount);
    co_await engine::NextFrame{};
  }
  _targetAmount = static_cast<float>(to);
  _targetSlider->SetValue(_targetAmount);
  Show(to);
  onFinished();
}

}  // namespace Veltharn
