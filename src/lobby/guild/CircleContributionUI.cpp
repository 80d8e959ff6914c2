#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The player's guild points, beside the guild's pages.
class CircleContributionUI : public Presenter {
 public:
  Ref<UiChangeDigit> contributionDigit;
  FIELDS(Presenter, contributionDigit)

  CircleContributionUI() { _hasView = false; }
  void Exit(bool) override { Close(); }
  void UpdateUI() override { contributionDigit->Count(Data().GetCircleData()->circle_point); }

 protected:
  // Points fly here while it is shown, else to the guild's button in the hub.
  void Activated() override {
    _hub = std::exchange(Lobby().spriteParticleSystem->outgameCirclePointParam, contributionDigit->node());
  }
  void Deactivated() override { Lobby().spriteParticleSystem->outgameCirclePointParam = _hub; }

 private:
  Ref<Node> _hub;
};
COMPONENT(CircleContributionUI)

void OutgameController::ShowCircleContributionUI() { Open<CircleContributionUI>({}); }
void OutgameController::HideCircleContributionUI() { Hide<CircleContributionUI>(); }
void OutgameController::OnContributionValueChanged() { Update<CircleContributionUI>(); }

}  // namespace Veltharn::Outgame
