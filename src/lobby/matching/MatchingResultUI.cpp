/*
 * Shows the result of one race and takes the player out of it again, by claiming the reward or by
 * marking a league race as read. The presenter keeps its own copy of the race, builds the rows in
 * order of rank and answers the views' questions by rank or by team. The views draw from these
 * answers on each update, while the celebration and the counting scores hang on OnEnable. Both
 * buttons end in the presenter, where Claim sends the request and closes the screen once it
 * succeeds.
 */
#include "lobby/matching/MatchingResultUI.h"

#include <numeric>

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbAd.h"
#include "engine/Text.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/matching/Portrait.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// --------------------------------------------------------------------------------------------- the widgets

class MatchingResultView : public ViewOf<MatchingResultUI> {
 public:
  Ref<ClickButton> confirmedButton, adButton;
  FIELDS(View, confirmedButton, adButton)

  void Initialized() override {
    Click(confirmedButton, &MatchingResultUI::OnNormalConfirm);
    Click(adButton, &MatchingResultUI::OnAdConfirm);
  }
  // Started here and not in UpdateUI, so a mere refresh does not celebrate again.
  void OnEnable() override { StartRoutine(RefreshRender()); }

 protected:
  virtual void Celebrate() {}

 private:
  engine::Routine RefreshRender() {  // first who won, then the joy about it
    co_await engine::Seconds{0.5};
    // The solo view triggers its heroes here. The team view keeps the empty default and gets the
    // sound alone.
    Celebrate();
    SoundMngr::instance()->PlaySound(SoundType::BigCelebrate);
  }
};

// The first three on their steps.
class SoloMatchingResultView : public MatchingResultView {
 public:
  std::vector<Ref<Animator>> heroAnimators;
  std::vector<Ref<UiLabel>> userNameLabels;
  std::vector<Ref<Image>> userCountryImages;
  std::vector<Ref<Node>> myObjects;
  FIELDS(MatchingResultView, heroAnimators, userNameLabels, userCountryImages, myObjects)

  void UpdateUI() override {
    for (size_t i = 0; i < heroAnimators.size(); ++i) {
      // Slots count from 0 and ranks from 1, so slot 0 asks for rank 1. A race rebuilt by RaceOf
      // has a single runner, which leaves the other slots without one.
      const IngameUserData* runner = _presenter->AtRank(static_cast<int>(i) + 1);
      // A runner without a valid hero loses only the figure; his name and flag are still set
      // below.
      heroAnimators[i]->node().SetActive(runner && runner->heroId > 0);
      userNameLabels[i]->SetText(runner ? runner->nickName : "");
      ShowSprite(userCountryImages[i], runner ? UIHelper::GetCountryIcon(runner->countryCode) : nullptr);
      myObjects[i]->SetActive(runner && engine::EqualsIgnoreCase(runner->nickName, Data().user()->name));
      if (!runner) continue;
      heroAnimators[i]->SetBool("IsIdle_b", true);
      heroAnimators[i]->SetInteger("HeroId_n", runner->heroId);
    }
  }

 protected:
  void Celebrate() override {
    for (const Ref<Animator>& hero : heroAnimators) hero->SetTrigger("Action");
  }
};

// Both sides with what they scored together; blue is the player's.
class TeamMatchingResultView : public MatchingResultView {
 public:
  std::vector<Ref<Portrait>> teams, enemys;
  Ref<UiLabel> blueTeamResultLabel, redTeamResultLabel;
  Ref<UiChangeDigit> blueTeamScore, redTeamScore;
  FIELDS(MatchingResultView, teams, enemys, blueTeamResultLabel, redTeamResultLabel, blueTeamScore,
         redTeamScore)

  void UpdateUI() override {
    const std::vector<IngameUserData> blue = _presenter->Team(IngameUserData::TeamType_Blue);
    // The first blue runner speaks for his whole side, and red gets the opposite. An empty blue
    // side counts as lost.
    const bool win = !blue.empty() && blue.front().isWin;
    blueTeamResultLabel->SetText(GetResultText(win));
    redTeamResultLabel->SetText(GetResultText(!win));
    Show(teams, blue);
    Show(enemys, _presenter->Team(IngameUserData::TeamType_Red));
  }
  void OnEnable() override {
    MatchingResultView::OnEnable();
    Count(*blueTeamScore, IngameUserData::TeamType_Blue);
    Count(*redTeamScore, IngameUserData::TeamType_Red);
  }

