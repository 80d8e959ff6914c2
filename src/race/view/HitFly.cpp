/*
 * Moves a knocked-away mob's body by stepping first its speed, then its position, from StartHitFly
 * until Clear restores it.
 */
#include "race/view/HitFly.h"

namespace Veltharn::Run::View {

void HitFly::StartHitFly() {
  _speed = _data._hitFlyInitSpeed;
  _acc = _data._hitFlyAcc;
  _onFly = _needInitSpeed = true;
  _body.ForgetPos();
}

void HitFly::UpdateView(float elapsedTime) {
  if (!_onFly || !_body || !_body.HasPos()) return;
  // The first step takes half the acceleration, which puts the speed at mid-frame: with acc -10
  // and steps of 0.1 it changes by -0.5, then by -1 each time.
  _speed += _acc * (elapsedTime * (std::exchange(_needInitSpeed, false) ? 0.5f : 1));
  _body.SetPos(_body.GetPos() + _speed * elapsedTime);
}

void HitFly::Clear() {
  _body.Restore();
  _onFly = _needInitSpeed = false;
}

}  // namespace Veltharn::Run::View
