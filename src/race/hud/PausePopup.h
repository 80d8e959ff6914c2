/*
 * A popup with a continue and an exit button, whose owner passes in what leaving does.
 */
#pragma once
#include "core/ui/ClickButton.h"

namespace Veltharn::Run::UI {

// The race stands still while it is shown.
class PausePopup : public engine::Component {
 public:
  engine::Ref<ClickButton> _continueButton, _exitButton;
  FIELDS(Component, _continueButton, _exitButton)

  void SetOnExit(std::function<void()> onExit) { _onExit = std::move(onExit); }
  void Show(bool onOff) { node().SetActive(onOff); }
  bool IsOn() const { return node().active(); }

  void OnCreate() override;

 private:
  // May be empty: exit then just closes the popup.
  std::function<void()> _onExit;
};

}  // namespace Veltharn::Run::UI
