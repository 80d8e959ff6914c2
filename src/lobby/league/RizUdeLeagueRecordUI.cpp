/*
 * Shows the player's last league race in whichever state it is in: none, left early, still
 * running, finished but unread, or finished with its result. The presenter derives these states
 * from the last record, the server's time and the tag of the race last read on this device. The
 * view switches its panels accordingly and fills in the runners. A click on the reward button
 * opens the full result, provided the season is still on.
 */
#include "lobby/league/RizUdeLeagueRecordUI.h"

#include <numeric>

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbStageType.h"
#include "core/ui/UiTimeLabel.h"
#include "engine/Text.h"
#include "lobby/matching/MatchingResultItemUI.h"

namespace Veltharn::Outgame {

class RizUdeLeagueRecordView : public ViewOf<RizUdeLeagueRecordUI> {
 public:
  Ref<SoloMatchingResultItemUI> soloMatchItem;
  Ref<TeamMatchingResultItemUI> teamMatchItem;
  Ref<Image> stageImage, rankIconImage;
  Ref<UiLabel> mapNameLabel, stageTypeLabel, timeLabel, escapeTrophyPointLabel, scoreLabel, resultLabel;
  Ref<UiTimeLabel> waitingTimeLabel;
  Ref<Node> escapeObject, gameRunningObject, resultObject, runnersRect, emptyObject, topFrameObject;
  Ref<ClickButton> rewardButton;
  FIELDS(View, soloMatchItem, teamMatchItem, stageImage, rankIconImage, mapNameLabel, stageTypeLabel,
         timeLabel, escapeTrophyPointLabel, scoreLabel, resultLabel, waitingTimeLabel, escapeObject,
         gameRunningObject, resultObject, runnersRect, emptyObject, topFrameObject, rewardButton)

  void Initialized() override {
    Click(rewardButton, &RizUdeLeagueRecordUI::ShowGameResultUI);
    waitingTimeLabel->SetDescText(UIHelper::GetLocalText(31));
    _shownTag.clear();
  }
  void UpdateUI() override;

 private:
  void ShowResult(const RizUde_League_Record& race);

