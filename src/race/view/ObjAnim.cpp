/*
 * Drives an animator through arrays of parameter hashes and updates the effects tied to its clips.
 * The parameter setters do nothing without an animator or with an index outside the array, so a
 * subclass may pass an empty array for a kind of parameter it lacks.
 */
#include "race/view/ObjAnim.h"

namespace Veltharn::Run::View {

COMPONENT(ObjAnim)

void ObjAnim::OnCreate() {
  if (!_animObjCtrl) _animObjCtrl.emplace(node());
  if (!_animObjWorldCtrl) _animObjWorldCtrl.emplace(node());
}

engine::Animator* ObjAnim::GetAnimator() {
  // The exchange marks the search as done whatever it finds, so the node is searched at most once;
  // an animator set beforehand is kept.
  if (!std::exchange(_animatorSought, true) && !_animator) _animator = Get<engine::Animator>();
  return _animator.get();
}

void ObjAnim::SetBool(Hashes hashArr, int hashIndex, bool onOff) {
  engine::Animator* animator = GetAnimator();
  if (animator && hashIndex >= 0 && hashIndex < static_cast<int>(hashArr.size()))
    animator->SetBool(hashArr[hashIndex], onOff);
}

void ObjAnim::SetTrigger(Hashes hashArr, int hashIndex, bool onOff) {
  engine::Animator* animator = GetAnimator();
  if (!animator || hashIndex < 0 || hashIndex >= static_cast<int>(hashArr.size())) return;
  if (onOff)
    animator->SetTrigger(hashArr[hashIndex]);
  else
    animator->ResetTrigger(hashArr[hashIndex]);
}

void ObjAnim::SetBoolAllOff(Hashes hashArr) {
  for (size_t i = 0; i < hashArr.size(); ++i) SetBool(hashArr, static_cast<int>(i), false);
}

void ObjAnim::SetTriggerAllOff(Hashes hashArr, int onIndex, int skipIndex) {
  // With size 4, onIndex 1 and skipIndex 0, this resets 3 and 2 and then sets 1; a skipIndex of -1
  // matches no index, so nothing is skipped.
  for (int i = static_cast<int>(hashArr.size()) - 1; i >= 0; --i)
    if (i != skipIndex) SetTrigger(hashArr, i, i == onIndex);
}

void ObjAnim::ResetAnimParams(Hashes boolHashArr, Hashes triggerHashArr, int resetTriggerIndex) {
  SetBoolAllOff(boolHashArr);
  SetTriggerAllOff(triggerHashArr, resetTriggerIndex);
}

void ObjAnim::SetAnimSpeed(float speed) {
  if (engine::Animator* animator = GetAnimator()) animator->speed = speed;
}

void ObjAnim::SetOwner(HeroId* ownerId) {
  // The owner may be set before OnCreate, which then keeps the controller made here.
  if (!_animObjWorldCtrl) _animObjWorldCtrl.emplace(node());
  _animObjWorldCtrl->SetOwner(ownerId);
}

bool ObjAnim::HasEffects() const {
  return (_animObjCtrl && !_animObjCtrl->IsEmpty()) || (_animObjWorldCtrl && !_animObjWorldCtrl->IsEmpty());
}

void ObjAnim::UpdateAnim() {
  if (_animObjCtrl && !_animObjCtrl->IsEmpty()) _animObjCtrl->UpdateCtrl(GetAnimator());
  if (_animObjWorldCtrl && !_animObjWorldCtrl->IsEmpty()) _animObjWorldCtrl->UpdateCtrl(GetAnimator());
}

}  // namespace Veltharn::Run::View
