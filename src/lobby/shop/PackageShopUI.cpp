// The packages, and what is in each.
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/SoundMngr.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/framework/SharedObjOnOff.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// --- the cards

class PackageItemUI : public ShopItemUI {
 public:
  // The month package overrides this to claim the day's gems, so the view binds its buttons here
  // and needn't know which kind of card it has.
  virtual void OnItemSelected() { Lobby().ShowPackageDetail(_itemId); }
  virtual std::string CostText() const { return UIHelper::GetLocalText(30004); }  // its name tells the price

  // Goes by the order of the ids: this package and each id above it count as limited. A new
  // package's id therefore decides whether it gets the tag.
  bool IsLimited() const { return _itemId >= DbShop::AD_REMOVE_PACKAGE_ID; }
  std::string InfoText() const {
    return UIHelper::GetLocalText(DbShop::instance().GetLocalId(_itemId, DbShop_Local::info));
  }
  // A package without a reward counts as dust, which keeps it clear of the special look for hero
  // tokens.
  RewardType Type() const { return RewardModel() ? RewardModel()->GetRewardType() : RewardType::Dust; }
};

class PackageItemView : public ViewOf<PackageItemUI> {
 public:
  Ref<Image> cardImage, itemImage, costImage;
  Ref<UiLabel> nameLabel, amountLabel, limitedLabel, saleTextLabel, costLabel;
  Ref<ClickButton> frameButton, fakeButton;
  Ref<Node> limitedObj, saleGroup, tokenObj;
  FIELDS(View, cardImage, itemImage, costImage, nameLabel, amountLabel, limitedLabel, saleTextLabel,
         costLabel, frameButton, fakeButton, limitedObj, saleGroup, tokenObj)

  void Initialized() override {
    Click(frameButton, &PackageItemUI::OnItemSelected);
    Click(fakeButton, &PackageItemUI::OnItemSelected);
  }
  void UpdateUI() override {
    const RewardType type = _presenter->Type();
    const std::string sale = UIHelper::GetSaleText(_presenter->ItemId());
    itemImage->SetSprite(_presenter->ItemIcon());
    // Hero tokens are tested first, so a limited package that holds them gets frame 4, not 3. What
    // is neither gets 2.
    cardImage->SetSprite(UIHelper::GetCardFrame(type == RewardType::HeroToken ? 4
                                                : _presenter->IsLimited()     ? 3
                                                                              : 2));
    nameLabel->SetText(_presenter->ItemName());
    tokenObj->SetActive(type == RewardType::HeroToken);
    amountLabel->SetText(
        UIHelper::GetPriceText(UIHelper::GetRewardCount(type, _presenter->RewardModel()), false));
    limitedLabel->SetText(UIHelper::GetLocalText(3215, 1));
    limitedObj->SetActive(_presenter->IsLimited());
    saleTextLabel->SetText(sale);
    saleGroup->SetActive(!sale.empty());
    costImage->SetSprite(_presenter->PayTypeIconSprite());
    costLabel->SetText(_presenter->CostText());
  }
};

// Gone once the player has no ads.
class AdRemovePackageItemUI : public PackageItemUI {
 public:
  // Closes the card instead of painting it, so the next update after the ads are gone takes it off
  // the page.
  void UpdateUI() override { Data().user()->ad_free ? Close() : PackageItemUI::UpdateUI(); }
};

class AdRemovePackageItemView : public PackageItemView {
 public:
  Ref<UiLabel> gemAmountLabel, coinAmountLabel;
  FIELDS(PackageItemView, gemAmountLabel, coinAmountLabel)

  void UpdateUI() override {
    PackageItemView::UpdateUI();
    const RewardPack* reward = _presenter->RewardModel();
    // Without a reward both amounts read as 0.
    gemAmountLabel->SetText(UIHelper::GetPriceText(reward ? reward->gem : 0, false));
    coinAmountLabel->SetText(UIHelper::GetPriceText(reward ? reward->gold : 0, false));
  }
};

// While it runs, a day's gems can be claimed here.
class PremiumPackageItemUI : public PackageItemUI {
 public:
  void OnItemSelected() override;
  std::string CostText() const override;

  int PremiumCount() const { return Data().user()->GetMonthPremiumCount(); }
  int RestDays() const { return Data().user()->GetMonthPremiumRestDays(); }
  // A new one can be bought only when none is running. CostText(), OnItemSelected() and the view
  // all branch on this, so they must keep to the same test.
  bool CanBuyPremium() const { return Data().user()->month_premium < 1; }

 protected:
  void Activated() override {
    // Once the day's gems are claimed the card shows a countdown, so it has to paint each second.
    Every(1, [this] { _view->UpdateUI(); });
  }
};

