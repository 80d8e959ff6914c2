/*
 * Shows the hero who will run and the items in their slots, and keeps one of two card lists open
 * below them. An update fills the slots, closes the list of the other tab, opens the current one
 * and then refreshes the view. Choosing is left to the lists: a press on a slot asks the item list
 * to put its selected item there.
 */
#include "lobby/matching/DeckScreenUI.h"

namespace Veltharn::Outgame {

class DeckScreenView : public ViewOf<DeckScreenUI> {
 public:
  Ref<UiLabel> levelLabel;
  Ref<Image> cardImage;
  std::vector<Ref<Node>> labels;  // by grade
  Ref<Animator> heroAnimator;
  Ref<Node> heroObject, shadowObj;  // shown while there is a hero
  Ref<TabHandler> tabHandler;
  Ref<ClickButton> frameButton, gameStartButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, levelLabel, cardImage, labels, heroAnimator, heroObject, shadowObj, tabHandler, frameButton,
         gameStartButton, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(frameButton, &DeckScreenUI::OnItemUnselected);
    Click(gameStartButton, &DeckScreenUI::GameStart);
    On(tabHandler->onNotify, [this](int tab) { _presenter->OnTabChanged(tab); });
  }
  void UpdateUI() override {
    const std::shared_ptr<Hero> hero = _presenter->Model();
    // Without a hero the grade is 0, which gives frame 0 and lights no label.
    const int grade = hero ? hero->GetGrade() : 0;
    heroObject->SetActive(hero != nullptr);
    shadowObj->SetActive(hero != nullptr);
    heroAnimator->node().SetActive(hero != nullptr);
    heroAnimator->SetInteger("HeroId_n", hero ? hero->hero_id : 0);
    levelLabel->SetText(UIHelper::GetLevelText(hero ? hero->GetLevel() : 1));
    cardImage->SetSprite(UIHelper::GetCardFrame(grade));
    // The first label stands for grade 1: grade 3 shows labels[2] alone.
    for (size_t i = 0; i < labels.size(); ++i) labels[i]->SetActive(grade == static_cast<int>(i) + 1);
    gameStartButton->SetInteractable(hero != nullptr);
    tabHandler->UpdateUI(_presenter->TabIndex());
  }
};

COMPONENT(DeckScreenView)

void DeckScreenUI::UpdateUI() {
  for (size_t i = 0; i < _slots.size(); ++i) {
    const int slot = static_cast<int>(i), item = ItemKind::InSlot(slot, _league);
    _slots[i]->onClicked.Set(this, [this, slot] { _itemTabUI->EquipIn(slot); });
    // An id in the deck that Find doesn't know is entered as 0, like an empty slot.
    _slots[i]->Enter(ItemKind::Find(item) ? item : 0, MileageDetailItemUI::ItemMode, false);
  }
  _tabIndex == 0 ? _itemTabUI->Close() : _heroTabUI->Close();
  _tabIndex == 0 ? _heroTabUI->Open() : _itemTabUI->Open();
  Presenter::UpdateUI();
}

void DeckScreenUI::OnTabChanged(int idx) {
  if (!CanInput()) return;
  _tabIndex = idx;
  UpdateUI();
}

void DeckScreenUI::OnItemUnselected() {
  // Both are told, whichever is open; a closed list drops its selection without redrawing.
  _heroTabUI->OnUnselected();
  _itemTabUI->OnUnselected();
}

void DeckScreenUI::Release() {
  _heroTabUI->Close();
  _itemTabUI->Close();
  // Enter without a tab index leaves the tab as it is, so this makes such an opening start with
  // the heroes.
  _tabIndex = 0;
}

}  // namespace Veltharn::Outgame
