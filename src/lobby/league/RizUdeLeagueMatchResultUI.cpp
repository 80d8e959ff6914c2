/*
 * Gives the league's solo and team races result screens of their own, built on the common
 * MatchingResultUI and told apart by type when they are shown.
 */
#include "lobby/matching/MatchingResultUI.h"

namespace Veltharn::Outgame {

class RizUdeLeagueSoloMatchResultUI : public MatchingResultUI {
 public:
  RizUdeLeagueSoloMatchResultUI() : MatchingResultUI(true) {}
};
class RizUdeLeagueTeamMatchResultUI : public MatchingResultUI {
 public:
  RizUdeLeagueTeamMatchResultUI() : MatchingResultUI(true) {}
};

COMPONENT(RizUdeLeagueSoloMatchResultUI)
COMPONENT(RizUdeLeagueTeamMatchResultUI)

void OutgameController::ShowRizUdeSoloMatchingResult(const std::shared_ptr<IngamePlayData>& data) {
  // Without race data no screen opens, since the data is dereferenced to be passed on.
  if (data) Show<RizUdeLeagueSoloMatchResultUI>({}, *data);
}
void OutgameController::ShowRizUdeTeamMatchingResult(const std::shared_ptr<IngamePlayData>& data) {
  if (data) Show<RizUdeLeagueTeamMatchResultUI>({}, *data);
}

}  // namespace Veltharn::Outgame
