/*
 * Guards the start of a race from the deck screen: the play records are checked first, then the
 * practice, solo or team matching opens and this screen closes. The controller functions at the
 * end open, hide and refresh it.
 */
#include "core/LocalPrefsHelper.h"
#include "lobby/matching/DeckScreenUI.h"

namespace Veltharn::Outgame {

class DeckConfigHeroTabUI : public DeckTabUI<HeroKind> {};
class DeckConfigItemTabUI : public DeckTabUI<ItemKind> {};

// The last stop before a race.
class HeroDeckConfigUI : public DeckScreenUI {
 public:
  void GameStart() override {
    constexpr int MaxUnrewarded = 10;
    IngameDataTool& races = Records();
    races.CheckOldPlayData();
    // Either condition alone refuses the start, so nine unrewarded races still pass and ten do
    // not. Returning here skips Exit, which keeps the deck screen open under the message.
    if (races.UnrewardedCount() >= MaxUnrewarded || races.CanReceiveData()) {
      Lobby().ShowMsg(UIHelper::GetLocalText(3326), false);
      return SoundMngr::instance()->PlaySound(SoundType::Warning);
    }
    if (Data().IsPracticeMode()) {
      Lobby().ShowPracticeMatching();
    } else {
      // Odd stage types are solo and even ones team: 3 % 2 is 1, so solo. RaceOf splits records by
      // the same parity.
      const bool solo = LocalPrefs().GetInt(LocalPrefsKey::stageTypeKeyName) % 2 != 0;
      solo ? Lobby().ShowSoloMatching() : Lobby().ShowTeamMatching();
      Data().ClearRewards();
    }
    Exit(false);
  }
};

COMPONENT(DeckConfigHeroTabUI)
COMPONENT(DeckConfigItemTabUI)
COMPONENT(HeroDeckConfigUI)

void OutgameController::ShowHeroDeckConfig(int tabIndex) {
  Show<HeroDeckConfigUI>([this] { UpdateLobby(); }, tabIndex);
}
void OutgameController::HideHeroDeckConfig() { Hide<HeroDeckConfigUI>(); }
void OutgameController::UpdateDeckConfig() { Update<HeroDeckConfigUI>(); }

}  // namespace Veltharn::Outgame
