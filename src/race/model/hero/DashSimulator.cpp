/*
 * Runs a dash and refills its charges. UseDash takes a charge and StartDash begins the move,
 * independently of each other; UpdateSpeed then changes the speed factor, and CountTimer counts
 * down until StopDash resets it to 1 and grants invincibility. UpdateCharger refills whether or
 * not a dash is running.
 */
#include "race/model/hero/DashSimulator.h"

#include "race/model/hero/Invincibility.h"

namespace Veltharn::Run::Model {

void DashSimulator::Set(const Setting::HeroData* data, const Setting::MoveData* moveData,
                        Invincibility* invincibility) {
  Clear();
  UpdateParameter(data, moveData);
  _invincibility = invincibility;
}

void DashSimulator::UpdateParameter(const Setting::HeroData* data, const Setting::MoveData* moveData) {
  _chargingMax = data ? data->maxDash : 0;
  _chargingMaxInv = _chargingMax < 1 ? 0 : 1.0f / _chargingMax;
  _chargingSpeed = data ? data->dashUpPerSecond : 0;

  _hasParam = moveData && moveData->dashTime >= engine::Tolerance;
  _invincibleTime = 0;
  if (!_hasParam) return;
  _duration = moveData->dashTime;
  _initSpeed = moveData->dashStartSpeedScale;
  // A change of -2 over 0.5 s gives -4 per second; from a start of 3, a first step of 0.1 s yields
  // 2.8 and the next 2.4.
  _acc = moveData->dashSpeedScaleChange / moveData->dashTime;
  _invincibleTime = moveData->dashInvincibleTime;
}

bool DashSimulator::UseDash() {
  if (_chargedCount < 1) return false;
  --_chargedCount;
  return true;
}

bool DashSimulator::StartDash() {
  if (!_hasParam) return false;
  _finalUpdate = false;
  _curSpeed = 1;
  _needInitSpeed = _onDash = true;
  _restTime = _duration;
  return true;
}

void DashSimulator::StopDash() {
  // The _onDash check keeps a second call from granting invincibility again.
  if (_onDash && _invincibility) _invincibility->StartInvincible(_invincibleTime);
  _onDash = false;
  _curSpeed = 1;
}

void DashSimulator::UpdateSpeed(float dt) {
  // Half a step first, as for jumps.
  _curSpeed = _needInitSpeed ? _initSpeed + _acc * dt * 0.5f : _curSpeed + _acc * dt;
}

void DashSimulator::CountTimer(float elapsedTime, bool isStuck) {
  if (!_onDash || isStuck) return;
  _needInitSpeed = false;
  _restTime -= elapsedTime;
  if (!_finalUpdate && _restTime > 0) return;
  _finalUpdate = false;
  StopDash();
}

void DashSimulator::UpdateCharger(float unscaledElapsedTime) {
  if (IsFullCharged()) return;
  _chargingValue += _chargingSpeed * unscaledElapsedTime;
  // A long step can fill more than one charge: with none held, a gauge of 100 and a value of 250,
  // two are added and 50 stays.
  while (_chargingValue >= _chargingMax) {
    ++_chargedCount;
    if (IsFullCharged()) {
      _chargingValue = 0;  // nothing is stored beyond the last charge
      return;
    }
    _chargingValue -= _chargingMax;
  }
}

}  // namespace Veltharn::Run::Model
