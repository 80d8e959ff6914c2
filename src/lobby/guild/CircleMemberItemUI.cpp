/*
 * Shows one member of a guild as a row and, to a viewer of sufficient rank, offers to change that
 * member's rank. Enter looks the member up and stores what the buttons depend on: the viewer's
 * rank and the number of officers. Delegating, promoting, relegating and expelling all go through
 * SetRank, which asks for confirmation, sends the request and then has the guild window updated,
 * whereby the rows are entered again.
 */
#include "lobby/guild/CircleMemberItemUI.h"

#include "core/ServerTimeUtil.h"

namespace Veltharn::Outgame {

class CircleMemberItemView : public ViewOf<CircleMemberItemUI> {
 public:
  Ref<Image> rankIconImage, emblemHeroImage, emblemBackFrameImage, countryImage;
  Ref<UiLabel> rankNameLabel, nameLabel, pointLabel, contributionLabel, lastActiveLabel, attendanceLabel;
  Ref<ClickButton> manageButton, delegateButton, promoteButton, relegateButton, expelButton;
  Ref<Node> normalObject, actionObject;
  FIELDS(View, rankIconImage, emblemHeroImage, emblemBackFrameImage, countryImage, rankNameLabel, nameLabel,
         pointLabel, contributionLabel, lastActiveLabel, attendanceLabel, manageButton, delegateButton,
         promoteButton, relegateButton, expelButton, normalObject, actionObject)

  void Initialized() override {
    Click(manageButton, &CircleMemberItemUI::OnMemberManage);
    Click(delegateButton, &CircleMemberItemUI::OnMemberDelegate);
    Click(promoteButton, &CircleMemberItemUI::OnMemberPromote);
    Click(relegateButton, &CircleMemberItemUI::OnMemberRelegate);
    Click(expelButton, &CircleMemberItemUI::OnMemberExile);
  }
  void UpdateUI() override;
};

COMPONENT(CircleMemberItemUI)
COMPONENT(CircleMemberItemView)

void CircleMemberItemView::UpdateUI() {
  // Dereferenced without a check: Enter opens the row only after it has found the member.
  Circle_Member& member = *_presenter->Member();
  rankIconImage->SetSprite(UIHelper::GetCircleMemberRankIcon(member.rank));
  rankNameLabel->SetText(UIHelper::GetCircleRankName(member.rank));
  nameLabel->SetText(member.name);
  pointLabel->SetText(Format("{0:#,0}", member.point));
  contributionLabel->SetText(Format("{0:#,0}", member.GetContribution()));
  lastActiveLabel->SetText(UIHelper::GetUserElapseTimeText(member.last_active_time));
  const bool attended = ServerTimeUtil::instance().IsInDayLimit(member.attend_timer);
  attendanceLabel->SetText(attended ? UIHelper::GetColorText(UIHelper::Green, UIHelper::GetLocalText(3199))
                                    : UIHelper::GetLocalText(3200));
  ShowSprite(countryImage, UIHelper::GetCountryIcon(member.GetCountry()));
  ShowSprite(emblemBackFrameImage, UIHelper::GetEmblemBackFrame(member.reward_id()));
  ShowSprite(emblemHeroImage, UIHelper::GetEmblemHeroIcon(Data().user()->rizude.past_hero));

  const bool open = _presenter->IsActionOpen();
  // The usual content and the action buttons take turns; one of them is always hidden.
  normalObject->SetActive(!open);
  actionObject->SetActive(open);
  manageButton->node().SetActive(_presenter->IsControlMember());
  delegateButton->node().SetActive(_presenter->CanLead());
  promoteButton->node().SetActive(_presenter->Promotable());
  relegateButton->node().SetActive(_presenter->Relegatable());
}

bool CircleMemberItemUI::Enter(const std::string& memberTag, const Circle_Base& circle, bool) {
  // Read before _member is replaced. A row that isn't on yields None, which no member holds, so a
  // reused row starts with its actions closed.
  const CircleMembership before = IsOn() ? _member->rank : CircleMembership::None;
  _member = circle.GetCircleMember(memberTag);
  // The member may have left or been removed since the row was filled; the row then closes and
  // reports false.
  if (!_member || !_member->IsMember()) return Close(), false;
  const auto viewer = circle.GetCircleMember(Data().user()->tag);
  _viewerRank = viewer ? viewer->rank : CircleMembership::None;
  // Counted over the whole guild, for the limit in OnMemberPromote.
  _officers = static_cast<int>(std::ranges::count_if(
      circle.members, [](const auto& member) { return member->rank == CircleMembership::Officer; }));
  // Open actions survive an update only if the member's rank is unchanged. If a General was made
  // Officer meanwhile, the buttons offered before no longer suit him, and the row falls back to
  // its usual content.
  _isActionOpen = _isActionOpen && _member->rank == before && IsControlMember();
  return Open();
}

void CircleMemberItemUI::OnMemberManage() {
  // Closing is possible at any time, but opening requires at least Officer rank and a member whom
  // the viewer may control.
  _isActionOpen = !_isActionOpen && _viewerRank >= CircleMembership::Officer && IsControlMember();
  UpdateUI();
}

// Questions and results name the member as he was called then.
void CircleMemberItemUI::SetRank(CircleMembership rank, int question, int result) {
  const std::string name = engine::WithoutTags(_member->name);
  std::string text = UIHelper::GetLocalText(question, name);
  // Makes sure that the player sees whom he decides about: if the question's text has no place for
  // the name, the name goes on a line above it. An empty name counts as found and adds nothing.
  if (text.find(name) == std::string::npos) text = name + "\n" + text;
  // Tag and name are copied because the row may be updated while the question is open; the request
  // still goes to the member the player was asked about.
  Confirm(text, engine::Guard(this, [this, rank, result, name, tag = _member->tag] {
            Request([tag, rank](auto answer) { Data().SetCircleMemberRank(tag, rank, answer); },
                    [this, result, name] {
                      // Reset before UpdateCircleInfo, so that the row comes back with its usual
                      // content.
                      _isActionOpen = false;
                      Tell(UIHelper::GetLocalText(result, name));
                      Lobby().UpdateCircleInfo();
                    },
                    AskForNews);
          }));
}

// The request names only the member who is to lead; the present leader's own rank isn't set here.
void CircleMemberItemUI::OnMemberDelegate() { SetRank(CircleMembership::Leader, 3332, 3342); }
void CircleMemberItemUI::OnMemberPromote() {
  constexpr int MaxOfficers = 3;
  // With 3 officers the player is told so and no question appears; with 2 the promotion goes on.
  // The count dates from the last Enter.
  if (_officers == MaxOfficers) return Tell(UIHelper::GetLocalText(3334));
  SetRank(CircleMembership::Officer, 3335, 3333);
}
void CircleMemberItemUI::OnMemberRelegate() { SetRank(CircleMembership::General, 3337, 3338); }
// Expelling is a change of rank too. Removed isn't a member's rank, so once the guild's data
// reflects it, the member no longer gets a row.
void CircleMemberItemUI::OnMemberExile() { SetRank(CircleMembership::Removed, 3340, 3341); }

}  // namespace Veltharn::Outgame
