// Opens, closes and refreshes every lobby screen. No screen opens another by itself: it asks by the
// operations below, each of which is defined in the source file of its screen:
//
//   void OutgameController::ShowQuest() { Show<QuestUI>([this] { UpdateLobby(); }); }
#pragma once
#include <unordered_map>

#include "core/Mngr.h"
#include "core/tables/DbShop.h"
#include "core/ui/IOutgameMessages.h"
#include "core/user/Circle.h"
#include "core/user/Element.h"
#include "core/user/IngamePlayData.h"
#include "lobby/framework/IngameSceneMngr.h"
#include "lobby/framework/Presenter.h"
#include "lobby/framework/SharedObjOnOff.h"
#include "lobby/framework/SpriteParticleSystem.h"
#include "net/DataMngr.h"

namespace Veltharn::Outgame {

class OutgameController : public Mngr<OutgameController>,
                          public DataMngr::IDataMngrUI,
                          public IOutgameMessages {
 public:
  using Mngr::instance;

  // --- set with the scene
  Ref<SharedObjOnOff> sharedObj;  // the busy indicator
  Ref<IngameSceneMngr> _ingameSceneMngr;
  Ref<SpriteParticleSystem> spriteParticleSystem;
  std::vector<Ref<Node>> _tutorials;   // pointers for the first steps of the guide
  bool isSelectStageActivate = false;  // for developers: tracks are chosen, not drawn
  FIELDS(Component, sharedObj, _ingameSceneMngr, spriteParticleSystem, _tutorials, isSelectStageActivate)

  // --- screens that are open, the highest first; of one layer, the one that came first
  void Push(Presenter& screen);
  void Pop(Presenter& screen);
  Ref<Presenter> Top() const { return _orderUIList.empty() ? nullptr : _orderUIList.front(); }
  void OnPressBackButton() { Top()->OnPressBackButton(); }
  void ExitAllOutgameUI();
  void Redraw();  // what is open, after an answer that may concern several screens
  void OnFrame() override;
  void OnStart() override;

  // The lobby's only screen of a class, shown or not; missing when there is none.
  template <class S>
  Ref<S> Screen() {
    return static_cast<S*>(Find(engine::InfoOf<S>()));
  }
  Presenter* Find(const engine::ClassInfo& info);

  // --- money has changed
  engine::Signal<> _onChangeGem, _onChangeGold, _onChangeDust;
  void OnUserGemValueChanged() { _onChangeGem(); }
  void OnUserGoldValueChanged() { _onChangeGold(); }
  void OnUserDustValueChanged() { _onChangeDust(); }
  void OnUserMoneyChanged();

  // --- rewards on their way to their counters; see OutgameHelper
  void SpreadParticles(RewardType rewardType, const Ref<Node>& from, int count,
                       const std::function<void()>& onAbsorbStarted = {},
                       const std::function<void()>& onAbsorbFinished = {});
  void CreatePointParticle(Node& from, int point) override {
    SpreadParticles(RewardType::Point, from, point);
  }

  // --- dialogs; `isConfirmedAfterExit`: the dialog closes before `confirm` runs
  using Action = std::function<void()>;
  void ShowMsgDialog(const std::string& title, const std::string& desc, Action confirm,
                     bool isConfirmedAfterExit) override;
  void ShowMsgDialog(const std::string& title, const std::string& desc, Action confirm, Action cancel,
                     bool isConfirmedAfterExit);
  void ShowMsgDialog(const std::string& title, const std::string& desc, int value, Action confirm,
                     Action cancel, bool isConfirmedAfterExit);
  void ShowMsgDialog(const std::string& title, const std::string& desc, int value, engine::SpriteRef sprite,
                     Action confirm, Action cancel, bool isConfirmedAfterExit);
  void ShowMsgDialog(const std::string& title, const std::string& desc, int value, engine::SpriteRef sprite,
                     Action confirm, bool isConfirmedAfterExit);
  void ShowExitDialog(const std::string& title, const std::string& desc, Action confirm, Action cancel,
                      bool isConfirmedAfterExit);
  void ShowMsg(const std::string& message, bool isLock) override;
  void ShowMsg(const std::string& message, float delay, Action callback = {});
  void HideMsg();
  void ShowWarningMessage(int messageLocalId) override;
  void ShowInternetNotReachable() override;
  void ShowNetworkError() override;
  void ShowHttpError() override;
  void ShowLoginError() override;
  void ShowVersionError() override;
  void ShowServerMaintenance(int serverCheckStartTime, int serverCheckEndTime) override;
  RequestingKey ShowRequesting(bool withDelay) override { return sharedObj->Show(withDelay); }

  // --- from the first picture to the hub; each step leads to the next
  static inline std::function<void()> begin;  // in place of all that, when the scene starts
  void ShowCI();
  void ProcessTermsAndPrivacy();
  void ShowEuTermsAndPrivacy();
  void ShowKrTermsAndPrivacy();
  void ProcessIntro();
  void ShowIntro(const Action& onExit);
  void ShowTitle(const Action& onExit);
  void Restart() override;

  // --- hub and account
  void ShowLobby();
  void HideLobby();
  void ShowMainLobby();
  void HideMainLobby();
  void UpdateLobby() override;
  void HideSlideFrame();
  void StartMatch();
  void ShowMatchLayered();
  void CheckSeasonPassInfo();
  void CheckRizUdeInfo(bool background);
  void ShowTutorial();
  void ShowUserNameSetting();
  void ShowUserNameChange();
  void ShowAccountDetail();
  void HideAccountDetail();
  void UpdateAccountDetail();
  void ShowSettingDetail();
  void HideSettingDetail();
  void ShowGdprDetailUI();
  void ShowModeSelect();
  void ShowRankDetail();
  void ShowItemModeDetail();
  void ShowSpeedModeDetail();
  void ShowLoading();
  void HideLoading();

  // --- a developer's choices, kept on the device; 0 is none
  static int SelectStageType();  // the track
  static void SetSelectStageType(int mapType);
  static int SelectRizUdeStageType();
  static void SetSelectRizUdeStageType(int stageType);

  // --- races. Loading one gives false when there is no such scene; nothing happens then.
  bool LoadStage(bool practice, bool teamBattle, int stageType, int mapTier, int mapType, Action onFinished);
  bool LoadRizUdeStage(bool teamBattle, int stageType, int mapTier, int mapType, Action onFinished);
  void LoadTutorialStage(int tutorialIndex, const Action& onFinished);
  void UnloadStage(Action onFinished, bool rizUde = false);
  void SetMatchingFinished(bool onOff);  // a race that has loaded may begin
  static bool IsRacing();                // then the lobby shows nothing but dialogs
  int NextMapType() const;               // a track outside the league: any, or the developer's choice
  IngameDataTool* ingameDataTool() override { return &_ingameDataTool; }
  void ShowHeroDeckConfig(int tabIndex);
  void HideHeroDeckConfig();
  void UpdateDeckConfig();
  void ShowSoloMatching();
  void ShowTeamMatching();
  void ShowPracticeMatching();
  void ShowSoloMatchingResult(const std::shared_ptr<IngamePlayData>& data);
  void HideSoloMatchingResult();
  void ShowTeamMatchingResult(const std::shared_ptr<IngamePlayData>& data);
  void ShowRecordManage();
  void UpdateRecordManage() override;
  bool IsActiveRecordManage();

  // --- league
  void ShowRizUdeLeague();
  void HideRizUdeLeague();
  void UpdateRizUdeLeague();
  void ShowRizUdeLeagueRewardInfo();
  void HideRizUdeLeagueRewardInfo();
  void ShowRizUdeLeagueRule();
  void HideRizUdeLeagueRule();
  void ShowRizUdeDeckConfig();
  void HideRizUdeDeckConfig();
  void UpdateRizUdeDeckConfig();
  void ShowRizUdeLeagueReward();
  void ShowRizUdeSoloMatching();
  void ShowRizUdeTeamMatching();
  void ShowRizUdeSoloMatchingResult(const std::shared_ptr<IngamePlayData>& data);
  void ShowRizUdeTeamMatchingResult(const std::shared_ptr<IngamePlayData>& data);

  // --- heroes and items
  void ShowDeck(int index);
  void HideDeck();
  void UpdateDeck();
  void UpdateDeckRedDot();
  void ShowHeroDetail(int hero_id);
  void HideHeroDetail();
  void UpdateHeroDetail();
  void ShowHeroSkillDetail(int hero_id);
  void HideHeroSkillDetail();
  void UpdateHeroSkillDetail();
  void ShowHeroSkillLevelUpResult(int hero_id, bool success, bool beforeHasSkill);
  void ShowHeroLevelUp(int hero_id, int currToken, int maxToken);
  void ShowItemDetail(int item_id);
  void UpdateItemDetail();
  void ShowItemLevelUp(int item_id, int currToken, int maxToken);
  void ShowElementPurchase(int hero_id, const std::vector<Element>& elements);
  void ShowInventory();
  void HideInventory();
  void UpdateInventory();
  void ShowBatchExtraction();
  void HideBatchExtraction();
  void UpdateBatchExtraction();
  void ShowMileageHeroDetail();
  void ShowMileageItemDetail();

  // --- shop, boxes, season pass
  void ShowShop(DbShop::Tab tab);
  void UpdateShop();
  void UpdateShopRedDot();
  void ShowPackageShop();
  void HidePackageShop();
  void UpdatePackageShop();
  void ShowPackageDetail(int itemId);
  void HidePackagDetail();
  void ShowGambleDetail(int tab);
  void ShowHeroGambleItemDetail(int item_id);
  void ShowItemGambleItemDetail(int item_id);
  void ShowGoodsDetail(int item_id);
  void ShowHeroGambleBoxOpen(int shop_id, bool isShowReroll, bool isCircle);
  void ShowHeroGambleResult(int shop_id, bool isShowReroll);
  void ShowItemGambleBoxOpen(int shop_id, bool isShowReroll, bool isTimes);
  void ShowItemGambleResult(int shop_id, bool isShowReroll, bool isTimes);
  void ShowRewardBoxDetail(int box_id);
  void ShowRewardBoxExchange();
  void ShowRewardBoxOpen();
  void ShowRewardBoxResult();
  void ShowSeasonPass();
  void UpdateSeasonPass();
  void ShowSeasonPassPurchase();
  void ShowSeasonReward();
  void ShowTimeReward();

  // --- guild and emoticons
  void ShowCirclePage();
  void ShowCircle();
  void HideCircle();
  void UpdateCircle();
  void ShowCircleJoin();
  void HideCircleJoin();
  void UpdateCircleJoin();
  void ShowCircleContributionUI();
  void HideCircleContributionUI();
  void OnContributionValueChanged();
  void ShowCircleCreate();
  void UpdateCircleCreate();
  void ShowBadgeChange();
  void ShowCircleInfo(const Circle_Base& data);
  void UpdateCircleInfo();
  void ShowCircleBenefit(int badgeId);
  void HideCircleBenefit();
  void ShowCircleManagement();
  void UpdateCircleManagement();
  void ShowCircleShopPage();
  void UpdateCircleShop();
  void ShowCircleGoodsDetail(int itemId);
  void ShowCircleItemDetail(int itemId, bool hasItem);
  void ShowEmoticonInventory();
  void HideEmoticonInventory();
  void UpdateEmoticonInventory();
  void ShowEmoticonDetail(int emoji_id);

  // --- quests and rooms
  void ShowQuest();
  void ShowChallenge();
  void ShowRoom(bool showButton);  // the place behind the hub
  void HideRoom();
  void ShowLobbyHero();  // the heroes who walk about in it
  void HideLobbyHero();
  void UpdateMainLobbyRoom();
  void UpgradeRoomItem(int room_id, int slot_id);
  void ShowRoomDecoration();
  void CheckRoomComplete();  // the last piece may have come
  void HideRoomDecoration();
  void UpdateRoomDecoration();
  void ShowRoomUpgrade(bool hasItem, int room_id, int item_id, int slot_id);
  void HideRoomUpgrade();
  void UpdateRoomUpgrade();
  void HideRoomDetail();
  void ShowRoomCompletion(int room_id);
  void HideRoomCompletion();
  void ShowRoomInfo(int room_id);
  void HideRoomInfo();
  void ShowRoomOpenUI(int roomId);
  void HideRoomOpenUI();
  void HideRooms();  // all of these

 private:
  // Of these the operations are made. `onExit` runs once, when the screen closes; without one, what was set
  // before stays.
  template <class S, class... Args>
  void Open(const Action& onExit, const Args&... args) {
    const Ref<S> screen = Screen<S>();
    if (!screen) return;
    if (onExit) screen->onExit.Set(this, onExit);
    screen->Enter(args..., false);
  }
  template <class S, class... Args>
  void Show(const Action& onExit, const Args&... args) {  // most of them close the toast first
    if (IsRacing()) return;                               // the answer came late
    HideMsg();
    Open<S>(onExit, args...);
  }
  template <class S>
  void Hide() {
    Screen<S>()->Exit(false);
  }
  template <class S>
  void Update() {  // a hidden one draws when it opens
    if (const Ref<S> screen = Screen<S>(); screen->IsOn()) screen->UpdateUI();
  }

  void ShowError(const std::string& text);  // confirming it starts anew
  void TellLeftRace();
  void ExpectStage(bool rizUde);
  engine::Routine StartFirstRace();
  void PressEnterKey();

  IngameDataTool _ingameDataTool;  // the player's races
  std::vector<Ref<Presenter>> _orderUIList;
  std::unordered_map<const engine::ClassInfo*, Ref<Presenter>> _screens;
};

// Does nothing while there is none.
inline OutgameController& Lobby() { return *OutgameController::instance(); }

}  // namespace Veltharn::Outgame
