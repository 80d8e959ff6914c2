/*
 * Implements effects that switch on, run down and switch off, with one shared timer in the base
 * class. The `Set` and `UpdateParameter` methods translate move data into its parameters, `Start`
 * loads the full duration, and `CountTimer` calls the virtual `Stop` at the end, so a derived
 * class can undo its own changes there. Siren adds a hit check and Supersizing drives a shared
 * scaler.
 */
#include "race/model/hero/TimedEffects.h"

#include "race/model/hero/Invincibility.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using Setting::MoveData;

bool TimedEffect::Start() {
  _on = true;
  _restTime = _duration;
  return true;
}

void TimedEffect::Stop() {
  // Only a running effect leaves invincibility behind, so a repeated `Stop` gives none.
  if (_on && _invincibility) _invincibility->StartInvincible(_invincibleTime);
  _on = false;
}

// Ends the effect without the invincibility that `Stop` would give. The pointer is dropped too, so
// `Set` must supply it again.
void TimedEffect::Clear() {
  _on = false;
  _invincibility = nullptr;
}

void TimedEffect::CountTimer(float, float unscaledElapsedTime, bool isStuck, bool hasRecordedData) {
  if (!_on || isStuck || hasRecordedData) return;
  _restTime -= unscaledElapsedTime;
  if (_restTime <= 0) Stop();
}

// Leaves the remaining time of a running effect alone; a new duration counts from the next start.
// Speed and invincible time apply at once.
void TimedEffect::SetParameter(const Parameter& parameter, Invincibility* invincibility) {
  _duration = parameter.duration;
  _speed = parameter.speed;
  _invincibleTime = parameter.invincibleTime;
  _invincibility = invincibility;
}

void Booster::Set(const MoveData* moveData, Invincibility* invincibility) {
  // Without move data the defaults stay: duration 0 and speed 1. A started effect then ends at its
  // first counted step.
  Parameter p;
  if (moveData) p = {moveData->boosterTime, moveData->boosterSpeedScale, moveData->boosterInvincibleTime};
  SetParameter(p, invincibility);
}

void Wing::Set(const MoveData* moveData, Invincibility* invincibility) {
  Parameter p;
  if (moveData) p = {moveData->wingTime, moveData->wingSpeedScale, moveData->wingInvincibleTime};
  SetParameter(p, invincibility);
}

void Siren::Set(HeroId* id, const MoveData* moveData, Invincibility* invincibility) {
  _id = id;
  Parameter p;
  if (moveData) p = {moveData->sirenTime, moveData->sirenSpeedScale, moveData->sirenInvincibleTime};
  SetParameter(p, invincibility);
  _hitEnemyData.SetSirenData(moveData ? moveData->sirenDamage : 0);
}

bool Siren::Start() {
  // Each start prepares the history for the runner's team, also when the siren is already on.
  _heroHitHistory.Init(_id ? _id->teamId() : HeroId::NullTeamId);
  return TimedEffect::Start();
}

void Siren::Clear() {
  TimedEffect::Clear();
  _id = nullptr;
  _heroHitHistory.Clear();
}

void Siren::CheckHitEnemy(VhRectSet* myCollider) {
  if (IsOn())
    Setting::GlobalHandler::instance().CheckZoneHitHero(_hitEnemyData, _id, myCollider, _heroHitHistory);
}

void Supersizing::Set(const MoveData* moveData, Scaler* scaler, Invincibility* invincibility) {
  Clear();
  _scaler = scaler;
  // Too short a time counts as no parameter at all, and `Start` then refuses and leaves the size
  // alone.
  _hasParam = moveData && moveData->supersizingTime >= engine::Tolerance;
  Parameter p;
  if (_hasParam) {
    p.duration = moveData->supersizingTime;
    p.invincibleTime = moveData->supersizingInvincibleTime;
    _maxSizeScale = moveData->supersizingSizeScale;
    float changeTime = moveData->supersizingChangeTime;
    if (changeTime < engine::Tolerance) changeTime = 0.1f;
    // Each axis gets its own speed, so both arrive together. Scales of 3 and 2 with a change time
    // of 0.5 give speeds of 4 and 2.
    _sizeSpeed = {(_maxSizeScale.x - 1) / changeTime, (_maxSizeScale.y - 1) / changeTime};
    // The height of a jump grows with the square of its take-off speed.
    const float heightScale = moveData->supersizingJumpHeightScale;
    // A height scale of 2.25 gives a take-off speed scale of 1.5.
    _jumpInitSpeedScale_y = engine::Near(heightScale, 1) ? 1 : std::sqrt(heightScale);
  }
  SetParameter(p, invincibility);
}

bool Supersizing::Start() {
  if (!_hasParam) return false;
  if (_scaler) _scaler->SetTargetScale(_maxSizeScale, _sizeSpeed);
  return TimedEffect::Start();
}

void Supersizing::Stop() {
  TimedEffect::Stop();
  // Shrinks at the speed of growth, since the scaler picks the sign. Stopped halfway, it needs
  // only half the time to get back.
  if (_scaler) _scaler->SetTargetScale({1, 1}, _sizeSpeed);
}

void Supersizing::Clear() {
  TimedEffect::Clear();
  _hasParam = false;
  _maxSizeScale = {1, 1};
  _sizeSpeed = {};
  _jumpInitSpeedScale_y = 1;
  _scaler = nullptr;
}

void Shock::UpdateParameter(const MoveData* moveData) {
  SetParameter({.duration = moveData ? moveData->shockTime : 0});
}

void Freeze::UpdateParameter(const MoveData* moveData) {
  SetParameter({.duration = moveData ? moveData->freezeTime : 0});
}

void Slow::UpdateParameter(const MoveData* moveData) {
  Parameter p;
  // No invincible time and no pointer are passed, so the end of this effect grants nothing.
  if (moveData) p = {moveData->slowTime, moveData->slowSpeedScale};
  SetParameter(p);
}

}  // namespace Veltharn::Run::Model
