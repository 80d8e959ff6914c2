/*
 * Lets the player spend mileage on tokens of one chosen hero or item. The screen and its view are
 * templates over a traits struct that supplies the table, the grades, the token rate and the
 * exchange call, so heroes and items share the logic. The screen holds the chosen id and a count
 * of exchange units; clicks in the view reach its handlers, which change that state and redraw,
 * and the view works out its labels, gauges and buttons from it. After an exchange succeeds the
 * choice is cleared and the lobby redrawn.
 */
#include "core/tables/DbGrade.h"
#include "lobby/progression/Growth.h"
#include "lobby/progression/MileageDetailItemUI.h"

namespace Veltharn::Outgame {

// Everything that differs between heroes and items is reached through these names, so a name added
// here is needed in ItemMileage too.
struct HeroMileage : HeroGrowth {
  // Both ends are included: heroes of grades 3 and 4 are listed, items of grades 2 and 3.
  static constexpr int LowestGrade = 3, HighestGrade = 4;
  static constexpr auto Tokens = DbGrade_Int::hero_mileage_token;
  static constexpr auto Cell = MileageDetailItemUI::HeroMode;
  static Sprite TokenSprite(int grade) { return UIHelper::GetHeroTokenSprite(grade); }
  static void Exchange(int id, int times, auto answer) { Data().MileageToHeroToken(id, times, answer); }
  static void ShowResult() { Lobby().ShowHeroGambleResult(0, false); }
};

struct ItemMileage : ItemGrowth {
  static constexpr int LowestGrade = 2, HighestGrade = 3;
  static constexpr auto Tokens = DbGrade_Int::item_mileage_token;
  static constexpr auto Cell = MileageDetailItemUI::ItemMode;
  static Sprite TokenSprite(int grade) { return UIHelper::GetItemTokenSprite(grade); }
  static void Exchange(int id, int times, auto answer) { Data().MileageToItemToken(id, times, answer); }
  static void ShowResult() { Lobby().ShowItemGambleResult(0, false, false); }
};

// Mileage turns into tokens of a hero or an item that the player chooses, in units of 100.
template <class Kind>
class MileageDetailUI : public ListedPresenter {
 public:
  using Things = Kind;
  // Mileage that one unit costs. _useMileageAmount counts units, not mileage: 3 units are shown
  // and checked as 300, while Exchange() is given the 3.
  static constexpr int MileageFeeAmount = 100;

  Ref<MileageDetailItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  void UpdateUI() override {
    std::vector<int> ids;
    for (const int id : Kind::Table::instance().GetKeys())
      if (const int grade = Kind::Table::instance().GetGrade(id);
          grade >= Kind::LowestGrade && grade <= Kind::HighestGrade)
        ids.push_back(id);
    // Highest rank first. The deck flag is cleared on a local description before ranking, so
    // whatever weight Rank() gives it drops out of the order.
    std::ranges::sort(ids, std::greater{}, [](int id) {
      Collectible thing = Describe<Kind>(id);
      thing.inDeck = false;
      return thing.Rank();
    });
    // The selection frame is decided here by comparing ids, so a new choice needs the whole list
    // set again. That is why OnItemSelected() calls this method and the amount handlers redraw the
    // view alone.
    _uiList.Set(itemTemplate, contentRect, ids, [this](MileageDetailItemUI& cell, int id) {
      cell.onClicked.Set(this, [this](int chosen) { OnItemSelected(chosen); });
      cell.Enter(id, Kind::Cell, false);
      cell.SetActiveSelectFrame(id == _selectedId);
    });
    Presenter::UpdateUI();
  }
  void OnItemSelected(int id) {
    if (!CanInput()) return;
    // The unit count is kept when the choice moves to another id; Choose() is what zeroes it.
    _selectedId = id;
    UpdateUI();
  }
  void OnMileageAmountIncrease() {
    // The next unit is tested before it is taken, so this step cannot pass the balance: with 250,
    // the second unit passes (200 <= 250) and a third would need 300.
    if ((_useMileageAmount + 1) * MileageFeeAmount <= CurrMileageAmount()) ++_useMileageAmount;
    _view->UpdateUI();
  }
  void OnMileageAmountDecrease() {
    if (_useMileageAmount > 0) --_useMileageAmount;
    _view->UpdateUI();
  }
  void OnInfoOpen() { Lobby().ShowMsg(UIHelper::GetLocalText(3243), 2.0f); }
  void OnConfirmUseMileage() {
    // Nothing is sent until the dialog is accepted. UseMileage() then reads the id and the units
    // from the fields, not from the text shown here.
    Lobby().ShowMsgDialog(
        UIHelper::GetNotice(),
        UIHelper::GetLocalText(3244, Kind::Name(_selectedId), AdditiveToken(), UseMileageAmount()),
        engine::Guard(this, [this] { UseMileage(); }), {}, true);
  }

