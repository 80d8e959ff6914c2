// What was in the boxes. A box for gems can be opened again from here.
#include <numeric>

#include "core/SoundMngr.h"
#include "core/tables/DBHelper.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/progression/RewardItemUI.h"
#include "lobby/shop/Reveal.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// Plain and gold tokens count alike, so filters, sorting and card templates do not tell them
// apart.
static bool IsHero(const Reward& reward) {
  return reward.type() == RewardType::HeroToken || reward.type() == RewardType::HeroTokenGold;
}
static bool IsItem(const Reward& reward) {
  return reward.type() == RewardType::ItemToken || reward.type() == RewardType::ItemTokenGold;
}
// Money first, then by grade.
static int Worth(const Reward& reward) {
  // Used as an ascending sort key. A gold reward, a hero of grade 4, gems and an item of grade 2
  // give -2, 4, -3, 2 and are shown as gems, gold, item, hero. The default branch treats whatever
  // is not a hero as an item, so other types have to be filtered out or given a case first.
  switch (reward.type()) {
    case RewardType::Gem:
      return -3;
    case RewardType::Gold:
      return -2;
    case RewardType::Dust:
      return -1;
    case RewardType::Element:
      return Tool::DBHelper::GetElementGrade(reward.id());
    default:
      return IsHero(reward) ? Tool::DBHelper::GetHeroGrade(reward.id())
                            : Tool::DBHelper::GetItemGrade(reward.id());
  }
}

// The rewards fly from where they were shown.
static std::function<void()> Flight() {
  return [] { OutgameHelper::ShowRecieveParticle(Lobby().node()); };
}

// --- money among the rewards, with what the player has now

class GoodsRewardItemUI : public RewardItemUI {};

class GoodsRewardItemView : public ViewOf<GoodsRewardItemUI> {
 public:
  Ref<Image> itemImage, itemTypeImage;
  Ref<UiLabel> itemNameLabel, countLabel, userCountLabel;
  FIELDS(View, itemImage, itemTypeImage, itemNameLabel, countLabel, userCountLabel)

  void UpdateUI() override {
    const Reward& reward = _presenter->GetReward();
    const User& user = *Data().user();
    const RewardType type = reward.type();
    itemImage->SetSprite(UIHelper::GetSizeupSprite(type));
    itemTypeImage->SetSprite(UIHelper::GetSprite(type, 0, 0));
    itemNameLabel->SetText(UIHelper::GetRewardName(type));
    countLabel->SetText(UIHelper::GetGainAmountText(reward.count()));
    // Any type besides gold and gems shows the dust balance, so only these three belong on this
    // card. The final false keeps the amount from being marked as too little.
    userCountLabel->SetText(UIHelper::GetPriceText(type == RewardType::Gold  ? user.gold
                                                   : type == RewardType::Gem ? user.gem
                                                                             : user.dust,
                                                   false));
  }
};

// --- a card for each reward

class BoxResultUI : public BoxUI {
 public:
  Ref<RewardItemUI> goodsItemTemplate, heroItemTemplate, itemTemplate, elementItemTemplate;
  Ref<engine::Grid> contentRect;
  Ref<Reveal> reveal;
  FIELDS(Presenter, goodsItemTemplate, heroItemTemplate, itemTemplate, elementItemTemplate, contentRect,
         reveal)

  BoxResultUI() { _isListed = true; }
  // Takes its own copy of the rewards, so later changes in Data() do not alter the cards. Data()
  // must therefore hold the right rewards before this is called.
  bool Enter(int shop_id, bool showReroll, bool) {
    _itemId = shop_id;
    _showReroll = showReroll;
    // The list has to be emptied before the loop, since some overrides of Shows look at what has
    // been accepted so far. For the same reason the rewards are added one by one.
    _rewards.clear();
    for (const Reward& reward : Data().GetRewards())
      if (Shows(reward)) _rewards.push_back(reward);
    // A stable sort keeps rewards of equal worth in the order they came. Activated relies on the
    // best one being at the back.
    std::ranges::stable_sort(_rewards, {}, Worth);
    SoundMngr::instance()->PlaySound(SoundType::BigCelebrate);
    return Open();
  }
  // Leaving by the back button takes the same way as confirming, so the lobby is refreshed in both
  // cases.
  void OnPressBackButton() override {
    if (CanInput()) OnConfirm();
  }
  void UpdateUI() override;
  void OnConfirm();

  const std::vector<Reward>& Rewards() const { return _rewards; }
  // The caller's wish is not enough: a reroll is offered only for a box that is paid for in gems.
  bool ShowReroll() const { return _showReroll && IsInGems(); }

 protected:
  // By default nothing is shown, so each result screen has to override this to get any cards.
  virtual bool Shows(const Reward&) const { return false; }
  void Activated() override;

  std::vector<Reward> _rewards;  // the best last

 private:
  // Everything that is neither hero, item nor element ends up on the goods card, which is made for
  // money.
  Ref<RewardItemUI> TemplateFor(const Reward& reward) const {
    return IsHero(reward)                         ? heroItemTemplate
           : IsItem(reward)                       ? itemTemplate
           : reward.type() == RewardType::Element ? elementItemTemplate
                                                  : goodsItemTemplate;
  }

  RowSet<int, RewardItemUI> _cards;  // by place
  bool _showReroll = false;
};

class BoxResultView : public ViewOf<BoxResultUI> {
 public:
  Ref<UiLabel> priceLabel;
  Ref<Image> costTypeImage;
  Ref<ClickButton> confirmButton, rerollButton;
  FIELDS(View, priceLabel, costTypeImage, confirmButton, rerollButton)

