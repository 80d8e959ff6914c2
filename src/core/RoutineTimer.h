#pragma once
#include <chrono>

namespace Veltharn {

// Stopwatch that cuts long work into slices, so that frames go on.
class RoutineTimer {
 public:
  static constexpr int MaxIntervalMs = 100;

  void Start() {  // from zero, unless it runs
    if (_running) return;
    _running = true;
    _start = Clock::now();
  }
  void Stop() {
    _elapsed = Elapsed();
    _running = false;
  }
  bool IsTimeOver() const { return Elapsed() >= std::chrono::milliseconds(MaxIntervalMs); }

 private:
  using Clock = std::chrono::steady_clock;
  Clock::duration Elapsed() const { return _running ? Clock::now() - _start : _elapsed; }

  Clock::time_point _start;
  Clock::duration _elapsed{};
  bool _running = false;
};

}  // namespace Veltharn