class PremiumPackageItemView : public PackageItemView {
 public:
  Ref<UiLabel> remainDaysLabel;
  Ref<Node> remainDaysObj, redDotObj;
  FIELDS(PackageItemView, remainDaysLabel, remainDaysObj, redDotObj)

  void UpdateUI() override {
    // The base paints first, because the sale tag it may switch on is switched off again below
    // while a package runs.
    PackageItemView::UpdateUI();
    // The base view knows its presenter only as a PackageItemUI, so this view must be paired with
    // a PremiumPackageItemUI for the cast to hold.
    const auto& premium = static_cast<const PremiumPackageItemUI&>(*_presenter);
    remainDaysLabel->SetText(UIHelper::GetLocalText(3216, UIHelper::GetLocalText(3262, premium.RestDays())));
    remainDaysObj->SetActive(premium.RestDays() > 0);
    redDotObj->SetActive(premium.PremiumCount() > 0);
    if (!premium.CanBuyPremium()) saleGroup->SetActive(false);
    costImage->node().SetActive(premium.CanBuyPremium());
    // Locked while a package runs and nothing is left to claim. The frame button isn't locked
    // here, so OnItemSelected() makes the same test itself.
    fakeButton->SetInteractable(premium.CanBuyPremium() || premium.PremiumCount() > 0);
  }
};

// --- the page

class PackageShopUI : public ListedPresenter {
 public:
  Ref<PackageItemUI> itemTemplate, premiumTemplate, adRemoveTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, premiumTemplate, adRemoveTemplate, contentRect)

  bool Enter(bool forced) override {
    // A failed entry must leave the music and the stored count alone, so both come after this
    // test.
    if (!Presenter::Enter(forced)) return false;
    SoundMngr::instance()->PlayBgm(EBgmType::Shop);
    // Stores the number of all package offers, not of the rows on the page, which UpdateUI()
    // narrows to a range of ids.
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::packageCountKey,
                                        std::ssize(DbShop::instance().GetShopItemId(DbShop::Packages)));
    return true;
  }
  void UpdateUI() override;

 protected:
  // Gives back the room's music in place of the shop music that Enter() started.
  void Release() override { OutgameHelper::PlayRoomBgm(); }

 private:
  RowSet<int, PackageItemUI> _uiDic;
};

class PackageShopView : public ViewOf<PackageShopUI> {
 public:
  Ref<ExitButton> exitButton;
  FIELDS(View, exitButton)

  void Initialized() override { ExitBy(exitButton); }
};

// --- a package and its contents

class PackageDetailUI : public PackageItemUI {
 public:
  PackageDetailUI() { _isListed = true; }
  // Unless forced, the screen stays open while input is blocked, so a tap on the background can't
  // close it then.
  void Exit(bool forced) override {
    if (forced || CanInput()) Close();
  }
  void OnItemBuy();

 protected:
  // Drops the key however the screen came to close, so the request display can't be held by a
  // screen that is gone.
  void Deactivated() override { _requestingKey = {}; }

 private:
  // What ShowRequesting() handed out for a purchase under way. It is empty at other times, and a
  // failed purchase or the closing of the screen clears it.
  SharedObjOnOff::OnOffKey _requestingKey;
};

class PackageDetailView : public ViewOf<PackageDetailUI> {
 public:
  Ref<UiLabel> titleLabel, infoLabel, costLabel, saleLabel, limitLabel, gemLabel, goldLabel, dustLabel,
      tokenLabel;
  Ref<Image> itemImage, costImage;
  Ref<ClickButton> buyButton;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<Node> limitTagObj, saleObj, gemObj, goldObj, dustObj, tokenObj;
  FIELDS(View, titleLabel, infoLabel, costLabel, saleLabel, limitLabel, gemLabel, goldLabel, dustLabel,
         tokenLabel, itemImage, costImage, buyButton, closeButton, backgroundButton, limitTagObj, saleObj,
         gemObj, goldObj, dustObj, tokenObj)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(buyButton, &PackageDetailUI::OnItemBuy);
  }
  void UpdateUI() override {
    const std::string sale = UIHelper::GetSaleText(_presenter->ItemId());
    titleLabel->SetText(_presenter->ItemName());
    infoLabel->SetText(_presenter->InfoText());
    itemImage->SetSprite(_presenter->ItemIcon());
    costImage->SetSprite(_presenter->PayTypeIconSprite());
    costLabel->SetText(_presenter->CostText());
    saleLabel->SetText(sale);
    saleObj->SetActive(!sale.empty());
    limitLabel->SetText(UIHelper::GetLocalText(3215, 1));
    limitTagObj->SetActive(_presenter->IsLimited());
    ShowPart(RewardType::Gem, gemObj, gemLabel);
    ShowPart(RewardType::Gold, goldObj, goldLabel);
    ShowPart(RewardType::Dust, dustObj, dustLabel);
    ShowPart(RewardType::HeroToken, tokenObj, tokenLabel);
  }

 private:
  // A package may hold several kinds at once, so each part shows or hides by its own count.
  void ShowPart(RewardType type, const Ref<Node>& part, const Ref<UiLabel>& label) {
    const int count = UIHelper::GetRewardCount(type, _presenter->RewardModel());
    part->SetActive(count > 0);
    label->SetText(UIHelper::GetGainAmountText(count));
  }
};

