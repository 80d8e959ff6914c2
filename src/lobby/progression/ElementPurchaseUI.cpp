#include "core/SoundMngr.h"
#include "core/tables/DbElement.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/progression/ElementNeedItemUI.h"

namespace Veltharn::Outgame {

// A missing element and how many of it to buy.
class ElementItemUI : public Presenter {
 public:
  Ref<Image> itemImage, frameImage, bannerImage;
  Ref<UiLabel> gradeLabel, inventoryLabel;
  FIELDS(Presenter, itemImage, frameImage, bannerImage, gradeLabel, inventoryLabel)

  ElementItemUI() { _hasView = false; }
  bool Show(const Element& missing) {
    ShowElement(missing.element_id, itemImage, frameImage, bannerImage, gradeLabel);
    inventoryLabel->SetText(UIHelper::GetGainAmountText(missing.count));
    return Open();
  }
  void UpdateUI() override {}
};

// The elements that a hero's skill or a piece of furniture still lacks, for gems or for dust.
class ElementPurchaseUI : public ListedPresenter {
 public:
  enum EPaymentType { Gem, FortuneStone };

  Ref<ElementItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  // For a hero `elements` are all that he needs; without one, only what is missing.
  bool Enter(int hero_id, const std::vector<Element>& elements, bool) {
    if (IsOn()) return false;
    _needs.clear();
    for (const Element& element : elements) {
      const auto own = hero_id > 0 ? Data().GetUserElement(element.element_id) : nullptr;
      const int count = element.count - (own ? own->count : 0);
      if (count > 0) _needs.emplace_back(element.element_id, count);
    }
    _type = Gem;
    return Open();
  }
  void UpdateUI() override {
    std::vector<int> ids;
    for (const Element& need : _needs) ids.push_back(need.element_id);
    _uiDic.Set(itemTemplate, contentRect, ids, [this](ElementItemUI& row, int id) {
      row.Show(*std::ranges::find(_needs, id, &Element::element_id));
    });
    Presenter::UpdateUI();
  }
  void PaymentType(int type) { _type = static_cast<EPaymentType>(type); }
  void BuyCondition();

  EPaymentType Type() const { return _type; }
  int64_t NeedGemAmount() const { return Total(DbElement_Int::price_gem); }
  int64_t NeedDustAmount() const { return Total(DbElement_Int::price_dust); }

 private:
  int64_t Total(DbElement_Int price) const {
    int64_t total = 0;
    for (const Element& need : _needs)
      total += int64_t{need.count} * DbElement::instance().GetInt(need.element_id, price);
    return total;
  }
  void BuyElement();

  EPaymentType _type = Gem;
  std::vector<Element> _needs;
  RowSet<int, ElementItemUI> _uiDic;
};

class ElementPurchaseView : public ViewOf<ElementPurchaseUI> {
 public:
  Ref<UiLabel> gemLabel, fortuneStoneLabel;
  Ref<TabHandler> tabHandler;
  Ref<ClickButton> confirmedButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, gemLabel, fortuneStoneLabel, tabHandler, confirmedButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    On(tabHandler->onNotify, [this](int type) { _presenter->PaymentType(type); });
    Click(confirmedButton, &ElementPurchaseUI::BuyCondition);
  }
  void UpdateUI() override {
    gemLabel->SetText(Format("{0:#,0}", _presenter->NeedGemAmount()));
    fortuneStoneLabel->SetText(Format("{0:#,0}", _presenter->NeedDustAmount()));
    tabHandler->UpdateUI(_presenter->Type());
  }
};

COMPONENT(ElementItemUI)
COMPONENT(ElementPurchaseUI)
COMPONENT(ElementPurchaseView)

void ElementPurchaseUI::BuyCondition() {
  const User& user = *Data().user();
  if (_type == Gem && user.gem < NeedGemAmount())
    return OfferShop(3232, [] {
      Lobby().HideRooms();
      Lobby().HideMainLobby();
    });
  const bool crush = _type == FortuneStone && user.dust < NeedDustAmount();
  const auto confirm = engine::Guard(this, [this, crush] {
    if (!crush) return BuyElement();
    Exit(true);
    Lobby().ShowInventory();
  });
  Lobby().ShowMsgDialog(UIHelper::GetNotice(),
                        _type == Gem ? UIHelper::GetLocalText(3241, NeedGemAmount())
                        : crush      ? UIHelper::GetLocalText(3240)
                                     : UIHelper::GetLocalText(3238, NeedDustAmount()),
                        confirm, {}, true);
}

void ElementPurchaseUI::BuyElement() {
  Request([this](auto answer) { Data().BuyElement(_needs, _type == Gem, answer); },
          [this] {
            Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(3239),
                                  engine::Guard(this,
                                                [this] {
                                                  OutgameHelper::ShowRecieveParticle(node());
                                                  Exit(true);
                                                }),
                                  true);
            Lobby().OnUserMoneyChanged();
            Lobby().Redraw();
            SoundMngr::instance()->PlaySound(SoundType::CompleteBuy);
          });
}

void OutgameController::ShowElementPurchase(int hero_id, const std::vector<Element>& elements) {
  Show<ElementPurchaseUI>({}, hero_id, elements);
}

}  // namespace Veltharn::Outgame
