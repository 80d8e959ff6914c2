/*
 * Runs the screen where reward boxes are opened with keys or bought with gems. The counts come
 * from the user data and the costs from the table row of the user's tier, read afresh at each
 * paint, and a timer paints each second. Opening and buying first test what would stop them, then
 * send a request whose callback refreshes the screen or the lobby. The tip with the contents has
 * its own open state, and it is closed before a box is opened or paid for.
 */
#include "core/SoundMngr.h"
#include "core/tables/DbBox.h"
#include "core/tables/DbTier.h"
#include "core/ui/UiTimeLabel.h"
#include "engine/Tween.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// Reward boxes: one every six hours, opened with keys from races. Few more are for sale.
class RewardBoxExchangeUI : public ListedPresenter {
 public:
  Ref<Node> _toolTipRtf;  // what is in a box
  float tweenDuration = 0.2f;
  engine::Curve currnetEase = engine::Ease::OutBack;
  FIELDS(Presenter, _toolTipRtf, tweenDuration, currnetEase)

  void Exit(bool forced) override {
    // Stays open while input is blocked, unless the exit is forced.
    if (forced || CanInput()) Close();
  }
  void ShowBoxDetail();
  void HideBoxDetail();
  void OnBoxOpen();
  void OnBoxBuy();

  int BoxCount() const { return Data().user()->box_count(); }
  int CurrBadgeCount() const { return Data().user()->box_key; }
  int NeedBadgeCount() const { return OfTier(DbTier_Int::box_key_cost); }
  int ChargeGemCost() const { return OfTier(DbTier_Int::box_gem_cost); }
  int BoxId() const { return OfTier(DbTier_Int::box_id); }

 protected:
  void Activated() override {
    // The time to the next box runs on and the box count may change with it, so the view paints
    // each second.
    Every(1, [this] { _view->UpdateUI(); });
  }
  // Leaves the tip closed and at scale 0, where the next opening starts to grow it.
  void Release() override { HideBoxDetail(); }

 private:
  // Reads the user's tier at each call, so costs and contents follow a change of tier without
  // being stored.
  static int OfTier(DbTier_Int column) { return DbTier::instance().GetInt(Data().user()->tier, column); }
  bool _toolTipActivate = false;
};

class RewardBoxExchangeView : public ViewOf<RewardBoxExchangeUI> {
 public:
  Ref<UiLabel> tierNameLabel, boxNameLabel, boxOpenLabel, boxBuyLabel, totalHeroTokenAmountLabel,
      totalCoinAmountLabel, totalDustAmountLabel, totalGemAmountLabel, epicHeroTokenAmountLabel,
      rareHeroTokenAmountLabel;
  Ref<UiLabel> nextBoxLabel;
  Ref<UiTimeLabel> nextBoxTimeLabel;
  std::vector<Ref<Image>> boxIcons;
  Ref<GaugeHandler> badgeGauge;
  Ref<ClickButton> frameButton, infoButton, boxOpenButton, boxBuyButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, tierNameLabel, boxNameLabel, boxOpenLabel, boxBuyLabel, totalHeroTokenAmountLabel,
         totalCoinAmountLabel, totalDustAmountLabel, totalGemAmountLabel, epicHeroTokenAmountLabel,
         rareHeroTokenAmountLabel, nextBoxLabel, nextBoxTimeLabel, boxIcons, badgeGauge, frameButton,
         infoButton, boxOpenButton, boxBuyButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(infoButton, &RewardBoxExchangeUI::ShowBoxDetail);
    On(frameButton->onClicked, [this] { _presenter->HideBoxDetail(); });
    Click(boxOpenButton, &RewardBoxExchangeUI::OnBoxOpen);
    Click(boxBuyButton, &RewardBoxExchangeUI::OnBoxBuy);
  }
  void UpdateUI() override;

 private:
  void ShowContents(const RewardPack& box);
};

// What is in a box stands beside it; this screen is empty.
class RewardBoxDetailUI : public ListedPresenter {};
class RewardBoxDetailView : public ViewOf<RewardBoxDetailUI> {};

COMPONENT(RewardBoxExchangeUI)
COMPONENT(RewardBoxExchangeView)
COMPONENT(RewardBoxDetailUI)
COMPONENT(RewardBoxDetailView)