 private:
  static void Show(const std::vector<Ref<Portrait>>& slots, const std::vector<IngameUserData>& runners) {
    // Runs over the slots, not the runners: spare slots are cleared and runners beyond the last
    // slot are not shown.
    for (size_t i = 0; i < slots.size(); ++i)
      if (i < runners.size())
        slots[i]->Show(runners[i].heroId, runners[i].countryCode);
      else
        slots[i]->Clear();
  }
  void Count(UiChangeDigit& label, int team) {
    // Summed in 64 bits and capped before the cast to int: two runners with 1,500,000,000 each
    // make 3,000,000,000, shown as 2,147,483,647.
    int64_t total = 0;
    for (const IngameUserData& runner : _presenter->Team(team)) total += runner.point;
    // Back to 0 first, so that the digits count up from there and not from an earlier total.
    label.SetValue(0);
    label.Count(static_cast<int>(std::min<int64_t>(total, INT32_MAX)));
  }
};

COMPONENT(SoloMatchingResultView)
COMPONENT(TeamMatchingResultView)

// ------------------------------------------------------------------------------------------ what it can do

bool MatchingResultUI::Enter(const IngamePlayData& data, bool) {
  // A screen that is already on keeps its race, so the race shown and the race claimed cannot
  // drift apart.
  if (IsOn()) return false;
  _originPlayData = data;
  return Open();
}

void MatchingResultUI::UpdateUI() {
  const std::vector<IngameUserData>& runners = _originPlayData.userList;
  // Sorts indices and leaves the runners where they are. The sort is stable, so equal ranks keep
  // the order of the list: ranks 2, 1, 2 give the indices 1, 0, 2.
  std::vector<int> order(runners.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](int i) { return runners[i].rank; });
  _uiList.Set(itemTemplate, content, order,
              [&](MatchingResultItemUI& row, int i) { row.Enter(runners[i], false); });
  Presenter::UpdateUI();
}

const IngameUserData* MatchingResultUI::AtRank(int rank) const {
  // If several runners share a rank, the first in the list is returned. The pointer leads into
  // _originPlayData and must not be kept past the next Enter.
  const auto found = std::ranges::find(_originPlayData.userList, rank, &IngameUserData::rank);
  return found == _originPlayData.userList.end() ? nullptr : &*found;
}

std::vector<IngameUserData> MatchingResultUI::Team(int teamType) const {
  std::vector<IngameUserData> team;
  // Hands out copies in list order; a side without runners gives an empty vector.
  std::ranges::copy_if(_originPlayData.userList, std::back_inserter(team),
                       [=](const IngameUserData& runner) { return runner.teamType == teamType; });
  return team;
}

void MatchingResultUI::OnNormalConfirm() {
  // An ordinary race is claimed without an ad. The lines below are for a league race, which stores
  // its tag as the last one read and sends no reward request.
  if (!_league) return Claim(false);
  LocalPrefsHelper::instance().SetString(LocalPrefsKey::userLastReadRizUdeKey, _originPlayData.tag);
  Lobby().UpdateRizUdeLeague();
  Exit(false);
}

void MatchingResultUI::Claim(bool ad) {
  const IngamePlayData& race = _originPlayData;
  Request(
      [ad, tag = race.tag, stage = race.stageType, map = race.mapType](auto answer) {
        const auto claim = [=] { Data().GetStageReward(tag, stage, map, ad, answer); };
        // With an ad the claim is handed to WatchAd to be run from there; without one it is sent
        // at once.
        ad ? WatchAd(DbAd::OUTGAME_REWARD, claim, answer) : claim();
      },
      [this, tag = race.tag] {
        OutgameHelper::ShowRecieveParticle(node(), [] { Lobby().UpdateLobby(); });
        // The tag is saved as read only on success; the refusal callback below does not touch it.
        Records().SaveLastReadRecordApplyTime(tag);
        Exit(false);
      },
      [this] { LeaveIfRefused(); });
}

}  // namespace Veltharn::Outgame
