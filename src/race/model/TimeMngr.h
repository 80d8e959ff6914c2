#pragma once
#include "race/setup/ITimeMngr.h"

namespace Veltharn::Run::Model {

// The match clock: 180 s of real time, pauses left out. Worked out once in a frame, at the first question.
class TimeMngr : public Setting::ITimeMngr {
 public:
  // A running time that stands still while the race is paused.
  class Time {
   public:
    void Start(bool unscaled);
    void Clear() { *this = {}; }
    void Update(bool paused);
    float GetElapsedTime() const { return _elapsedTime; }

   private:
    double Now() const;

    bool _unscaled = false, _hasCurPauseStartTime = false;
    float _elapsedTime = 0;
    double _startTime = 0, _pauseElapsedTime = 0, _curPauseStartTime = 0;
  };

  ~TimeMngr() override;
  void Set(int maxPlayTime, bool ignoreTimeOver);
  void ResetMngr();
  void UpdateTimer();
  void ClearUpdated() { _updated = false; }  // after each frame

  void StartPlayTimer();
  bool IsTimeOver() const { return _timeOver; }
  float GetPlayTime() const { return _playTime; }

  float GetTime(bool unscaled) override;
  int GetPlayRestTime() override { return _playRestTime; }

 private:
  int _maxPlayTime = 1;
  bool _ignoreTimeOver = false;
  Time _time, _unscaledTime;
  bool _updated = false, _onPlay = false, _timeOver = false;
  float _playTime = 0, _playStartTime = 0;
  int _playRestTime = 0;
};

}  // namespace Veltharn::Run::Model