void RewardBoxExchangeView::UpdateUI() {
  const int keys = _presenter->CurrBadgeCount(), needed = _presenter->NeedBadgeCount(),
            boxes = _presenter->BoxCount();
  tierNameLabel->SetText(UIHelper::GetTierName(Data().user()->tier));
  boxNameLabel->SetText(UIHelper::GetRewardBoxName(_presenter->BoxId()));
  // With the boxes at their maximum there is no next one to wait for.
  nextBoxLabel->node().SetActive(boxes < User::MAX_BOX_COUNT);
  nextBoxTimeLabel->SetDescText(UIHelper::GetLocalText(3035));
  nextBoxTimeLabel->SetTime(Data().user()->box_cooltime());
  // The colour tells whether the keys are enough. The button isn't locked, so that OnBoxOpen() can
  // say what is lacking.
  boxOpenLabel->SetText(
      UIHelper::GetColorText(UIHelper::GetColorCode(keys >= needed), UIHelper::GetLocalText(14)));
  badgeGauge->Set(static_cast<float>(keys), static_cast<float>(needed));
  boxBuyButton->SetInteractable(boxes < User::MAX_BOX_COUNT);
  boxBuyLabel->SetText(UIHelper::GetPriceText(_presenter->ChargeGemCost(), false));
  for (int i = 0; i < std::ssize(boxIcons); ++i) {
    boxIcons[i]->SetSprite(GetRewardBoxSprite(false));
    // One icon for each box held: with 2 boxes the first two show and the rest hide.
    boxIcons[i]->node().SetActive(i < boxes);
  }
  // A tier whose box has no reward leaves the contents labels as they were.
  if (const RewardPack* box = DbBox::instance().GetReward(_presenter->BoxId())) ShowContents(*box);
}

void RewardBoxExchangeView::ShowContents(const RewardPack& box) {
  // Adds up both ends of the ranges. Sure tokens of 10 to 20 in grade 2 and 1 to 2 in grade 3 give
  // 11 to 22 for grade 0, while tokens with a lower chance are left out.
  const auto tokens = [&](int grade) {  // those that always come; 0: of any grade
    int min = 0, max = 0;
    for (const RewardToken& token : box.hero_tokens)
      if (token.chance == 1 && (grade == 0 || token.grade == grade)) {
        min += token.min;
        max += token.max;
      }
    return GetRangeText(min, max);
  };
  totalHeroTokenAmountLabel->SetText(tokens(0));
  rareHeroTokenAmountLabel->SetText(tokens(2));
  epicHeroTokenAmountLabel->SetText(tokens(3));
  totalDustAmountLabel->SetText(GetRangeText(box.dust_min, box.dust_max));
  totalGemAmountLabel->SetText(GetRangeText(box.gem_min, box.gem_max));
  totalCoinAmountLabel->SetText(Format("{0:#,0} ~ {1:#,0}", box.gold_min, box.gold_max));
}

void RewardBoxExchangeUI::ShowBoxDetail() {
  // A second press on the info button closes the tip.
  if (_toolTipActivate) return HideBoxDetail();
  _toolTipActivate = true;
  engine::ScaleTo(_toolTipRtf, Vec2{1, 1}, tweenDuration).SetEase(currnetEase);
}

void RewardBoxExchangeUI::HideBoxDetail() {
  _toolTipActivate = false;
  // A tween still running would scale the tip up again after it is hidden, so it stops first.
  // Calling this on a closed tip changes nothing.
  engine::StopTweens(_toolTipRtf.get());
  _toolTipRtf->SetLocalScale(0);
}

void RewardBoxExchangeUI::OnBoxOpen() {
  constexpr int NoBox = 4403, FewKeys = 3348;
  HideBoxDetail();
  // A missing box is told before missing keys, and neither case sends a request.
  if (BoxCount() < 1) return OutgameHelper::ShowWarningMessage(NoBox);
  if (CurrBadgeCount() < NeedBadgeCount()) return OutgameHelper::ShowWarningMessage(FewKeys);
  Request([](auto answer) { Data().OpenBox(answer); },
          [this] {
            // With nothing to reveal only the money display is refreshed; otherwise the opening
            // screen takes over. This screen updates in both cases, as a box and keys may be
            // spent.
            if (Data().GetRewards().empty())
              Lobby().OnUserMoneyChanged();
            else
              Lobby().ShowRewardBoxOpen();
            UpdateUI();
          });
}

void RewardBoxExchangeUI::OnBoxBuy() {
  constexpr int NoGems = 3232, NoneToday = 3251, Buy = 3250;
  const User& user = *Data().user();
  // Says nothing, since the view already locks the button at the maximum.
  if (BoxCount() >= User::MAX_BOX_COUNT) return;
  HideBoxDetail();
  // Too few gems lead to the shop offer before the limit on buying is looked at, so a player short
  // of both hears of the gems first.
  if (user.gem < ChargeGemCost()) return OfferShop(NoGems);
  const std::string title = UIHelper::GetNotice();
  if (!user.CanBuyBox()) return Lobby().ShowMsgDialog(title, UIHelper::GetLocalText(NoneToday), {}, true);
  // Runs only once the dialog is confirmed, so the tests above come before the question and not
  // again after it.
  const auto buy = [this] {
    Request([](auto answer) { Data().BuyBox(answer); },
            [] {
              Lobby().Redraw();
              Lobby().OnUserMoneyChanged();
              SoundMngr::instance()->PlaySound(SoundType::CompleteBuy);
            });
  };
  Lobby().ShowMsgDialog(title, UIHelper::GetLocalText(Buy), ChargeGemCost(), engine::Guard(this, buy), {},
                        true);
}

void OutgameController::ShowRewardBoxDetail(int box_id) { Show<RewardBoxDetailUI>({}, box_id); }
void OutgameController::ShowRewardBoxExchange() { Show<RewardBoxExchangeUI>({}); }

}  // namespace Veltharn::Outgame
