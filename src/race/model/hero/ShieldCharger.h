#pragma once
#include "race/setup/ItemData.h"

namespace Veltharn::Run::Setting {
class IHero;
}

namespace Veltharn::Run::Model {

using Setting::IHero;

// Gives a runner shields while its item or skill runs.
class ShieldCharger {
 public:
  void Set(const Setting::ShieldChargingData* data);
  void StartCharging(IHero* hero);
  void StopCharging() { _onCharging = false; }
  void CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero);
  bool IsOnCharging() const { return _onCharging; }
  // The time since the last step makes them smooth between steps.
  float GetChargingRatio(float timeAfterLastPhyUpdate) const;
  float GetChargingRestTime(float timeAfterLastPhyUpdate = 0) const;
  float GetChargingElapsedTime(float timeAfterLastPhyUpdate = 0) const;
  void Clear() { *this = {}; }

 private:
  void GiveShields(IHero* hero);

  int _startCount = 0;
  bool _hasDuration = false;
  float _duration = 0, _durationInv = 0, _restTime = 0;  // for one shield
  int _chargedCount = 0;                                 // shields that wait for a runner
  bool _onCharging = false;
};

}  // namespace Veltharn::Run::Model
