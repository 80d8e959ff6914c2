/*
 * Runs the screen of the player's own guild, with its hall, its feed of chat, actions and
 * requests, and the daily attendance. The presenter turns the feed into rows and sends what the
 * player does, while the view draws the guild's figures from the shared data. Requests that
 * succeed store the feed as read or redraw the screen; refused ones mostly fetch the guild anew.
 * OutgameController::UpdateCircle is the common way back, as it redraws every guild screen after a
 * change. A one-second tick keeps the countdown going and fetches news at intervals.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/NameValidator.h"
#include "core/tables/DbCircleLv.h"
#include "core/ui/IconScaleSequence.h"
#include "core/ui/SlidePanel.h"
#include "core/ui/UiTimeLabel.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "lobby/guild/CircleFeed.h"
#include "lobby/guild/CircleRoomUI.h"

namespace Veltharn::Outgame {

// The player's own guild: its hall, and what its members have to say.
class CircleUI : public ListedPresenter {
 public:
  int REFESH_TIME = 30;  // seconds
  Ref<CircleRoomUI> circleRoomUI;
  Ref<CircleChatItemUI> chatItemTemplate;
  Ref<CircleActionLogItemUI> actionItemTemplate;
  Ref<CircleDonateItemUI> donateItemTemplate;
  Ref<Node> contentRtf, donateObject;
  Ref<engine::ScrollView> feedView;
  Ref<SlidePanel> chatPanel;
  Ref<engine::InputField> chatField;
  Ref<ClickButton> attendCheckButton;
  FIELDS(Presenter, REFESH_TIME, circleRoomUI, chatItemTemplate, actionItemTemplate, donateItemTemplate,
         contentRtf, donateObject, feedView, chatPanel, chatField, attendCheckButton)

  void UpdateUI() override;
  void OnPressBackButton() override;

  void OnCircleInfoShow() { Lobby().ShowCircleInfo(MyCircle()); }
  void OnCircleShopShow() { Lobby().ShowCircleShopPage(); }
  void OnChatPanelEnter();
  void OnDonatePanelShow() { donateObject->SetActive(!donateObject->activeSelf()); }
  void RequestCoin() { Ask(CircleRequestType::Gold); }
  void RequestDust() { Ask(CircleRequestType::Dust); }
  void SendChat();
  void CheckAttendance();

  // False as well when the player's own entry is missing from the guild, which UpdateTimeLabel
  // relies on.
  static bool CanRequest() {
    const auto own = MyCircle().user();
    return own && own->canRequest();
  }

 protected:
  void Activated() override;
  void Release() override {
    circleRoomUI->Exit(false);
    donateObject->SetActive(false);
  }

 private:
  // A line keeps its row; so does a request, wherever it stands by now.
  struct Line {
    int place;
    std::shared_ptr<const CircleBaseLog> log;
    // The chat type is compared first, since each type has a row template of its own: a row built
    // for an action must not be reused for a request. A request is then known by its tag, so it
    // keeps its row when older lines drop out and its place moves from, say, 12 to 11.
    bool operator==(const Line& other) const {
      const bool request = log->chatType == EChatType::Request;
      return log->chatType == other.log->chatType &&
             (request ? log->tag == other.log->tag : place == other.place);
    }
  };
  CircleChatBaseItemUI& TemplateOf(const Line& line) const;

  engine::Routine ShowNewest();
  void Tick();
  void GetCircle();
  void ShowNews();
  void SaveReadTime();
  void Send(const std::string& text);
  void Type() { engine::Pointer::Get().Focus(chatField.get()); }  // without a click
  void Ask(CircleRequestType type);

  RowSet<Line, CircleChatBaseItemUI> uiList;
  size_t prevCount = 0;
  int _refreshIn = 0;
};

class CircleView : public ViewOf<CircleUI> {
 public:
  Ref<Image> circleBadgeImage;
  Ref<IconScaleSequence> sequence;
  Ref<UiLabel> circleNameLabel, circleMemberCountLabel, circleLevelLabel, chatLogCountLabel, requestLabel;
  Ref<UiTimeLabel> donateTimeLabel;
  Ref<engine::InputField> chatField;
  Ref<GaugeHandler> circleLvGauge;
  Ref<ClickButton> circleInfoButton, slideButton, requestButton, requestCoinButton, requestDustButton,
      chatSendButton, attendCheckButton, shopButton;
  Ref<ExitButton> backButton;
  Ref<Node> redDotObject, donateObject, attendCheckObj;
  FIELDS(View, circleBadgeImage, sequence, circleNameLabel, circleMemberCountLabel, circleLevelLabel,
         chatLogCountLabel, requestLabel, donateTimeLabel, chatField, circleLvGauge, circleInfoButton,
         slideButton, requestButton, requestCoinButton, requestDustButton, chatSendButton, attendCheckButton,
         shopButton, backButton, redDotObject, donateObject, attendCheckObj)

  void Initialized() override;
  void UpdateUI() override;
  void UpdateTimeLabel();
  void UpdateRedDot();
};

COMPONENT(CircleUI)
COMPONENT(CircleView)

// --------------------------------------------------------------------------------------------- the widgets

void CircleView::Initialized() {
  ExitBy(backButton);
  Click(circleInfoButton, &CircleUI::OnCircleInfoShow);
  Click(slideButton, &CircleUI::OnChatPanelEnter);
  Click(requestButton, &CircleUI::OnDonatePanelShow);
  Click(requestCoinButton, &CircleUI::RequestCoin);
  Click(requestDustButton, &CircleUI::RequestDust);
  Click(chatSendButton, &CircleUI::SendChat);
  // The enter key does not pass through the send button, so its disabled state gives no protection
  // here; SendChat tests for an empty line itself.
  On(chatField->onEnter, [this] { _presenter->SendChat(); });
  Click(attendCheckButton, &CircleUI::CheckAttendance);
  Click(shopButton, &CircleUI::OnCircleShopShow);
  On(chatField->onChanged,
     [this](const std::string& text) { chatSendButton->SetInteractable(!text.empty()); });
}

void CircleView::UpdateUI() {
  const Circle& circle = MyCircle();
  const DbCircleLv& levels = DbCircleLv::instance();
  const int level = circle.level(), from = levels.GetExp(level);
  circleBadgeImage->SetSprite(UIHelper::GetCircleBadgeSprite(circle.badge));
  circleNameLabel->SetText(circle.name);
  circleLevelLabel->SetText(UIHelper::GetLevelText(level));
  circleMemberCountLabel->SetText(Format("( {0} / {1} )", circle.member_count(), circle.max_member_count()));
  // The gauge counts from the start of the current level. If level 4 starts at 100 and level 5 at
  // 250, 160 points show as 60 of 150. Points below the level's start are shown as 0 rather than
  // as a negative value.
  circleLvGauge->Set(static_cast<float>(std::max(circle.exp - from, 0)),
                     static_cast<float>(levels.GetExp(level + 1) - from), levels.IsMaxLevel(level));
  chatSendButton->SetInteractable(!chatField->text.empty());

  const bool attended = circle.IsAreadyAttend();
  attended ? sequence->StopTween() : sequence->StartTween();
  attendCheckObj->SetActive(attended);
  attendCheckButton->SetInteractable(!attended);
  UpdateRedDot();
  UpdateTimeLabel();
}

void CircleView::UpdateRedDot() {
  const int count = MyCircle().GetNewChatCount();
  chatLogCountLabel->SetText(std::to_string(count));
  redDotObject->SetActive(count > 0);
}

// One request a day.
void CircleView::UpdateTimeLabel() {
  const bool can = CircleUI::CanRequest();
  const auto own = MyCircle().user();
  donateTimeLabel->SetDescText(UIHelper::GetLocalText(3181));
  // The player's own entry can be null. The time is then 0, and as CanRequest is false too, the
  // button stays disabled.
  donateTimeLabel->SetTime(own ? own->TimeRemain() : 0);
  donateTimeLabel->node().SetActive(!can);
  requestLabel->node().SetActive(can);
  requestButton->SetInteractable(can);
}

// ------------------------------------------------------------------------------------------------ the feed

CircleChatBaseItemUI& CircleUI::TemplateOf(const Line& line) const {
  switch (line.log->chatType) {
    case EChatType::Action:
      return *actionItemTemplate;
    case EChatType::Request:
      return *donateItemTemplate;
    default:
      return *chatItemTemplate;
  }
}

void CircleUI::UpdateUI() {
  std::vector<Line> lines;
  for (const auto& log : ReadFeed(MyCircle())) lines.push_back({static_cast<int>(lines.size()), log});
  uiList.Set([this](const Line& line) { return Ref<CircleChatBaseItemUI>(TemplateOf(line)); }, contentRtf,
             lines,
             [this](CircleChatBaseItemUI& row, const Line& line) {
               row.onUpdate.Set(this, [] { Lobby().UpdateCircle(); });
               row.Enter(line.log, false);
             });
  // Scrolls only when the number of lines has changed, so that a periodic refresh does not pull a
  // reader away from older lines.
  if (std::exchange(prevCount, lines.size()) != lines.size()) StartRoutine(ShowNewest());
  // Release exits the hall, so it is entered once per showing. It reads the guild's level on
  // entering; later redraws of this screen leave it untouched.
  if (!circleRoomUI->IsOn()) circleRoomUI->Enter(false);
  Presenter::UpdateUI();
}

engine::Routine CircleUI::ShowNewest() {
  co_await engine::EndOfFrame{};  // is laid out by then
  co_await engine::EndOfFrame{};
  feedView->SetVertical(0);
}

void CircleUI::SaveReadTime() {
  // The last line of the feed supplies the time up to which it has been read. An empty feed keeps
  // the stored time. Just the counter and its dot are redrawn, not the whole screen.
  if (const CircleFeed feed = ReadFeed(MyCircle()); !feed.empty())
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::userLastReadChatKey, feed.back()->time);
  static_cast<CircleView&>(*_view).UpdateRedDot();
}

void CircleUI::Activated() {
  // With the count at 0, the next UpdateUI scrolls for any feed that has lines, even if it is as
  // long as at the last visit.
  prevCount = 0;
  _refreshIn = REFESH_TIME;
  if (chatPanel->isForward()) Type();
  StartRoutine(ShowNewest());
  Every(1, [this] { Tick(); });
}

void CircleUI::Tick() {
  static_cast<CircleView&>(*_view).UpdateTimeLabel();
  // Compares first and counts down afterwards. Starting from 30, the first fetch falls on the 31st
  // tick. The counter is then set to 29, as the fetching tick counts towards the next round, and
  // later fetches are 30 ticks apart.
  if (_refreshIn-- > 0) return;
  _refreshIn = REFESH_TIME - 1;
  GetCircle();
}

void CircleUI::GetCircle() {
  // After a failed fetch the screens are still redrawn, but the read time is not moved on as
  // ShowNews would do.
  Request([](auto answer) { Data().GetCircle(answer); }, [this] { ShowNews(); },
          [] { Lobby().UpdateCircle(); });
}

void CircleUI::ShowNews() {
  SaveReadTime();
  Lobby().UpdateCircle();
}

// ------------------------------------------------------------------------------------------ what it can do

void CircleUI::OnPressBackButton() {
  if (!CanInput()) return;
  // With the chat panel out, the first press puts it away and the next one leaves the screen.
  chatPanel->isForward() ? chatPanel->StopTween() : Exit(false);
}

void CircleUI::OnChatPanelEnter() {
  chatPanel->StartTween();
  if (chatPanel->isForward()) Type();
  SaveReadTime();
}

// Sends in two steps. The line first goes through the word check, whose answer is true only if
// nothing had to be taken out; then Send passes it to the server. Otherwise nothing is sent, and
// the cleaned line is put back into the field for the player to send again or change. The text is
// copied at the start because the field is emptied before the check has finished.
void CircleUI::SendChat() {
  const std::string text = chatField->text;
  if (text.empty() || !CanSend()) return;
  chatField->SetText("");  // ready for the next line
  Type();
  Request(
      [this, text](auto answer) {
        StartRoutine(
            NameValidator::CheckForbiddenWord(text, [this, text, answer](const std::string& cleaned) {
              if (cleaned != text) chatField->SetText(cleaned);  // he sees what was taken out
              answer(cleaned == text);
            }));
      },
      [this, text] { Send(text); });
}

void CircleUI::Send(const std::string& text) {
  Request([text](auto answer) { Data().ChatCircle(text, answer); }, [this] { ShowNews(); },
          [this, text] {
            // A refused line returns to the field, unless the player has begun another one there
            // meanwhile.
            if (chatField->text.empty()) chatField->SetText(text);
            AskForNews();
          });
}

void CircleUI::Ask(CircleRequestType type) {
  if (!CanSend()) return;
  // Closed before the answer comes, so that a second request is not asked for from the same panel.
  donateObject->SetActive(false);
  Request([type](auto answer) { Data().RequestCircle(type, answer); }, [this] { ShowNews(); }, AskForNews);
}

void CircleUI::CheckAttendance() {
  Request([](auto answer) { Data().AttendCircle(answer); },
          [this](int points) {
            // The redraw comes first, so the attendance button is already disabled while the
            // particles fly. The contribution display is refreshed from their callback rather than
            // here.
            UpdateUI();
            Lobby().SpreadParticles(RewardType::CirclePoint, attendCheckButton->node(), points,
                                    [] { Lobby().OnContributionValueChanged(); });
          },
          AskForNews);
}

void OutgameController::ShowCircle() {
  Show<CircleUI>([this] {
    UpdateLobby();
    HideCircleContributionUI();
  });
  ShowCircleContributionUI();
}
// Takes down the contribution display itself as well, which ShowCircle has put up beside the
// screen.
void OutgameController::HideCircle() {
  Hide<CircleUI>();
  HideCircleContributionUI();
}
// The guild has changed, or the player's place in it. Any of its screens may be shown.
void OutgameController::UpdateCircle() {
  Update<CircleUI>();
  UpdateCircleInfo();
  UpdateCircleManagement();
  UpdateCircleShop();
  UpdateCircleCreate();
  UpdateCircleJoin();
  OnContributionValueChanged();
  OnUserMoneyChanged();  // by donations
  // Reached after the redraws above. A player who still has a guild, or is not on this screen, is
  // left where he is; otherwise he is taken to the general guild page and told why.
  if (MyCircle().HasCircleInfo() || !Screen<CircleUI>()->IsOn()) return;
  ShowCirclePage();
  ShowMsg(UIHelper::GetLocalText(31350), false);  // was sent away
}

}  // namespace Veltharn::Outgame
