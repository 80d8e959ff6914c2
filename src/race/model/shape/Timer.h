#pragma once
#include <algorithm>

#include "engine/Math.h"

namespace Veltharn::Run::Model {

// Countdown that the fixed steps advance by game time or by real time. Views read it between two steps.
class Timer {
 public:
  void Clear() { _onCount = _unscaled = false; }
  void SetUnscaled(bool onOff) { _unscaled = onOff; }
  void Start(float duration) {
    if (_onCount && _restTime >= duration) return;  // the longer rest wins
    _duration = _restTime = duration;
    _onCount = _badDurationInv = true;
  }
  void Stop() { _onCount = false; }
  bool IsOnCount() const { return _onCount; }
  void CountTimer(float elapsedTime, float unscaledElapsedTime) {
    if (!_onCount) return;
    _restTime -= _unscaled ? unscaledElapsedTime : elapsedTime;
    _onCount = _restTime > 0;
  }

  float GetRestTime() const { return _onCount ? _restTime : 0; }
  float GetElapsedTime() const { return _onCount ? _duration - _restTime : 0; }

  // For views, with the times since the last step.
  float GetRestTime(float time, float unscaledTime) const {
    return _onCount ? std::max(_restTime - (_unscaled ? unscaledTime : time), 0.0f) : 0;
  }
  float GetElapsedTime(float time, float unscaledTime) const {
    return _onCount ? _duration - GetRestTime(time, unscaledTime) : 0;
  }
  float GetRatio(float time, float unscaledTime) {
    if (!_onCount) return 0;
    if (_duration < engine::Tolerance) return 1;
    UpdateDurationInv();
    return GetElapsedTime(time, unscaledTime) * _durationInv;
  }

 private:
  void UpdateDurationInv() {
    if (!_badDurationInv) return;
    _badDurationInv = false;
    _durationInv = _duration < engine::Tolerance ? 0 : 1 / _duration;
  }

  bool _unscaled = false, _onCount = false, _badDurationInv = false;
  float _duration = 0, _durationInv = 0, _restTime = 0;
};

}  // namespace Veltharn::Run::Model
