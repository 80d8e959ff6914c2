#include "engine/WidgetAnimation.h"

#include "engine/App.h"

namespace Veltharn::engine {

void WidgetAnimation::Play(bool forward) {
  forward_ = forward;
  waited_ = 0;
  SetEnabled(true);
}

void WidgetAnimation::ResetToBeginning() {
  waited_ = 0;
  Sample(forward_ ? 0 : 1);
}

void WidgetAnimation::Sample(float factor, bool end) {
  factor_ = Clamp01(factor);
  Progress(curve.At(factor_));
  if (!end) return;
  SetEnabled(false);  // first: a handler may start it again
  finished();
}

void WidgetAnimation::Begin(float seconds, float wait) {
  duration = seconds;
  delay = wait;
  factor_ = 0;
  Play(true);
}

void WidgetAnimation::OnTween() {
  float seconds = App::Get().time.delta;
  if (waited_ < delay) {
    waited_ += seconds;
    if (waited_ < delay) return;
    seconds = waited_ - delay;
  }
  const float step = duration > 0 ? seconds / duration : 1;
  const float factor = factor_ + (forward_ ? step : -step);
  Sample(factor, forward_ ? factor >= 1 : factor <= 0);
}

}  // namespace Veltharn::engine
