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
    const bool blue = runner.teamType == IngameUserData::TeamType_Blue;
    resultLabel->SetText(UIHelper::GetLocalText(runner.isWin ? 3150 : 3151));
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

}  // namespace Veltharn::Outgame
