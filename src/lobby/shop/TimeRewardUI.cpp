/*
 * Shows what has gathered since the last claim, how fast it gathers, and lets the player take it
 * plainly or through an ad. TimeRewardUI fills one row per resource and is redrawn every second,
 * and its view adds rates, timer and buttons. Both buttons end in Receive, which checks that a
 * claim is due, sends the request and celebrates on success; they differ in the call they hand to
 * it.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/SoundMngr.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbTimeReward.h"
#include "core/ui/UiTimeLabel.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// How much of one resource has gathered.
class TimeRewardItemUI : public Presenter {
 public:
  Ref<Image> itemImage, frameImage;
  Ref<UiLabel> amountLabel;
  FIELDS(Presenter, itemImage, frameImage, amountLabel)

  TimeRewardItemUI() { _hasView = false; }
  // Has parameters of its own and no view, so the widgets are filled here and change when the row
  // is entered again.
  bool Enter(RewardType type, int amount) {
    itemImage->SetSprite(UIHelper::GetSizeupSprite(type));
    frameImage->SetSprite(UIHelper::GetGoodsFrameSprite(type));
    amountLabel->SetText(std::to_string(amount));
    return Open();
  }
};

// Resources gather by themselves for a day, the more the more rooms are complete.
class TimeRewardUI : public ListedPresenter {
 public:
  Ref<TimeRewardItemUI> itemTemplate;
  Ref<Node> contentRect, emptyObject;
  FIELDS(Presenter, itemTemplate, contentRect, emptyObject)

  void UpdateUI() override;
  void OnReceiveTimeReward() {
    Receive([](auto answer) { Data().GetTimeReward(false, answer); });
  }
  void OnReceiveAdTimeReward() {
    // The ad is shown inside the request, whose `answer` goes two ways: WatchAd answers false when
    // the ad fails or is broken off, and otherwise GetTimeReward takes it along to the server's
    // reply.
    Receive([](auto answer) {
      WatchAd(
          DbAd::TIME_REWARD, [=] { Data().GetTimeReward(true, answer); }, answer);
    });
  }

  bool IsLoadAd() const {
    const auto ad = Data().GetUserAd(DbAd::TIME_REWARD);
    // Players without ads need none loaded, since WatchAd goes straight on for them.
    return Data().user()->ad_free || (ad && ad->isLoaded());
  }
  // Starts at 1 with no room complete, and serves both as the row of the table and as the number
  // in the description.
  int RoomCompleteCount() const { return Data().user()->GetCompleteRoomCount() + 1; }
  float OutputRatio(DbTimeReward_Int column) const {
    // The table's amount is spread over 24 hours: 36 gives 1.5, shown as "+1.5/H".
    return static_cast<float>(DbTimeReward::instance().GetInt(RoomCompleteCount(), column)) / 24;
  }

 protected:
  void Activated() override {
    // Redraws the rows as well as the view, because the gathered amounts grow while the screen is
    // open.
    Every(1, [this] { UpdateUI(); });
  }

 private:
  void Receive(std::function<void(DataMngr::Callback answer)> ask);
  RowSet<RewardType, TimeRewardItemUI> _uiDic;
};

class TimeRewardView : public ViewOf<TimeRewardUI> {
 public:
  Ref<UiLabel> gemOutputLabel, goldOutputLabel, dustOutputLabel, elementOutputLabel, descLabel, restTimeLabel;
  Ref<UiTimeLabel> timerLabel;
  Ref<ClickButton> confirmButton, adButton, timeButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, gemOutputLabel, goldOutputLabel, dustOutputLabel, elementOutputLabel, descLabel, restTimeLabel,
         timerLabel, confirmButton, adButton, timeButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(confirmButton, &TimeRewardUI::OnReceiveTimeReward);
    Click(adButton, &TimeRewardUI::OnReceiveAdTimeReward);
  }
  void UpdateUI() override {
    const User& user = *Data().user();
    const bool ready = user.CanGetTimeReward();
    confirmButton->node().SetActive(ready);
    // Claim and ad button appear together, and timeButton takes their place while nothing can be
    // claimed yet. It can't be pressed and merely fills the spot.
    adButton->node().SetActive(ready);
    adButton->SetInteractable(_presenter->IsLoadAd());
    timeButton->node().SetActive(!ready);
    timeButton->SetInteractable(false);
    const auto show = [&](const Ref<UiLabel>& label, DbTimeReward_Int column) {
      label->SetText(Format("+{0:0.##}/H", _presenter->OutputRatio(column)));
    };
    show(goldOutputLabel, DbTimeReward_Int::gold);
    show(gemOutputLabel, DbTimeReward_Int::gem);
    show(dustOutputLabel, DbTimeReward_Int::dust);
    show(elementOutputLabel, DbTimeReward_Int::element);
    timerLabel->SetDescText("00:00:00");
    // Stops at the maximum, so the timer stands still once gathering has reached its limit.
    timerLabel->SetTime(std::min(user.GetTimeRewardElapsedTime(), DbTimeReward::TIME_REWARD_MAX_TIME));
    restTimeLabel->SetText(UIHelper::GetRestTimeText(user.GetRestRewardTime()));
    descLabel->SetText(UIHelper::GetLocalText(3155, _presenter->RoomCompleteCount()));
  }
};

COMPONENT(TimeRewardItemUI)
COMPONENT(TimeRewardUI)
COMPONENT(TimeRewardView)

void TimeRewardUI::UpdateUI() {
  std::map<RewardType, int> amounts;
  // Four results come back through references into the map. Creating the later entries doesn't
  // invalidate the earlier references, which std::map guarantees; a container that moves its
  // elements would break this.
  Data().user()->GetTimeReward(amounts[RewardType::Gold], amounts[RewardType::Gem], amounts[RewardType::Dust],
                               amounts[RewardType::Element]);
  std::vector<RewardType> gathered;
  // This list sets the order of the rows. A resource with nothing gathered gets no row, and if
  // that holds for the four of them, emptyObject shows instead.
  for (const RewardType type : {RewardType::Gold, RewardType::Gem, RewardType::Dust, RewardType::Element})
    if (amounts[type] > 0) gathered.push_back(type);
  _uiDic.Set(itemTemplate, contentRect, gathered,
             [&](TimeRewardItemUI& row, RewardType type) { row.Enter(type, amounts[type]); });
  emptyObject->SetActive(gathered.empty());
  ListedPresenter::UpdateUI();
}

void TimeRewardUI::Receive(std::function<void(DataMngr::Callback answer)> ask) {
  // Checked again at the press, so a claim that isn't due sends no request and shows no ad.
  if (!Data().user()->CanGetTimeReward()) return;
  Request([ask](auto answer) { ask(answer); },
          [this] {
            // Runs after a successful answer only, so a refused claim or an unfinished ad leaves
            // the stored mark as it was.
            LocalPrefsHelper::instance().SetInt(LocalPrefsKey::timeRewardRecvKey, 1);
            Lobby().Redraw();
            OutgameHelper::ShowRecieveParticle(node());
            SoundMngr::instance()->PlaySound(SoundType::Celebrate);
          });
}

void OutgameController::ShowTimeReward() {
  Show<TimeRewardUI>([this] { UpdateLobby(); });
}

}  // namespace Veltharn::Outgame
