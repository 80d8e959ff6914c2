#pragma once
#include "race/model/shape/Timer.h"
#include "race/setup/MoveData.h"

namespace Veltharn::Run::Model {

// A factor of the runner's speed that drops after every setback and climbs back in real time.
class SpeedLevel {
 public:
  SpeedLevel() { Clear(); }

  void Set(const Setting::MoveData* moveData);
  void ResetLevel();
  void ResvReset() { _resvReset = true; }  // at the next timer step
  void CountTimer(float elapsedTime, float unscaledElapsedTime);
  float GetSpeedScale() const { return _speedScale; }
  void UpdateSpeedScale(float ratio);
  void Clear();

 private:
  const Setting::MoveData* _moveData;
  float _speedScale;
  bool _resvReset;
  Timer _timer;
};

}  // namespace Veltharn::Run::Model