  int SelectedId() const { return _selectedId; }
  int UseMileageAmount() const { return _useMileageAmount * MileageFeeAmount; }
  // Integer division drops the remainder: a stored 25099 counts as 250, and it is this figure that
  // limits the units and fills the mileage gauge.
  int CurrMileageAmount() const { return Data().user()->mileage / 100; }
  // Tokens the pending units would bring: 3 units at a rate of 20 for the chosen grade give 60.
  // With nothing chosen the result is 0.
  int AdditiveToken() const {
    const int grade = Kind::Table::instance().GetGrade(_selectedId);
    return _selectedId < 1 ? 0 : _useMileageAmount * DbGrade::instance().GetInt(grade, Kind::Tokens);
  }

 protected:
  void Release() override {
    Choose(0);
    Lobby().HideMsg();
  }

 private:
  // Sets both fields together, so that no units are left over from an earlier choice; 0 means that
  // nothing is chosen.
  void Choose(int id) {
    _selectedId = id;
    _useMileageAmount = 0;
  }
  void UseMileage() {
    // The lambda reads both fields through `this`, so they must keep their values until it has
    // run. They are cleared only in the callback below.
    Request([this](auto answer) { Kind::Exchange(_selectedId, _useMileageAmount, answer); },
            [this] {
              // An answer without rewards skips the result screen but still clears the choice.
              // Choose(0) comes before Redraw(), so the redraw already finds nothing selected.
              if (!Data().GetRewards().empty()) Kind::ShowResult();
              Choose(0);
              Lobby().Redraw();
            });
  }

  int _selectedId = 0, _useMileageAmount = 0;
  RowSet<int, MileageDetailItemUI> _uiList;
};

template <class P>
class MileageDetailView : public ViewOf<P> {
 public:
  Ref<UiLabel> epicTokenLabel, levelLabel, tokenCountLabel;
  Ref<Image> tokenIcoImage, cardImage;
  Ref<GaugeHandler> mileageGauge, changeLevelGauge;
  Ref<UiLabel> mileageUseAmountLabel;
  Ref<ClickButton> confirmButton, decreaseButton, increaseButton, infoButton;
  Ref<ExitButton> cancelButton, backgroundButton;
  Ref<Node> unselectedGroup, selectedGroup, arrowObject;
  std::vector<Ref<Node>> rarityLabels;  // by grade
  FIELDS(View, epicTokenLabel, levelLabel, tokenCountLabel, tokenIcoImage, cardImage, mileageGauge,
         changeLevelGauge, mileageUseAmountLabel, confirmButton, decreaseButton, increaseButton, infoButton,
         cancelButton, backgroundButton, unselectedGroup, selectedGroup, arrowObject, rarityLabels)

