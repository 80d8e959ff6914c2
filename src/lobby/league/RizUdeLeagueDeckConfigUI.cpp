/*
 * Sets up the deck screen for league races and checks the deck before matching starts. GameStart
 * tests the season, then the hero, then the items against what the league allows. A forbidden hero
 * or item brings a warning and leaves the screen open for a correction, while a shut season closes
 * it.
 */
#include "lobby/league/RizUdeLeagueRecordUI.h"
#include "lobby/matching/DeckScreenUI.h"

namespace Veltharn::Outgame {

class RizUdeDeckConfigHeroTabUI : public DeckTabUI<HeroKind> {
 public:
  RizUdeDeckConfigHeroTabUI() : DeckTabUI(true) {}
};
class RizUdeDeckConfigItemTabUI : public DeckTabUI<ItemKind> {
 public:
  RizUdeDeckConfigItemTabUI() : DeckTabUI(true) {}
};

// The hero and the items for this season's league races.
class RizUdeLeagueDeckConfigUI : public DeckScreenUI {
 public:
  RizUdeLeagueDeckConfigUI() : DeckScreenUI(true) {}

  void GameStart() override {
    if (IsSeasonShut()) return Exit(false);
    const RizUde_League& league = Data().user()->rizude;
    const RizUde_Deck& deck = Data().GetUserDeck()->rizUde;
    const auto allows = [](const std::vector<int>& ids, int id) { return std::ranges::count(ids, id) > 0; };
    if (!allows(league.heros(), Data().GetUserRizUdeHeroId())) return OutgameHelper::ShowWarningMessage(5030);
    // Ids of 0 or less are empty slots and pass: a deck need not be full.
    if (std::ranges::any_of(deck.items, [&](int id) { return id > 0 && !allows(league.items(), id); }))
      return OutgameHelper::ShowWarningMessage(5031);
    if (league.stage_type > 0) {
      // Odd stage types are raced solo and even ones in teams, so 3 opens the solo matching and 4
      // the team matching. A stage type of 0 or less starts no matching, and the screen just
      // closes.
      league.stage_type % 2 != 0 ? Lobby().ShowRizUdeSoloMatching() : Lobby().ShowRizUdeTeamMatching();
      Data().ClearRewards();
    }
    Exit(false);
  }
};

COMPONENT(RizUdeDeckConfigHeroTabUI)
COMPONENT(RizUdeDeckConfigItemTabUI)
COMPONENT(RizUdeLeagueDeckConfigUI)

void OutgameController::ShowRizUdeDeckConfig() { Show<RizUdeLeagueDeckConfigUI>({}); }
void OutgameController::HideRizUdeDeckConfig() { Hide<RizUdeLeagueDeckConfigUI>(); }
void OutgameController::UpdateRizUdeDeckConfig() { Update<RizUdeLeagueDeckConfigUI>(); }

}  // namespace Veltharn::Outgame
