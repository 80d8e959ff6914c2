#include "lobby/framework/LobbyScreen.h"
#include "race/hud/IngameHelpCtrl.h"

namespace Veltharn::Outgame {

// Shows how a speed race goes: a small one that runs by itself.
class SpeedModeDetailUI : public ListedPresenter {};

class SpeedModeDetailView : public ViewOf<SpeedModeDetailUI> {
 public:
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<IngameHelpCtrl> ingameHelpCtrl;
  Ref<Node> ingameHelpRect;
  FIELDS(View, closeButton, backgroundButton, ingameHelpCtrl, ingameHelpRect)

  void Initialized() override { ExitBy(closeButton, backgroundButton); }
  void UpdateUI() override { ingameHelpCtrl->Play(IngameHelpType::SpeedBattle, ingameHelpRect.get()); }
  void Hide() override {
    ingameHelpCtrl->Stop();
    View::Hide();
  }
};

COMPONENT(SpeedModeDetailUI)
COMPONENT(SpeedModeDetailView)

void OutgameController::ShowSpeedModeDetail() { Show<SpeedModeDetailUI>({}); }

}  // namespace Veltharn::Outgame
