/*
 * Shows equipped items as a row of slots, each with an icon, a grade frame and a cooldown. The set
 * finds a slot by its index and passes the work on to it. Icon and cooldown are independent:
 * clearing one leaves the other as it was.
 */
#include "race/hud/EquippedItem.h"

#include "core/tables/DbItem.h"
#include "race/hud/HudTools.h"

namespace Veltharn::Run::UI {

COMPONENT(EquippedItem)
COMPONENT(EquippedItemSet)

void EquippedItem::SetIcon(int itemId, SpriteRef gradeFrame) {
  const SpriteRef icon = UIHelper::GetItemSprite(itemId);
  if (!icon) return ClearIcon();
  if (gradeFrame) _frame->SetSprite(gradeFrame);
  _frame->SetEnabled(true);
  _icon->SetSprite(icon);
  _icon->SetEnabled(true);
}

void EquippedItem::ClearIcon() {
  _frame->SetEnabled(false);
  _icon->SetEnabled(false);
}

void EquippedItem::SetCool(float restRatio, float restTime) {
  _cool->fill = restRatio;
  _coolText->SetEnabled(restRatio > 0);  // a working item counts nothing
  const int seconds = engine::ToInt(restTime);
  // The text is rewritten only when the whole number changes. ClearCool hides the label but keeps
  // its text, so _seconds still matches it.
  if (std::exchange(_seconds, seconds) != seconds) _coolText->SetText(std::to_string(seconds));
}

void EquippedItem::ClearCool() {
  _cool->fill = 0;
  _coolText->SetEnabled(false);
}

void EquippedItemSet::SetItemCount(int count) {
  // Clears the slots from count on and leaves the earlier ones alone: of five slots, a count of 3
  // clears indices 3 and 4. A negative count clears them all.
  for (int i = std::max(count, 0); i < static_cast<int>(_items.size()); ++i) _items[i]->ClearIcon();
}

void EquippedItemSet::SetItemIcon(int index, int itemId) {
  EquippedItem* item = GetItem(index);
  if (!item) return;
  // Grade 1 has its frame at index 0. For a grade without a frame null is passed, and SetIcon then
  // keeps the sprite that the frame already has.
  const SpriteRef* frame = At(_gradeFrames, DbItem::instance().GetGrade(itemId) - 1);
  item->SetIcon(itemId, frame ? *frame : nullptr);
}

void EquippedItemSet::ClearItemIcon(int index) {
  if (EquippedItem* item = GetItem(index)) item->ClearIcon();
}

EquippedItem* EquippedItemSet::GetItem(int index) const {
  const auto* item = At(_items, index);
  return item ? item->get() : nullptr;
}

void EquippedItemSet::ClearAllCool() {
  for (const auto& item : _items) item->ClearCool();
}

void EquippedItemSet::ShowAllItems(bool onOff) {
  for (const auto& item : _items) item->node().SetActive(onOff);
}

Node* EquippedItemSet::GetFirstItemTr() const { return _items.empty() ? nullptr : NodeOf(_items[0]); }

}  // namespace Veltharn::Run::UI
