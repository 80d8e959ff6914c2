#include "lobby/matching/MatchingResultUI.h"

namespace Veltharn::Outgame {

class SoloMatchingResultUI : public MatchingResultUI {};
class TeamMatchingResultUI : public MatchingResultUI {};

COMPONENT(SoloMatchingResultUI)
COMPONENT(TeamMatchingResultUI)

void OutgameController::ShowSoloMatchingResult(const std::shared_ptr<IngamePlayData>& data) {
  if (data) Show<SoloMatchingResultUI>([this] { ShowMatchLayered(); }, *data);
}
void OutgameController::HideSoloMatchingResult() { Hide<SoloMatchingResultUI>(); }
void OutgameController::ShowTeamMatchingResult(const std::shared_ptr<IngamePlayData>& data) {
  if (data) Show<TeamMatchingResultUI>([this] { ShowMatchLayered(); }, *data);
}

}  // namespace Veltharn::Outgame
