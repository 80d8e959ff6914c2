/*
 * Lists guilds a player can join, searches them by name and leads on to creating one. Activated
 * starts the first search; each answer goes through Take, which stores the guilds and redraws the
 * rows. A tapped row opens the guild's details. While an application is pending, the page also
 * asks for news at intervals. The controller methods at the end choose between this page and the
 * guild's own by HasCircleInfo, which is how an accepted player gets from one to the other.
 */
#include <numeric>

#include "core/ServerTimeUtil.h"
#include "core/tables/DbTier.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/ui/InputField.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/guild/CircleText.h"

namespace Veltharn::Outgame {

// A guild among those that were found.
class CircleListItemUI : public Presenter {
 public:
  Circle_Base model;
  bool Enter(const Circle_Base& circle, bool) {
    // A copy of its own, so the row doesn't depend on the list, which Take replaces and Release
    // clears.
    model = circle;
    return Open();
  }
  void OnItemSelected() { Lobby().ShowCircleInfo(model); }
  int JoinTier() const {
    // The tier that belongs to the guild's point limit, but no higher than the player's max_tier:
    // a limit in tier 8 is shown as 6 to a player whose max_tier is 6.
    return std::min(DbTier::instance().GetTier(model.point_limit), Data().user()->max_tier);
  }
};

class CircleListItemView : public ViewOf<CircleListItemUI> {
 public:
  Ref<Image> badgeImage, tierIconImage;
  Ref<UiLabel> circleLevelLabel, circleNameLabel, memberCountLabel, joinConditionLabel;
  std::vector<Ref<Node>> joinTypeObjects;
  Ref<ClickButton> frameButton;
  FIELDS(View, badgeImage, tierIconImage, circleLevelLabel, circleNameLabel, memberCountLabel,
         joinConditionLabel, joinTypeObjects, frameButton)

  void Initialized() override { Click(frameButton, &CircleListItemUI::OnItemSelected); }
  void UpdateUI() override {
    const Circle_Base& circle = _presenter->model;
    const int tier = _presenter->JoinTier();
    badgeImage->SetSprite(UIHelper::GetCircleBadgeSprite(circle.badge));
    tierIconImage->SetSprite(UIHelper::GetTierSprite(tier));
    circleLevelLabel->SetText(std::to_string(circle.level()));
    circleNameLabel->SetText(circle.name);
    memberCountLabel->SetText(MemberCountText(circle));
    joinConditionLabel->SetText(TierText(tier));
    ShowOnly(joinTypeObjects, circle.join_type);
  }
};

// Guilds to join, for a player who is in none.
class CircleJoinUI : public ListedPresenter {
 public:
  static constexpr float AnswerPeriod = 30;
  int refreshCoolTime = 5;
  Ref<CircleListItemUI> itemTemplate;
  Ref<Node> contentRect, emptyObject;
  Ref<engine::InputField> searchField;
  FIELDS(Presenter, refreshCoolTime, itemTemplate, contentRect, emptyObject, searchField)

  void Exit(bool) override { Close(); }  // also while guilds are being looked for
  void UpdateUI() override;

  void OnCircleSearch();
  void OnCircleListRefresh();
  void OnCircleCreate();
  int TimeRemain() const {
    // A server time before the last refresh counts as no time passed, so the wait never exceeds
    // refreshCoolTime. With 5 seconds to wait, 2 passed leave 3, and 7 passed leave 0 rather than
    // -2.
    const int passed = std::max(ServerTimeUtil::instance().GetServerUnixtime() - _refreshedAt, 0);
    return std::max(refreshCoolTime - passed, 0);
  }

 protected:
  void Activated() override;
  void Release() override { _circles.clear(); }

 private:
  // For an answer of the guild that the player applied to.
  static bool Waits() { return MyCircle().rank() == CircleMembership::Reserved; }
  void Find() {
    Request([](auto answer) { Data().FindCircle(true, answer); }, [this](const auto& found) { Take(found); });
  }
  void Take(const std::vector<Circle_Base>& circles) {
    _circles = circles;
    _found = true;
    UpdateUI();
  }

  std::vector<Circle_Base> _circles;
  // Tells an empty result from one that hasn't arrived, so that emptyObject doesn't show before
  // the first answer.
  bool _found = false;
  // Starting at 0, which lies far in the past as Unix time, it leaves the first refresh free.
  int _refreshedAt = 0;
  RowSet<int, CircleListItemUI> _uiDic;
};

class CircleJoinView : public ViewOf<CircleJoinUI> {
 public:
  Ref<engine::InputField> searchField;
  Ref<ClickButton> searchButton, createButton, refreshButton;
  Ref<UiLabel> createPriceLabel, refreshLabel;
  Ref<ExitButton> closeButton;
  FIELDS(View, searchField, searchButton, createButton, refreshButton, createPriceLabel, refreshLabel,
         closeButton)

