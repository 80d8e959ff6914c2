// The road from the first picture to the hub, into a race and back. Each step begins when the screen before
// it closes.
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbStageSolo.h"
#include "engine/ui/Canvas.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/start/TitleUI.h"
#include "net/GdprMngr.h"

namespace Veltharn::Outgame {

// ------------------------------------------------------------------------------------------- to the title

void OutgameController::OnStart() {
  engine::App::Get().SetTimeScale(1);
  engine::App::Get().frameRate = 60;
  Data().SetDataMngrUI(this);
  IOutgameMessages::SetInstance(this);
  if (const auto elsewhere = std::exchange(begin, {}))
    elsewhere();
  else
    ShowCI();
}

static bool IsAgreedKRTerms() { return LocalPrefs().GetInt(LocalPrefsKey::krTermsOfServiceKeyName) == 1; }

void OutgameController::ProcessTermsAndPrivacy() {
  const auto consent = GdprMngr::instance();
  if (consent->isEu && !consent->isGDPROptionBtnOn)
    ShowEuTermsAndPrivacy();
  else if (consent->IsKr() && !IsAgreedKRTerms())
    ShowKrTermsAndPrivacy();
  else
    ProcessIntro();
}

// Signing in and loading go on behind the movie.
void OutgameController::ProcessIntro() {
  ShowIntro([this] {
    if (Data().IsFirst())
      StartRoutine(StartFirstRace());
    else
      ShowTitle([this] { ShowLobby(); });
  });
  Screen<TitleUI>()->LoginUser();
  Data().StartLocalDataLoad(
      engine::Guard(this, [this](float progress) { Screen<TitleUI>()->OnLoadProgress(progress); }));
}

engine::Routine OutgameController::StartFirstRace() {
  ShowLoading();
  while (Screen<TitleUI>()->Progress() < 1) co_await engine::NextFrame{};
  LoadTutorialStage(0, [this] { ExitAllOutgameUI(); });
}

void OutgameController::Restart() {
  engine::App::Get().SetTimeScale(1);
  StopRoutines();
  Data().GiveUpRequests();
  // A race cannot go on without its player, nor may one still come.
  _ingameSceneMngr->SetHandlers({}, {});
  _ingameSceneMngr->UnloadStage();
  ExitAllOutgameUI();
  // Some are on no list; one whose answer was lost would cover the title for good.
  for (Presenter* screen : engine::App::Get().scenes()[0]->root().Collect<Presenter>())
    if (screen->Get<engine::Canvas>()) {
      screen->onExit = {};
      screen->Close();
    }
  ProcessTermsAndPrivacy();
}

// --------------------------------------------------------------------------------------------- to the hub

void OutgameController::ShowLobby() {
  ShowMainLobby();
  ShowRoom(false);
  HideCircleContributionUI();
  if (Data().IsFirst()) {
    HideLobbyHero();
    ShowUserNameSetting();
  } else {
    OnUserMoneyChanged();
    UpdateLobby();
    Data().CheckPoint();
  }
  TellLeftRace();
  OutgameHelper::ShowRecieveParticle(node());
}

// A race that was started but never finished counts as lost.
void OutgameController::TellLeftRace() {
  if (LocalPrefs().GetInt(LocalPrefsKey::isUserForceQuitKey) != 1) return;
  constexpr int Row = 3;
  const int points = DbStageSolo::instance().GetInt(Row, DbStageSolo_Int::rank6_point);
  ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(3300, points), {}, true);
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::isUserForceQuitKey, 0);
}

void OutgameController::HideLobby() {
  HideMainLobby();
  HideLobbyHero();
  HideRoom();
  HideSettingDetail();
}

// Points the newcomer to what comes next.
void OutgameController::ShowTutorial() {
  const int guide = Data().user()->tutorial;
  const bool raced = LocalPrefs().GetInt(LocalPrefsKey::userTutorialRecordKey) != 0;
  const int step = guide == 1 ? 1 : guide == 2 && !raced ? 2 : 0;
  for (size_t i = 0; i < _tutorials.size(); ++i) _tutorials[i]->SetActive(static_cast<int>(i) + 1 == step);
}

// ----------------------------------------------------------------------------------------- races and back

// Races tell when they are shown and when they have gone.
void OutgameController::ExpectStage(bool rizUde) {
  _ingameSceneMngr->SetHandlers([this] { ExitAllOutgameUI(); },
                                [this, rizUde] {
                                  ShowLobby();
                                  if (rizUde) ShowRizUdeLeague();
                                  HideLoading();
                                  SoundMngr::instance()->SetListenerOn(true);
                                });
}

bool OutgameController::LoadStage(bool practice, bool teamBattle, int stageType, int mapTier, int mapType,
                                  Action onFinished) {
  ExpectStage(false);
  return _ingameSceneMngr->LoadStage(practice, teamBattle, stageType, mapTier, mapType,
                                     std::move(onFinished));
}
bool OutgameController::LoadRizUdeStage(bool teamBattle, int stageType, int mapTier, int mapType,
                                        Action onFinished) {
  ExpectStage(true);
  return _ingameSceneMngr->LoadRizUdeStage(teamBattle, stageType, mapTier, mapType, std::move(onFinished));
}
void OutgameController::LoadTutorialStage(int tutorialIndex, const Action& onFinished) {
  ExpectStage(false);
  _ingameSceneMngr->LoadTutorialStage(tutorialIndex, onFinished);
}
void OutgameController::UnloadStage(Action onFinished, bool rizUde) {
  ExpectStage(rizUde);  // the last race may have been of the other kind
  _ingameSceneMngr->UnloadStage(std::move(onFinished));
}
void OutgameController::SetMatchingFinished(bool onOff) { _ingameSceneMngr->SetMatchingFinished(onOff); }

int OutgameController::NextMapType() const {
  return isSelectStageActivate ? std::max(SelectStageType(), 1) : engine::App::Get().random.Range(1, 4);
}
int OutgameController::SelectStageType() {
  return LocalPrefs().GetInt(LocalPrefsKey::developStageTypeKeyName);
}
void OutgameController::SetSelectStageType(int mapType) {
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::developStageTypeKeyName, mapType);
}
int OutgameController::SelectRizUdeStageType() {
  return LocalPrefs().GetInt(LocalPrefsKey::developRizUdeTypeKeyName);
}
void OutgameController::SetSelectRizUdeStageType(int stageType) {
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::developRizUdeTypeKeyName, stageType);
}

bool OutgameController::IsRacing() {
  engine::App& app = engine::App::Get();
  return &app.activeScene() != app.scenes().front().get();
}

}  // namespace Veltharn::Outgame
