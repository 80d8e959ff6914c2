/*
 * Moves a runner's body step by step, finds the ground below it and keeps its hit shapes in place.
 * An UpdatePhy method or ApplyInput first sets the velocity of the step; CountTimer then
 * integrates it and makes the prepared rotation current. Landing is tested with nextMoveCollider,
 * so the shape used for hits stays where it is until UpdateCollider. Two bodies share one position
 * and _body points to the one in use. Set and Clear hand the shapes the same rect pool.
 */
#include "race/model/hero/HeroPhy.h"

#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using engine::Tolerance;
using Setting::GlobalHandler;

void HeroPhy::Set(const Setting::IngameSetting* ingameSetting, const Setting::HeroData* data,
                  const Setting::MoveData*, Node* viewTr, Vec2 initPos, bool hasRecordedData,
                  bool canStartFromSky) {
  Clear();
  _ingameSetting = ingameSetting;
  _hasRecordedData = hasRecordedData;

  Node* fieldTr = Field::instance().tr();
  auto* rectPool = &ModelArgs::instance().rectPool;
  // Gives where the body starts, and the rotation of the ground there.
  const auto place = [&](Body& body, const Setting::RectSetData* rects, Quat& rot) {
    Vec2 pos{initPos.x, canStartFromSky ? initPos.y : RepositionStartPos_y};
    body.nextMoveCollider.Set(viewTr, pos, rects, fieldTr, rectPool);
    if (!canStartFromSky) {
      float deltaToHit_y;
      const bool found =
          GlobalHandler::instance().TryGetLandingPos(&body.nextMoveCollider, &_altimeter, deltaToHit_y, rot);
      // With a start height of 1000 and a distance of -988 to the ground, the runner stands at 12.
      // Where no ground is found he keeps the height he was given.
      pos.y = found ? pos.y + deltaToHit_y : initPos.y;
    }
    body.collider.Set(viewTr, pos, rects, fieldTr, rectPool);
    return pos;
  };

  const Vec2 startPos = place(_bodies[0], data ? &data->rectColliders : nullptr, _curRot);
  _nextRot = _curRot;
  _phy.Set(startPos);
  _lastPos = startPos;
  // Without hero data the runner still has a position and a first body, but no skill area or
  // second shape.
  if (!data) return;

  const Setting::SkillData* skill = data->GetSkillData();
  _hasSkillTriggerArea = skill && skill->HasTriggerArea();
  if (_hasSkillTriggerArea) _skillTriggerArea.Set(viewTr, startPos, &skill->triggerArea, fieldTr, rectPool);

  _hasCollider2 = data->hasRectColliders2;
  Quat rot2;  // the runner stands as its first shape does
  if (_hasCollider2) place(_bodies[1], &data->rectColliders2, rot2);
}

void HeroPhy::Clear() {
  _ingameSetting = nullptr;
  _phy.Clear();
  _lastPos = _phy.GetPos();
  auto* rectPool = &ModelArgs::instance().rectPool;
  for (Body& body : _bodies) {
    body.collider.Clear(rectPool);
    body.nextMoveCollider.Clear(rectPool);
  }
  _skillTriggerArea.Clear(rectPool);
  _hasCollider2 = _hasSkillTriggerArea = false;
  _body = &_bodies[0];
  _altimeter.Clear();
  _curRot = _nextRot = {};
}

void HeroPhy::UpdatePhy(float interval, Vec2 moveSpeed, bool noDeathfall, bool& hasMinPos_y, bool& onDown) {
  // Both results are false for a recorded runner and for a step that is level or rises, as these
  // return before the ground search.
  hasMinPos_y = onDown = false;
  _phy.SetMoveSpeed(moveSpeed);
  _nextRot = {};
  if (_hasRecordedData || moveSpeed.y >= 0) return;

  onDown = true;
  _body->nextMoveCollider.UpdateRects(GetPos(), true);
  float deltaToHit_y;
  Quat rotAtHit;
  const bool found = GlobalHandler::instance().TryGetGroundPos(
      &_body->nextMoveCollider, &_altimeter, moveSpeed.x * interval, deltaToHit_y, rotAtHit);
  // Both distances are negative. At speed -10 and interval 0.1 the step falls by 1: ground at -0.4
  // is reached and the speed becomes -4, so the step ends just on it, while ground at -1.5 is left
  // for a later step.
  if (found && deltaToHit_y >= moveSpeed.y * interval) {  // it lands in this step
    hasMinPos_y = true;
    if (interval > Tolerance) _phy.SetMoveSpeed(moveSpeed.x, deltaToHit_y / interval);
    _nextRot = rotAtHit;
    // A runner already on the ground has a distance near 0: he has a minimum height but does not
    // count as moving down.
    onDown = deltaToHit_y <= -Tolerance;
  } else if (noDeathfall && _ingameSetting) {
    const float floor_y = _ingameSetting->noDeathfallMinPos_y;
    // This looks ahead with the speed set above; the floor matters once the step would end at or
    // below it.
    if (_phy.GetPos(interval).y > floor_y) return;
    hasMinPos_y = true;
    _phy.SetPosMin_y(floor_y);
    onDown = GetPos().y - floor_y >= Tolerance;
  }
}

void HeroPhy::UpdatePhy_Dash(float, Vec2 moveSpeed) {
  _phy.SetMoveSpeed(moveSpeed);
  _nextRot = {};
}

void HeroPhy::UpdatePhy_NoMove(float, bool clearRot) {
  _phy.ClearMoveSpeed();
  if (clearRot) _nextRot = {};
}

void HeroPhy::ApplyInput(float, Vec2 inputDir) {
  _phy.SetMoveSpeed(inputDir * (_ingameSetting ? _ingameSetting->moveSpeed : 0));
}

void HeroPhy::CountTimer(float elapsedTime) {
  // Must be kept before the integration, since IsOnFalling compares it with the new height.
  _lastPos = GetPos();
  _phy.CountTimer(elapsedTime);
  _curRot = _nextRot;
}

void HeroPhy::UpdateCollider() {
  _body->collider.UpdateRects(false);
  if (_hasSkillTriggerArea) _skillTriggerArea.UpdateRects(false);
}

void HeroPhy::ChangeCollider(Vec2 lastViewPos) {
  if (!_hasCollider2) return;
  _body = _body == &_bodies[0] ? &_bodies[1] : &_bodies[0];
  // UpdateCollider moves the active body alone, so the shape that takes over may be far behind and
  // is placed at once.
  _body->collider.UpdateRects(lastViewPos, true);
}

void HeroPhy::RepositionAt(Vec2 pos) {
  _body->nextMoveCollider.UpdateRects(pos, true);
  Quat rot;
  float deltaToHit_y;
  // A recorded runner keeps the given height.
  if (!_hasRecordedData &&
      GlobalHandler::instance().TryGetLandingPos(&_body->nextMoveCollider, &_altimeter, deltaToHit_y, rot))
    pos.y += deltaToHit_y;
  _curRot = _nextRot = rot;
  _phy.SetPos(pos);
  // Set along with the position, so that the leap to the new place is not taken for a fall.
  _lastPos = pos;
  _body->collider.UpdateRects(pos, true);
  if (_hasSkillTriggerArea) _skillTriggerArea.UpdateRects(pos, true);
}

}  // namespace Veltharn::Run::Model
