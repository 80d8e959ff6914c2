/*
 * Cuts the time of each frame into equal physics steps and hands the remainder to the views.
 * Update() measures the frame and stretches it after a halt; the two-argument Update then takes
 * the manager through input, timers, AI, physics and view. The accumulator and the step count
 * carry over between frames until ResetUpdater.
 */
#include "race/model/IngameUpdater.h"

#include "engine/App.h"
#include "race/model/course/TutoHandler.h"

namespace Veltharn::Run::Model {

void IngameUpdater::ResetUpdater() {
  _phyTimeAccumulator = 0;
  _phyUpdateCount = 0;
  _hasLastRealTime = false;
}

void IngameUpdater::Update() {
  constexpr double MaxLag = 1;  // seconds of the race
  constexpr double CatchUpSpeed = 10;
  const engine::Time& time = engine::App::Get().time;
  double elapsedTime = time.delta;
  bool catchUp = false;
  if (_hasLastRealTime && !TutoHandler::instance().IsTutorialOn() && !_ingameMngr->IsPracticeMode()) {
    const double gap = time.scale * (time.unscaled - _lastRealTime);
    // With scale 1, a frame of 0.1 s and a gap of 5 s, 5 > 1.1 holds: this frame runs 1 s and
    // _lastRealTime moves on by 1 s, which leaves the rest to later frames. A stretched frame
    // longer than the gap is cut to the gap, which ends the chase.
    catchUp = gap > elapsedTime + MaxLag;
    if (catchUp) {
      elapsedTime *= CatchUpSpeed;
      if (time.scale > 0.001f && elapsedTime <= gap) {
        _lastRealTime += elapsedTime / time.scale;
      } else {
        elapsedTime = gap;
        _lastRealTime = time.unscaled;
      }
    }
  }
  if (!catchUp) _lastRealTime = time.unscaled;
  _hasLastRealTime = true;
  Update(static_cast<float>(elapsedTime), catchUp);
}

// Step n's timers run at the start of step n + 1, when the frame between has moved the views.
void IngameUpdater::Update(float elapsedTime, bool blockInput) {
  if (!blockInput) _ingameMngr->ReadInput();
  if (_ingameMngr->IsTimeOver()) return _ingameMngr->UpdateView(elapsedTime, 0);
  _phyTimeAccumulator += elapsedTime;
  while (_phyTimeAccumulator >= 0) {
    // After the loop the accumulator lies between -PhyUpdateInterval and 0. From 0, a frame of
    // 0.05 s makes two steps and leaves about -0.0167, so the views get about 0.0167 s past the
    // last step.
    _phyTimeAccumulator -= PhyUpdateInterval;
    if (_phyUpdateCount > 0) _ingameMngr->CountTimer(_phyUpdateCount, PhyUpdateInterval);
    if (_ingameMngr->IsTimeOver()) return _ingameMngr->UpdateView(elapsedTime, 0);
    _ingameMngr->UpdateAI();
    _ingameMngr->UpdatePhy(PhyUpdateInterval);
    ++_phyUpdateCount;
  }
  _ingameMngr->UpdateView(elapsedTime, _phyTimeAccumulator + PhyUpdateInterval);
}

}  // namespace Veltharn::Run::Model
