#pragma once
#include "race/hud/TouchInputReader.h"

namespace Veltharn::Run {

// Collects the presses of a race's buttons; each stays until the match takes it.
class ActionInput : public engine::Component {
 public:
  Ref<TouchInputReader> _touchReader;
  FIELDS(Component, _touchReader)

  bool HasInput(int btnType);
  bool PopInput(int btnType);
  void SetClicked(int btnType);
  void SetJumpClicked() { SetClicked(IngameBtnType::Jump); }
  void SetDashClicked() { SetClicked(IngameBtnType::Dash); }
  void SetInven1Clicked() { SetClicked(IngameBtnType::Inven1); }
  void SetInven2Clicked() { SetClicked(IngameBtnType::Inven2); }
  void ResetInput() { _on.fill(false); }
  void RegisterItemBtnColliders(Node* inven1, Node* inven2);

  void OnAfterFrame() override { _read = false; }

 private:
  void ReadInput();

  std::array<bool, IngameBtnType::None> _on{};
  bool _read = false;  // in this frame
};

}  // namespace Veltharn::Run
