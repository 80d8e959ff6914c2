/*
 * Derives a speed factor from a timer: a reset puts it at the minimum and restarts the timer, and
 * each counted step then raises it towards the maximum. Without move data the factor is 1.
 */
#include "race/model/hero/SpeedLevel.h"

namespace Veltharn::Run::Model {

void SpeedLevel::Set(const Setting::MoveData* moveData) {
  Clear();
  _moveData = moveData;
  ResetLevel();
}

void SpeedLevel::ResetLevel() {
  _speedScale = _moveData ? _moveData->speedScaleMin : 1;
  _timer.Start(_moveData ? _moveData->speedMinToMaxTime : 0);
}

void SpeedLevel::CountTimer(float elapsedTime, float unscaledElapsedTime) {
  // The step that carries out a reserved reset doesn't count its own time, so the climb begins
  // with the next one.
  if (_resvReset) {
    _resvReset = false;
    ResetLevel();
  } else if (_timer.IsOnCount()) {
    _timer.CountTimer(elapsedTime, unscaledElapsedTime);
    // When the timer has just run out, 1 is passed instead of its ratio, so the factor ends
    // exactly on the maximum.
    UpdateSpeedScale(_timer.IsOnCount() ? _timer.GetRatio(0, 0) : 1);
  }
}

void SpeedLevel::UpdateSpeedScale(float ratio) {
  if (!_moveData)
    _speedScale = 1;
  else if (ratio >= 1)
    _speedScale = _moveData->speedScaleMax;
  else
    _speedScale = engine::Lerp(_moveData->speedScaleMin, _moveData->speedScaleMax, ratio);
}

void SpeedLevel::Clear() {
  _moveData = nullptr;
  _speedScale = 1;
  _resvReset = false;
  _timer.Clear();
  // Set after the timer's clear, so that the climb runs in real time.
  _timer.SetUnscaled(true);
}

}  // namespace Veltharn::Run::Model
