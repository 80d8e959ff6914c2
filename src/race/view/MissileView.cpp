/*
 * Flies one pooled missile through timed phases: it waits at its start, moves, pauses before the
 * hit, lingers and vanishes. Set loads it and UpdateView advances it by the global clock. The hit
 * is only marked on the way; CheckHit reports it in a step of its own, and only then can the phase
 * become None.
 */
#include "race/view/MissileView.h"

#include "engine/App.h"
#include "engine/Audio.h"
#include "race/hud/IngameUI.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::View {

COMPONENT(MissileView)

using Model::Field;

void MissileView::Set(const Setting::TargetingData& targetingData, HeroId* makerId, HeroId* targetId,
                      Node* startPosTr, Node* endPosTr, StatusBoardMissileType statusBoardType) {
  _targetingData = targetingData;
  _makerId = makerId;
  _targetId = targetId;
  _phase = Phase::Init;
  _phaseStartTime = 0;
  _startPosTr = startPosTr;
  _endPosTr = endPosTr;
  _canHit = false;
  // Gives back the marker of an earlier flight; Init asks for a new one of the new type.
  ReleaseMarker();
  _statusBoardType = statusBoardType;
  // Those that the player has nothing to do with fly silently.
  if (auto* sound = Get<engine::AudioSource>())
    sound->SetEnabled((makerId && makerId->onUserControl()) || (targetId && targetId->onUserControl()));
}

void MissileView::DestroyView() {
  // Emptied before pooling, so that an idle view points at no runner or anchor of a past flight.
  _targetingData = {};
  _makerId = _targetId = nullptr;
  _startPosTr = _endPosTr = nullptr;
  ReleaseMarker();
  ScenePooler<MissileView>::Pooling(this);
}

float MissileView::GetCurTime() const { return Setting::GlobalHandler::instance().GetTime(false); }

// --------------------------------------------------------------------------------------------- flight
// Several phases may pass in one frame. Each begins at the exact end of the one before, so that a long frame
// does not stretch the flight.

void MissileView::UpdateView() {
  const float now = GetCurTime();
  switch (_phase) {
    case Phase::Init:
      return Init(now);
    case Phase::Summon:
      return Summon(now);
    case Phase::Move:
      return Move(now);
    case Phase::Hit:
      return Hit(now);
    case Phase::Disappear:
      return Disappear(now);
    case Phase::Pending:
      // Called for its side effect: a target hidden between arrival and CheckHit is dropped, and
      // the hit is then reported without one.
      IsTargetValid();
      return;
    case Phase::None:
      return;
  }
}

void MissileView::Init(float now) {
  SetRot({});
  _statusBoardObj = UI::IngameUI::instance()->MakeStatusBoardMissile(_statusBoardType);
  if (_statusBoardObj) _statusBoardObj->SetOnBoard(true);
  _phaseStartTime = now;
  if (_endPosTr != _startPosTr) {
    _phase = Phase::Summon;
    SnapTo(_startPosTr);
  } else {
    StartMove(now);  // it appears at its target
  }
  Show(true);
}

void MissileView::Summon(float now) {
  const float rest = _moveStartDelay - (now - _phaseStartTime);
  if (rest > 0) return SnapTo(_startPosTr);
  // `rest` is zero or negative here, so this is the moment the delay ran out. Begun at 10 with a
  // delay of 0.5, a frame at 10.6 gives rest -0.1 and a move that starts at 10.5.
  _phaseStartTime = now + rest;
  StartMove(now);
}

void MissileView::StartMove(float now) {
  _phase = Phase::Move;
  Vec2 pos;
  if (Field::instance().TryGetInFieldOffset(_startPosTr.get(), pos)) _pos = pos;
  // With no target at launch it heads for a point that its drift speed reaches in the full move
  // time. A target lost later leaves its last known place as the goal.
  if (!IsTargetValid()) _targetPos = _pos + _speedWhenLostTarget * _moveTime;
  Move(now);
}

