/*
 * Takes an item from a random box through a single waiting place into one of two slots.
 * ResvNewItem holds the type while the bar plays its effect, and CountTimer moves it on once the
 * match time is reached. Changes of the slots are passed to the HUD for the user's runner alone.
 */
#include "race/model/hero/Inven.h"

#include "race/hud/HpBar.h"
#include "race/hud/IngameUI.h"
#include "race/model/course/TutoHandler.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

void Inven::Set(bool onUserControl, const Setting::RandomBoxData* data, UI::HpBar* hpBar) {
  Clear();
  _onUserControl = onUserControl;
  _data = data;
  _hpBar = hpBar;
}

void Inven::Clear() { *this = {}; }

void Inven::AddRandomItem() {
  if (!_data) return;
  Setting::ItemType type;
  if (!TutoHandler::instance().TryGetRandomBoxItemType(type))
    type = Setting::RandomBoxData::SelectRandomItemType();
  ResvNewItem(static_cast<int>(type));
}

void Inven::ResvNewItem(int newItemType) {
  if (newItemType == ItemTypeNone) return;
  // There is one waiting place, so an older item still on its way goes into its slot at once. If
  // that fills the last slot, the new item is dropped.
  PutNewIntoInven();
  if (!HasEmptySlot()) return;
  _newItemType = newItemType;
  float delay = 0;
  // If no bar shows the item, the delay stays 0 and the item enters its slot immediately.
  if (_hpBar && _hpBar->ShowRandomBoxItem(_data.get(), newItemType)) delay = _hpBar->GetItemButtonFxDelay();
  if (delay > engine::Tolerance)
    _newToSlotTime = GetCurTime() + delay;
  else
    PutNewIntoInven();
}

void Inven::PutNewIntoInven() {
  const int type = std::exchange(_newItemType, ItemTypeNone);
  // The waiting place is emptied even when no slot is free.
  if (type == ItemTypeNone || !HasEmptySlot()) return;
  const int slot = HasItem(0) ? 1 : 0;
  _itemTypes[slot] = type;
  UpdateIcons(slot);
}

void Inven::CountTimer() {
  if (_newItemType != ItemTypeNone && GetCurTime() >= _newToSlotTime) PutNewIntoInven();
}

int Inven::GetItem(int slotNumber) const {
  return slotNumber >= 0 && slotNumber < InvenSize ? _itemTypes[slotNumber] : ItemTypeNone;
}

int Inven::PopItem(int slotNumber) {
  const int type = GetItem(slotNumber);
  if (type != ItemTypeNone) RemoveItem(slotNumber);
  return type;
}

void Inven::RemoveItem(int slotNumber) {
  if (slotNumber < 0 || slotNumber >= InvenSize) return;
  _itemTypes[slotNumber] = ItemTypeNone;
  UpdateIcons(-1);
}

void Inven::UpdateIcons(int newSlotIndex) {
  if (_onUserControl)
    UI::IngameUI::instance()->SetItemIcons(_data.get(), _itemTypes[0], newSlotIndex == 0, _itemTypes[1],
                                           newSlotIndex == 1);
}

float Inven::GetCurTime() { return Setting::GlobalHandler::instance().GetTime(false); }

}  // namespace Veltharn::Run::Model
