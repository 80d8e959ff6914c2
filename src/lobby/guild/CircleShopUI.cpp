/*
 * Lists the goods of the guild's shop, one row for each key of the shop table. A row keeps just a
 * CircleShopItem, from which its view reads texts and sprites. Nothing is bought in the list
 * itself: a click hands the id on to the goods detail.
 */
#include "lobby/guild/CircleShopItem.h"

namespace Veltharn::Outgame {

class CircleShopItemUI : public Presenter {
 public:
  CircleShopItem item;
  bool Enter(int id, bool) override {
    // Set before Open, so that the view finds the right good when it draws.
    item.id = id;
    return Open();
  }
  void OnItemSelect() { Lobby().ShowCircleGoodsDetail(item.id); }
};

class CircleShopItemView : public ViewOf<CircleShopItemUI> {
 public:
  Ref<Image> itemImage, rewardIconImage;
  Ref<UiLabel> itemNameLabel, itemAmountLabel, itemContributionLabel;
  Ref<ClickButton> selectButton, buyButton;
  FIELDS(View, itemImage, rewardIconImage, itemNameLabel, itemAmountLabel, itemContributionLabel,
         selectButton, buyButton)

  void Initialized() override {
    Click(selectButton, &CircleShopItemUI::OnItemSelect);
    // The buy button too merely opens the detail, just as a click on the row does.
    Click(buyButton, &CircleShopItemUI::OnItemSelect);
  }
  void UpdateUI() override {
    const CircleShopItem& item = _presenter->item;
    itemImage->SetSprite(item.Icon());
    rewardIconImage->SetSprite(item.TokenIcon());
    // TokenIcon may be null for other rewards, so the image is switched off for them rather than
    // left without a sprite.
    rewardIconImage->node().SetActive(item.Type() == RewardType::HeroToken);
    itemNameLabel->SetText(item.Name());
    itemAmountLabel->SetText(Format("x{0:#,0}", item.Amount()));
    itemAmountLabel->node().SetActive(item.Type() != RewardType::ItemToken);
    itemContributionLabel->SetText(item.PriceText());
  }
};

// Everything that guild points buy.
class CircleShopUI : public ListedPresenter {
 public:
  Ref<CircleShopItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  void UpdateUI() override { _uiDic.Set(itemTemplate, contentRect, DbCircleShop::instance().GetKeys()); }

 private:
  RowSet<int, CircleShopItemUI> _uiDic;
};

class CircleShopView : public ViewOf<CircleShopUI> {
 public:
  Ref<ExitButton> closeButton;
  FIELDS(View, closeButton)

  void Initialized() override { ExitBy(closeButton); }
};

COMPONENT(CircleShopItemUI)
COMPONENT(CircleShopItemView)
COMPONENT(CircleShopUI)
COMPONENT(CircleShopView)

void OutgameController::ShowCircleShopPage() { Open<CircleShopUI>({}); }
void OutgameController::UpdateCircleShop() {
  // The shop needs a guild: once the player has none, the page is closed instead of redrawn.
  MyCircle().HasCircleInfo() ? Update<CircleShopUI>() : Hide<CircleShopUI>();
}

}  // namespace Veltharn::Outgame
