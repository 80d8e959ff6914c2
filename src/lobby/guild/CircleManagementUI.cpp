/*
 * Lets officers and the leader answer applicants and change the guild's settings. Answers to
 * applicants are sent at once, while badge, description, join type and point limit are only
 * collected until the save button sends them together. Saving runs from OnSaveCircleInfoChanged,
 * by way of CheckDescription if a text was typed, to Save; _saving is held throughout and keeps a
 * second save from starting.
 */
#include "core/NameValidator.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/guild/CircleSettings.h"

namespace Veltharn::Outgame {

// Somebody who asks to join.
class CircleRequestJoinItemUI : public Presenter {
 public:
  bool Enter(const std::string& applicantTag, bool) {
    _tag = applicantTag;
    return Open();
  }
  // Looked up by tag on each call, so it gives the current state, and null once the applicant is
  // gone; the view then shows an empty name and 0 points.
  std::shared_ptr<Circle_Member> Applicant() const { return MyCircle().GetCircleMember(_tag); }
  void OnJoinAccpet() {
    // Only accepting needs a free place; an applicant can be turned down in a full guild as well.
    if (MyCircle().rest_member_count() < 1) return Tell(UIHelper::GetLocalText(3306));
    Answer(CircleMembership::General);
  }
  void OnJoinDeny() { Answer(CircleMembership::Rejected); }

 private:
  void Answer(CircleMembership rank) {
    // Accepting and denying are the same request, differing only in the rank they set.
    Request([tag = _tag, rank](auto answer) { Data().SetCircleMemberRank(tag, rank, answer); },
            [] { Lobby().Redraw(); }, AskForNews);
  }
  std::string _tag;
};

class CircleRequestJoinItemView : public ViewOf<CircleRequestJoinItemUI> {
 public:
  Ref<UiLabel> pointLabel, nameLabel;
  Ref<ClickButton> acceptButton, declineButton;
  FIELDS(View, pointLabel, nameLabel, acceptButton, declineButton)

  void Initialized() override {
    Click(acceptButton, &CircleRequestJoinItemUI::OnJoinAccpet);
    Click(declineButton, &CircleRequestJoinItemUI::OnJoinDeny);
  }
  void UpdateUI() override {
    const auto applicant = _presenter->Applicant();
    nameLabel->SetText(applicant ? applicant->name : "");
    pointLabel->SetText(Format("{0:#,0}", applicant ? applicant->point : 0));
  }
};

// What officers and the leader of a guild decide. Changes count once they are saved.
class CircleManagementUI : public CircleSettingsUI {
 public:
  Ref<CircleRequestJoinItemUI> itemTemplate;
  Ref<Node> contentRect, emptyObject;
  Ref<engine::InputField> descField;
  FIELDS(Presenter, itemTemplate, contentRect, emptyObject, descField)

  bool Enter(bool forced) override;
  void UpdateUI() override;
  void OnSaveCircleInfoChanged();

 protected:
  // Never below CIRCLE_DEFAULT_TIER. Enter uses it as the upper bound of std::clamp, whose
  // behaviour is undefined if the upper bound lies below the lower one.
  int HighestCondition() const override { return std::max(Data().user()->max_tier, CIRCLE_DEFAULT_TIER); }
  void Release() override { descField->SetText(""); }
  void Deactivated() override { _saving = {}; }

 private:
  engine::Routine CheckDescription(std::string typed);
  void Save(const std::string& description);

  RowSet<std::string, CircleRequestJoinItemUI> _uiDic;
  // Set from the start of a save until it fails, the text is rejected or the window is
  // deactivated. It is both the busy display and the lock that OnSaveCircleInfoChanged tests.
  SharedObjOnOff::OnOffKey _saving;
};

class CircleManagementView : public CircleSettingsView<CircleManagementUI> {
 public:
  Ref<UiLabel> circleNameLabel, placeholderLabel;
  Ref<ClickButton> saveButton;
  FIELDS(CircleSettingsView, circleNameLabel, placeholderLabel, saveButton)

