#pragma once
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// The fall of a runner or mob that has lost its ground, with the gravity of a jump.
class FreefallSimulator {
 public:
  // Without jump constants nothing falls.
  void UpdateParameter(const Setting::IngameSetting* ingameSetting) {
    float upTime;
    _hasParam = ingameSetting && ingameSetting->TryGetJumpAcc_y(_acc_y, upTime);
  }
  void StartFreefall() { _onFreefall = true; }
  void StopFreefall() { _onFreefall = false; }
  bool IsOnFreefall() const { return _onFreefall; }
  void Clear() { *this = {}; }

  // Vertical velocity of the coming step. A fresh fall starts from rest, whatever the current speed.
  float GetNextSpeed_y(float dt, float speed_y) const {
    if (!_hasParam) return speed_y;
    return (_onFreefall ? speed_y : 0) + GetSpeedChange_y(dt);
  }
  // The first step takes half: the average speed over that step.
  float GetSpeedChange_y(float dt) const {
    if (!_hasParam) return 0;
    return _onFreefall ? _acc_y * dt : _acc_y * dt * 0.5f;
  }

 private:
  bool _hasParam = false, _onFreefall = false;
  float _acc_y = 0;
};

}  // namespace Veltharn::Run::Model
