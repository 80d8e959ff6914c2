/*
 * Switches nodes on and off from a mode number that clips write. UpdateObj acts when the mode
 * differs from its cached value, and a switch-off may wait for _offDelay. The controller checks
 * the animator's state once per update and tells its objects whether it changed.
 */
#include "race/view/AnimObj.h"

#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::View {

COMPONENT(AnimObj)

float AnimObj::GetCurTime() const { return Setting::GlobalHandler::instance().GetTime(_withUnscaledTime); }

void AnimObj::StartOnOff(bool onOff) {
  if (onOff || !node().activeSelf()) {
    _hasOffStartTime = false;
    node().SetActive(onOff);
  } else if (!_hasOffStartTime) {
    _hasOffStartTime = true;
    _offStartTime = GetCurTime();
  }
}

void AnimObj::UpdateOnOff() {
  // With a delay of 0 the node goes off in the same update that asked for it.
  if (!_hasOffStartTime || GetCurTime() - _offStartTime < _offDelay) return;
  _hasOffStartTime = false;
  node().SetActive(false);
}

void AnimObj::UpdateObj(bool stateChanged) {
  if (_mode != _modeCache) {
    _modeCache = _mode;
    if (_mode >= 0 && _mode <= 2) StartOnOff(_mode != 0);
  } else if (_mode == 2 && stateChanged) {
    _mode = 0;  // acted on at the next update
  }
  UpdateOnOff();
}

AnimObjCtrl::AnimObjCtrl(const Node& root) {
  for (AnimObj* obj : root.Collect<AnimObj>(true)) _objs.push_back(obj);
}

void AnimObjCtrl::UpdateCtrl(const engine::Animator* animator) {
  const bool stateChanged = _state.Update(animator);
  for (size_t i = _objs.size(); i-- > 0;)
    if (AnimObj* obj = _objs[i].get()) obj->UpdateObj(stateChanged);
}

}  // namespace Veltharn::Run::View
