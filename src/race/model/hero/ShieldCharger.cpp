/*
 * Turns elapsed time into shields for a runner. `Set` reads the data, `StartCharging` hands out
 * the initial shields and starts the clock, and `CountTimer` adds one shield for each full
 * charging time. Shields that find no runner stay counted until a later call brings one.
 */
#include "race/model/hero/ShieldCharger.h"

#include "race/setup/IHero.h"

namespace Veltharn::Run::Model {

void ShieldCharger::Set(const Setting::ShieldChargingData* data) {
  Clear();
  if (!data) return;
  _startCount = data->startChargedCount;
  // Durations up to the tolerance count as none. This keeps the division below valid and lets the
  // loop in `CountTimer` end.
  _hasDuration = data->hasChargingTime && data->chargingTime > engine::Tolerance;
  if (!_hasDuration) return;
  _duration = data->chargingTime;
  _durationInv = 1 / _duration;
}

void ShieldCharger::StartCharging(IHero* hero) {
  _chargedCount += _startCount;
  GiveShields(hero);
  // A start during charging gives the initial shields again but keeps the progress of the running
  // one.
  if (!_hasDuration || _onCharging) return;
  _onCharging = true;
  _restTime = _duration;
}

void ShieldCharger::CountTimer(float elapsedTime, float, IHero* hero) {
  if (!_onCharging) return;
  _restTime -= elapsedTime;
  // A long step can complete several shields, and the remainder carries over. With a duration of 2
  // and 0.5 left, a step of 5 yields 3 shields and leaves 1.5.
  while (_restTime <= 0) {
    _restTime += _duration;
    ++_chargedCount;
  }
  if (_chargedCount > 0) GiveShields(hero);
}

void ShieldCharger::GiveShields(IHero* hero) {
  if (hero) hero->AddShield(std::exchange(_chargedCount, 0));
}

float ShieldCharger::GetChargingRatio(float timeAfterLastPhyUpdate) const {
  return _durationInv * GetChargingElapsedTime(timeAfterLastPhyUpdate);
}

float ShieldCharger::GetChargingRestTime(float timeAfterLastPhyUpdate) const {
  return _onCharging ? std::max(_restTime - timeAfterLastPhyUpdate, 0.0f) : 0;
}

float ShieldCharger::GetChargingElapsedTime(float timeAfterLastPhyUpdate) const {
  return _onCharging ? _duration - GetChargingRestTime(timeAfterLastPhyUpdate) : 0;
}

}  // namespace Veltharn::Run::Model
