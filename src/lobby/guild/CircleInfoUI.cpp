/*
 * Shows a guild with its members and lets the player join, leave or open its settings. The window
 * keeps the guild it was opened with in _found, but Model() switches to the live MyCircle() as
 * soon as the tags match, so the same window serves before and after joining. Its own UpdateUI
 * fills the member rows first and then lets the base class go on. Joining and leaving end in
 * ShowCirclePage, which picks the page that fits the new state.
 */
#include "lobby/guild/CircleMemberItemUI.h"

namespace Veltharn::Outgame {

// One guild with its members: the player's own, or one that he may join.
class CircleInfoUI : public ListedPresenter {
 public:
  Ref<CircleMemberItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  bool Enter(const Circle_Base& data, bool forced) {
    // Kept while the window is open, so that a later Enter doesn't replace the guild the player is
    // looking at; Renew is what updates it.
    if (!IsOn()) _found = data;
    return Presenter::Enter(forced);
  }
  void UpdateUI() override;

  // Of the own guild, also one that he waits to join, the newest state.
  bool IsMine() const { return _found.tag == MyCircle().tag; }
  const Circle_Base& Model() const { return IsMine() ? MyCircle() : _found; }
  // For a foreign guild this is None, even if the player holds a rank in his own.
  CircleMembership Rank() const { return IsMine() ? MyCircle().rank() : CircleMembership::None; }

  void OnCircleJoin();
  void OnCircleLeave();
  void OnCircleBenifitDetail() { Lobby().ShowCircleBenefit(Model().badge); }
  void OnCircleManagement() { Lobby().ShowCircleManagement(); }

 private:
  void Renew();
  void LeaveCircle();

  Circle_Base _found;
  RowSet<std::string, CircleMemberItemUI> uiDic;
};

class CircleInfoView : public ViewOf<CircleInfoUI> {
 public:
  Ref<UiLabel> circleNameLabel, circleLevelLabel, circleDescLabel, memberCountLabel;
  std::vector<Ref<Node>> joinTypeLabels;
  Ref<Image> badgeImage;
  Ref<ClickButton> benefitButton, joinButton, aleadyJoinButton, leaveButton, settingButton;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<Node> unregistGroup, registedGroup;
  FIELDS(View, circleNameLabel, circleLevelLabel, circleDescLabel, memberCountLabel, joinTypeLabels,
         badgeImage, benefitButton, joinButton, aleadyJoinButton, leaveButton, settingButton, closeButton,
         backgroundButton, unregistGroup, registedGroup)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(benefitButton, &CircleInfoUI::OnCircleBenifitDetail);
    Click(joinButton, &CircleInfoUI::OnCircleJoin);
    Click(leaveButton, &CircleInfoUI::OnCircleLeave);
    Click(settingButton, &CircleInfoUI::OnCircleManagement);
  }
  void UpdateUI() override {
    const Circle_Base& circle = _presenter->Model();
    const CircleMembership rank = _presenter->Rank();
    // Relies on the order of the ranks. None shows the join button; Reserved still counts as
    // outside but shows aleadyJoinButton instead; General sees the settings button without being
    // able to press it; higher ranks can press it.
    const bool member = rank > CircleMembership::Reserved, waits = rank == CircleMembership::Reserved;
    circleNameLabel->SetText(circle.name);
    circleLevelLabel->SetText(UIHelper::GetLevelText(circle.level()));
    circleDescLabel->SetText(circle.description);
    memberCountLabel->SetText(MemberCountText(circle));
    badgeImage->SetSprite(UIHelper::GetCircleBadgeSprite(circle.badge));
    unregistGroup->SetActive(!member);
    registedGroup->SetActive(member);
    settingButton->SetInteractable(rank > CircleMembership::General);
    settingButton->node().SetActive(member);
    aleadyJoinButton->node().SetActive(waits);
    joinButton->node().SetActive(!waits);
    ShowOnly(joinTypeLabels, circle.join_type);
  }
};

COMPONENT(CircleInfoUI)
COMPONENT(CircleInfoView)

void CircleInfoUI::UpdateUI() {
  if (MyCircle().HasCircleInfo() && !IsMine()) return Close();  // another guild has accepted him meanwhile
  // Applicants are in the member list too but aren't members yet, so they get no row. The row's
  // own Enter refuses them as well.
  std::vector<std::string> tags;
  for (const auto& member : Model().members)
    if (member->IsMember()) tags.push_back(member->tag);
  uiDic.Set(itemTemplate, contentRect, tags,
            [this](CircleMemberItemUI& row, const std::string& tag) { row.Enter(tag, Model(), false); });
  Presenter::UpdateUI();
}

void CircleInfoUI::OnCircleJoin() {
  const Circle_Base& circle = Model();
  // Checked here to spare a request that would be turned down: with a limit of 1000, 999 points
  // are too few and 1000 are enough.
  if (Data().user()->point < circle.point_limit) return Warn(UIHelper::GetLocalText(3307));
  if (circle.rest_member_count() < 1) return Warn(UIHelper::GetLocalText(3306));
  Request([tag = circle.tag](auto answer) { Data().JoinCircle(tag, answer); },
          [this] {
            Lobby().ShowCirclePage();
            // The request succeeded, but the player has no guild yet: he has applied and must wait
            // for an answer.
            if (!MyCircle().HasCircleInfo()) Lobby().ShowMsg(UIHelper::GetLocalText(31351), false);
            Exit(false);
          },
          [this] {
            AskForNews();
            // The refusal may come from outdated data, such as a guild that has filled up since,
            // so the guild is fetched again.
            Renew();
          });
}

// It has changed since it was found.
void CircleInfoUI::Renew() {
  // The search goes by name and can return several guilds, so the right one is picked by its tag.
  // If the tag isn't among them, the player is told and the window closes.
  Request([name = _found.name](auto answer) { Data().FindCircleWithName(name, answer); },
          [this](const std::vector<Circle_Base>& found) {
            const auto now = std::ranges::find(found, _found.tag, &Circle_Base::tag);
            if (now != found.end()) {
              _found = *now;
              return UpdateUI();
            }
            Lobby().ShowMsg(UIHelper::GetLocalText(31352), false);
            Exit(false);
          });
}

void CircleInfoUI::OnCircleLeave() {
  // Without a member entry of his own there is nothing to leave.
  if (!MyCircle().user()) return;
  if (!MyCircle().CanLeave()) return Warn(UIHelper::GetLocalText(3304));
  Confirm(UIHelper::GetLocalText(3305), engine::Guard(this, [this] { LeaveCircle(); }));
}

void CircleInfoUI::LeaveCircle() {
  Request([](auto answer) { Data().LeaveCircle(answer); },
          [this] {
            Exit(false);
            Lobby().ShowCirclePage();
          },
          AskForNews);
}

void OutgameController::ShowCircleInfo(const Circle_Base& data) {
  // When this window closes, the list of guilds is updated; if the player has been accepted by
  // then, UpdateCircleJoin turns to the guild's page.
  Screen<CircleInfoUI>()->onExit.Add(this, [this] { UpdateCircleJoin(); });
  Open<CircleInfoUI>({}, data);
}
void OutgameController::UpdateCircleInfo() { Update<CircleInfoUI>(); }

}  // namespace Veltharn::Outgame
