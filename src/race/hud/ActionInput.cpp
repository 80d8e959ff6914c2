#include "race/hud/ActionInput.h"

#include "engine/Input.h"

namespace Veltharn::Run {

COMPONENT(ActionInput)

// Keyboards do what the buttons do.
static constexpr std::pair<engine::Key, int> Keys[] = {
    {engine::Key::Space, IngameBtnType::Jump},  {engine::Key::Up, IngameBtnType::Jump},
    {engine::Key::Shift, IngameBtnType::Dash},  {engine::Key::Right, IngameBtnType::Dash},
    {engine::Key('1'), IngameBtnType::Inven1},  {engine::Key('2'), IngameBtnType::Inven2},
    {engine::Key::Escape, IngameBtnType::Pause}};

static bool IsButton(int btnType) { return btnType >= 0 && btnType < IngameBtnType::None; }

bool ActionInput::HasInput(int btnType) {
  ReadInput();
  return IsButton(btnType) && _on[btnType];
}

bool ActionInput::PopInput(int btnType) {
  const bool on = HasInput(btnType);
  if (on) _on[btnType] = false;
  return on;
}

void ActionInput::SetClicked(int btnType) {
  if (IsButton(btnType)) _on[btnType] = true;
}

void ActionInput::RegisterItemBtnColliders(Node* inven1, Node* inven2) {
  _touchReader->AddInvenItemButtons(inven1, inven2);
}

void ActionInput::ReadInput() {
  if (std::exchange(_read, true)) return;
  const engine::Input& input = engine::Input::Get();
  for (const auto& [key, btnType] : Keys)
    if (input.WentDown(key)) SetClicked(btnType);
  TouchInputReader* touches = _touchReader.get();
  if (!touches || !touches->IsAnyTouchedDown()) return;
  for (int btnType = 0; btnType < IngameBtnType::None; ++btnType)
    if (!_on[btnType]) _on[btnType] = touches->IsTouchedDown(btnType);
}

}  // namespace Veltharn::Run
