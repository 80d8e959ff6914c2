/*
 * Starts and stops the demo of a help panel and remembers which one runs. As long as no player has
 * registered, switching its node on or off takes the place of the calls.
 */
#include "race/hud/IngameHelpCtrl.h"

namespace Veltharn {

COMPONENT(IngameHelpCtrl)

void IngameHelpCtrl::Play(IngameHelpType helpType, engine::Node* viewRect) {
  if (viewRect && viewRect == _viewRect.get() && helpType == _helpType) return;  // it goes on
  _helpType = helpType;
  _viewRect = viewRect;
  if (IIngameHelpPlayer* player = _player.get())
    player->Play(helpType);
  else
    _playerGo->SetActive(true);
}

void IngameHelpCtrl::Stop() {
  // Forgetting the view lets the same panel and type start again later.
  _viewRect = {};
  if (IIngameHelpPlayer* player = _player.get())
    player->Stop();
  else
    _playerGo->SetActive(false);
}

}  // namespace Veltharn
