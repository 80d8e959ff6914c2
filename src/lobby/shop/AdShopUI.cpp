/*
 * Sells shop entries for watching an ad. While an entry is active, a timer redraws it every
 * second, so its waiting time and buttons keep up. A tap runs the ad, then claims the reward, then
 * redraws the lobby and shows the result: token rewards through a box that opens, others as flying
 * particles.
 */
#include "lobby/framework/OutgameHelper.h"
#include "lobby/shop/ShopPageUI.h"

namespace Veltharn::Outgame {

// What an ad pays for, again and again after a while.
class AdShopItemUI : public ShopItemUI {
 public:
  void ShowAd();

  // Dust is the fallback for an entry without a reward pack, so callers need no null check for the
  // type.
  RewardType Type() const { return RewardModel() ? RewardModel()->GetRewardType() : RewardType::Dust; }
  std::string RecievePerDayText() const {
    const auto ad = AdModel();
    // The remaining count is worth telling only if there can be more than one: a maximum of 1
    // leaves the label empty, a maximum of 3 shows what is left.
    return ad && ad->max() > 1 ? UIHelper::GetLocalText(3086, ad->canRestCount()) : "";
  }
  std::string DescText() const {
    const bool box = Type() == RewardType::HeroToken || Type() == RewardType::ItemToken;
    return UIHelper::GetLocalText(box ? 3075 : 3085);
  }
  std::string RestTimeText() const { return IsCooling() ? CoolingText() : UIHelper::GetLocalText(3280); }

 protected:
  void Activated() override {
    // Waiting ends by the clock and not by an event, so the view and the shop's red dot have to be
    // polled.
    Every(1, [this] {
      _view->UpdateUI();
      Lobby().UpdateShopRedDot();
    });
  }

 private:
  void ShowRewards(int shop_id, RewardType type);
};

class AdShopItemView : public ViewOf<AdShopItemUI> {
 public:
  Ref<UiLabel> nameLabel, descLabel, restTimeLabel, countLabel, todayLabel;
  Ref<Image> itemImage;
  std::vector<Ref<Node>> rarityLabels;  // by grade
  Ref<ClickButton> frameButton, fakeButton;
  Ref<Node> tokenLabelGroup, redDot;
  FIELDS(View, nameLabel, descLabel, restTimeLabel, countLabel, todayLabel, itemImage, rarityLabels,
         frameButton, fakeButton, tokenLabelGroup, redDot)

  void Initialized() override {
    Click(frameButton, &AdShopItemUI::ShowAd);
    Click(fakeButton, &AdShopItemUI::ShowAd);
  }
  void UpdateUI() override {
    const RewardType type = _presenter->Type();
    const RewardPack* reward = _presenter->RewardModel();
    const int count = UIHelper::GetRewardCount(type, reward);
    tokenLabelGroup->SetActive(type == RewardType::HeroToken || type == RewardType::ItemToken);
    // A reward without a positive count falls back to the text built from the whole pack.
    countLabel->SetText(count > 0 ? UIHelper::GetGainAmountText(count)
                                  : UIHelper::GetRewardAmountToString(reward));
    nameLabel->SetText(_presenter->ItemName());
    descLabel->SetText(_presenter->DescText());
    todayLabel->SetText(_presenter->RecievePerDayText());
    itemImage->SetSprite(_presenter->ItemIcon());
    ShowGrades(rarityLabels, _presenter->GradeList());
    restTimeLabel->SetText(_presenter->RestTimeText());
    // ShowAd tests the same condition. In the red dot line it also stands before AdModel() is
    // dereferenced, so CanRewarded must stay false for an entry without an ad.
    const bool ready = _presenter->CanRewarded();
    frameButton->SetInteractable(ready);
    fakeButton->SetInteractable(ready);
    redDot->SetActive(ready && _presenter->AdModel()->canRestCount() > 0);
  }
};

class AdShopUI : public ShopPageUI<AdShopItemUI> {
 public:
  AdShopUI() { _hasView = false; }
};

COMPONENT(AdShopItemUI)
COMPONENT(AdShopItemView)
COMPONENT(AdShopUI)

void AdShopItemUI::ShowAd() {
  if (!CanRewarded()) return;
  // The reward is requested inside the callback given to WatchAd, not alongside the ad. `answer`
  // goes to both calls, so either can finish the request.
  Request(
      [ad = AdModel()->ad_id](auto answer) {
        WatchAd(
            ad, [=] { Data().GetAdReward(ad, answer); }, answer);
      },
      [this, id = _itemId, type = Type()] {
        // Id and type were copied when the request was made, so a redraw that refills this entry
        // cannot change which result is shown.
        Lobby().Redraw();
        ShowRewards(id, type);
      });
}

void AdShopItemUI::ShowRewards(int shop_id, RewardType type) {
  if (Data().GetRewards().empty()) return;
  // The hero box finds its sprites by shop id. The item box does not use the id for its look, so 0
  // will do, and neither offers a reroll.
  if (type == RewardType::HeroToken)
    Lobby().ShowHeroGambleBoxOpen(shop_id, false, false);
  else if (type == RewardType::ItemToken)
    Lobby().ShowItemGambleBoxOpen(0, false, false);
  else
    OutgameHelper::ShowRecieveParticle(node());
}

}  // namespace Veltharn::Outgame
