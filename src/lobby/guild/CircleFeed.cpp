/*
 * Merges a guild's chat, action log and open donation requests into one list ordered by time, and
 * shows each entry as a row. ReadFeed builds the entries; a row's Enter keeps one, checks whether
 * it is the player's own and opens the matching one of its two views. The views read the entry
 * back through Model() and cast it unchecked to the type of their row, so a row must be given
 * entries of its own kind. A donation starts in the view of somebody else's request and reports
 * back through onUpdate.
 */
#include "lobby/guild/CircleFeed.h"

#include "core/tables/DbHero.h"
#include "engine/Text.h"

namespace Veltharn::Outgame {

// Entries of the same time stay in this order: chat, actions, requests.
CircleFeed ReadFeed(const Circle& circle) {
  // A tag may no longer belong to any member, and a deck may have no hero in its first place; both
  // fall back to hero 1. A deck that starts with 7 gives 7, one that starts with 0 gives 1.
  const auto heroOf = [&](const std::string& tag) {
    const auto member = circle.GetCircleMember(tag);
    return member && member->deck.heros[0] > 0 ? member->deck.heros[0] : 1;
  };
  CircleFeed feed;
  for (const Circle_ChatLog& line : circle.chat_logs)
    feed.push_back(std::make_shared<CircleChatLog>(line, heroOf(line.tag)));
  for (const Circle_Log& line : circle.logs)
    feed.push_back(std::make_shared<CircleActionLog>(line, heroOf(line.tag)));
  for (const auto& member : circle.members)
    if (member->HasRequest())
      feed.push_back(std::make_shared<CircleRequestLog>(*member, heroOf(member->tag)));
  // Sorts by time alone, ascending. A chat line at 100, an action at 90 and a request at 100 come
  // out as action, chat, request.
  std::ranges::stable_sort(feed, {}, [](const auto& entry) { return entry->time; });
  return feed;
}

// What all lines show.
template <class Row>
class CircleLineView : public ViewOf<Row> {
 public:
  Ref<Image> heroImage, frameImage;
  Ref<UiLabel> nameLabel, timeLabel;
  FIELDS(View, heroImage, frameImage, nameLabel, timeLabel)

  void UpdateUI() override {
    // The base class depends on Row, so _presenter is found only through this->.
    const CircleBaseLog& line = this->_presenter->Model();
    heroImage->SetSprite(UIHelper::GetHeroSprite(line.heroId));
    frameImage->SetSprite(UIHelper::GetCircleChatHeroGradeFrame(DbHero::instance().GetGrade(line.heroId)));
    nameLabel->SetText(line.name);
    timeLabel->SetText(UIHelper::GetLocalText(3327, UIHelper::GetElapseTimeText(line.time)));
  }
};

class CircleChatMyItemView : public CircleLineView<CircleChatItemUI> {
 public:
  Ref<UiLabel> messageLabel;
  FIELDS(CircleLineView, messageLabel)

  void UpdateUI() override {
    CircleLineView::UpdateUI();
    messageLabel->SetText(static_cast<const CircleChatLog&>(_presenter->Model()).text);
  }
};

class CircleActionLogMyItemView : public CircleLineView<CircleActionLogItemUI> {
 public:
  Ref<UiLabel> actionLabel;
  FIELDS(CircleLineView, actionLabel)

  void UpdateUI() override {
    CircleLineView::UpdateUI();
    actionLabel->SetText(Text(static_cast<const CircleActionLog&>(_presenter->Model()).action));
  }

 private:
  static std::string Text(CircleLogAction action) {
    switch (action) {
      case CircleLogAction::Join:
        return UIHelper::GetLocalText(3183);
      case CircleLogAction::Leave:
        return UIHelper::GetLocalText(3318);
      case CircleLogAction::Update:
        return UIHelper::GetLocalText(3319);
      case CircleLogAction::SetRank:
        return UIHelper::GetLocalText(3320);
      // Clears the label, so that a reused row doesn't keep the text of its former entry.
      default:
        return "";
    }
  }
};

class CircleDonateMyItemView : public CircleLineView<CircleDonateItemUI> {
 public:
  Ref<Image> donateIconImage, buttonIconImage;
  Ref<UiLabel> donateLabel;
  Ref<ClickButton> sendButton, doneButton;
  FIELDS(CircleLineView, donateIconImage, buttonIconImage, donateLabel, sendButton, doneButton)