  void Initialized() override {
    this->ExitBy(cancelButton, backgroundButton);
    this->Click(confirmButton, &P::OnConfirmUseMileage);
    this->Click(decreaseButton, &P::OnMileageAmountDecrease);
    this->Click(increaseButton, &P::OnMileageAmountIncrease);
    this->Click(infoButton, &P::OnInfoOpen);
  }
  void UpdateUI() override {
    using Kind = typename P::Things;
    const P& screen = *this->_presenter;
    // With id 0 the table is not asked and the grade stays 0.
    const int id = screen.SelectedId(), grade = id ? Kind::Table::instance().GetGrade(id) : 0;
    const auto own = Kind::Find(id);
    unselectedGroup->SetActive(id < 1);
    selectedGroup->SetActive(id > 0);
    cardImage->SetSprite(UIHelper::GetCardFrame(grade));
    ShowGrade(rarityLabels, grade);
    levelLabel->SetText(UIHelper::GetLevelText(own ? own->GetLevel() : 1, 41));
    tokenIcoImage->SetSprite(Kind::TokenSprite(grade));
    ShowRate(epicTokenLabel, 3);

    // Previews the state after the exchange: 30 tokens held and 20 pending against a need of 50
    // read 50 of 50, and the arrow appears. One not yet owned starts from 0 and is measured
    // against the need of level 1.
    const int added = screen.AdditiveToken(), tokens = (own ? own->GetCurrentToken() : 0) + added;
    const int needed = own ? own->GetCurrentLevelUpToken() : Kind::Levels::instance().GetToken(1, grade);
    // Judged by the tokens held now, without the pending ones. Once it is true, the confirm,
    // decrease and increase buttons are all off and the arrow is hidden.
    const bool full = own && own->token >= own->GetMaxToken();
    mileageGauge->Set(screen.CurrMileageAmount(), P::MileageFeeAmount);
    changeLevelGauge->Set(tokens, needed);
    mileageUseAmountLabel->SetText(Format("{0:#,0}", screen.UseMileageAmount()));
    tokenCountLabel->SetText(UIHelper::GetGainAmountText(added));
    arrowObject->SetActive(tokens >= needed && !full);
    confirmButton->SetInteractable(screen.UseMileageAmount() > 0 && !full);
    decreaseButton->SetInteractable(screen.UseMileageAmount() > 0 && !full);
    increaseButton->SetInteractable(!full);
  }

 protected:
  // Shows what a single unit yields at a grade. The shared view fills grade 3, which both kinds
  // list; the derived views add grade 4 for heroes and grade 2 for items.
  static void ShowRate(const Ref<UiLabel>& label, int grade) {
    label->SetText(UIHelper::GetGainAmountText(DbGrade::instance().GetInt(grade, P::Things::Tokens)));
  }
};

class MileageHeroDetailUI : public MileageDetailUI<HeroMileage> {};

class MileageHeroDetailView : public MileageDetailView<MileageHeroDetailUI> {
 public:
  Ref<UiLabel> heroNameLabel, legendTokenLabel;
  Ref<Animator> heroAnimator;
  FIELDS(MileageDetailView, heroNameLabel, legendTokenLabel, heroAnimator)

  void UpdateUI() override {
    MileageDetailView::UpdateUI();
    heroNameLabel->SetText(UIHelper::GetHeroName(_presenter->SelectedId()));
    // With nothing chosen the animator keeps its last hero id instead of being given 0.
    if (_presenter->SelectedId()) heroAnimator->SetInteger("HeroId_n", _presenter->SelectedId());
    ShowRate(legendTokenLabel, 4);
  }
};

class MileageItemDetailUI : public MileageDetailUI<ItemMileage> {};

class MileageItemDetailView : public MileageDetailView<MileageItemDetailUI> {
 public:
  Ref<UiLabel> itemNameLabel, rareTokenLabel;
  Ref<Image> itemImage;
  FIELDS(MileageDetailView, itemNameLabel, rareTokenLabel, itemImage)

  void UpdateUI() override {
    MileageDetailView::UpdateUI();
    itemNameLabel->SetText(UIHelper::GetItemName(_presenter->SelectedId()));
    itemImage->SetSprite(UIHelper::GetItemSprite(_presenter->SelectedId()));
    ShowRate(rareTokenLabel, 2);
  }
};

COMPONENT(MileageHeroDetailUI)
COMPONENT(MileageHeroDetailView)
COMPONENT(MileageItemDetailUI)
COMPONENT(MileageItemDetailView)

void OutgameController::ShowMileageHeroDetail() { Show<MileageHeroDetailUI>({}); }
void OutgameController::ShowMileageItemDetail() { Show<MileageItemDetailUI>({}); }

}  // namespace Veltharn::Outgame
