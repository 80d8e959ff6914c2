/*
 * Draws the hub and routes its buttons. The view sends most buttons straight to the
 * OutgameController and leaves those with conditions to the presenter. Activated() starts the
 * strip, the season checks and a one second timer; UpdateUI() stores a tier change, redraws, and
 * refreshes the marks, the guide quest and the tutorial. Season data comes from the device when
 * LoadInfo() succeeds and from the server otherwise. The controller methods at the end let other
 * code reach the same presenter.
 */
#include "lobby/start/MainLobbyUI.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ResLoader.h"
#include "core/tables/DbStageType.h"
#include "core/tables/DbTier.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

class MainLobbyView : public ViewOf<MainLobbyUI> {
 public:
  Ref<UiLabel> nameLabel, levelLabel, modeMapNameLabel, modeNameLabel;
  Ref<UiChangeDigit> pointDigit;
  Ref<Image> userRankImage, mapImage, modeImage;
  Ref<Animator> heroAnimator;  // the runner of the next race
  Ref<GaugeHandler> rewardBoxGauge;
  Ref<ClickButton> levelButton, gradeButton, slideButton, settingButton, inventoryButton, emoticonButton,
      timeRewardButton, achieveButton, deckButton, shopButton, packageShopButton, rewardBoxButton,
      seasonPassButton, modeSelectButton, rizudeLeagueButton, questButton, challengeButton, recordButton,
      circleButton, playButton, recordRewardButton, practiceButton, seasonRewardButton, decorateRoomButton;
  FIELDS(View, nameLabel, levelLabel, modeMapNameLabel, modeNameLabel, pointDigit, userRankImage, mapImage,
         modeImage, heroAnimator, rewardBoxGauge, levelButton, gradeButton, slideButton, settingButton,
         inventoryButton, emoticonButton, timeRewardButton, achieveButton, deckButton, shopButton,
         packageShopButton, rewardBoxButton, seasonPassButton, modeSelectButton, rizudeLeagueButton,
         questButton, challengeButton, recordButton, circleButton, playButton, recordRewardButton,
         practiceButton, seasonRewardButton, decorateRoomButton)

  void Initialized() override;
  void UpdateUI() override;
  // Called by the presenter's timer and not by UpdateUI(), so the button follows incoming rewards
  // without a full redraw.
  void SetActiveRecordRewardButton(bool flag) { recordRewardButton->node().SetActive(flag); }

 private:
  // For buttons that open a screen without arguments or conditions. The method pointer is kept in
  // the handler and called on Lobby() at the click.
  void Leads(const Ref<ClickButton>& button, void (OutgameController::*show)()) {
    Click(button, [show](MainLobbyUI&) { (Lobby().*show)(); });
  }
};

COMPONENT(MainLobbyUI)
COMPONENT(MainLobbyView)

// --------------------------------------------------------------------------------------------- the widgets

void MainLobbyView::Initialized() {
  using Navigator = OutgameController;
  Leads(levelButton, &Navigator::ShowAccountDetail);
  Leads(gradeButton, &Navigator::ShowAccountDetail);
  Leads(packageShopButton, &Navigator::ShowPackageShop);
  Leads(questButton, &Navigator::ShowQuest);
  Leads(circleButton, &Navigator::ShowCirclePage);
  Leads(inventoryButton, &Navigator::ShowInventory);
  Leads(settingButton, &Navigator::ShowSettingDetail);
  Leads(timeRewardButton, &Navigator::ShowTimeReward);
  Leads(emoticonButton, &Navigator::ShowEmoticonInventory);
  Leads(rewardBoxButton, &Navigator::ShowRewardBoxExchange);
  Leads(seasonPassButton, &Navigator::ShowSeasonPass);
  Leads(decorateRoomButton, &Navigator::ShowRoomDecoration);
  Leads(modeSelectButton, &Navigator::ShowModeSelect);
  Leads(challengeButton, &Navigator::ShowChallenge);
  Leads(seasonRewardButton, &Navigator::ShowSeasonReward);
  // ShowShop() and ShowDeck() need an argument, so Leads() doesn't fit them.
  Click(shopButton, [](MainLobbyUI&) { Lobby().ShowShop(DbShop::HeroBoxes); });
  Click(deckButton, [](MainLobbyUI&) { Lobby().ShowDeck(0); });
  Click(achieveButton, [](MainLobbyUI&) { DataMngr::ShowAchievementsUI(); });
  Click(slideButton, [](MainLobbyUI& hub) { hub.settingPanel->StartTween(); });
  Click(playButton, &MainLobbyUI::StartMatch);
  Click(practiceButton, &MainLobbyUI::StartMatch);
  Click(recordButton, &MainLobbyUI::OnRecordUIEnter);
  Click(recordRewardButton, &MainLobbyUI::OnRecordUIEnter);
  Click(rizudeLeagueButton, &MainLobbyUI::OnRizUdeLeagueEnter);
}

