#include <numeric>

#include "core/ServerTimeUtil.h"
#include "core/tables/DbStageType.h"
#include "engine/Text.h"
#include "engine/ui/ScrollView.h"
#include "lobby/matching/MatchingResultItemUI.h"

namespace Veltharn::Outgame {

// One of the player's races. The list enters it anew every second.
class RecordItemUI : public Presenter {
 public:
  enum class State { Running, Rewardable, Left, Finished };
  Ref<MatchingResultItemUI> soloMatchItem, teamMatchItem;
  Ref<Node> matchItems;
  FIELDS(Presenter, soloMatchItem, teamMatchItem, matchItems)

  bool Enter(const StageUserRecord& record, bool) {
    _model = record;
    return Open();
  }
  void UpdateUI() override {
    const std::vector<IngameUserData> runners = RaceOf(_model, false).userList;
    std::vector<int> places(GetState() == State::Finished ? runners.size() : 0);
    std::iota(places.begin(), places.end(), 0);
    _uiList.Set(IsTeamMatch() ? teamMatchItem : soloMatchItem, matchItems, places,
                [&](MatchingResultItemUI& runner, int i) { runner.Enter(runners[i], false); });
    matchItems->SetActive(!places.empty());
    Presenter::UpdateUI();
  }

  const StageUserRecord& Model() const { return _model; }
  bool IsTeamMatch() const { return _model.stage_type % 2 == 0; }
  State GetState() const {
    if (_model.apply_time >= ServerTimeUtil::instance().GetServerUnixtime()) return State::Running;
    if (_model.IsUnclaimed()) return State::Rewardable;
    if (!_model.IsForceQuit()) return State::Finished;
    // That a race was left must be read before the next reward.
    return Records().GetLastReadApplyTime() < _model.apply_time ? State::Rewardable : State::Left;
  }
  bool CanReward() const {  // the oldest first
    const auto oldest = Records().GetOldestReceivableRecord();
    return oldest && engine::EqualsIgnoreCase(oldest->record_tag, _model.record_tag);
  }
  void ShowGameResultUI() {
    if (GetState() != State::Rewardable || !CanReward())
      return Lobby().ShowMsg(UIHelper::GetLocalText(4404), false);
    if (_model.IsForceQuit()) {
      Records().SaveLastReadRecordApplyTime(_model.record_tag);
      return Data().CheckPoint();
    }
    const auto race = std::make_shared<IngamePlayData>(RaceOf(_model, false));
    IsTeamMatch() ? Lobby().ShowTeamMatchingResult(race) : Lobby().ShowSoloMatchingResult(race);
  }

 private:
  StageUserRecord _model;
  RowSet<int, MatchingResultItemUI> _uiList;
};

class RecordItemView : public ViewOf<RecordItemUI> {
 public:
  Ref<Image> stageImage, rankIconImage;
  Ref<UiLabel> mapNameLabel, stageTypeLabel, timeLabel, escapeTrophyPointLabel, resultLabel, scoreLabel,
      badgeLabel;
  Ref<Node> gameRunningObject, escapeObject, finishedObject, arrowObject;
  Ref<ClickButton> rewardButton;
  FIELDS(View, stageImage, rankIconImage, mapNameLabel, stageTypeLabel, timeLabel, escapeTrophyPointLabel,
         resultLabel, scoreLabel, badgeLabel, gameRunningObject, escapeObject, finishedObject, arrowObject,
         rewardButton)

