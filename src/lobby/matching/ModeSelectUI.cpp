/*
 * Lets the player browse the worlds, pick a mode and confirm both for the next race. ModeSelectUI
 * holds world and mode as a draft, which is filled when the screen opens and reaches the local
 * prefs only on confirmation. Each change runs UpdateUI, which tells the cards their world and the
 * current centre; the cards then move themselves into place, and the view sets tabs, arrows and
 * the confirm button. The track tabs bypass the draft and write to the lobby at once.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbMapType.h"
#include "core/tables/DbStageType.h"
#include "core/tables/DbTier.h"
#include "core/ui/UiTimeLabel.h"
#include "engine/Tween.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// One world. The chosen one stands in the middle, its neighbours half behind it.
class ModeWorldItemUI : public Presenter {
 public:
  Vec2 leftAnchorPos{-400, -20}, rightAnchorPos{400, -20}, targetScale{0.75f, 0.75f};
  float tweenDuration = 0.2f;
  FIELDS(Presenter, leftAnchorPos, rightAnchorPos, targetScale, tweenDuration)

  bool Enter(int world, int centre, bool) {
    _world = world;
    _centre = world == centre;
    // All worlds on one side share a single spot: with 3 in the centre, 1 and 2 both go left, 4
    // and 5 both right.
    const Vec2 place = _centre ? Vec2{} : world < centre ? leftAnchorPos : rightAnchorPos;
    // Has to be read before Open: a card that is just appearing takes its place at once, and only
    // one already on glides there.
    const float duration = IsOn() ? tweenDuration : 0;
    // Stops a move still under way, so that quick presses do not leave two tweens pulling at the
    // same card.
    engine::StopTweens(&node());
    engine::MoveTo(node(), place, duration);
    engine::ScaleTo(node(), _centre ? Vec2{1, 1} : targetScale, duration);
    return Open();
  }
  int World() const { return _world; }
  bool IsCentre() const { return _centre; }

 private:
  int _world = 0;
  bool _centre = false;
};

class ModeWorldItemView : public ViewOf<ModeWorldItemUI> {
 public:
  Ref<UiLabel> stageNameLabel, worldNameLabel, unlockDescLabel;
  Ref<Image> tierImage, frameImage, trophyImage;
  Ref<GaugeHandler> tierGauge;
  Ref<Node> lockObj, shadowObj;
  FIELDS(View, stageNameLabel, worldNameLabel, unlockDescLabel, tierImage, frameImage, trophyImage, tierGauge,
         lockObj, shadowObj)

  void UpdateUI() override {
    const int world = _presenter->World();
    const User& user = *Data().user();
    // The lock follows the current tier, so a world can close again when the player drops below
    // it.
    const bool open = user.tier >= world;
    const auto& tiers = DbTier::instance();
    worldNameLabel->SetText(Format("WORLD - {0}", world));
    stageNameLabel->SetText(UIHelper::GetTierName(world) + " : " + UIHelper::GetStageName(world));
    unlockDescLabel->node().SetActive(_presenter->IsCentre());
    // The text follows the highest tier reached. A player who was in tier 4 and fell to 3 finds
    // world 4 locked, but with the text that names the tier and not the one for worlds he has yet
    // to reach.
    unlockDescLabel->SetText(user.max_tier < world
                                 ? UIHelper::GetLocalText(4407)
                                 : UIHelper::GetLocalText(3261, UIHelper::GetTierName(world)));
    tierImage->SetSprite(UIHelper::GetTierSprite(world));
    frameImage->SetSprite(UIHelper::GetModeStageFrame(world));
    trophyImage->SetSprite(UIHelper::GetTrophyIcon(open));
    // The gauge spans the points from this tier to the next: between 1000 and 1500, a player with
    // 1250 stands halfway. A locked world gets 0.
    tierGauge->SetMinValue(tiers.GetInt(world, DbTier_Int::point));
    tierGauge->SetMaxValue(tiers.GetInt(world + 1, DbTier_Int::point));
    tierGauge->SetTargetAmount(open ? user.point : 0);
    lockObj->SetActive(!open);
    shadowObj->SetActive(_presenter->IsCentre());
  }
};

// World and mode of the next race.
class ModeSelectUI : public ListedPresenter {
 public:
  Ref<ModeWorldItemUI> itemTemplate;
  Ref<Node> content;
  FIELDS(Presenter, itemTemplate, content)

  bool Enter(bool forced) override {
    // Entering again while the screen is on keeps what the player has browsed to; only a fresh
    // opening reads the stored choice.
    if (!IsOn()) {
      _currentMapIdx = Data().MapTier();
      _selectStage = Data().StageType();
    }
    return Presenter::Enter(forced);
  }
  void UpdateUI() override {
    std::vector<int> worlds;  // the later ones lie on top
    // With five worlds and 3 in the centre the order is 5, 4, 1, 2, 3, so the centre comes last
    // and each neighbour after the worlds beyond it.
    for (int world = MapLength(); world > _currentMapIdx; --world) worlds.push_back(world);
    for (int world = 1; world <= _currentMapIdx; ++world) worlds.push_back(world);
    _uiDic.Set(itemTemplate, content, worlds,
               [this](ModeWorldItemUI& card, int world) { card.Enter(world, _currentMapIdx, false); });
    Presenter::UpdateUI();
  }

  void OnNextWorldSelected() { GoTo(_currentMapIdx + 1); }
  void OnPrevWorldSelected() { GoTo(_currentMapIdx - 1); }
  void OnItemSelected(int stage) {
    // In a locked world any tab gives the default mode, whichever was pressed.
    _selectStage = IsOpen() ? stage : DbStageType::defaultStagetType;
    UpdateUI();
  }
  void SetDevelopStageType(int tab) {
    // Tabs count from 0 and tracks from 1; the view subtracts the 1 again when it marks the tab.
    Lobby().SetSelectStageType(tab + 1);
    UpdateUI();
  }
  void OnModeConfirmed() {
    // Repeats the test behind the disabled button: a locked world is never stored, and the screen
    // stays open.
    if (!IsOpen()) return;
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::mapTierKeyName, _currentMapIdx);
    // HeroDeckConfigUI reads this same key to choose between solo and team matching.
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::stageTypeKeyName, _selectStage);
    Exit(false);
  }

  int World() const { return _currentMapIdx; }
  int Stage() const { return _selectStage; }
  bool IsOpen() const { return _currentMapIdx <= Data().user()->tier; }
  // The number of keys doubles as the number of the last world, which holds only while the worlds
  // are numbered from 1 without gaps.
  static int MapLength() { return static_cast<int>(DbMapType::instance().GetKeys().size()); }

 protected:
  void Activated() override;

 private:
  void GoTo(int world) {
    // Browsing stops at both ends and does not wrap around; a step outside changes nothing and
    // redraws nothing.
    if (world < 1 || world > MapLength()) return;
    _currentMapIdx = world;
    UpdateUI();
  }

  RowSet<int, ModeWorldItemUI> _uiDic;
  int _currentMapIdx = 1, _selectStage = 0;
};

class ModeSelectView : public ViewOf<ModeSelectUI> {
 public:
  Ref<UiTimeLabel> timeLabel;
  Ref<ClickButton> selectButton, tierInfoButton, itemInfoButton, speedInfoButton, prevButton, nextButton;
  Ref<ExitButton> backButton;
  Ref<TabHandler> tabHandler;   // in the order of the modes' numbers
  Ref<TabHandler> typeHandler;  // the world's tracks, for developers
  FIELDS(View, timeLabel, selectButton, tierInfoButton, itemInfoButton, speedInfoButton, prevButton,
         nextButton, backButton, tabHandler, typeHandler)

  void Initialized() override {
    ExitBy(backButton);
    Click(selectButton, &ModeSelectUI::OnModeConfirmed);
    Click(nextButton, &ModeSelectUI::OnNextWorldSelected);
    Click(prevButton, &ModeSelectUI::OnPrevWorldSelected);
    Click(tierInfoButton, [](ModeSelectUI&) { Lobby().ShowRankDetail(); });
    Click(itemInfoButton, [](ModeSelectUI&) { Lobby().ShowItemModeDetail(); });
    Click(speedInfoButton, [](ModeSelectUI&) { Lobby().ShowSpeedModeDetail(); });
    On(tabHandler->onNotify, [this](int stage) { _presenter->OnItemSelected(stage); });
    On(typeHandler->onNotify, [this](int tab) { _presenter->SetDevelopStageType(tab); });
  }
  void UpdateUI() override {
    tabHandler->UpdateUI(_presenter->Stage());
    typeHandler->node().SetActive(Lobby().isSelectStageActivate);
    typeHandler->UpdateUI(Lobby().SelectStageType() - 1);
    // A locked world can be looked at but not confirmed.
    selectButton->SetInteractable(_presenter->IsOpen());
    prevButton->node().SetActive(_presenter->World() > 1);
    nextButton->node().SetActive(_presenter->World() < ModeSelectUI::MapLength());
  }
  void UpdateTime() { timeLabel->SetTime(Data().user()->season_pass.SeasonEndsTimer()); }
};

COMPONENT(ModeWorldItemUI)
COMPONENT(ModeWorldItemView)
COMPONENT(ModeSelectUI)
COMPONENT(ModeSelectView)

void ModeSelectUI::Activated() {
  // Refreshes just the season clock, since a full UpdateUI would send all cards through their
  // placement again. The cast is unchecked and needs the complete view class, hence the definition
  // down here.
  Every(1, [this] { static_cast<ModeSelectView&>(*_view).UpdateTime(); });
}

void OutgameController::ShowModeSelect() {
  Show<ModeSelectUI>([this] { UpdateLobby(); });
}

}  // namespace Veltharn::Outgame