  void Initialized() override {
    Click(confirmButton, &BoxResultUI::OnConfirm);
    Click(rerollButton, &BoxUI::BuyBox);
  }
  void UpdateUI() override {
    priceLabel->SetText(_presenter->PriceText());
    costTypeImage->SetSprite(_presenter->PayTypeIconSprite());
    rerollButton->node().SetActive(_presenter->ShowReroll());
  }
};

// Cards are keyed by their place in _rewards and not by reward id, so two equal rewards still get
// a card each. Up to five cards use a five-column grid; above that, half the count rounded up
// gives two rows: 7 cards make 4 columns, 10 make 5. The scale shrinks in steps, 1.15 below five
// cards, 0.92 at five and 0.78 above.
void BoxResultUI::UpdateUI() {
  std::vector<int> places(_rewards.size());
  std::iota(places.begin(), places.end(), 0);
  _cards.Set([this](int i) { return TemplateFor(_rewards[i]); }, contentRect->node(), places,
             [this](RewardItemUI& card, int i) { card.Enter(_rewards[i], false); });
  constexpr int OneRow = 5;
  const int count = static_cast<int>(places.size());
  contentRect->columns = count > OneRow ? (count + 1) / 2 : OneRow;
  contentRect->node().SetLocalScale(count < OneRow ? 1.15f : count == OneRow ? 0.92f : 0.78f);
  Presenter::UpdateUI();
}

// Marks the cards that match the best reward, but only from grade 3 up. Worths of 2, 4, 4 give a
// limit of 4 and mark two cards; if the best is 2, the limit stays at 3 and none is marked. The
// empty check protects back(), which needs at least one reward. The cards must already have been
// built, as their nodes are passed on here.
void BoxResultUI::Activated() {
  constexpr int Epic = 3;
  std::vector<Reveal::Card> cards;
  const int best = _rewards.empty() ? 0 : std::max(Worth(_rewards.back()), Epic);
  for (const auto& card : _cards) cards.push_back({card.row->node(), Worth(_rewards[card.key]) >= best});
  reveal->Play(cards);
}

void BoxResultUI::OnConfirm() {
  Exit(false);
  Lobby().OnUserMoneyChanged();
  Lobby().OnContributionValueChanged();
  Lobby().UpdateLobby();
}

class HeroGambleResultUI : public BoxResultUI {
  bool Shows(const Reward& reward) const override {  // one card for each hero
    // Searches the cards accepted so far: ids 7, 9, 7 give two cards, and the one for 7 carries
    // the first of its rewards.
    return IsHero(reward) && std::ranges::find(_rewards, reward.id(), &Reward::id) == _rewards.end();
  }
};
class ItemGamble10TimesResultUI : public BoxResultUI {
  bool Shows(const Reward& reward) const override { return IsItem(reward); }
};
class RewardBoxResultUI : public BoxResultUI {
  // These are the types that Worth and TemplateFor can handle. A new one needs a place in both as
  // well, or it would be graded as an item and drawn as money.
  bool Shows(const Reward& reward) const override {
    const RewardType type = reward.type();
    return IsHero(reward) || IsItem(reward) || type == RewardType::Element || type == RewardType::Gem ||
           type == RewardType::Gold || type == RewardType::Dust;
  }
};

// --- one item, and what it does

class ItemGambleResultUI : public BoxResultUI {
  // Accepts the first item and nothing after it, because the list is no longer empty from then on.
  bool Shows(const Reward& reward) const override { return IsItem(reward) && _rewards.empty(); }
};

class ItemGambleResultView : public BoxResultView {
 public:
  Ref<UiLabel> nameLabel, descLabel;
  std::vector<Ref<Node>> rarityLabels;  // by grade
  FIELDS(BoxResultView, nameLabel, descLabel, rarityLabels)

  void UpdateUI() override {
    BoxResultView::UpdateUI();
    const std::vector<Reward>& rewards = _presenter->Rewards();
    // An id of 0 stands for no item and leads to empty texts and grade 1, so the view can be drawn
    // without a reward.
    const int id = rewards.empty() ? 0 : rewards[0].id();
    const auto item = Data().GetUserItem(id);
    nameLabel->SetText(id ? UIHelper::GetItemName(id) : "");
    // The description follows the level of the player's own copy, or level 1 if there is none.
    descLabel->SetText(id ? UIHelper::GetItemDesc(id, item ? item->GetLevel() : 1) : "");
    ShowGrades(rarityLabels, {id ? Tool::DBHelper::GetItemGrade(id) : 1});
  }
};

COMPONENT(GoodsRewardItemUI)
COMPONENT(GoodsRewardItemView)
COMPONENT(BoxResultView)
COMPONENT(HeroGambleResultUI)
COMPONENT(ItemGamble10TimesResultUI)
COMPONENT(RewardBoxResultUI)
COMPONENT(ItemGambleResultUI)
COMPONENT(ItemGambleResultView)

void OutgameController::ShowHeroGambleResult(int shop_id, bool isShowReroll) {
  Show<HeroGambleResultUI>(Flight(), shop_id, isShowReroll);
}
void OutgameController::ShowItemGambleResult(int shop_id, bool isShowReroll, bool isTimes) {
  // The single result has a name and description to fill, while the other shows only cards, so the
  // flag must fit the number of items won.
  if (isTimes)
    Show<ItemGamble10TimesResultUI>(Flight(), shop_id, isShowReroll);
  else
    Show<ItemGambleResultUI>(Flight(), shop_id, isShowReroll);
}
// No shop entry stands behind this box, hence id 0 and no reroll.
void OutgameController::ShowRewardBoxResult() { Show<RewardBoxResultUI>(Flight(), 0, false); }

}  // namespace Veltharn::Outgame