  void Initialized() override { Click(rewardButton, &RecordItemUI::ShowGameResultUI); }
  void UpdateUI() override {
    using State = RecordItemUI::State;
    const StageUserRecord& record = _presenter->Model();
    const State state = _presenter->GetState();
    const int tier = std::max(record.map_tier, 1);
    const char* maps[] = {"I", "II", "III"};
    const int map = record.map_type == 2 || record.map_type == 3 ? record.map_type : 1;
    stageImage->SetSprite(UIHelper::GetModeMiniFrame(tier));
    mapNameLabel->SetText(UIHelper::GetStageName(tier) + " " + maps[map - 1]);
    stageTypeLabel->SetText(DbStageType::instance().GetLocalStr(record.stage_type, DbStageType_Local::name));
    timeLabel->SetText(
        state == State::Running
            ? UIHelper::GetRestTimeText(-ServerTimeUtil::instance().GetServerElapsedTime(record.apply_time))
            : UIHelper::GetLocalText(3327, UIHelper::GetElapseTimeText(record.apply_time)));
    gameRunningObject->SetActive(state == State::Running);
    rewardButton->node().SetActive(state == State::Rewardable);
    arrowObject->SetActive(_presenter->CanReward());
    escapeObject->SetActive(state == State::Left);
    finishedObject->SetActive(state == State::Finished);

    const int points = record.result_point - record.start_point;
    escapeTrophyPointLabel->SetText(std::to_string(points));
    const bool team = _presenter->IsTeamMatch();
    rankIconImage->node().SetActive(!team);
    rankIconImage->SetSprite(UIHelper::GetMatchRankIcon(record.result));
    resultLabel->node().SetActive(team);
    resultLabel->SetText(GetResultText(record.result > 0));
    const IngamePlayData race = RaceOf(record, false);
    const IngameUserData* own = race.GetUserData(Data().user()->tag);
    scoreLabel->SetText(Format("{0:#,0} ", record.result_point) + (own ? GetPointText(own->tierPoint) : ""));
    badgeLabel->SetText(Format("{0:#,0}", own ? own->boxKeyCount : 0));
  }

 private:
  static std::string GetPointText(int points) {
    return UIHelper::GetColorText(points < 0 ? "#c8343a" : "#2b7a5b",
                                  Format(points < 0 ? "({0:#,0})" : "(+{0:#,0})", points));
  }
};

// The player's last races, the newest at the end.
class RecordManageUI : public ListedPresenter {
 public:
  Ref<RecordItemUI> itemTemplate;
  Ref<Node> content, emptyObject;
  Ref<engine::ScrollView> myScrollRect;
  FIELDS(Presenter, itemTemplate, content, emptyObject, myScrollRect)

  void UpdateUI() override {
    std::vector<std::shared_ptr<StageUserRecord>> records = Data().user()->records;
    std::erase_if(records, [](const auto& record) { return record->IsPractice(); });
    std::ranges::stable_sort(records, {}, &StageUserRecord::apply_time);
    std::vector<std::string> tags;
    for (const auto& record : records) tags.push_back(record->record_tag);
    _uiList.Set(itemTemplate, content, tags, [&](RecordItemUI& row, const std::string& tag) {
      row.Enter(**std::ranges::find(records, tag, &StageUserRecord::record_tag), false);
    });
    emptyObject->SetActive(tags.empty());
  }

 protected:
  void Activated() override {
    Every(1, [this] { UpdateUI(); });
    StartRoutine(ShowNewest());
  }

 private:
  engine::Routine ShowNewest() {
    co_await engine::EndOfFrame{};  // the rows have their places
    myScrollRect->SetVertical(0);
  }

  RowSet<std::string, RecordItemUI> _uiList;
};

class RecordManageView : public ViewOf<RecordManageUI> {
 public:
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, closeButton, backgroundButton)

  void Initialized() override { ExitBy(closeButton, backgroundButton); }
};

COMPONENT(RecordItemUI)
COMPONENT(RecordItemView)
COMPONENT(RecordManageUI)
COMPONENT(RecordManageView)

void OutgameController::ShowRecordManage() {
  Records().CheckOldPlayData();
  Show<RecordManageUI>([this] { ShowMatchLayered(); });
}
void OutgameController::UpdateRecordManage() { Update<RecordManageUI>(); }
bool OutgameController::IsActiveRecordManage() { return Screen<RecordManageUI>()->IsOn(); }

}  // namespace Veltharn::Outgame
