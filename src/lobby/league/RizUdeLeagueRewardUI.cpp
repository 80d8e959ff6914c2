/*
 * Shows what a league place pays: last season's reward as it is claimed, the rewards of all
 * places, and the rules. Each page is a presenter with a view; the view reads the player's league
 * data and the reward table when it is updated, and hands presses back to the presenter. One
 * reward id picks the name, the amounts and the emblem's frame, which keeps a row's texts and
 * pictures together. The controller's methods at the end open and close the pages.
 */
#include "core/tables/DbRizUdeReward.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// Digits are grouped in threes: 1500 becomes "1,500", and 0 is still written as "0".
static std::string RewardText(int id, DbRizUdeReward_Int column) {
  return Format("{0:#,0}", DbRizUdeReward::instance().GetInt(id, column));
}

// What the place reached last season brings.
class RizUdeLeagueRewardUI : public ListedPresenter {
 public:
  void Exit(bool) override { Close(); }
  void OnRewardReceive() {
    // A request is sent only while the league data says that there is a reward to take. Otherwise
    // the button just closes the page.
    if (!Data().user()->rizude.CanGetSeasonReward()) return Exit(false);
    Request([](auto answer) { Data().GetRizUdeReward(answer); },
            [this] {
              OutgameHelper::ShowRecieveParticle(Lobby().node(), [] { Lobby().UpdateLobby(); });
              // The answer comes later, when the page may no longer take input; then it is not
              // closed from here.
              if (CanInput()) Exit(false);
            },
            [this] { LeaveIfRefused(); });
  }
};

class RizUdeLeagueRewardView : public ViewOf<RizUdeLeagueRewardUI> {
 public:
  Ref<UiLabel> descLabel, emblemLabel, dustCountLabel, gemCountLabel;
  Ref<Image> emblemBackFrameImage, emblemHeroImage;
  Ref<ClickButton> confirmButton;
  FIELDS(View, descLabel, emblemLabel, dustCountLabel, gemCountLabel, emblemBackFrameImage, emblemHeroImage,
         confirmButton)

  void Initialized() override { Click(confirmButton, &RizUdeLeagueRewardUI::OnRewardReceive); }
  void UpdateUI() override {
    const RizUde_League& league = Data().user()->rizude;
    const int place = league.past_ranking, reward = league.reward_id();
    // Place 12 gives text 5033 with 12 in it; place 450 with a past_percent of 7 gives "7%". A
    // place below 1 takes the first branch too, but its text is dropped for "-" below.
    const std::string placeText =
        place <= 30 ? UIHelper::GetLocalText(5033, place) : Format("{0}%", league.past_percent);
    descLabel->SetText(place < 1 ? "-" : UIHelper::GetLocalText(5032, placeText));
    emblemLabel->SetText(UIHelper::GetRizudeSeasonName(league.past_hero));
    gemCountLabel->SetText(RewardText(reward, DbRizUdeReward_Int::gem));
    dustCountLabel->SetText(RewardText(reward, DbRizUdeReward_Int::dust));
    emblemBackFrameImage->SetSprite(UIHelper::GetEmblemBackFrame(reward));
    emblemHeroImage->SetSprite(UIHelper::GetEmblemHeroIcon(league.past_hero));
  }
};

// What some places bring.
class RizUdeLeagueRewardInfoItemUI : public Presenter {
 public:
  bool Enter(int itemId, int index, bool) {
    _itemId = itemId;
    _index = index;
    return Open();
  }
  int ItemId() const { return _itemId; }
  // Rows 1, 3 and 5 have the frame, rows 2 and 4 don't, which stripes the list.
  bool IsActiveFrame() const { return _index % 2 == 1; }

 private:
  int _itemId = 0, _index = 0;  // counted from 1
};

class RizUdeLeagueRewardInfoItemView : public ViewOf<RizUdeLeagueRewardInfoItemUI> {
 public:
  Ref<UiLabel> rankLabel, gemCountLabel, dustCountLabel;
  Ref<Image> emblemBackImage, emblemHeroImage;
  Ref<Node> frameObject;
  FIELDS(View, rankLabel, gemCountLabel, dustCountLabel, emblemBackImage, emblemHeroImage, frameObject)

  void UpdateUI() override {
    const int id = _presenter->ItemId();
    rankLabel->SetText(DbRizUdeReward::instance().GetLocalStr(id, DbRizUdeReward_Local::name));
    // The first three ids are set in larger type. The test is on the table's id and not on the
    // row's position, so the order of the rows doesn't matter to it.
    rankLabel->size = id <= 3 ? 49 : 40;
    gemCountLabel->SetText(RewardText(id, DbRizUdeReward_Int::gem));
    dustCountLabel->SetText(RewardText(id, DbRizUdeReward_Int::dust));
    emblemBackImage->SetSprite(UIHelper::GetEmblemBackFrame(id));
    // These rewards belong to the season being played, hence league_hero; the claim page shows
    // past_hero.
    emblemHeroImage->SetSprite(UIHelper::GetEmblemHeroIcon(Data().user()->rizude.league_hero));
    frameObject->SetActive(_presenter->IsActiveFrame());
  }
};

class RizUdeLeagueRewardInfoUI : public ListedPresenter {
 public:
  Ref<RizUdeLeagueRewardInfoItemUI> itemTemplate;
  Ref<Node> content;
  FIELDS(Presenter, itemTemplate, content)

  void UpdateUI() override {
    // Starts again at each update, so the first row entered gets 1. The lambda holds it by
    // reference and must not be kept beyond this call.
    int index = 0;
    _uiDic.Set(itemTemplate, content, DbRizUdeReward::instance().GetKeys(),
               [&](RizUdeLeagueRewardInfoItemUI& row, int id) { row.Enter(id, ++index, false); });
  }

 private:
  RowSet<int, RizUdeLeagueRewardInfoItemUI> _uiDic;
};

class RizUdeLeagueRewardInfoView : public ViewOf<RizUdeLeagueRewardInfoUI> {
 public:
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, closeButton, backgroundButton)

  void Initialized() override { ExitBy(closeButton, backgroundButton); }
};

// Adds nothing to its base, as the rules need no data; the view only ties two buttons to leaving.
class RizUdeLeagueRuleUI : public ListedPresenter {};

class RizUdeLeagueRuleView : public ViewOf<RizUdeLeagueRuleUI> {
 public:
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, closeButton, backgroundButton)

  void Initialized() override { ExitBy(closeButton, backgroundButton); }
};

COMPONENT(RizUdeLeagueRewardUI)
COMPONENT(RizUdeLeagueRewardView)
COMPONENT(RizUdeLeagueRewardInfoItemUI)
COMPONENT(RizUdeLeagueRewardInfoItemView)
COMPONENT(RizUdeLeagueRewardInfoUI)
COMPONENT(RizUdeLeagueRewardInfoView)
COMPONENT(RizUdeLeagueRuleUI)
COMPONENT(RizUdeLeagueRuleView)

void OutgameController::ShowRizUdeLeagueReward() { Show<RizUdeLeagueRewardUI>({}); }
void OutgameController::ShowRizUdeLeagueRewardInfo() { Show<RizUdeLeagueRewardInfoUI>({}); }
void OutgameController::HideRizUdeLeagueRewardInfo() { Hide<RizUdeLeagueRewardInfoUI>(); }
void OutgameController::ShowRizUdeLeagueRule() { Show<RizUdeLeagueRuleUI>({}); }
void OutgameController::HideRizUdeLeagueRule() { Hide<RizUdeLeagueRuleUI>(); }

}  // namespace Veltharn::Outgame
