#include "race/hud/IngameHelpCtrl.h"

namespace Veltharn {

COMPONENT(IngameHelpCtrl)

void IngameHelpCtrl::Play(IngameHelpType helpType, engine::Node* viewRect) {
  _helpType = helpType;
  _viewRect = viewRect;
  if (IIngameHelpPlayer* player = _player.get())
    player->Play(helpType);
  else
    _playerGo->SetActive(true);
}

void IngameHelpCtrl::Stop() {
  if (IIngameHelpPlayer* player = _player.get())
    player->Stop();
  else
    _playerGo->SetActive(false);
}

}  // namespace Veltharn