void MissileView::Move(float now) {
  const float elapsed = now - _phaseStartTime, rest = _moveTime - elapsed;
  if (rest <= 0) {
    SetRot({});
    _phase = Phase::Hit;
    _phaseStartTime = now + rest;
    return Hit(now);
  }
  Vec2 targetPos;
  if (IsTargetValid() && Field::instance().TryGetInFieldOffset(_endPosTr.get(), targetPos))
    _targetPos = targetPos;
  // This frame's share of what is left: it arrives in time wherever the target goes.
  const Vec2 delta = _targetPos - _pos;
  // The move may have begun within this frame, so its share is no longer than the time since then.
  const float dt = std::min(elapsed, engine::App::Get().time.delta);
  // rest + dt is the time that was left before this frame. With rest 0.3 and dt 0.1 it covers a
  // quarter of the way, in the next frame a third, then half: even steps towards a target that
  // stands still.
  SetOffset(rest + dt > 0 ? _pos + delta * (dt / (rest + dt)) : _pos);
  // Without a distance there is no direction; atan2 would give 0 and turn a missile that has
  // caught up with its target.
  if (_updateDirectionOnMove && delta != Vec2())
    SetRot(Quat::AboutZ(std::atan2(delta.y, delta.x) * 180 / engine::Pi));
}

void MissileView::Hit(float now) {
  const float rest = _hitDelay - (now - _phaseStartTime);
  if (rest > 0) return FollowTarget();
  // Has to be set before Disappear runs, which reads it to choose the last phase.
  _canHit = true;
  _phase = Phase::Disappear;
  _phaseStartTime = now + rest;
  Disappear(now);
}

void MissileView::Disappear(float now) {
  if (now - _phaseStartTime < _destroyDelay) return FollowTarget();
  Show(false);
  ReleaseMarker();
  // Pending keeps the view from counting as finished while its hit is still unreported. If
  // CheckHit came during the delay, nothing is left to wait for.
  _phase = _canHit ? Phase::Pending : Phase::None;
}

void MissileView::CheckHit() {
  // Taking the flag reports each arrival once, however often this is called.
  if (!std::exchange(_canHit, false)) return;
  if (_phase == Phase::Pending) _phase = Phase::None;
  // A missile whose target was lost still reports its hit, with null for the target.
  Setting::GlobalHandler::instance().MissileHit(_targetingData, _makerId.get(),
                                                _endPosTr ? _targetId.get() : nullptr);
}

// ---------------------------------------------------------------------------------------------- places

// A target once hidden is lost for good.
bool MissileView::IsTargetValid() {
  if (_endPosTr && !_endPosTr->active()) _endPosTr = nullptr;
  return static_cast<bool>(_endPosTr);
}

void MissileView::SnapTo(const Ref<Node>& anchor) {
  Vec2 pos;
  // Setting both places means that a target lost after this leaves the missile where it is. If the
  // anchor has no offset in the field, the old values stay and only the node is moved.
  if (Field::instance().TryGetInFieldOffset(anchor.get(), pos)) _targetPos = _pos = pos;
  if (anchor) node().SetPosition(anchor->position().xy());
  UpdateMarker();
}

void MissileView::FollowTarget() {
  if (IsTargetValid())
    SnapTo(_endPosTr);
  else
    SetOffset(_targetPos);
}

void MissileView::SetOffset(Vec2 pos) {
  _pos = pos;
  Field::instance().SetOffsetTo(&node(), pos);
  UpdateMarker();
}

void MissileView::UpdateMarker() {
  if (_statusBoardObj) _statusBoardObj->SetRealPos_x(Field::instance().ConvertInFieldOffsetToPos(_pos).x);
}

void MissileView::ReleaseMarker() {
  // Taken off the board before the pointer is dropped. The null then makes a repeated release
  // harmless, as when Disappear is followed by DestroyView.
  if (_statusBoardObj) _statusBoardObj->SetOnBoard(false);
  _statusBoardObj = nullptr;
}

}  // namespace Veltharn::Run::View
