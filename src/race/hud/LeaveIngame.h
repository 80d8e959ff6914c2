#pragma once
#include "race/setup/GlobalHandler.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run::UI {

// Back to whoever loaded the match; without anybody, or when asked for, the race starts again.
inline void LeaveIngame(const std::function<void()>& onIngameEnd, bool restartIngame) {
  Setting::GlobalHandler& hub = Setting::GlobalHandler::instance();
  if (!onIngameEnd || restartIngame) return hub.AddButtonInput(IngameBtnType::Restart);
  hub.DisableAudioListener();
  onIngameEnd();
}

}  // namespace Veltharn::Run::UI
