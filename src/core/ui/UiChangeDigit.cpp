#include "core/ui/UiChangeDigit.h"

#include "engine/App.h"
#include "engine/Format.h"

namespace Veltharn {

COMPONENT(UiChangeDigit)

void UiChangeDigit::Count(int value) {
  if (!_init || !active()) return SetValue(value);
  if (value == _value) return;
  _value = value;
  _change.Stop();
  _change = StartRoutine(Change(value));
}

void UiChangeDigit::SetValue(int value) {
  _value = value;
  _init = true;
  _change.Stop();
  Show(value);
  PlayTweens(false);
}

void UiChangeDigit::Show(double number) {
  _calValue = engine::RoundToInt(number);
  if (!textLabel) textLabel = Get<UiLabel>();
  textLabel->SetText(engine::Format(_textFormat.empty() ? "{0}" : "{0:" + _textFormat + "}", _calValue));
}

void UiChangeDigit::PlayTweens(bool on) {
  for (size_t i = _tweens.size(); i-- > 0;) {
    _tweens[i]->ResetToBeginning();
    if (on)
      _tweens[i]->PlayForward();
    else
      _tweens[i]->SetEnabled(false);
  }
}

engine::Routine UiChangeDigit::Change(int to) {
  PlayTweens(true);
  const int from = _calValue;
  for (float time = 0; time < duration; time += engine::App::Get().time.delta) {
    Show(engine::Lerp(from, to, time / duration));
    co_await engine::NextFrame{};
  }
  Show(to);
  PlayTweens(false);
}

}  // namespace Veltharn
