/*
 * Shows one good of the guild's shop and carries out its purchase. ShowCircleGoodsDetail passes an
 * item id to Enter, the view reads everything it displays from that item, and the confirm button
 * leads to OnItemPurchase. That checks the cost, sends the request and, on success, refreshes the
 * lobby before ShowGoods presents what was bought.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/guild/CircleShopItem.h"

namespace Veltharn::Outgame {

// One good of the guild's shop: what it is, and what happens when it is bought.
class CircleGoodsDetailUI : public ListedPresenter {
 public:
  CircleShopItem item;
  bool Enter(int itemId, bool forced) override {
    // While the window is open the item stays fixed, so a repeated Enter can't swap the good under
    // the confirm button.
    if (!IsOn()) item.id = itemId;
    return Presenter::Enter(forced);
  }
  void OnItemPurchase();
};

class CircleGoodsDetailView : public ViewOf<CircleGoodsDetailUI> {
 public:
  Ref<UiLabel> titleLabel, amountLabel, heroPieceLabel, priceLabel;
  Ref<Node> heroPieceObject;
  Ref<Image> itemImage, tokenImage;
  Ref<ClickButton> confirmButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, titleLabel, amountLabel, heroPieceLabel, priceLabel, heroPieceObject, itemImage, tokenImage,
         confirmButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(confirmButton, &CircleGoodsDetailUI::OnItemPurchase);
  }
  void UpdateUI() override {
    const CircleShopItem& item = _presenter->item;
    const RewardType type = item.Type();
    const std::string amount = UIHelper::GetGainAmountText(item.Amount());
    titleLabel->SetText(item.Name());
    itemImage->SetSprite(item.Icon());
    tokenImage->SetSprite(item.TokenIcon());
    amountLabel->SetText(amount);
    // Hero tokens show their amount in the hero piece group instead, and item tokens show none;
    // the other types use this label.
    amountLabel->node().SetActive(type != RewardType::ItemToken && type != RewardType::HeroToken);
    heroPieceLabel->SetText(amount);
    heroPieceObject->SetActive(type == RewardType::HeroToken);
    priceLabel->SetText(item.PriceText());
  }
};

COMPONENT(CircleGoodsDetailUI)
COMPONENT(CircleGoodsDetailView)

// Boxes open at once; anything else is named first and flies when the player has read it.
static void ShowGoods(const CircleShopItem& item, const Ref<Node>& from) {
  OutgameController& lobby = Lobby();
  const RewardType type = item.Type();
  if (type == RewardType::HeroToken) return lobby.ShowHeroGambleBoxOpen(item.id, false, true);
  if (type == RewardType::ItemToken) return lobby.ShowItemGambleBoxOpen(0, false, false);
  // These are text ids for the names of the currencies, not amounts. For 50 Dust, text 3299 is
  // filled with text 4 and the number 50. A type other than Dust or Gem is named with the Gold
  // text.
  constexpr int Gold = 3, Dust = 4, Gem = 2;
  const int name = type == RewardType::Dust ? Dust : type == RewardType::Gem ? Gem : Gold;
  lobby.ShowMsgDialog(
      UIHelper::GetLocalText(12), UIHelper::GetLocalText(3299, UIHelper::GetLocalText(name), item.Amount()),
      item.Amount(), item.Icon(), [from] { OutgameHelper::ShowRecieveParticle(from); }, true);
}

void CircleGoodsDetailUI::OnItemPurchase() {
  // Nothing is sent when the cost can't be met; the message's callback then closes this window
  // too.
  if (item.IsNotEnoughCost())
    return Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(3317),
                                 engine::Guard(this, [this] { Exit(false); }), {}, true);
  // Both callbacks hold copies: the id for the request, and the item as bought for the display, so
  // neither depends on what the presenter holds when the answer arrives.
  Request([id = item.id](auto answer) { Data().BuyAtCircle(id, answer); },
          [this, bought = item] {
            LocalPrefsHelper::instance().SetInt(LocalPrefsKey::circleShopBuyItemKey, 1);
            OutgameController& lobby = Lobby();
            lobby.Redraw();
            lobby.OnContributionValueChanged();
            // Without rewards there is nothing to present, so only the money display is renewed.
            if (Data().GetRewards().empty()) return lobby.OnUserMoneyChanged();
            // Uses this window's node as the starting point of the particles, and so runs before
            // Exit.
            ShowGoods(bought, node());
            SoundMngr::instance()->PlaySound(SoundType::CompleteBuy);
            Exit(false);
          });
}

void OutgameController::ShowCircleGoodsDetail(int itemId) { Open<CircleGoodsDetailUI>({}, itemId); }

}  // namespace Veltharn::Outgame
