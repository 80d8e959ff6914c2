// Elements that something consumes: one row each, with its name in a tooltip.
#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The picture of an element in the frame of its grade, whose letter stands on a band.
void ShowElement(int element_id, const Ref<Image>& icon, const Ref<Image>& frame, const Ref<Image>& band,
                 const Ref<UiLabel>& grade);

// An element that a hero's next skill level or a piece of furniture needs.
class ElementNeedItemUI : public Presenter {
 public:
  Ref<Node> toolTipObj;
  FIELDS(Presenter, toolTipObj)

  Signal<int> onSelected;

  // Without a hero: for the element in a slot of a room's item.
  bool Enter(int element_id, int amount, int hero_id, int room_item_id, int slot, bool forced);

  int ElementId() const { return _itemId; }
  int ElementHaveAmount() const;
  int ElementNeedAmount() const;
  bool HasEnough() const;

  void ShowToolTip();
  void HideToolTip();
  bool ToolTipActive() const { return toolTipObj && toolTipObj->activeSelf(); }

 protected:
  void Release() override;

 private:
  int _itemId = 0, _needAmount = 0, _heroId = 0, _roomItemId = 0, _slotId = 0;
};

// Element rows of which at most one shows its tooltip.
class ElementRows : public RowSet<int, ElementNeedItemUI> {
 public:
  template <class Fill>
  void Set(const Ref<ElementNeedItemUI>& from, const Ref<Node>& parent, const std::vector<int>& keys,
           Fill fill) {
    RowSet::Set(from, parent, keys, [&](ElementNeedItemUI& row, int key) {
      row.onSelected.Set(&row, [this, key] { Select(key); });
      fill(row, key);
    });
  }
  bool HideAllToolTip();  // true when one was open

 private:
  void Select(int key);
};

}  // namespace Veltharn::Outgame
