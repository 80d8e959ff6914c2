#pragma once
#include "race/setup/HeroData.h"
#include "race/setup/MoveData.h"

namespace Veltharn::Run::Model {

class Invincibility;

// The dash: a speed factor that starts high and falls, and three charges that refill in real time.
class DashSimulator {
 public:
  static constexpr int MaxChargedCount = 3;

  void Set(const Setting::HeroData* data, const Setting::MoveData* moveData, Invincibility* invincibility);
  void UpdateParameter(const Setting::HeroData* data, const Setting::MoveData* moveData);
  void Clear() { *this = {}; }

  bool UseDash();  // takes a charge
  bool StartDash();
  void StopDash();
  bool IsOnDash() const { return _onDash; }
  float GetSpeed() const { return _curSpeed; }
  void UpdateSpeed(float dt);
  void SetFinalUpdate() { _finalUpdate = true; }  // the next timer step ends the dash
  void CountTimer(float elapsedTime, bool isStuck);

  void UpdateCharger(float unscaledElapsedTime);
  int GetChargedCount() const { return _chargedCount; }
  float GetChargedRatio() const { return IsFullCharged() ? 1 : _chargingValue * _chargingMaxInv; }
  bool IsFullCharged() const { return _chargedCount >= MaxChargedCount; }

 private:
  int _chargingMax = 0;  // gauge for one charge
  float _chargingMaxInv = 0;
  int _chargingSpeed = 0;  // per real second
  int _chargedCount = MaxChargedCount;
  float _chargingValue = 0;

  bool _hasParam = false;
  float _duration = 0, _restTime = 0;  // in match time
  float _initSpeed = 1, _acc = 0, _curSpeed = 1;
  bool _needInitSpeed = false;  // the next speed is the first of this dash
  bool _onDash = false, _finalUpdate = false;
  float _invincibleTime = 0;  // granted when the dash ends
  Invincibility* _invincibility = nullptr;
};

}  // namespace Veltharn::Run::Model
