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
};
COMPONENT(CircleContributionUI)

void OutgameController::ShowCircleContributionUI() { Open<CircleContributionUI>({}); }
void OutgameController::HideCircleContributionUI() { Hide<CircleContributionUI>(); }
void OutgameController::OnContributionValueChanged() { Update<CircleContributionUI>(); }

}  // namespace Veltharn::Outgame
