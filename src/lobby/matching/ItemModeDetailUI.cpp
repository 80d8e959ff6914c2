/*
 * Presents a small set of pages, one for the race as a whole and one for each item in the table,
 * chosen by tab. A tab press changes the index in the presenter, and the view then pulls the
 * matching page and fills the texts, the picture and the help from it. The two arrows scroll the
 * strip of tabs and leave the chosen page alone.
 */
#include "engine/Tween.h"
#include "engine/ui/ScrollView.h"
#include "lobby/framework/LobbyScreen.h"
#include "race/hud/IngameHelpCtrl.h"

namespace Veltharn::Outgame {

// Shows how an item race goes, and what each of the items does.
class ItemModeDetailUI : public ListedPresenter {
 public:
  struct Page {
    int name, desc;
    const char* icon;
    IngameHelpType help;
  };

  Ref<engine::ScrollView> myScrollRect;  // of the tabs
  FIELDS(Presenter, myScrollRect)

  void OnButtonSelected(int idx) {
    // Pressing the chosen tab again goes back to page 0: with 3 shown, another 3 gives 0, while 5
    // gives 5.
    _selectIdx = idx == _selectIdx ? 0 : idx;
    UpdateUI();
  }
  void OnNextMemberShow() { Scroll(true); }
  void OnPrevMemberShow() { Scroll(false); }

  int SelectIdx() const { return _selectIdx; }
  const Page& Shown() const;

 protected:
  // The strip begins at its start, which also sets the arrows: next is shown, prev hidden.
  void Activated() override { OnPrevMemberShow(); }
  // Without this a reused screen would open on the item that was chosen last.
  void Release() override { _selectIdx = 0; }

 private:
  void Scroll(bool toEnd);

  int _selectIdx = 0;  // 0: the race as a whole
};

class ItemModeDetailView : public ViewOf<ItemModeDetailUI> {
 public:
  Ref<UiLabel> itemNameLabel, descLabel;
  Ref<Image> itemImage;
  Ref<TabHandler> btnHandler;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<ClickButton> nextButton, prevButton;
  Ref<Node> bannerObj, ingameHelpRect;
  Ref<IngameHelpCtrl> ingameHelpCtrl;
  FIELDS(View, itemNameLabel, descLabel, itemImage, btnHandler, closeButton, backgroundButton, nextButton,
         prevButton, bannerObj, ingameHelpRect, ingameHelpCtrl)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    On(btnHandler->onNotify, [this](int idx) { _presenter->OnButtonSelected(idx); });
    Click(nextButton, &ItemModeDetailUI::OnNextMemberShow);
    Click(prevButton, &ItemModeDetailUI::OnPrevMemberShow);
  }
  void UpdateUI() override {
    const ItemModeDetailUI::Page& page = _presenter->Shown();
    bannerObj->SetActive(page.icon != nullptr);
    itemNameLabel->SetText(UIHelper::GetLocalText(page.name));
    descLabel->SetText(UIHelper::GetLocalText(page.desc));
    // Page 0 has no icon, so the image keeps its previous sprite and only the banner is switched
    // off.
    if (page.icon) itemImage->SetSprite(ResLoader::instance().GetSprite(page.icon));
    btnHandler->UpdateUI(_presenter->SelectIdx());
    ingameHelpCtrl->Play(page.help, ingameHelpRect.get());
  }
  void ShowWay(bool atEnd) {  // to the other tabs
    nextButton->node().SetActive(!atEnd);
    prevButton->node().SetActive(atEnd);
  }
  void Hide() override {
    ingameHelpCtrl->Stop();
    View::Hide();
  }
};

COMPONENT(ItemModeDetailUI)
COMPONENT(ItemModeDetailView)

const ItemModeDetailUI::Page& ItemModeDetailUI::Shown() const {
  using enum IngameHelpType;
  // The tab index picks the row directly, so the rows must stay in the order of the tabs.
  static const Page Pages[] = {
      {30717, 3388, nullptr, ItemBattle},
      {3390, 3399, "Ico_Item_Booster", Booster},
      {3391, 3400, "Ico_Item_Wings", Wing},
      {3392, 3401, "Ico_Item_UFO", UFO},
      {3393, 3402, "Ico_Item_Snowball", Snowball},
      {3394, 3403, "Ico_Item_Siren", Siren},
      {3395, 3404, "Icon_Item_Scaleup", Supersizing},
      {3396, 3405, "Item_Missile1_icon", Missile1},
      {3397, 3406, "Ico_Item_Missile2", Missile2},
      {3398, 3407, "Ico_Item_Thuner", Thunderbolt},
  };
  // An index outside the table falls back to the race page: with ten rows, 9 is the last item,
  // while 10 and -1 both give row 0.
  return Pages[_selectIdx > 0 && _selectIdx < static_cast<int>(std::size(Pages)) ? _selectIdx : 0];
}

void ItemModeDetailUI::Scroll(bool toEnd) {
  Get<ItemModeDetailView>()->ShowWay(toEnd);
  // The strip glides from wherever it stands now to 1 (end) or 0 (start). The arrows have already
  // been swapped above, so they do not wait for the movement.
  engine::Change(
      *myScrollRect, [this] { return myScrollRect->Position().x; },
      [this](double x) { myScrollRect->SetHorizontal(static_cast<float>(x)); }, toEnd ? 1 : 0, 0.25f);
}

void OutgameController::ShowItemModeDetail() { Show<ItemModeDetailUI>({}); }

}  // namespace Veltharn::Outgame
