#include "StartScreen.h"

#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "core/ui/UIHelper.h"
#include "engine/Calendar.h"
#include "engine/Input.h"
#include "lobby/framework/OutgameController.h"

namespace Veltharn {

COMPONENT(StartScreen)

using engine::Guard;

void StartScreen::OnStart() {
  const auto data = DataMngr::instance();
  data->SetDataMngrUI(this);
  IOutgameMessages::SetInstance(this);
  scenes->SetHandlers([this] { screen->SetActive(false); },
                      [this] {
                        if (_signedIn) ShowReady();
                      });
  race->onClicked.Add(this, [this] { StartRace({}); });
  ok->onClicked.Add(this, [this] {
    const auto confirm = _confirm;
    if (_closeFirst) dialog->SetActive(false);
    if (confirm) confirm();
  });
  data->StartLocalDataLoad(Guard(this, [this](float progress) {
    if (progress >= 1) SignIn();
  }));
}

void StartScreen::OnFrame() {
  const engine::Input& input = engine::Input::Get();
  const bool enter = input.WentDown(engine::Key::Enter);
  if (dialog->active()) {
    if (enter) ok->onClicked();
  } else if (ready->active() && (enter || input.WentDown(engine::Key::Space))) {
    race->onClicked();
  }
}

// ---------------------------------------------------------------------------------------------- signing in

void StartScreen::Restart() {
  if (engine::App::Get().scenes().size() > 1) scenes->UnloadStage();
  SignIn();
}

void StartScreen::SignIn() {
  _signedIn = false;
  Wait(30110);
  const auto data = DataMngr::instance();
  const auto done = Guard(this, [this](bool success) { SignedIn(success); });
  if (data->IsFirst())
    data->MakeNewUser(UIHelper::GetHeroName(1) + std::to_string(engine::App::Get().random.Range(100, 1000)),
                      done);
  else
    data->UserLogin(done);
}

void StartScreen::SignedIn(bool success) {
  const auto data = DataMngr::instance();
  if (!success) {
    if (data->IsFirst()) ShowLoginError();  // others have been told
    return;
  }
  _signedIn = true;
  data->CheckPoint();
  if (!chosen) {
    ShowReady();
    return ShowChosenScreen();
  }
  const ChosenRace race = *std::exchange(chosen, {});
  if (race.hero && race.hero != data->GetUserDeckHeroId(0))
    data->HeroDraft(race.hero, 0, Guard(this, [this, race](bool) { StartRace(race); }));
  else
    StartRace(race);
}

// ---------------------------------------------------------------------------------------------- the screen

void StartScreen::Wait(int localId) {
  screen->SetActive(true);
  ready->SetActive(false);
  waiting->node().SetActive(true);
  waiting->SetText(UIHelper::GetLocalText(localId));
}

void StartScreen::ShowReady() {
  screen->SetActive(true);
  waiting->node().SetActive(false);
  ready->SetActive(true);
  SoundMngr::instance()->SetListenerOn(true);
  SoundMngr::instance()->PlayBgm(EBgmType::Room1);
  Refresh();
  ClaimResults();
}

void StartScreen::ShowChosenScreen() {
  if (!chosenScreen) return;
  const engine::ClassInfo* info = engine::ClassInfo::Find(chosenScreen->name);
  Outgame::Presenter* ui = info ? Outgame::Lobby().Find(*info) : nullptr;
  if (!ui || !ui->Enter(chosenScreen->id, false))
    engine::App::Get().Report("The lobby cannot show '" + chosenScreen->name + "'.");
}

void StartScreen::Refresh() {
  const auto data = DataMngr::instance();
  const User& user = *data->user();
  hero->SetInteger("HeroId_n", data->GetUserDeckHeroId(0));
  player->SetText(user.name);
  points->SetText(std::to_string(user.point));

  const auto& past = _races.PlayList();
  const IngameUserData* own = past.empty() ? nullptr : past.back().GetUserData(user.tag);
  result->SetActive(own != nullptr);
  if (!own) return;
  rank->SetSprite(UIHelper::GetMatchRankIcon(own->rank));
  score->SetText(engine::Format("{0:N0}", own->point));
}

// Results come out some time after a race.
void StartScreen::ClaimResults() {
  if (const auto record = _races.GetOldestReceivableRecord())
    DataMngr::instance()->GetStageReward(record->record_tag, record->stage_type, record->map_type, false,
                                         Guard(this, [this](bool success) {
                                           if (success) ClaimResults();
                                         }));
}

// -------------------------------------------------------------------------------------------------- races

void StartScreen::StartRace(ChosenRace race) {
  const auto data = DataMngr::instance();
  if (!race.tier) race.tier = data->MapTier();
  if (!race.type) race.type = data->UserSelectedStage();
  if (!race.map) race.map = engine::App::Get().random.Range(1, 4);
  Wait(30501);
  data->GetStageRecords(
      race.type, race.tier, race.map, Guard(this, [this, race](bool success) {
        const bool practice = race.tier < DataMngr::instance()->user()->tier;
        scenes->SetMatchingFinished(true);
        if (!success || !scenes->LoadStage(practice, race.type % 2 == 0, race.type, race.tier, race.map, {}))
          ShowReady();
      }));
}

// ------------------------------------------------------------------------------------------------ dialogs

void StartScreen::ShowMsgDialog(const std::string& titleText, const std::string& text,
                                std::function<void()> confirm, bool isConfirmedAfterExit) {
  title->SetText(titleText);
  message->SetText(text);
  _confirm = std::move(confirm);
  _closeFirst = isConfirmedAfterExit;
  dialog->SetActive(true);
}

void StartScreen::ShowError(int localId) {
  ShowMsgDialog(
      UIHelper::GetLocalText(3158), UIHelper::GetLocalText(localId), [this] { Restart(); }, true);
}

void StartScreen::ShowVersionError() {
  ShowMsgDialog(UIHelper::GetLocalText(3158), UIHelper::GetLocalText(3225), &SupportTool::OpenMarketPage,
                false);
}

void StartScreen::ShowServerMaintenance(int, int end) {
  const engine::DateTime time = ServerTimeUtil::instance().GetServerDateTime(end);
  const std::string until = engine::Format("{0}:{1}", time.hour, time.minute);
  ShowMsgDialog(
      UIHelper::GetLocalText(3158), UIHelper::GetLocalText(3226, until), [] { engine::App::Get().Quit(); },
      false);
}

void StartScreen::ShowMsg(const std::string& text, bool) {
  ShowMsgDialog(UIHelper::GetLocalText(3158), text, {}, true);
}

void StartScreen::ShowWarningMessage(int messageLocalId, int titleLocalId) {
  ShowMsgDialog(UIHelper::GetLocalText(titleLocalId), UIHelper::GetLocalText(messageLocalId), {}, true);
}

}  // namespace Veltharn