  void UpdateUI() override {
    CircleLineView::UpdateUI();
    const auto& line = static_cast<const CircleRequestLog&>(_presenter->Model());
    const Sprite icon = UIHelper::GetCircleRequestTypeIconSprite(line.requestType);
    donateIconImage->SetSprite(icon);
    buttonIconImage->SetSprite(icon);
    donateLabel->SetText(UIHelper::GetLocalText(3309, line.donation, line.request));
    // Replaces the text that the base class has just set from 3327 by the bare elapsed time, so it
    // has to come after the base call.
    timeLabel->SetText(UIHelper::GetElapseTimeText(line.time));
    // Exactly one of the two buttons shows: at 19 of 20 the player can still send, at 20 of 20 or
    // beyond the request is done.
    const bool done = line.donation >= line.request;
    sendButton->node().SetActive(!done);
    doneButton->node().SetActive(done);
  }
};

class CircleChatOtherItemView : public CircleChatMyItemView {
 public:
  FIELDS(CircleChatMyItemView)
};
class CircleActionLogOtherItemView : public CircleActionLogMyItemView {
 public:
  FIELDS(CircleActionLogMyItemView)
};
// Only this view binds sendButton; the view of the player's own request has no handler for it.
class CircleDonateOtherItemView : public CircleDonateMyItemView {
 public:
  FIELDS(CircleDonateMyItemView)
  void Initialized() override { Click(sendButton, &CircleDonateItemUI::OnDonation); }
};

COMPONENT(CircleChatItemUI)
COMPONENT(CircleActionLogItemUI)
COMPONENT(CircleDonateItemUI)
COMPONENT(CircleChatMyItemView)
COMPONENT(CircleChatOtherItemView)
COMPONENT(CircleActionLogMyItemView)
COMPONENT(CircleActionLogOtherItemView)
COMPONENT(CircleDonateMyItemView)
COMPONENT(CircleDonateOtherItemView)

bool CircleChatBaseItemUI::Enter(const std::shared_ptr<const CircleBaseLog>& data, bool) {
  _model = data;
  const bool mine = engine::EqualsIgnoreCase(data->tag, Data().user()->tag);
  const Ref<View> view = mine ? myView : otherView;
  // A reused row may turn from somebody else's entry to the player's own or back. The old view is
  // closed before _view changes, and Open then works on the new one.
  if (_view != view) Close();
  _view = view;
  myView->node().SetActive(mine);
  otherView->node().SetActive(!mine);
  return Open();
}

void CircleDonateItemUI::OnDonation() {
  const auto own = MyCircle().user();
  if (own && own->rest_donate_count() < 1) return Warn(UIHelper::GetLocalText(3321));
  const auto& line = static_cast<const CircleRequestLog&>(Model());
  const auto target = MyCircle().GetCircleMember(line.tag);
  // Without a matching member the share is 0, so neither balance check below stops the request. If
  // it then fails, AskForNews runs.
  const int share = target ? target->donation_share() : 0;
  // With a share of 50, a player with 49 gold is led to the shop and one with 50 goes on. Dust has
  // the same limit but leads to the inventory.
  if (line.requestType == CircleRequestType::Gold && Data().user()->gold < share)
    return OfferShop(3242, [] { Lobby().HideCircle(); });
  if (line.requestType == CircleRequestType::Dust && Data().user()->dust < share)
    return Confirm(UIHelper::GetLocalText(3240), [] { Lobby().ShowInventory(); });
  Request([tag = Model().tag](auto answer) { Data().DonateCircle(tag, answer); },
          [this](int points) {
            // Taken before onUpdate, whose handlers may redraw the rows; the particles start from
            // this node.
            const Ref<Node> from = otherView->node();
            onUpdate();
            Lobby().OnUserMoneyChanged();
            Lobby().SpreadParticles(RewardType::CirclePoint, from, points,
                                    [] { Lobby().OnContributionValueChanged(); });
          },
          AskForNews);
}

}  // namespace Veltharn::Outgame
