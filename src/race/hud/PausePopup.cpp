/*
 * Both buttons hide the popup; exit then runs a copy of the callback, so it may replace _onExit.
 */
#include "race/hud/PausePopup.h"

namespace Veltharn::Run::UI {

COMPONENT(PausePopup)

void PausePopup::OnCreate() {
  _continueButton->onClicked.Add(this, [this] { Show(false); });
  _exitButton->onClicked.Add(this, [this] {
    Show(false);
    if (const auto exit = _onExit) exit();
  });
}

}  // namespace Veltharn::Run::UI
