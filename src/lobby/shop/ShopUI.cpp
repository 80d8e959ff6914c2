/*
 * Switches between the shop's pages by one value, _tab. A tap goes from the view's TabHandler to
 * OnTabIndexRecv, and UpdateUI then enters the chosen page and closes the others. The handler
 * counts from 0 while the table's tabs begin at HeroBoxes, so OnTabIndexRecv and TabIndex convert
 * between the two. Enter starts the shop's music, and Release returns to that of the room.
 */
#include "core/SoundMngr.h"
#include "engine/ui/ScrollView.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// Four pages of offers. Each is a presenter of its own.
class ShopUI : public ListedPresenter {
 public:
  std::vector<Ref<Presenter>> pages;  // in the order of `DbShop::Tab`
  std::vector<Ref<engine::ScrollView>> scrolls;
  Ref<Node> redDot;  // an ad can be watched
  FIELDS(Presenter, pages, scrolls, redDot)

  bool Enter(int tab, bool) override {
    SetTab(tab);
    SoundMngr::instance()->PlayBgm(EBgmType::Shop);
    return Open();
  }
  void UpdateUI() override;
  void UpdateRedDot();

  void OnTabIndexRecv(int idx) { SetTab(DbShop::HeroBoxes + idx); }
  void OnPressGambleDetail() { Lobby().ShowGambleDetail(_tab == DbShop::HeroBoxes ? 0 : 1); }
  int TabIndex() const { return _tab - DbShop::HeroBoxes; }

 protected:
  void Release() override { OutgameHelper::PlayRoomBgm(); }
  void Deactivated() override {
    // Puts the lists back to their start, so the next visit doesn't open halfway along.
    for (const auto& scroll : scrolls) scroll->SetHorizontal(0);
  }

 private:
  void SetTab(int tab) {
    // A value outside the range is ignored and the tab shown last stays, HeroBoxes at first.
    if (tab >= DbShop::HeroBoxes && tab <= DbShop::GoodsOffers) _tab = tab;
  }
  int _tab = DbShop::HeroBoxes;
};

class ShopView : public ViewOf<ShopUI> {
 public:
  Ref<ClickButton> gambleDetailButton;
  Ref<ExitButton> backButton;
  Ref<TabHandler> tabs;
  FIELDS(View, gambleDetailButton, backButton, tabs)

  void Initialized() override {
    ExitBy(backButton);
    Click(gambleDetailButton, &ShopUI::OnPressGambleDetail);
    On(tabs->onNotify, [this](int tab) {
      // The tab must be stored before the redraw, which picks the page by it.
      _presenter->OnTabIndexRecv(tab);
      _presenter->UpdateUI();
    });
  }
  void UpdateUI() override { tabs->UpdateUI(_presenter->TabIndex()); }
};

COMPONENT(ShopUI)
COMPONENT(ShopView)

void ShopUI::UpdateUI() {
  // The chosen page is entered on each update, also when it is already open, which makes it draw
  // its offers again.
  for (int i = 0; i < std::ssize(pages); ++i)
    i == TabIndex() ? void(pages[i]->Enter(false)) : pages[i]->Close();
  UpdateRedDot();
  Presenter::UpdateUI();
}

void ShopUI::UpdateRedDot() { redDot->SetActive(OutgameHelper::HasAdOffer()); }

void OutgameController::ShowShop(DbShop::Tab tab) {
  HidePackageShop();  // brings the hub back
  HideMainLobby();
  Show<ShopUI>([this] { ShowMainLobby(); }, tab);
}
void OutgameController::UpdateShop() { Update<ShopUI>(); }
void OutgameController::UpdateShopRedDot() { Screen<ShopUI>()->UpdateRedDot(); }

}  // namespace Veltharn::Outgame
