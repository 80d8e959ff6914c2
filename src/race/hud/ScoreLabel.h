#pragma once
#include <optional>

#include "core/ui/UiLabel.h"

namespace Veltharn::Run::UI {

// A number that rolls to its new value.
class ScoreLabel : public engine::Component {
 public:
  engine::Ref<UiLabel> _label;
  std::string _postfix;
  float _smoothTime = 0.2f;
  bool _offWhenEnd = false;  // hides itself after a roll
  FIELDS(Component, _label, _postfix, _smoothTime, _offWhenEnd)

  void SetValue(int value);  // from what it shows now
  void ResetValue(int value);
  void Clear() { ResetValue(0); }
  void SetScore(int score);  // the text alone
  void Show(bool onOff) { node().SetActive(onOff); }
  void SetColor(engine::Color color) { _label->color = color; }

  void OnFrame() override;

 private:
  static constexpr float ScoreToler = 0.1f;

  int _targetValue = 0;
  float _curValue = 0, _velocity = 0;
  bool _onChange = false;
  std::optional<int> _written;
};

}  // namespace Veltharn::Run::UI