void MainLobbyView::UpdateUI() {
  const User& user = *Data().user();
  // A tier of 0 is treated as 1 here and for the rank image below; the hero id has the same lower
  // bound.
  rewardBoxGauge->Set(user.box_key,
                      DbTier::instance().GetInt(std::max(user.tier, 1), DbTier_Int::box_key_cost));
  heroAnimator->SetInteger("HeroId_n", std::max(Data().GetUserDeckHeroId(0), 1));
  nameLabel->SetText(user.name);
  userRankImage->SetSprite(UIHelper::GetTierSprite(std::max(user.tier, 1)));
  levelLabel->SetText(std::to_string(user.level()));
  pointDigit->Count(user.point);

  const int world = Data().MapTier(), mode = Data().UserSelectedStage();
  const auto& modes = DbStageType::instance();
  mapImage->SetSprite(UIHelper::GetStageIcon(world));
  modeMapNameLabel->SetText(UIHelper::GetStageName(world));
  modeImage->SetSprite(ResLoader::instance().GetSprite(modes.GetStr(mode, DbStageType_Str::icon)));
  modeNameLabel->SetText(modes.GetLocalStr(mode, DbStageType_Local::name));
  practiceButton->node().SetActive(Data().IsPracticeMode());
  // Rewards of an earlier season go first: while one can still be received, this button stays
  // hidden.
  seasonRewardButton->node().SetActive(!Records().PrevSeasonReceivableCount() && user.CanGetSeasonReward());
}

// ------------------------------------------------------------------------------------------ what it can do

void MainLobbyUI::Activated() {
  _layeredUI->Enter(false);
  CheckSeasonPassInfo();
  CheckRizUdeInfo(true);
  // Polls for a claimable record and updates the reward button and its mark together. The cast
  // relies on _view being a MainLobbyView.
  Every(1, [this] {
    static_cast<MainLobbyView&>(*_view).SetActiveRecordRewardButton(Records().CanReceiveData());
    _mainLobbyRedDotUI->UpdateRecordRedDot();
  });
}

void MainLobbyUI::Release() {
  _layeredUI->Exit(false);
  // The guide quest is opened by UpdateUI() and not by Activated(), but it is closed here with the
  // rest.
  _guideQuestUI->Exit(false);
  settingPanel->StopTween();
}

void MainLobbyUI::UpdateUI() {
  // Runs first so that the map tier is already stored when the screen is redrawn.
  RecordTierChange();
  Presenter::UpdateUI();
  _mainLobbyRedDotUI->UpdateUI();
  _guideQuestUI->Open();
  Lobby().ShowTutorial();
}

// Whoever rises or falls races in the world of the new tier.
void MainLobbyUI::RecordTierChange() const {
  const int tier = Data().user()->tier;
  // Both keys are written just when the tier differs from the stored one. Going from 3 to 4 sets
  // both to 4; after that a map tier stored by other code stays until the tier changes again.
  if (LocalPrefs().GetInt(LocalPrefsKey::tierChangeKey) == tier) return;
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::tierChangeKey, tier);
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::mapTierKeyName, tier);
}

void MainLobbyUI::OnPressBackButton() {
  // The first press closes an open slide panel; the exit dialog needs another one.
  if (settingPanel->isForward()) return settingPanel->StopTween();
  Lobby().ShowExitDialog(
      UIHelper::GetNotice(), UIHelper::GetLocalText(3222), [] { engine::App::Get().Quit(); }, {}, true);
}

void MainLobbyUI::OnRecordUIEnter() {
  // The strip is closed first, because the record screen shows what it announces.
  _layeredUI->HideLayered();
  Lobby().ShowRecordManage();
}

