#include "core/ui/BaseButton.h"

#include "core/ui/IOutgameMessages.h"
#include "core/ui/UIHelper.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"
#include "engine/Tween.h"

namespace Veltharn {

void BaseButton::OnCreate() {
  if (!_myRtf) _myRtf = node();
}

void BaseButton::OnDestroy() { engine::StopTweens(_myRtf.get()); }

void BaseButton::Initialized() {
  if (std::exchange(_isInitialized, true)) return;
  if (_myRtf) _originScale = _myRtf->localScale();
}

void BaseButton::SetInteractable(bool on) {
  _interactable = on;
  UpdateInteractable();
}

void BaseButton::OnPointerDown(const engine::PointerEvent&) {
  Initialized();
  if (useScaleAnim) engine::ScaleTo(_myRtf, targetScale, duration).SetEase(ease);
  OnButtonPressed();
}

void BaseButton::OnPointerUp(const engine::PointerEvent&) {
  Initialized();
  if (useScaleAnim) engine::ScaleTo(_myRtf, _originScale, duration).SetEase(ease);
}

void BaseButton::OnPointerClick(const engine::PointerEvent&) {
  Initialized();
  SoundMngr::instance()->PlaySound(clickSound);
  if (!IsLocked()) return OnButtonClicked();
  constexpr int LockedText = 3347;
  if (auto* lobby = IOutgameMessages::instance())
    lobby->ShowMsg(UIHelper::GetLocalText(LockedText, _targetTutorialStep), true);
}

bool BaseButton::IsLocked() const {
  const User* user = LiveUser();
  return user && _useTutorialLock && _targetTutorialStep >= user->tutorial;
}

}  // namespace Veltharn
