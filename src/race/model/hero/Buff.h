#pragma once
#include "race/setup/BuffData.h"

namespace Veltharn::Run::Model {

// A live change of one of the runner's values. Pooled.
class Buff {
 public:
  void Set(const void* key, const Setting::BuffData& data) {
    _key = key;
    _data = data;
    StartTimer();
  }
  void StartTimer() {
    _on = true;
    _restTime = _data.duration;
  }
  void CountTimer(float, float unscaledElapsedTime) {
    if (!_on || !HasDuration()) return;
    _restTime -= unscaledElapsedTime;
    _on = _restTime > 0;
  }
  void Stop() { _on = false; }
  void StopIfNoDuration() {
    if (!HasDuration()) Stop();
  }
  bool IsOn() const { return _on; }
  const void* GetKey() const { return _key; }
  float GetMultiply() const { return _data.multiply; }
  float GetAdd() const { return _data.add; }
  Buff* GetNext() const { return _next; }
  void SetNext(Buff* next) { _next = next; }
  void Clear() { *this = {}; }

 private:
  bool HasDuration() const { return _data.duration > engine::Tolerance; }

  const void* _key = nullptr;
  Setting::BuffData _data;  // a copy: who gave the buff may be gone before it ends
  bool _on = false;         // off: removed at the next timer step
  float _restTime = 0;      // real time
  Buff* _next = nullptr;
};

}  // namespace Veltharn::Run::Model
