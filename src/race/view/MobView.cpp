/*
 * Joins a mob's animation with the two movements that can shift its body, hit-fly and absorb.
 * ResetAnim creates both on its first call and clears them on later ones, so it must run before
 * SetAnim or SetBeingAbsorbed can start either.
 */
#include "race/view/MobView.h"

namespace Veltharn::Run::View {

COMPONENT(MobView)

void MobView::OnCreate() {
  for (engine::Animator* animator : node().Collect<engine::Animator>(true)) _animators.push_back(animator);
}

void MobView::MakeAnimObjWorldCtrl() {
  if (anim) anim->SetOwner(nullptr);
}

void MobView::ResetAnim() {
  if (_hitFly)
    _hitFly->Clear();
  else
    _hitFly.emplace(data, GetTr());
  if (_absorb)
    _absorb->Clear();
  else
    _absorb.emplace(data, GetTr(), anim.get());
  if (!anim) return;
  // The address stays valid, as the optional is emplaced once and not reset afterwards.
  anim->SetHitFlyStarter(&*_hitFly);
  anim->ResetAnim();
}

void MobView::SetAnim(AnimType type, bool onOff) {
  if (!anim) return;
  anim->SetState(type, onOff);
  // What was pulled in is shown as eaten, not as frozen.
  if (type == AnimType::Die && onOff && _absorb && _absorb->IsOn()) anim->ResetAnimSpeed();
}

void MobView::SetBeingAbsorbed(Node* absorberTr, Node* absorberRootTr) {
  // While one pull is on, a second absorber is ignored.
  if (_absorb && !_absorb->IsOn()) _absorb->Start(absorberTr, absorberRootTr);
}

bool MobView::CanRest() const {
  // Without a rig only the collected animators decide; if there are none either, all_of is true
  // for the empty list.
  return (!anim || !anim->HasEffects()) &&
         std::all_of(_animators.begin(), _animators.end(), [](const auto& a) { return a->Rests(); });
}

void MobView::UpdateView() {
  if (anim) anim->UpdateAnim();
}

void MobView::UpdateViewWithField(float elapsedTime, float absorbSpeedScale) {
  if (_hitFly) _hitFly->UpdateView(elapsedTime);
  if (_absorb) _absorb->UpdateView(elapsedTime, absorbSpeedScale);
}

// The next mob that it shows has its shape in place from the first step on.
void MobView::DestroyView() {
  if (_hitFly) _hitFly->Clear();
  if (_absorb) _absorb->Clear();
  ScenePooler<MobView>::Pooling(this);
}

}  // namespace Veltharn::Run::View
