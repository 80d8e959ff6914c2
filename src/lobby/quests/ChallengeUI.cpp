/*
 * Shows the player's best records for each map and hero, and lets the rewards earned by them be
 * claimed. A selection of stage type, map tier and map type drives the screen: tabs change the
 * first, map rows the other two, and each change sets both lists again from the player's data.
 * Rows report back through signals, a map row when chosen and a hero row after a claim, so the
 * selection has a single owner. Red dots on tabs and maps mark rewards still waiting.
 */
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbStage.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// What a best record was run on.
struct ChallengeStage {
  // These defaults are the opening selection, and Release() returns to them. Type 3 must stay the
  // type of tab 0, which the view sets first.
  int stageType = 3, mapTier = 1, mapType = 1;
  // Compares all three fields; the selected map row is found with it.
  friend bool operator==(const ChallengeStage&, const ChallengeStage&) = default;
};

static bool CanReward(const StageBestRecord& record) { return record.canRewarded(); }

class ChallengeMapItemUI : public Presenter {
 public:
  Signal<int, int> onNotify;  // map tier and map type: chosen

  bool Enter(const ChallengeStage& stage, bool selected, bool) {
    _stage = stage;
    _selected = selected;
    return Open();
  }
  // Only tier and type are sent, since the stage type belongs to the tab and is kept by
  // ChallengeUI.
  void OnItemSelected() { onNotify(_stage.mapTier, _stage.mapType); }

  const ChallengeStage& Stage() const { return _stage; }
  bool IsSelected() const { return _selected; }
  std::vector<StageBestRecord> Records() const {
    // Here the stage type comes first, while the calls for a single hero's record take the map
    // tier first. All are ints, so a swapped pair would still compile.
    return Data().GetStageBestRecord(_stage.stageType, _stage.mapTier, _stage.mapType);
  }

 private:
  ChallengeStage _stage;
  bool _selected = false;
};

class ChallengeMapItemView : public ViewOf<ChallengeMapItemUI> {
 public:
  Ref<Image> frameImage;
  Ref<UiLabel> scoreLabel, nameLabel;
  Ref<ClickButton> frameButton;
  Ref<Node> frameObject, redDotObject;
  FIELDS(View, frameImage, scoreLabel, nameLabel, frameButton, frameObject, redDotObject)

  void Initialized() override { Click(frameButton, &ChallengeMapItemUI::OnItemSelected); }
  void UpdateUI() override {
    const auto& [stageType, tier, type] = _presenter->Stage();
    const std::vector<StageBestRecord> records = _presenter->Records();
    int best = 0;
    // The best score of any hero on this map; without records it stays 0.
    for (const StageBestRecord& record : records) best = std::max(best, record.play_point);
    frameImage->SetSprite(UIHelper::GetModeStageFrame(tier));
    scoreLabel->SetText(Format("{0:#,0}", best));
    nameLabel->SetText(UIHelper::GetStageName(tier) + (type == 2 ? " II" : type == 3 ? " III" : " I"));
    frameObject->SetActive(_presenter->IsSelected());
    redDotObject->SetActive(std::ranges::any_of(records, CanReward));
  }
};

// A hero's way up the ladder of targets.
class ChallengeHeroItemUI : public Presenter {
 public:
  Signal<> onUpdate;  // a reward was claimed

  bool Enter(int hero_id, const ChallengeStage& stage, bool) {
    _heroId = hero_id;
    _stage = stage;
    return Open();
  }
  void OnRewardRecv() {
    Request(
        [this](auto answer) {
          Data().GetBestRecordReward(_stage.mapTier, _stage.stageType, _stage.mapType, _heroId, answer);
        },
        [this] {
          // The particle starts from this row's node before onUpdate() makes the parent set its
          // rows again.
          OutgameHelper::ShowRecieveParticle(node());
          onUpdate();
        });
  }

  int HeroId() const { return _heroId; }
  StageBestRecord Model() const {  // of a hero who never ran there: the first step
    const auto own = Data().GetUserStageBestRecord(_stage.mapTier, _stage.stageType, _stage.mapType, _heroId);
    return own ? *own : StageBestRecord{.step = 1};
  }

 private:
  int _heroId = 0;
  ChallengeStage _stage;
};

class ChallengeHeroItemView : public ViewOf<ChallengeHeroItemUI> {
 public:
  Ref<UiLabel> heroNameLabel, rewardLabel, descLabel;
  Ref<Image> heroImage, cardImage;
  Ref<GaugeHandler> rewardGauge;
  Ref<ClickButton> rewardButton;
  Ref<Node> doneButton;
  FIELDS(View, heroNameLabel, rewardLabel, descLabel, heroImage, cardImage, rewardGauge, rewardButton,
         doneButton)

  void Initialized() override { Click(rewardButton, &ChallengeHeroItemUI::OnRewardRecv); }
  void UpdateUI() override {
    const auto& ladder = DbBestRecord::instance();
    const int hero = _presenter->HeroId();
    const StageBestRecord record = _presenter->Model();
    const int target = ladder.GetTargetPoint(record.step);
    // The last step of the ladder marks its end and is not claimed: if the highest key is 10, step
    // 9 is the last with a reward button and step 10 shows the done mark.
    const bool done = record.step >= ladder.MaxKey();

    heroNameLabel->SetText(UIHelper::GetHeroName(hero));
    heroImage->SetSprite(UIHelper::GetHeroSprite(hero));
    cardImage->SetSprite(UIHelper::GetCardFrame(DbHero::instance().GetGrade(hero)));
    rewardLabel->SetText(Format("{0:#,0}", ladder.GetReward(record.step)));
    descLabel->SetText(UIHelper::GetLocalText(1027, target));
    // The gauge covers just the stretch between two targets. If the previous target is 1000 and
    // this one 3000, a score of 2000 stands halfway.
    rewardGauge->SetMinValue(ladder.GetTargetPoint(record.step - 1));
    rewardGauge->Set(record.play_point, target, done);
    rewardButton->SetInteractable(record.play_point >= target);
    rewardButton->node().SetActive(!done);
    doneButton->SetActive(done);
  }
};

