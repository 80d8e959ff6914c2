/*
 * Lists the chances of the hero and item boxes on two tabs. GambleDetailUI builds one row per shop
 * id for both kinds, and each row adds up its reward pack's chances by grade. The selected tab
 * lives in the presenter; a tap changes it there and redraws, and the view then shows the matching
 * list.
 */
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// The chances of one box.
class GambleChanceUI : public ShopItemUI {
 public:
  // Several tokens may share a grade, so their chances are summed: 0.02 and 0.03 give 0.05. Hero
  // tokens take precedence, and item tokens count only when there are none. Without a reward pack
  // the result is 0.
  float Chance(int grade) const {
    float chance = 0;
    if (const RewardPack* reward = RewardModel())
      for (const RewardToken& token :
           reward->hero_tokens.empty() ? reward->item_token.info : reward->hero_tokens)
        if (token.grade == grade) chance += token.chance;
    return chance;
  }
};

class GambleChanceView : public ViewOf<GambleChanceUI> {
 public:
  Ref<Image> itemImage;
  Ref<UiLabel> nameLabel;
  std::vector<Ref<UiLabel>> chanceLabels;  // by grade
  FIELDS(View, itemImage, nameLabel, chanceLabels)

  void UpdateUI() override {
    itemImage->SetSprite(_presenter->ItemIcon());
    nameLabel->SetText(_presenter->ItemName());
    for (int i = 0; i < std::ssize(chanceLabels); ++i) {
      // Labels count from 0 but grades from 1, so the first label shows grade 1.
      const float chance = _presenter->Chance(i + 1);
      // Chances are fractions: 0.125 becomes "12.5%", with at most two decimals. A grade that
      // cannot come up gets a dash.
      chanceLabels[i]->SetText(chance > 0 ? Format("{0:0.##}%", chance * 100) : "-");
    }
  }
};

// What may be in the boxes.
class GambleDetailUI : public ListedPresenter {
 public:
  Ref<GambleChanceUI> heroTemplate, itemTemplate;
  Ref<Node> heroRect, itemRect;
  FIELDS(Presenter, heroTemplate, itemTemplate, heroRect, itemRect)

  bool Enter(int tab, bool forced) override {
    // The requested tab counts only when the screen is being opened; entering it again while it is
    // on keeps the player's choice.
    if (!_isOn) _currentTab = tab;
    return Presenter::Enter(forced);
  }
  void OnNotify(int tab) {
    _currentTab = tab;
    UpdateUI();
  }
  void UpdateUI() override {
    // Both lists are filled whichever tab is open, so switching only has to change their
    // visibility.
    _heroes.Set(heroTemplate, heroRect, DbShop::instance().GetShopItemId(DbShop::HeroBoxes));
    _items.Set(itemTemplate, itemRect, DbShop::instance().GetShopItemId(DbShop::ItemBoxes));
    ListedPresenter::UpdateUI();
  }
  int CurrentTab() const { return _currentTab; }

 private:
  RowSet<int, GambleChanceUI> _heroes, _items;
  int _currentTab = 0;
};

class GambleDetailView : public ViewOf<GambleDetailUI> {
 public:
  Ref<TabHandler> tabHandler;
  Ref<Node> heroObject, itemObject;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, tabHandler, heroObject, itemObject, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    On(tabHandler->onNotify, [this](int tab) { _presenter->OnNotify(tab); });
  }
  void UpdateUI() override {
    tabHandler->UpdateUI(_presenter->CurrentTab());
    // Tab 0 is heroes and tab 1 items; any other number would hide both lists.
    heroObject->SetActive(_presenter->CurrentTab() == 0);
    itemObject->SetActive(_presenter->CurrentTab() == 1);
  }
};

COMPONENT(GambleChanceUI)
COMPONENT(GambleChanceView)
COMPONENT(GambleDetailUI)
COMPONENT(GambleDetailView)

void OutgameController::ShowGambleDetail(int tab) { Show<GambleDetailUI>({}, tab); }

}  // namespace Veltharn::Outgame
