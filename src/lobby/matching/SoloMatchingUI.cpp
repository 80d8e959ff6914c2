#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/matching/MatchingUI.h"

namespace Veltharn::Outgame {

class SoloMatchingUI : public MatchingUI {};
class TeamMatchingUI : public MatchingUI {
 public:
  TeamMatchingUI() : MatchingUI({5, 5, 9, true}) {}
};

// A practice race begins as soon as it has loaded, against runners without names.
class PracticeMatchingUI : public ListedPresenter {
 public:
  PracticeMatchingUI() { _hasView = false; }
  void Exit(bool) override { Close(); }

 protected:
  void Activated() override {
    Lobby().SetMatchingFinished(false);
    Lobby().ShowLoading();
    const int mapType = Lobby().NextMapType();
    Request(
        [=](auto answer) { Data().GetStageRecords(Data().StageType(), Data().MapTier(), mapType, answer); },
        [=, this] { StartStage(mapType); }, [this] { Cancel(); });
  }
  void Release() override { Data().GiveUpRecords(); }

 private:
  void StartStage(int mapType) {
    int number = 0;
    for (const auto& player : Data().user()->record.players) player->name = "AI " + std::to_string(++number);
    SoundMngr::instance()->PlaySound(SoundType::OutgameToIngame);
    Lobby().SetMatchingFinished(true);
    const bool team = LocalPrefs().GetInt(LocalPrefsKey::stageTypeKeyName) % 2 == 0;
    const auto loaded = engine::Guard(this, [this] {
      Exit(false);
      Lobby().HideLoading();
    });
    if (!Lobby().LoadStage(true, team, Data().StageType(), Data().MapTier(), mapType, loaded)) Cancel();
  }
  void Cancel() {
    Lobby().UnloadStage({});
    SoundMngr::instance()->SetListenerOn(true);
    Lobby().HideLoading();
    Exit(false);
  }
};

COMPONENT(SoloMatchingUI)
COMPONENT(TeamMatchingUI)
COMPONENT(PracticeMatchingUI)

void OutgameController::ShowSoloMatching() { Open<SoloMatchingUI>({}); }
void OutgameController::ShowTeamMatching() { Open<TeamMatchingUI>({}); }
void OutgameController::ShowPracticeMatching() { Open<PracticeMatchingUI>({}); }

}  // namespace Veltharn::Outgame
