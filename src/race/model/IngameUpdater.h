#pragma once
#include "race/setup/IIngameMngr.h"

namespace Veltharn::Run::Model {

// Turns frames into fixed steps of the race. After a long halt it catches up with the real clock.
class IngameUpdater {
 public:
  static constexpr float PhyUpdateInterval = 1.0f / 30;

  explicit IngameUpdater(Setting::IIngameMngr* ingameMngr) : _ingameMngr(ingameMngr) {}
  void Update();  // once per frame
  void Update(float elapsedTime, bool blockInput);
  void ResetUpdater();

 private:
  Setting::IIngameMngr* _ingameMngr;
  float _phyTimeAccumulator = 0;
  int _phyUpdateCount = 0;
  // Real time up to which the race has come.
  double _lastRealTime = 0;
  bool _hasLastRealTime = false;
};

}  // namespace Veltharn::Run::Model
