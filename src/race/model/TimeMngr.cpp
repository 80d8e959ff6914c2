/*
 * Runs one scaled and one real clock, both without pauses, and derives the play time from the real
 * one. ResetMngr starts the clocks, StartPlayTimer marks the zero point of play, and ClearUpdated
 * lets the next frame compute anew.
 */
#include "race/model/TimeMngr.h"

#include "engine/App.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

double TimeMngr::Time::Now() const {
  const engine::Time& time = engine::App::Get().time;
  return _unscaled ? time.unscaled : time.scaled;
}

void TimeMngr::Time::Start(bool unscaled) {
  Clear();
  _unscaled = unscaled;
  _startTime = Now();
}

void TimeMngr::Time::Update(bool paused) {
  double now = Now();
  // While paused, now is frozen at the start of the pause. Started at 100 and paused from 110 to
  // 115, the clock shows 10 during the pause and 15 at 120.
  if (paused) {
    if (!_hasCurPauseStartTime) _curPauseStartTime = now;
    now = _curPauseStartTime;
  } else if (_hasCurPauseStartTime) {
    _pauseElapsedTime += now - _curPauseStartTime;
  }
  _hasCurPauseStartTime = paused;
  _elapsedTime = static_cast<float>(now - _startTime - _pauseElapsedTime);
}

TimeMngr::~TimeMngr() { Setting::GlobalHandler::instance().Withdraw(this); }

void TimeMngr::Set(int maxPlayTime, bool ignoreTimeOver) {
  _maxPlayTime = maxPlayTime;
  _ignoreTimeOver = ignoreTimeOver;
  if (!_onPlay) _playRestTime = _maxPlayTime;
}

void TimeMngr::ResetMngr() {
  _time.Start(false);
  _unscaledTime.Start(true);
  _updated = _onPlay = _timeOver = false;
  _playTime = 0;
  _playRestTime = _maxPlayTime;
}

void TimeMngr::UpdateTimer() {
  // Later calls in the same frame return here, so they all see the same time.
  if (_updated) return;
  _updated = true;
  const bool paused = Setting::GlobalHandler::instance().IsPaused();
  _time.Update(paused);
  _unscaledTime.Update(paused);
  if (!_onPlay || _timeOver) return;

  const float played = _unscaledTime.GetElapsedTime() - _playStartTime;
  const float rest = static_cast<float>(_maxPlayTime) - played;
  if (rest > 0) {
    _playTime = played;
    _playRestTime = engine::ToInt(rest);
  } else {
    _playTime = static_cast<float>(_maxPlayTime);
    _playRestTime = 0;
    // With _ignoreTimeOver the rest stays at 0 and the play time at its maximum, but the race runs
    // on.
    _timeOver = !_ignoreTimeOver;
  }
}

void TimeMngr::StartPlayTimer() {
  if (_onPlay) return;
  // The clock has to be current before its value is stored as the start of play.
  UpdateTimer();
  _onPlay = true;
  _timeOver = false;
  _playTime = 0;
  _playRestTime = _maxPlayTime;
  _playStartTime = _unscaledTime.GetElapsedTime();
}

float TimeMngr::GetTime(bool unscaled) {
  UpdateTimer();
  return (unscaled ? _unscaledTime : _time).GetElapsedTime();
}

}  // namespace Veltharn::Run::Model
