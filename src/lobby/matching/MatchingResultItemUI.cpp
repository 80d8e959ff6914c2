/*
 * Fills the rows of a race result and supplies the race data behind them. The base view writes
 * what both kinds of row share; the solo and team views call it first and then add the rank icon,
 * or the side and the outcome. RaceOf prepares the data: it returns the kept play data if there is
 * any and otherwise builds a race from the stage record and the current user.
 */
#include "lobby/matching/MatchingResultItemUI.h"

#include "engine/Text.h"
#include "lobby/matching/Portrait.h"

namespace Veltharn::Outgame {

class MatchingResultItemView : public ViewOf<MatchingResultItemUI> {
 public:
  Ref<UiLabel> userNameLabel, userPointLabel, distanceLabel, tierLabel, boxKeyLabel;
  Ref<Portrait> portrait;
  FIELDS(View, userNameLabel, userPointLabel, distanceLabel, tierLabel, boxKeyLabel, portrait)

  void UpdateUI() override {
    const IngameUserData& runner = _presenter->Model();
    userNameLabel->SetText(runner.nickName);
    userPointLabel->SetText(Format("{0:#,0}", runner.point));
    distanceLabel->SetText(Format("{0:#,0}m", runner.distance));
    // A loss brings its own minus sign, so -1200 becomes "-1,200" by plain formatting; zero and
    // gains go through GetAdditiveText.
    tierLabel->SetText(runner.tierPoint < 0 ? Format("{0:#,0}", runner.tierPoint)
                                            : UIHelper::GetAdditiveText(runner.tierPoint));
    boxKeyLabel->SetText(UIHelper::GetAdditiveText(runner.boxKeyCount));
    portrait->Show(runner.heroId, runner.countryCode);
  }
};

class SoloMatchingResultItemView : public MatchingResultItemView {
 public:
  Ref<Image> rankIconImage;
  Ref<Node> myObj;
  FIELDS(MatchingResultItemView, rankIconImage, myObj)

  void UpdateUI() override {
    MatchingResultItemView::UpdateUI();
    const IngameUserData& runner = _presenter->Model();
    rankIconImage->SetSprite(UIHelper::GetMatchRankIcon(runner.rank));
    // The player's own row is recognised by tag, ignoring case. The team row below compares names
    // instead, and exactly.
    myObj->SetActive(engine::EqualsIgnoreCase(Data().user()->tag, runner.tag));
  }
};

class TeamMatchingResultItemView : public MatchingResultItemView {
 public:
  Ref<UiLabel> resultLabel;
  Ref<Node> myObject, blueTeamObj, redTeamObj, winObject, loseObject;
  FIELDS(MatchingResultItemView, resultLabel, myObject, blueTeamObj, redTeamObj, winObject, loseObject)

  void UpdateUI() override {
    MatchingResultItemView::UpdateUI();
    const IngameUserData& runner = _presenter->Model();
    // There is no separate test for red: any team type other than blue is shown as red.
    const bool blue = runner.teamType == IngameUserData::TeamType_Blue;
    resultLabel->SetText(GetResultText(runner.isWin));
    myObject->SetActive(Data().user()->name == runner.nickName);
    blueTeamObj->SetActive(blue);
    redTeamObj->SetActive(!blue);
    winObject->SetActive(runner.isWin);
    loseObject->SetActive(!runner.isWin);
  }
};

COMPONENT(SoloMatchingResultItemUI)
COMPONENT(SoloMatchingResultItemView)
COMPONENT(TeamMatchingResultItemUI)
COMPONENT(TeamMatchingResultItemView)

std::string GetResultText(bool win) {
  return win ? UIHelper::GetColorText("#ffc93c", UIHelper::GetLocalText(3150)) : UIHelper::GetLocalText(3151);
}

IngamePlayData RaceOf(const StageUserRecord& record, bool league) {
  // The kept copy takes precedence; everything below runs only when there is none.
  if (const auto kept = Records().GetPlayDataClone(&record, league)) return *kept;
  User& user = *Data().user();
  // Even stage types are team races. The player is then put on the blue side, where the team
  // result looks for the outcome.
  const bool team = record.stage_type % 2 == 0;
  IngameUserData own{.tag = user.tag, .nickName = user.name, .countryCode = user.GetCountry()};
  own.heroId = record.hero_id;
  own.rank = record.result;
  own.point = record.play_point;
  // The change is derived from the two totals: a start of 1200 and a result of 1185 give -15.
  own.tierPoint = record.result_point - record.start_point;
  own.teamType = team ? IngameUserData::TeamType_Blue : IngameUserData::TeamType_Solo;
  // One field serves as both rank and outcome: 0 is a loss, any other value a win.
  own.isWin = record.result != 0;
  own.SetBoxKeyCount(record.stage_type, league);

  IngamePlayData race;
  race.Set(record.record_tag, record.stage_type, record.map_tier, record.map_type, record.start_point,
           league);
  // The list takes a copy, so the runner has to be complete by now.
  race.userList = {own};
  return race;
}

}  // namespace Veltharn::Outgame
