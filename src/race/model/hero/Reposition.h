#pragma once
#include "race/model/shape/Timer.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// The pause in which a fallen runner is off the course, in real time.
class Reposition {
 public:
  Reposition() { Clear(); }

  void StartRepositionTimer(const Setting::IngameSetting* ingameSetting) {
    _repositionTimer.Start(ingameSetting ? ingameSetting->repositionTime : 0);
  }
  void StopRepositionTimer() { _repositionTimer.Stop(); }
  bool IsOnRepositioning() const { return _repositionTimer.IsOnCount(); }
  // The recording of a replayed runner ends its repositions, except those after a knock-up.
  void CountTimer(float elapsedTime, float unscaledElapsedTime, bool onAirborne, bool hasRecordedData) {
    if (onAirborne || !hasRecordedData) _repositionTimer.CountTimer(elapsedTime, unscaledElapsedTime);
  }
  void Clear() {
    _repositionTimer.Clear();
    _repositionTimer.SetUnscaled(true);
  }

 private:
  Timer _repositionTimer;
};

}  // namespace Veltharn::Run::Model
