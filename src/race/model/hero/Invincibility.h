/*
 * Holds a countdown and a switch, either of which makes the runner invincible; the countdown needs
 * CountTimer to run out, and the switch stays until SetUntilSkillEnd(false) or Clear.
 */
#pragma once
#include "race/model/shape/Timer.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// Protection against hits: for some real time, or as long as a skill runs.
class Invincibility {
 public:
  Invincibility() { Clear(); }

  void Set(const Setting::IngameSetting* ingameSetting) {
    Clear();
    _ingameSetting = ingameSetting;
  }
  void StartInvincible(float duration) {
    // A zero or tiny duration leaves a countdown that is already running as it is.
    if (duration > engine::Tolerance) _timer.Start(duration);
  }
  void StartRespawnInvincible(bool withRepositionTime) {
    if (_ingameSetting) StartInvincible(_ingameSetting->GetInvincibleTime(withRepositionTime));
  }
  void SetUntilSkillEnd(bool onOff) { _untilSkillEnd = onOff; }
  bool IsInvincible() const { return _untilSkillEnd || _timer.IsOnCount(); }
  void CountTimer(float elapsedTime, float unscaledElapsedTime) {
    _timer.CountTimer(elapsedTime, unscaledElapsedTime);
  }
  void Clear() {
    _ingameSetting = nullptr;
    _timer.Clear();
    // Counts real time, so the match's time scale does not stretch the protection.
    _timer.SetUnscaled(true);
    _untilSkillEnd = false;
  }

 private:
  const Setting::IngameSetting* _ingameSetting;
  Timer _timer;
  bool _untilSkillEnd;
};

}  // namespace Veltharn::Run::Model
