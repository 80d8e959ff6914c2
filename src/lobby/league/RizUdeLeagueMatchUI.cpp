/*
 * Provides the matching screens for the league's solo and team races. Both take their behaviour
 * from MatchingUI and differ in the values handed to its constructor; Open picks between them by
 * type.
 */
#include "lobby/matching/MatchingUI.h"

namespace Veltharn::Outgame {

class RizUdeLeagueSoloMatchUI : public MatchingUI {
 public:
  RizUdeLeagueSoloMatchUI() : MatchingUI({1, 5, 14, false, true}) {}
};
class RizUdeLeagueTeamMatchUI : public MatchingUI {
 public:
  RizUdeLeagueTeamMatchUI() : MatchingUI({5, 5, 9, true, true}) {}
};

COMPONENT(RizUdeLeagueSoloMatchUI)
COMPONENT(RizUdeLeagueTeamMatchUI)

void OutgameController::ShowRizUdeSoloMatching() { Open<RizUdeLeagueSoloMatchUI>({}); }
void OutgameController::ShowRizUdeTeamMatching() { Open<RizUdeLeagueTeamMatchUI>({}); }

}  // namespace Veltharn::Outgame
