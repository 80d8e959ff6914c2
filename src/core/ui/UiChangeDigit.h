#pragma once
#include "core/ui/UiLabel.h"
#include "engine/WidgetAnimation.h"

namespace Veltharn {

// A number that counts to its new value.
class UiChangeDigit : public engine::Component {
 public:
  engine::Ref<UiLabel> textLabel;                             // its own, unless set
  std::string _textFormat;                                    // such as "#,0"
  std::vector<engine::Ref<engine::WidgetAnimation>> _tweens;  // play while it counts
  float duration = 0.5f;
  FIELDS(Component, textLabel, _textFormat, _tweens, duration)

  int Value() const { return _value; }
  void Count(int value);     // the first one shows at once
  void SetValue(int value);  // at once

  void OnDisable() override {
    if (_init) SetValue(_value);
  }

 private:
  void Show(double number);
  void PlayTweens(bool on);
  engine::Routine Change(int to);

  bool _init = false;
  int _value = 0, _calValue = 0;
  engine::RoutineHandle _change;
};

}  // namespace Veltharn