  RowSet<size_t, MatchingResultItemUI> _runners;
  std::string _shownTag;  // of the race whose runners are shown
};

COMPONENT(RizUdeLeagueRecordUI)
COMPONENT(RizUdeLeagueRecordView)

// "1,500 (+20)"
static std::string PointText(const RizUde_League_Record& race) {
  const int change = race.result_point - race.start_point;
  return Format("{0:#,0} <color=#{1}>({2})</color>", race.result_point, change < 0 ? "FF8A7A" : "8CE07A",
                change < 0 ? Format("{0:#,0}", change) : UIHelper::GetAdditiveText(change));
}

void RizUdeLeagueRecordView::UpdateUI() {
  const auto race = _presenter->Record();
  // A record that is not rewardable counts as a race that was left, whatever the time. The flags
  // below build on this, so that with a race exactly one of the four panels is on: left, running,
  // unread or result.
  const bool left = race && !race->rewardable, ended = _presenter->IsEndMatch();
  const bool cameOut = race && !left && ended, unread = cameOut && _presenter->IsRewardable();
  emptyObject->SetActive(!race);
  topFrameObject->SetActive(race != nullptr);
  escapeObject->SetActive(left);
  gameRunningObject->SetActive(race && !left && !ended);
  rewardButton->node().SetActive(unread);
  resultObject->SetActive(cameOut && !unread);
  if (!race) return;

  stageImage->SetSprite(UIHelper::GetModeMiniFrame(DbStage::RIZUDE_MAP_TIER));
  mapNameLabel->SetText(UIHelper::GetRizUdeLeagueStageName(race->map_type));
  stageTypeLabel->SetText(DbStageType::instance().GetLocalStr(race->stage_type, DbStageType_Local::name));
  timeLabel->SetText(UIHelper::GetLocalText(3327, UIHelper::GetElapseTimeText(race->apply_time)));
  timeLabel->node().SetActive(ended);
  escapeTrophyPointLabel->SetText(std::to_string(race->result_point - race->start_point));
  waitingTimeLabel->SetTime(_presenter->RestTime());
  if (cameOut && !unread) ShowResult(*race);
}

void RizUdeLeagueRecordView::ShowResult(const RizUde_League_Record& race) {
  // In a team race a result above 0 means victory. In a solo race the same field is the rank from
  // which the icon is chosen, and the text stays empty.
  const bool team = race.stage_type % 2 == 0, win = race.result > 0;
  rankIconImage->SetSprite(team ? nullptr : UIHelper::GetMatchRankIcon(race.result));
  resultLabel->SetText(team ? UIHelper::GetLocalText(win ? 3150 : 3151) : "");
  resultLabel->color = win ? engine::Color{1, 0.85f, 0.06f} : engine::Color{1, 1, 1};
  scoreLabel->SetText(PointText(race));
  // The runners are built once per race. Later redraws with the same tag stop here and keep the
  // rows; Initialized clears the tag so that a fresh view builds them.
  if (std::exchange(_shownTag, race.record_tag) == race.record_tag) return;

  const IngamePlayData data = _presenter->PlayData();
  std::vector<size_t> places(data.userList.size());
  std::iota(places.begin(), places.end(), 0);
  // Both templates are converted to a Ref of their common base, as the two branches of the
  // conditional must agree on one type.
  const Ref<MatchingResultItemUI> face =
      team ? Ref<MatchingResultItemUI>(teamMatchItem.get()) : Ref<MatchingResultItemUI>(soloMatchItem.get());
  _runners.Set(face, runnersRect, places,
               [&](MatchingResultItemUI& row, size_t i) { row.Enter(data.userList[i], false); });
}

std::shared_ptr<RizUde_League_Record> RizUdeLeagueRecordUI::Record() const {
  return Records().GetLastRizUdeRecord();
}

int RizUdeLeagueRecordUI::RestTime() const {
  const auto race = Record();
  // apply_time is the moment the race ends. If it is 1000, then at 990 there are 10 seconds left,
  // and from 1000 on the result stays at 0.
  return race ? std::max(race->apply_time - ServerTimeUtil::instance().GetServerUnixtime(), 0) : 0;
}

bool RizUdeLeagueRecordUI::IsEndMatch() const {
  const auto race = Record();
  // Strictly less: in the very second of apply_time the rest is already 0, yet the race still
  // counts as running.
  return race && race->apply_time < ServerTimeUtil::instance().GetServerUnixtime();
}

bool RizUdeLeagueRecordUI::IsRewardable() const {
  const auto race = Record();
  // Unread means that the stored tag differs from this race's by more than upper and lower case.
  return race && race->rewardable &&
         !engine::EqualsIgnoreCase(LocalPrefs().GetString(LocalPrefsKey::userLastReadRizUdeKey),
                                   race->record_tag);
}

IngamePlayData RizUdeLeagueRecordUI::PlayData() const {
  const auto race = Record();
  return race ? RaceOf(*race, true) : IngamePlayData{};
}

bool IsSeasonShut() {
  RizUde_League& league = Data().user()->rizude;
  // If the first call already reports the season as over, LoadInfo is not called. The player is
  // told here, and confirming the dialog closes the league, so a caller simply stops on true.
  // Being a notice as well as a question, it should be asked once per action.
  if (!league.OnCalculateRizUdeLeague() && league.LoadInfo()) return false;
  Lobby().ShowMsgDialog(
      UIHelper::GetNotice(), UIHelper::GetLocalText(5019), [] { Lobby().HideRizUdeLeague(); }, true);
  return true;
}

void RizUdeLeagueRecordUI::ShowGameResultUI() {
  if (IsSeasonShut()) return;
  // Asked again on the click, as the race may have been read since the button was last drawn.
  if (!IsRewardable()) return Lobby().ShowMsg(UIHelper::GetLocalText(4404), 2.0f);
  const auto data = std::make_shared<IngamePlayData>(PlayData());
  if (data->IsTeamMatch())
    Lobby().ShowRizUdeTeamMatchingResult(data);
  else
    Lobby().ShowRizUdeSoloMatchingResult(data);
}

}  // namespace Veltharn::Outgame
