/*
 * Shows the collection as two pages, heroes and items, with one open at a time. A page lists every
 * id in its kind's table, owned or not. News is found by counting: the number owned now is
 * compared with the number stored when the page was last opened, and a difference lights the red
 * dot. Opening a page stores the new number and has the dots refreshed.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "engine/ui/ScrollView.h"
#include "lobby/matching/CardUI.h"

namespace Veltharn::Outgame {

// All heroes or all items that there are. Seeing them takes the mark off those that are new.
template <class Kind>
class DeckPageUI : public Presenter {
 public:
  Ref<CardUI> viewTemplate;
  Ref<Node> contentRect;
  Ref<engine::ScrollView> myScrollRect;
  FIELDS(Presenter, viewTemplate, contentRect, myScrollRect)

  void UpdateUI() override {
    _uiDic.Set(viewTemplate, contentRect, Sorted<Kind>(Kind::Table::instance().GetKeys()),
               [](CardUI& card, const Collectible& thing) {
                 card.onSelected.Set(&card, &Kind::ShowDetail);
                 card.Enter(thing, false, false);
               });
  }

  static int Count() { return static_cast<int>(Kind::All().size()); }
  static std::string CountText() {
    // With 5 owned out of 12 this reads "5 / 12", and only the 5 is coloured.
    return UIHelper::GetColorText("#a5d84a", std::to_string(Count())) + " / " +
           std::to_string(Kind::Table::instance().GetKeys().size());
  }
  // Any difference counts, so owning fewer than the stored number lights the dot as well.
  static bool HasNew() { return Count() != LocalPrefs().GetInt(Kind::CountKey); }

 protected:
  DeckPageUI() { _hasView = false; }
  void Activated() override {
    myScrollRect->SetVertical(1);
    // Stored before the dots are refreshed, because HasNew reads it back; the other way round the
    // dot would stay lit.
    LocalPrefsHelper::instance().SetInt(Kind::CountKey, Count());
    Lobby().UpdateDeckRedDot();
  }

 private:
  RowSet<Collectible, CardUI> _uiDic;
};

// Each kind gets a class of its own, by which fields and COMPONENT can name it.
class HeroDeckUI : public DeckPageUI<HeroKind> {};
class ItemDeckUI : public DeckPageUI<ItemKind> {};

// The player's collection.
class DeckUI : public ListedPresenter {
 public:
  enum class EMode { Hero, Item };
  Ref<HeroDeckUI> heroDeck;
  Ref<ItemDeckUI> itemDeck;
  Ref<Node> heroRedDot, itemRedDot;
  FIELDS(Presenter, heroDeck, itemDeck, heroRedDot, itemRedDot)

  bool Enter(int mode, bool) override {
    // The mode is set before Open, so the first drawing already has the right page. While the
    // screen is closed this only stores it.
    OnTabIndexRecv(mode);
    return Open();
  }
  void OnTabIndexRecv(int index) {
    // Tabs and modes share their numbers, 0 for heroes and 1 for items, so the order of EMode has
    // to match the tabs.
    _mode = EMode(index);
    if (IsOn()) UpdateUI();
  }
  void UpdateUI() override {
    const bool heroes = _mode == EMode::Hero;
    heroes ? itemDeck->Close() : heroDeck->Close();
    heroes ? heroDeck->Open() : itemDeck->Open();
    // Follows the opening of the page, which may just have stored a new count.
    UpdateRedDot();
    Presenter::UpdateUI();
  }
  void UpdateRedDot() {
    heroRedDot->SetActive(HeroDeckUI::HasNew());
    itemRedDot->SetActive(ItemDeckUI::HasNew());
  }
  EMode Mode() const { return _mode; }

 protected:
  void Release() override {
    // A page left open would not be activated at the next visit, and its new things would keep
    // their mark.
    heroDeck->Close();
    itemDeck->Close();
  }

 private:
  EMode _mode = EMode::Hero;
};

class DeckView : public ViewOf<DeckUI> {
 public:
  Ref<UiLabel> titleLabel, countLabel;
  Ref<ExitButton> backButton;
  Ref<TabHandler> tabHandler;
  FIELDS(View, titleLabel, countLabel, backButton, tabHandler)

  void Initialized() override {
    ExitBy(backButton);
    On(tabHandler->onNotify, [this](int tab) { _presenter->OnTabIndexRecv(tab); });
  }
  void UpdateUI() override {
    const bool heroes = _presenter->Mode() == DeckUI::EMode::Hero;
    titleLabel->SetText(UIHelper::GetLocalText(heroes ? 23 : 20));
    countLabel->SetText(heroes ? HeroDeckUI::CountText() : ItemDeckUI::CountText());
    tabHandler->UpdateUI(static_cast<int>(_presenter->Mode()));
  }
};

COMPONENT(HeroDeckUI)
COMPONENT(ItemDeckUI)
COMPONENT(DeckUI)
COMPONENT(DeckView)

void OutgameController::ShowDeck(int index) {
  Show<DeckUI>([this] { UpdateLobby(); }, index);
}
void OutgameController::HideDeck() { Hide<DeckUI>(); }
void OutgameController::UpdateDeck() { Update<DeckUI>(); }
// Touches the dots alone. A page calls this while the screen's UpdateUI is opening it, so a full
// update here would start that method again from within.
void OutgameController::UpdateDeckRedDot() { Screen<DeckUI>()->UpdateRedDot(); }

}  // namespace Veltharn::Outgame
