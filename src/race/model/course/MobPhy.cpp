/*
 * Moves a mob's body in two stages. UpdatePhy chooses the speed and rotation for the coming step,
 * and CountTimer then advances the position, takes over that rotation and refreshes the collider.
 * A mob that follows the ground probes it with a second collider, so the one that others test
 * against is not disturbed.
 */
#include "race/model/course/MobPhy.h"

#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

void MobPhy::Set(const Setting::IngameSetting* ingameSetting, const Setting::MobData* data, Node* viewTr,
                 Vec2 initPos) {
  Clear();
  _ingameSetting = ingameSetting;
  _data = data;
  _phy.Set(initPos);
  const Setting::RectSetData* rects = data ? &data->rectColliders : nullptr;
  ClassPool<VhRect>* rectPool = &ModelArgs::instance().rectPool;
  Node* fieldTr = Field::instance().tr();
  _collider.Set(viewTr, initPos, rects, fieldTr, rectPool);
  _freefall.UpdateParameter(ingameSetting);
  // This sets _followGround, which decides whether the second collider is needed at all.
  UpdateMoveParameter();
  if (_followGround) _nextMoveCollider.Set(viewTr, initPos, rects, fieldTr, rectPool);
}

void MobPhy::UpdateMoveParameter() {
  _hasMoveParam = _data && !(engine::Near(_data->moveSpeed.x, 0) && engine::Near(_data->moveSpeed.y, 0));
  _followGround = _hasMoveParam && _data->followGround;
  if (_hasMoveParam) _moveSpeed = _data->moveSpeed;
}

void MobPhy::Clear() {
  _ingameSetting = nullptr;
  _data = nullptr;
  _phy.Clear();
  ClassPool<VhRect>* rectPool = &ModelArgs::instance().rectPool;
  _collider.Clear(rectPool);
  _nextMoveCollider.Clear(rectPool);
  _altimeter.Clear();
  _curRot = _nextRot = {};
  _freefall.Clear();
  _hasMoveParam = _followGround = _onMove = false;
}

bool MobPhy::CountTimer(float elapsedTime) {
  if (_onMove) {
    _phy.CountTimer(elapsedTime);
    _curRot = _nextRot;
  }
  return _collider.UpdateRects(false);
}

void MobPhy::ClearMove() {
  if (!_onMove) return;
  _onMove = false;
  _phy.ClearMoveSpeed();
}

void MobPhy::UpdatePhy(float interval, bool canMove) {
  if (!_hasMoveParam || !canMove) return ClearMove();
  // Read before the next line overwrites it: in freefall the speed of the last step is the base,
  // so the fall adds up from step to step.
  const Vec2 baseSpeed = _freefall.IsOnFreefall() ? _phy.GetMoveSpeed() : _moveSpeed;
  _phy.SetMoveSpeed(_moveSpeed);
  _nextRot = {};
  _onMove = true;
  if (!_followGround || FollowGround(interval, baseSpeed))
    _freefall.StopFreefall();
  else
    _freefall.StartFreefall();
}

// False while it is in the air.
bool MobPhy::FollowGround(float interval, Vec2 baseSpeed) {
  const Vec2 speed = baseSpeed + Vec2{0, _freefall.GetSpeedChange_y(interval)};
  _phy.SetMoveSpeed(speed);
  _nextMoveCollider.UpdateRects(_phy.GetPos(), true);
  const float moveDelta_x = baseSpeed.x * interval;
  Setting::GlobalHandler::instance().UpdateMobAltimeter(&_altimeter, &_nextMoveCollider, moveDelta_x);
  float deltaToHit_y;
  Quat rot;
  // Ground counts only if this step's fall reaches it. At -4 over 0.1 the mob may drop 0.4, so
  // ground 0.2 below is taken and the speed becomes -2, which ends the step on it. Ground farther
  // below leaves the mob falling.
  if (_altimeter.TryGetGroundPos(&_nextMoveCollider, moveDelta_x, deltaToHit_y, rot) &&
      deltaToHit_y >= speed.y * interval) {
    if (interval > engine::Tolerance) _phy.SetMoveSpeed(baseSpeed.x, deltaToHit_y / interval);
    _nextRot = rot;
    return deltaToHit_y > -engine::Tolerance;
  }
  if (!_ingameSetting) return false;
  const float floor = _ingameSetting->noDeathfallMinPos_y;
  // A step that would end at or below this floor is limited by it, but the mob has landed only
  // once its present height is within the tolerance.
  if (_phy.GetPos(interval).y > floor) return false;
  _phy.SetPosMin_y(floor);
  return _phy.GetPos().y - floor < engine::Tolerance;
}

}  // namespace Veltharn::Run::Model