// Gems for the player's best races, by map and hero.
class ChallengeUI : public ListedPresenter {
 public:
  Ref<ChallengeMapItemUI> mapItemTemplate;
  Ref<ChallengeHeroItemUI> heroItemTemplate;
  Ref<Node> mapContent, heroContent;
  Ref<Node> itemSoloRedDotObj, itemTeamRedDotObj, speedSoloRedDotObj, speedTeamRedDotObj;
  FIELDS(Presenter, mapItemTemplate, heroItemTemplate, mapContent, heroContent, itemSoloRedDotObj,
         itemTeamRedDotObj, speedSoloRedDotObj, speedTeamRedDotObj)

  void Exit(bool) override { Close(); }
  void UpdateUI() override;
  void OnTabSelected(int tab) {
    // Indexed by tab, so its order must follow the tabs on the screen, and `tab` must lie between
    // 0 and 3.
    constexpr int StageTypes[] = {3, 4, 1, 2};  // item solo and team, speed solo and team
    _selected.stageType = StageTypes[tab];
    UpdateUI();
  }
  void OnItemSelected(int mapTier, int mapType) {
    // Keeps the stage type of the open tab and replaces only the map. OnTabSelected() does the
    // reverse, so the chosen map survives a change of tab.
    _selected = {_selected.stageType, mapTier, mapType};
    UpdateUI();
  }

 protected:
  void Release() override {
    // Going back to the defaults keeps this visit's selection out of the next one.
    _selected = {};
    Lobby().UpdateLobby();
  }

 private:
  // Looks at the records of all maps, not just the selected one, so a tab can carry a dot for a
  // map that is not chosen.
  void UpdateRedDot();

  ChallengeStage _selected;
  RowSet<int, ChallengeMapItemUI> _uiDic;  // by row of the stage table
  RowSet<int, ChallengeHeroItemUI> _heroList;
};

class ChallengeView : public ViewOf<ChallengeUI> {
 public:
  Ref<TabHandler> tabHandler;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, tabHandler, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    // Connected before the first tab is set below, so that a notification from that call finds its
    // handler.
    On(tabHandler->onNotify, [this](int tab) { _presenter->OnTabSelected(tab); });
    tabHandler->UpdateUI(0);
  }
};

COMPONENT(ChallengeMapItemUI)
COMPONENT(ChallengeMapItemView)
COMPONENT(ChallengeHeroItemUI)
COMPONENT(ChallengeHeroItemView)
COMPONENT(ChallengeUI)
COMPONENT(ChallengeView)

void ChallengeUI::UpdateUI() {
  const auto& stages = DbStage::instance();
  std::vector<int> maps = stages.GetKeys();
  // Maps of this tier are left out of the list before any rows are made.
  std::erase_if(maps,
                [&](int id) { return stages.GetInt(id, DbStage_Int::tier) == DbStage::RIZUDE_MAP_TIER; });
  _uiDic.Set(mapItemTemplate, mapContent, maps, [&](ChallengeMapItemUI& row, int id) {
    const ChallengeStage stage{_selected.stageType, stages.GetInt(id, DbStage_Int::tier),
                               stages.GetInt(id, DbStage_Int::map_type)};
    row.onNotify.Set(this, [this](int mapTier, int mapType) { OnItemSelected(mapTier, mapType); });
    row.Enter(stage, stage == _selected, false);
  });

  // The best runner comes first; among equals the one of the higher grade.
  const auto& heroes = DbHero::instance();
  std::vector<int> ids = heroes.GetKeys();
  // Pairs compare by score first and grade second, both descending: 600 points at grade 1 precede
  // 500 at grade 4, which precede 500 at grade 2. A hero without a record counts as 0 points. The
  // stable sort leaves full ties in table order.
  std::ranges::stable_sort(ids, std::greater(), [&](int hero) {
    const auto record =
        Data().GetUserStageBestRecord(_selected.mapTier, _selected.stageType, _selected.mapType, hero);
    return std::pair(record ? record->play_point : 0, heroes.GetGrade(hero));
  });
  _heroList.Set(heroItemTemplate, heroContent, ids, [&](ChallengeHeroItemUI& row, int hero) {
    // A claim changes the hero's record, which the map dots and tab dots also depend on, so the
    // whole screen is updated and not just this row.
    row.onUpdate.Set(this, [this] { UpdateUI(); });
    row.Enter(hero, _selected, false);
  });

  UpdateRedDot();
  Presenter::UpdateUI();
}

void ChallengeUI::UpdateRedDot() {
  // Ordered by stage type from 1 to 4, not by tab: type 3, the first tab, is dots[2]. The types
  // must agree with StageTypes in OnTabSelected().
  const Ref<Node> dots[] = {speedSoloRedDotObj, speedTeamRedDotObj, itemSoloRedDotObj, itemTeamRedDotObj};
  for (int type = 1; type <= 4; ++type)
    dots[type - 1]->SetActive(std::ranges::any_of(Data().user()->best_records, [type](const auto& record) {
      return record->stage_type == type && record->canRewarded();
    }));
}

void OutgameController::ShowChallenge() { Show<ChallengeUI>({}); }

}  // namespace Veltharn::Outgame