  void Initialized() override {
    ExitBy(closeButton);
    Click(searchButton, &CircleJoinUI::OnCircleSearch);
    Click(createButton, &CircleJoinUI::OnCircleCreate);
    Click(refreshButton, &CircleJoinUI::OnCircleListRefresh);
    On(searchField->onChanged, [this] { UpdateSearch(); });
    On(searchField->onEnter, [this] {
      // The enter key doesn't go through the search button, so a name that is too short gets this
      // far; OnCircleSearch then warns about it.
      if (_presenter->CanInput() && !searchField->text.empty()) _presenter->OnCircleSearch();
    });
  }
  void UpdateUI() override {
    constexpr int Cost = Enviroment_Variable::CIRCLE_MAKE_COST;
    createPriceLabel->SetText(UIHelper::GetPriceText(Cost, Data().user()->gem < Cost));
    UpdateSearch();
    UpdateRefresh();
  }
  // Separate from UpdateUI because it runs every second for the countdown, without touching the
  // rows or the search button.
  void UpdateRefresh() {
    const int rest = _presenter->TimeRemain();
    refreshLabel->SetText(rest < 1 ? UIHelper::GetLocalText(3164) : UIHelper::GetRestTimeText(rest));
    refreshButton->SetInteractable(rest < 1);
  }

 private:
  void UpdateSearch() {
    searchButton->SetInteractable(searchField->Length() >= Circle::NAME_FIND_MIN_LENGTH);
  }
};

COMPONENT(CircleListItemUI)
COMPONENT(CircleListItemView)
COMPONENT(CircleJoinUI)
COMPONENT(CircleJoinView)

void CircleJoinUI::UpdateUI() {
  // Rows are keyed by their place in the list, not by guild, so each new result refills them from
  // the top in the order of the answer.
  std::vector<int> places(_circles.size());
  std::iota(places.begin(), places.end(), 0);
  _uiDic.Set(itemTemplate, contentRect, places,
             [this](CircleListItemUI& row, int place) { row.Enter(_circles[place], false); });
  emptyObject->SetActive(_found && _circles.empty());
  Presenter::UpdateUI();
}

void CircleJoinUI::Activated() {
  _found = false;
  // Serves as both the success and the failure callback: the guilds are looked up even when the
  // state of the application can't be read.
  const auto answered = [this] {
    Lobby().UpdateCircle();
    Find();
  };
  // A waiting player may have been accepted meanwhile, so his guild is read before the list;
  // UpdateCircle comes first so that the lobby reacts to it.
  if (Waits())
    Request([](auto answer) { Data().GetCircle(answer); }, answered, answered);
  else
    Find();
  Every(1, [this] { static_cast<CircleJoinView&>(*_view).UpdateRefresh(); });
  // The repeated question starts only after a first period, since Activated has just asked.
  // Whether he still waits is checked anew each time.
  After(AnswerPeriod, [this] {
    Every(AnswerPeriod, [] {
      if (Waits()) AskForNews();
    });
  });
}

void CircleJoinUI::OnCircleListRefresh() {
  // Runs after failure too, so a failed refresh can't be repeated at once either. It calls
  // UpdateUI to show the countdown and lock the button immediately.
  const auto coolDown = [this] {
    _refreshedAt = ServerTimeUtil::instance().GetServerUnixtime();
    UpdateUI();
  };
  Request([](auto answer) { Data().FindCircle(true, answer); },
          [this, coolDown](const auto& found) {
            Take(found);
            coolDown();
          },
          coolDown);
}

void CircleJoinUI::OnCircleSearch() {
  // Name and length are both read before the field is cleared; afterwards they would be those of
  // an empty text.
  const std::string name = searchField->text;
  const bool enough = searchField->Length() >= Circle::NAME_FIND_MIN_LENGTH;
  searchField->SetText("");
  if (enough)
    return Request([name](auto answer) { Data().FindCircleWithName(name, answer); },
                   [this](const auto& found) { Take(found); });
  Warn(UIHelper::GetLocalText(5040, Circle::NAME_FIND_MIN_LENGTH));
}

void CircleJoinUI::OnCircleCreate() {
  if (Data().user()->level() >= Enviroment_Variable::CIRCLE_LEADER_LV) return Lobby().ShowCircleCreate();
  OutgameHelper::ShowWarningMessage(3323);
}

void OutgameController::ShowCirclePage() {
  // The page that doesn't fit is hidden before the other one is shown, so the two don't stand open
  // together.
  if (Data().GetCircleData()->HasCircleInfo()) {
    HideCircleJoin();
    ShowCircle();
  } else {
    HideCircle();
    ShowCircleJoin();
  }
}
void OutgameController::ShowCircleJoin() {
  Show<CircleJoinUI>([this] { UpdateLobby(); });
}
void OutgameController::UpdateCircleJoin() {
  // Only an open join page is replaced; otherwise an update would bring up the guild's page while
  // the player is elsewhere.
  if (Screen<CircleJoinUI>()->IsOn() && MyCircle().HasCircleInfo()) return ShowCirclePage();  // was accepted
  Update<CircleJoinUI>();
}
void OutgameController::HideCircleJoin() {
  Hide<CircleJoinUI>();
  HideCircleContributionUI();
}

}  // namespace Veltharn::Outgame