  void Initialized() override {
    CircleSettingsView::Initialized();
    Click(saveButton, &CircleManagementUI::OnSaveCircleInfoChanged);
    On(descField->onChanged, [this] { OnValueChanged(); });
  }
  void UpdateUI() override {
    CircleSettingsView::UpdateUI();
    joinConditionLabel->SetText(TierText(_presenter->JoinCondition()));
    circleNameLabel->SetText(MyCircle().name);
    // The present description is only a placeholder, so the field itself stays empty until the
    // player types a new one.
    placeholderLabel->SetText(MyCircle().description);
    OnValueChanged();
  }

 private:
  void OnValueChanged() {
    const int length = descField->Length();
    // An empty field is allowed, since it means that the description stays as it is. A text that
    // has been started must reach the minimum length.
    saveButton->SetInteractable(length == 0 || length >= CircleManagementUI::MinDescription);
  }
};

COMPONENT(CircleRequestJoinItemUI)
COMPONENT(CircleRequestJoinItemView)
COMPONENT(CircleManagementUI)
COMPONENT(CircleManagementView)

bool CircleManagementUI::Enter(bool forced) {
  // The settings are read from the guild only on opening. A later Enter, while the window is on,
  // would otherwise throw away changes that aren't saved yet.
  if (!IsOn()) {
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::userBadgeKey, MyCircle().badge);
    _joinType = MyCircle().join_type;
    _joinCondition = std::clamp(DbTier::instance().GetTier(MyCircle().point_limit), CIRCLE_DEFAULT_TIER,
                                HighestCondition());
  }
  return Presenter::Enter(forced);
}

void CircleManagementUI::UpdateUI() {
  if (MyCircle().rank() < CircleMembership::Officer) return Close();  // was relegated meanwhile
  std::vector<std::string> tags;
  // Reserved marks those who have applied and aren't members yet; each gets a row that looks him
  // up by this tag.
  for (const auto& member : MyCircle().members)
    if (member->rank == CircleMembership::Reserved) tags.push_back(member->tag);
  _uiDic.Set(itemTemplate, contentRect, tags);
  emptyObject->SetActive(tags.empty());
  Presenter::UpdateUI();
}

void CircleManagementUI::OnSaveCircleInfoChanged() {
  if (_saving || !CanSend()) return;
  _saving = Data().ui()->ShowRequesting(false);
  // Keeps the old description, which needs no word check, and saves the other settings.
  if (descField->text.empty()) return Save(MyCircle().description);
  StartRoutine(CheckDescription(descField->text));
}

// Takes the text by value: the coroutine goes on in later frames and needs a copy of its own,
// whatever happens to the field meanwhile.
engine::Routine CircleManagementUI::CheckDescription(std::string typed) {
  co_await engine::NextFrame{};  // shows that it is busy
  std::string cleaned;
  co_await NameValidator::CheckForbiddenWord(typed, [&](const std::string& text) { cleaned = text; });
  while (!CanSend()) co_await engine::NextFrame{};  // an applicant was answered meanwhile
  // The check hands back a cleaned text. Any difference means that something was removed or
  // replaced, so the player is warned and nothing is saved.
  if (cleaned == typed) {
    Save(typed);
  } else {
    _saving = {};
    OutgameHelper::ShowWarningMessage(3308);
  }
}

void CircleManagementUI::Save(const std::string& description) {
  // Clears the field, so callers must not pass descField->text itself. The lambda below copies the
  // description, because the reference may not last until the request is made.
  descField->SetText("");
  Request([=, this](
              auto answer) { Data().UpdateCircle(BadgeId(), description, JoinType(), PointLimit(), answer); },
          [this] {
            Lobby().UpdateCircleInfo();
            Exit(false);
          },
          [this] {
            // Releases the lock so that the player can try again; after a success the window
            // closes instead.
            _saving = {};
            AskForNews();
          });
}

void OutgameController::ShowCircleManagement() { Open<CircleManagementUI>({}); }
void OutgameController::UpdateCircleManagement() { Update<CircleManagementUI>(); }

}  // namespace Veltharn::Outgame
