// The two pages of boxes. They differ in what is in the boxes.
#include "lobby/shop/ShopPageUI.h"

namespace Veltharn::Outgame {

// A box for money, or for an ad now and then.
class GambleItemUI : public ShopItemUI {
 public:
  // Does nothing for a plain box. The hero and item boxes below override it, and since the view
  // binds its buttons to this virtual method, each kind of box opens its own detail screen from
  // the shared view.
  virtual void OnItemDetailShow() {}

  int PieceAmount() const { return UIHelper::GetRewardCount(RewardType::HeroToken, RewardModel()); }
  // While the box is cooling the waiting text takes the place of the price, so one label serves
  // both.
  std::string CostText() const { return IsCooling() ? CoolingText() : PriceText(); }

 protected:
  void Activated() override {
    // The waiting text changes with time, so a box with an ad repaints each second. A box without
    // one starts no timer.
    if (AdModel()) Every(1, [this] { _view->UpdateUI(); });
  }
};

class GambleItemView : public ViewOf<GambleItemUI> {
 public:
  Ref<UiLabel> nameLabel, pieceLabel, priceLabel;
  std::vector<Ref<Node>> rarityLabels;  // by grade
  Ref<Image> cardImage, itemImage, payTypeImage;
  Ref<ClickButton> frameButton, fakeButton;
  FIELDS(View, nameLabel, pieceLabel, priceLabel, rarityLabels, cardImage, itemImage, payTypeImage,
         frameButton, fakeButton)

  void Initialized() override {
    Click(frameButton, &GambleItemUI::OnItemDetailShow);
    Click(fakeButton, &GambleItemUI::OnItemDetailShow);
  }
  void UpdateUI() override {
    nameLabel->SetText(_presenter->ItemName());
    pieceLabel->SetText(UIHelper::GetGainAmountText(_presenter->PieceAmount()));
    priceLabel->SetText(_presenter->CostText());
    itemImage->SetSprite(_presenter->ItemIcon());
    const Sprite money = _presenter->PayTypeIconSprite();
    payTypeImage->SetSprite(money);
    // A box without a pay icon hides the node, so that no empty image stays on the card.
    payTypeImage->node().SetActive(money);
    ShowGrades(rarityLabels, _presenter->GradeList());
    cardImage->SetSprite(_presenter->CardFrame());
    // Both buttons open the same detail screen, so both must lock while the box is cooling;
    // locking one alone would leave the other way in.
    frameButton->SetInteractable(!_presenter->IsCooling());
    fakeButton->SetInteractable(!_presenter->IsCooling());
  }
};

class HeroGambleItemUI : public GambleItemUI {
  void OnItemDetailShow() override { Lobby().ShowHeroGambleItemDetail(_itemId); }
};
class ItemGambleItemUI : public GambleItemUI {
  void OnItemDetailShow() override { Lobby().ShowItemGambleItemDetail(_itemId); }
};

class HeroGambleUI : public ShopPageUI<HeroGambleItemUI> {
 public:
  void OpenMileageDetailUI() { Lobby().ShowMileageHeroDetail(); }
};
class ItemGambleUI : public ShopPageUI<ItemGambleItemUI> {
 public:
  void OpenMileageDetailUI() { Lobby().ShowMileageItemDetail(); }
};

// Buying boxes gathers mileage.
template <class Page>
class GambleView : public ViewOf<Page> {
 public:
  Ref<GaugeHandler> gaugeHandler;
  Ref<ClickButton> mileageButton;
  FIELDS(View, gaugeHandler, mileageButton)

  void Initialized() override { this->Click(mileageButton, &Page::OpenMileageDetailUI); }
  void UpdateUI() override {
    constexpr int Unit = 100, MileageMaxAmount = 100;
    // The whole division comes before the cast, so a part of a unit doesn't move the gauge: 250
    // mileage gives 2 of 100, and 10000 fills it.
    gaugeHandler->Set(static_cast<float>(Data().user()->mileage / Unit), MileageMaxAmount);
  }
};
class HeroGambleView : public GambleView<HeroGambleUI> {};
class ItemGambleView : public GambleView<ItemGambleUI> {};

COMPONENT(GambleItemView)
COMPONENT(HeroGambleItemUI)
COMPONENT(ItemGambleItemUI)
COMPONENT(HeroGambleUI)
COMPONENT(HeroGambleView)
COMPONENT(ItemGambleUI)
COMPONENT(ItemGambleView)

}  // namespace Veltharn::Outgame
