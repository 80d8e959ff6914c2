/*
 * Lists the cards of one kind, remembers the selected one by its id and puts it in a deck's slot.
 * Kind supplies what differs between heroes and items: the ids, the lookup, the slots and the
 * request. Equipping has two paths: without arrows the card goes straight to slot 0, and with
 * arrows they are shown until the owning screen calls EquipIn with a slot.
 */
#pragma once
#include "engine/Tween.h"
#include "engine/ui/ScrollView.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/matching/CardUI.h"

namespace Veltharn::Outgame {

// The list from which a deck is filled: what the player owns or, for the league, what its season allows.
template <class Kind>
class DeckTabUI : public Presenter {
 public:
  Ref<CardUI> itemTemplate;
  Ref<Node> content, emptyObject;
  Ref<engine::ScrollView> myScrollRect;
  std::vector<Ref<Node>> arrowObjs;  // point at the slots; none when only the first one counts
  FIELDS(Presenter, itemTemplate, content, emptyObject, myScrollRect, arrowObjs)

  explicit DeckTabUI(bool league = false) : _league(league) { _hasView = false; }

  void UpdateUI() override {
    const std::vector<int> ids = Ids();
    emptyObject->SetActive(ids.empty());
    _uiDic.Set(itemTemplate, content, Sorted<Kind>(ids, _league),
               [this](CardUI& card, const Collectible& thing) {
                 card.onSelected.Set(this, [this](int id) { OnSelected(id); });
                 card.onEquip.Set(this, [this](int id) { OnEquip(id); });
                 card.onInfo.Set(this, &Kind::ShowDetail);
                 card.Enter(thing, thing.id == _selectedId, false);
               });
  }

  void OnSelected(int id) {  // a second tap lets go
    if (!CanInput()) return;
    if (id == _selectedId) return OnUnselected();
    _selectedId = id;
    UpdateUI();
    // Comes after the update, since ScrollTo needs the card's row.
    ScrollTo(id);
  }
  void OnUnselected() {
    Release();
    if (IsOn()) UpdateUI();
  }
  void OnEquip(int id) {
    _selectedId = id;
    if (arrowObjs.empty()) return EquipIn(0);
    ShowArrows(true);
  }
  void EquipIn(int slot) {
    // A slot can be pressed with nothing selected; Find then ends it here.
    if (!CanInput() || !Kind::Find(_selectedId)) return;
    if (Kind::InSlot(slot, _league) == _selectedId)
      return OutgameHelper::ShowWarningMessage(Kind::AlreadyThere);
    // The selection is dropped only in the handler below, so a request that fails leaves it in
    // place for another try.
    Request([=, this](auto answer) { Kind::Draft(_selectedId, slot, _league, answer); },
            [this] {
              OnUnselected();
              myScrollRect->SetVertical(1);
              // This list has just redrawn itself, but the slots and the hero belong to the screen
              // around it.
              _league ? Lobby().UpdateRizUdeDeckConfig() : Lobby().UpdateDeckConfig();
              SoundMngr::instance()->PlaySound(SoundType::Equip);
            });
  }

 protected:
  void Activated() override { myScrollRect->SetVertical(1); }
  void Release() override {
    _selectedId = 0;
    ShowArrows(false);
  }

 private:
  std::vector<int> Ids() const {
    if (_league) return Kind::Allowed();
    std::vector<int> ids;
    for (const auto& own : Kind::All()) ids.push_back(Kind::Id(*own));
    return ids;
  }
  void ShowArrows(bool show) {
    for (const Ref<Node>& arrow : arrowObjs) arrow->SetActive(show);
  }
  void ScrollTo(int id) {
    constexpr float Above = 200;  // from the upper edge to the card's middle
    // Content 1000 high in a window of 600 can move by 400. Shorter content gives 0 and not a
    // negative number, which clamp could not take as its upper end.
    const float last = std::max(content->size().y - myScrollRect->node().size().y, 0.0f);
    // Rows lie at negative heights: a card at -500 scrolls to 300, one at -100 to 0 and, with a
    // last of 400, one at -900 to 400. The key has only its id set, so rows have to be matched by
    // id alone.
    const float middle = -_uiDic[{.id = id}]->node().localPosition().y;
    // An earlier scroll still running would pull the content towards another card.
    engine::StopTweens(content.get());
    engine::MoveTo(content, {0, std::clamp(middle - Above, 0.0f, last)}, 0.25f).SetEase(engine::Ease::Linear);
  }

  const bool _league;
  int _selectedId = 0;
  RowSet<Collectible, CardUI> _uiDic;
};

}  // namespace Veltharn::Outgame
