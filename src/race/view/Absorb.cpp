/*
 * Pulls a body towards a moving target. Start freezes the animation and drops the body's old
 * place, each UpdateView steps it closer, and Clear puts body and speed back.
 */
#include "race/view/Absorb.h"

#include "race/model/shape/Field.h"

namespace Veltharn::Run::View {

void Absorb::Start(Node* absorberTr, Node* absorberRootTr) {
  _absorberTr = absorberTr;
  _absorberRootTr = absorberRootTr;
  _onAbsorb = true;
  _body.ForgetPos();
  if (!_anim) return;
  _anim->ResetAnim();
  _anim->SetAnimSpeed(0);
}

void Absorb::UpdateView(float elapsedTime, float speedScale) {
  if (!_onAbsorb || !_body || !_absorberRootTr || !_body.HasPos()) return;
  // While the given target is missing or inactive, the pull goes to its root.
  const Ref<Node>& target = _absorberTr && _absorberTr->active() ? _absorberTr : _absorberRootTr;
  Vec2 targetPos;
  if (Model::Field::instance().TryGetInFieldOffset(target.get(), targetPos))
    _body.SetPos(Lerp(_body.GetPos(), targetPos, elapsedTime * speedScale));
}

void Absorb::Clear() {
  _body.Restore();
  _onAbsorb = false;
  _absorberTr = _absorberRootTr = nullptr;
  if (_anim) _anim->ResetAnimSpeed();
}

}  // namespace Veltharn::Run::View
