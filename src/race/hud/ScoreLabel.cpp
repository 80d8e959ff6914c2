/*
 * SetValue sets a target, and OnFrame moves the shown number towards it until ResetValue ends the
 * roll.
 */
#include "race/hud/ScoreLabel.h"

#include "engine/App.h"
#include "engine/Format.h"

namespace Veltharn::Run::UI {

COMPONENT(ScoreLabel)

void ScoreLabel::SetValue(int value) {
  // Races tell their counters every frame.
  if (value == _targetValue && !_onChange && !_offWhenEnd) return;
  // With _offWhenEnd an unchanged value gets here too, so that the roll ends and hides the label.
  _targetValue = value;
  _onChange = true;
}

void ScoreLabel::ResetValue(int value) {
  _targetValue = value;
  _curValue = static_cast<float>(value);
  _velocity = 0;
  _onChange = false;
  SetScore(value);
}

void ScoreLabel::SetScore(int score) {
  if (_written == score) return;
  _written = score;
  _label->SetText(engine::FormatNumber(score, "N0") + _postfix);
}

void ScoreLabel::OnFrame() {
  if (!_onChange) return;
  const auto target = static_cast<float>(_targetValue);
  _curValue = engine::SmoothDamp(_curValue, target, _velocity, _smoothTime, engine::App::Get().time.delta);
  if (std::fabs(target - _curValue) >= ScoreToler) return SetScore(engine::ToInt(_curValue));
  // Within 0.1 of the target, as 99.95 is of 100, the exact value is written.
  ResetValue(_targetValue);
  if (_offWhenEnd) Show(false);
}

}  // namespace Veltharn::Run::UI