void MainLobbyUI::StartMatch() {
  // Both play buttons and OutgameController::StartMatch() end up here, so the input test sits in
  // this method.
  if (!CanInput()) return;
  // Cleared on both paths, before the race or the tutorial is chosen.
  Data().ClearRewards();
  constexpr int SecondTutorial = 2;  // step of the guide
  // At step 2 the tutorial stage loads, unless the guide quest can already be completed; from step
  // 3 on the deck screen opens. The lobby's screens are closed by the callback given to the
  // tutorial load.
  if (Data().user()->tutorial > SecondTutorial || _guideQuestUI->CanCompleteGuideQuest())
    Lobby().ShowHeroDeckConfig(0);
  else
    Lobby().LoadTutorialStage(1, [] { Lobby().ExitAllOutgameUI(); });
}

// The device keeps the season's description; the server is asked for a new one.

void MainLobbyUI::CheckSeasonPassInfo() {
  // LoadInfo() comes last in the chain, so it is not tried while input is blocked or IsFirst()
  // holds. The server is asked just when it fails.
  if (CanInput() && !Data().IsFirst() && !Data().user()->season_pass.LoadInfo())
    Data().GetSeasonPassInfo(true, engine::Guard(this, [this](bool success) {
                               // The answer may come after the hub was left, so IsOn() is tested
                               // again. A failed answer changes nothing.
                               if (success && IsOn()) UpdateUI();
                             }));
}

void MainLobbyUI::CheckRizUdeInfo(bool background) {
  RizUde_League& league = Data().user()->rizude;
  if (!CanInput() || Data().IsFirst() || league.OnCalculateRizUdeLeague()) return;
  // Reads the user again instead of keeping the league reference, since it may run much later,
  // after the server's answer.
  const auto offerReward = [] {
    if (Data().user()->rizude.CanGetSeasonReward()) Lobby().ShowRizUdeLeagueReward();
  };
  // Data on the device is enough: the reward is offered at once and no request is sent.
  if (league.LoadInfo()) return offerReward();
  Data().GetRizUdeInfo(background, engine::Guard(this, [this, offerReward](bool success) {
                         if (!success || !IsOn()) return;
                         UpdateUI();
                         offerReward();
                       }));
}

void MainLobbyUI::OnRizUdeLeagueEnter() {
  RizUde_League& league = Data().user()->rizude;
  // While the league is being calculated there is nothing to enter. The player gets a warning, and
  // its callback checks for fresh data.
  if (league.OnCalculateRizUdeLeague())
    return OutgameHelper::ShowWarningMessage(5019, [this] { CheckRizUdeInfo(true); });
  if (league.LoadInfo()) return Lobby().ShowRizUdeLeague();
  if (Data().IsFirst()) return;
  // Unlike the check above, this request is made with background false, since the player waits for
  // it. Afterwards a season reward goes before the league screen.
  Request([](auto answer) { Data().GetRizUdeInfo(false, answer); },
          [this] {
            if (!IsOn()) return;
            UpdateUI();
            if (Data().user()->rizude.CanGetSeasonReward())
              Lobby().ShowRizUdeLeagueReward();
            else
              Lobby().ShowRizUdeLeague();
          });
}

void OutgameController::ShowMainLobby() {
  Open<MainLobbyUI>({});
  ShowLobbyHero();
}
void OutgameController::HideMainLobby() { Hide<MainLobbyUI>(); }
void OutgameController::UpdateLobby() { Update<MainLobbyUI>(); }
void OutgameController::HideSlideFrame() { Screen<MainLobbyUI>()->settingPanel->StopTween(); }
void OutgameController::StartMatch() { Screen<MainLobbyUI>()->StartMatch(); }
// Restarts the strip on the existing screen; ShowLayered() stops a run still in progress.
void OutgameController::ShowMatchLayered() { Screen<MainLobbyUI>()->_layeredUI->ShowLayered(); }
void OutgameController::CheckSeasonPassInfo() { Screen<MainLobbyUI>()->CheckSeasonPassInfo(); }
void OutgameController::CheckRizUdeInfo(bool background) {
  Screen<MainLobbyUI>()->CheckRizUdeInfo(background);
}

}  // namespace Veltharn::Outgame