COMPONENT(PackageItemUI)
COMPONENT(PackageItemView)
COMPONENT(AdRemovePackageItemUI)
COMPONENT(AdRemovePackageItemView)
COMPONENT(PremiumPackageItemUI)
COMPONENT(PremiumPackageItemView)
COMPONENT(PackageShopUI)
COMPONENT(PackageShopView)
COMPONENT(PackageDetailUI)
COMPONENT(PackageDetailView)

// ------------------------------------------------------------------------------------------ what they can do

void PackageShopUI::UpdateUI() {
  std::vector<Pair<int, int>> rows = DbShop::instance().GetShopItemIdTabOrder(DbShop::Packages);
  // The higher tab order comes first, and the stable sort leaves equal ones as the table had them:
  // orders 5, 9, 5 for ids 1, 2, 3 give 2, 1, 3.
  std::ranges::stable_sort(rows, std::greater(), &Pair<int, int>::Second);
  std::vector<int> ids;
  for (const auto& row : rows)
    if (row.First >= DbShop::MONTH_PACKAGE_ID && row.First <= DbShop::SECOND_GEM_PACKAGE_ID)
      ids.push_back(row.First);
  // The id picks the template, and with it the kind of card: the month and ad packages need their
  // own rows, the others share one.
  _uiDic.Set(
      [this](int id) {
        return id == DbShop::MONTH_PACKAGE_ID       ? premiumTemplate
               : id == DbShop::AD_REMOVE_PACKAGE_ID ? adRemoveTemplate
                                                    : itemTemplate;
      },
      contentRect, ids);
  Presenter::UpdateUI();
}

// Three states in this order: not running shows the text of a plain package, gems to claim show
// their count, and otherwise the time left to the day limit.
std::string PremiumPackageItemUI::CostText() const {
  if (CanBuyPremium()) return PackageItemUI::CostText();
  if (PremiumCount() > 0) return UIHelper::GetLocalText(16, PremiumCount());
  return UIHelper::GetRestTimeText(ServerTimeUtil::instance().GetServerRestTimeToDayLimit());
}

// Follows the states of CostText(): buy, claim, or nothing while the countdown runs.
void PremiumPackageItemUI::OnItemSelected() {
  if (CanBuyPremium()) return PackageItemUI::OnItemSelected();
  if (PremiumCount() < 1) return;
  // The claim goes out as a purchase of the daily shop item, not of this card's own id.
  Request([](auto answer) { Data().Buy(DbShop::instance().PremiumDailyShopId(), answer); },
          [this] {
            OutgameHelper::ShowRecieveParticle(node());
            // Paints at once, so the count and the red dot don't wait for the next tick.
            UpdateUI();
          });
}

void PackageDetailUI::OnItemBuy() {
  // The request display goes up only if the price can be paid, but Buy() is called either way. The
  // key is set first, since both ways out of the purchase rely on clearing it.
  if (IsEnoughPrice()) _requestingKey = Data().ui()->ShowRequesting(false);
  constexpr int NotForSale = 31301;
  ShopItemUI::Buy(
      [this, type = Type()](int) {
        Lobby().Redraw();
        // Hero tokens get the result screen only if there are rewards to show there; otherwise the
        // particle tells of the gain. Exit() comes last, as the particle starts from this screen's
        // node.
        if (type == RewardType::HeroToken && !Data().GetRewards().empty())
          Lobby().ShowHeroGambleResult(0, false);
        else
          OutgameHelper::ShowRecieveParticle(node());
        Exit(false);
      },
      [this] {
        // The screen stays open after a failure, so Deactivated() doesn't clear the key and it has
        // to be dropped here.
        _requestingKey = {};
        Lobby().ShowMsg(UIHelper::GetLocalText(NotForSale), 2.0f);
      });
}

void OutgameController::ShowPackageShop() {
  HideMainLobby();
  // The main lobby was hidden just before, so the callback that brings it back must go with each
  // Show of this page.
  Show<PackageShopUI>([this] { ShowMainLobby(); });
}
void OutgameController::HidePackageShop() { Hide<PackageShopUI>(); }
void OutgameController::UpdatePackageShop() { Update<PackageShopUI>(); }
void OutgameController::ShowPackageDetail(int itemId) { Open<PackageDetailUI>({}, itemId); }
void OutgameController::HidePackagDetail() { Hide<PackageDetailUI>(); }

}  // namespace Veltharn::Outgame
