/*
 * Builds the gem and gold offers as two lists and runs the detail screen where gold is bought.
 * GoodsUI sorts the offers by the type of their reward and fills one row set for each type; a
 * tapped card opens GoodsDetailUI with its item id. The detail screen takes type and amount from
 * the same GoodsItemUI methods as the card. Once a purchase is through, a dialog names what was
 * gained, and its callback closes the screen.
 */
#include "core/SoundMngr.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// Gems or gold.
class GoodsItemUI : public ShopItemUI {
 public:
  void OnItemSelect() { Lobby().ShowGoodsDetail(_itemId); }
  // An offer without a reward counts as gold, which gives Amount() a type to ask with even then.
  RewardType Type() const { return RewardModel() ? RewardModel()->GetRewardType() : RewardType::Gold; }
  int Amount() const { return UIHelper::GetRewardCount(Type(), RewardModel()); }
};

class GoodsItemView : public ViewOf<GoodsItemUI> {
 public:
  Ref<UiLabel> amountLabel, priceLabel, saleLabel;
  Ref<Image> cardImage, itemImage;
  Ref<ClickButton> frameButton, fakeButton;
  Ref<Node> saleObject;
  FIELDS(View, amountLabel, priceLabel, saleLabel, cardImage, itemImage, frameButton, fakeButton, saleObject)

  void Initialized() override {
    Click(frameButton, &GoodsItemUI::OnItemSelect);
    Click(fakeButton, &GoodsItemUI::OnItemSelect);
  }
  void UpdateUI() override {
    const std::string sale = UIHelper::GetSaleText(_presenter->ItemId());
    amountLabel->SetText(UIHelper::GetPriceText(_presenter->Amount(), false));
    priceLabel->SetText(_presenter->PriceText(false));
    saleLabel->SetText(sale);
    saleObject->SetActive(!sale.empty());
    itemImage->SetSprite(_presenter->ItemIcon());
    // The frame follows the card's place among its siblings, not its data: index 0 takes frame 1,
    // index 3 takes frame 4. Changing the order of the rows changes the frames.
    cardImage->SetSprite(UIHelper::GetCardFrame(node().index() + 1));  // the more, the finer
  }
};

class GoodsTabGemItemUI : public GoodsItemUI {};
class GoodsTabCoinItemUI : public GoodsItemUI {};

class GoodsUI : public Presenter {
 public:
  Ref<GoodsItemUI> gemTemplate, coinTemplate;
  Ref<Node> gemContentRect, coinContentRect;
  FIELDS(Presenter, gemTemplate, coinTemplate, gemContentRect, coinContentRect)

  GoodsUI() { _hasView = false; }
  bool Enter(bool) override { return Open(); }
  void UpdateUI() override {
    Fill(_gems, RewardType::Gem, gemTemplate, gemContentRect);
    Fill(_coins, RewardType::Gold, coinTemplate, coinContentRect);
  }

 private:
  using Rows = RowSet<int, GoodsItemUI>;
  // Both lists start from the same goods offers and differ only in the type they keep, so an offer
  // of neither type shows up in neither list.
  static void Fill(Rows& rows, RewardType type, const Ref<GoodsItemUI>& from, const Ref<Node>& parent) {
    const DbShop& shop = DbShop::instance();
    std::vector<int> ids = shop.GetShopItemId(DbShop::GoodsOffers);
    // The null test must stay ahead of the type test: an offer without a reward is dropped before
    // its type is asked for.
    std::erase_if(ids,
                  [&](int id) { return !shop.GetReward(id) || shop.GetReward(id)->GetRewardType() != type; });
    rows.Set(from, parent, ids);
    // A list with no offers hides its whole content node.
    parent->SetActive(!ids.empty());
  }

  Rows _gems, _coins;
};

// Gold for gems.
class GoodsDetailUI : public GoodsItemUI {
 public:
  GoodsDetailUI() { _isListed = true; }
  void OnItemPurchase();
};

class GoodsDetailView : public ViewOf<GoodsDetailUI> {
 public:
  Ref<UiLabel> titleLabel, amountLabel, priceLabel;
  Ref<Image> itemImage;
  Ref<ClickButton> gemPurchaseButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, titleLabel, amountLabel, priceLabel, itemImage, gemPurchaseButton, closeButton,
         backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(gemPurchaseButton, &GoodsDetailUI::OnItemPurchase);
  }
  void UpdateUI() override {
    titleLabel->SetText(_presenter->ItemName());
    amountLabel->SetText(UIHelper::GetPriceText(_presenter->Amount(), false));
    itemImage->SetSprite(_presenter->ItemIcon());
    priceLabel->SetText(_presenter->PriceText());
    // The buy button shows for gold alone; for any other type the screen only displays the offer.
    gemPurchaseButton->node().SetActive(_presenter->Type() == RewardType::Gold);
  }
};

COMPONENT(GoodsItemView)
COMPONENT(GoodsTabGemItemUI)
COMPONENT(GoodsTabCoinItemUI)
COMPONENT(GoodsUI)
COMPONENT(GoodsDetailUI)
COMPONENT(GoodsDetailView)

void GoodsDetailUI::OnItemPurchase() {
  // Amount and icon are taken now and kept by value, so the dialog names what was on offer when
  // the purchase began, even if the data has changed by the time this runs.
  Buy([this, amount = Amount(), icon = ItemIcon()](int) {
    const auto text = [](int id, auto... args) { return UIHelper::GetLocalText(id, args...); };
    Lobby().ShowMsgDialog(text(12), text(3299, text(3), amount), amount, icon,
                          engine::Guard(this,
                                        [this] {
                                          // The particle starts from this screen's node, so it
                                          // comes before Exit().
                                          OutgameHelper::ShowRecieveParticle(node());
                                          Exit(false);
                                        }),
                          true);
    // Outside the dialog's callback, so the sound goes with the purchase and doesn't wait for the
    // dialog to be answered.
    SoundMngr::instance()->PlaySound(SoundType::CompleteBuy);
  });
}

void OutgameController::ShowGoodsDetail(int item_id) { Show<GoodsDetailUI>({}, item_id); }

}  // namespace Veltharn::Outgame
