/*
 * Asks the hub for the remaining seconds and writes them as minutes and seconds.
 */
#include "race/hud/PlayTime.h"

#include "engine/Format.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

COMPONENT(PlayTime)

void PlayTime::UpdateView() {
  const int seconds = Setting::GlobalHandler::instance().GetPlayRestTime();
  if (_timeSec != seconds) {
    _timeSec = seconds;
    // Two digits for the seconds: 65 gives "1:05".
    _timeStr = engine::Format("{0}:{1:D2}", seconds / 60, seconds % 60);
  }
  _time->SetText(_timeStr);
}

}  // namespace Veltharn::Run::UI
