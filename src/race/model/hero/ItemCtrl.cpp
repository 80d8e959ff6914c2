/*
 * Makes a runner's items on demand from a shared pool and passes calls on to them. _items finds an
 * item by its index, while _made lists the existing ones for the loops, so both must change
 * together. Set has to come before any use, since it sizes the table and supplies the pool.
 */
#include "race/model/hero/ItemCtrl.h"

namespace Veltharn::Run::Model {

void ItemCtrl::Set(HeroId* ownerId, const Setting::IngameSetting* ingameSetting,
                   const Setting::HeroLevelData* levelData, BuffCtrl* buffCtrl, ClassPool<Item>* itemPool) {
  Clear();
  _ownerId = ownerId;
  _levelData = levelData;
  _buffCtrl = buffCtrl;
  _itemPool = itemPool;
  // Without an item data set the table keeps its size from before; on a new object that is 0, so
  // each index is refused.
  if (ingameSetting && ingameSetting->itemDataSet) _items.resize(ingameSetting->itemDataSet->items.size());
}

Item* ItemCtrl::GetItem(int itemIndex, bool makeIfNull) {
  if (itemIndex < 0 || itemIndex >= static_cast<int>(_items.size())) return nullptr;
  // A reference into the table, so the assignment below fills the entry itself.
  Item*& item = _items[itemIndex];
  if (!item && makeIfNull && _itemPool) {
    item = _itemPool->MakeItem();
    item->Set(itemIndex, _ownerId, _levelData, _buffCtrl);
    const auto isBefore = [itemIndex](const Item* other) { return other->GetItemIndex() < itemIndex; };
    // Goes in before the first smaller index to keep the descending order: with 5 and 2 made, 3
    // gives 5, 3, 2.
    _made.insert(std::find_if(_made.begin(), _made.end(), isBefore), item);
  }
  return item;
}

void ItemCtrl::Clear() {
  for (Item*& item : _items) {
    if (!item) continue;
    // The item gives up its view before it returns to the pool; the pool pointer is dropped after
    // this loop.
    item->Clear();
    _itemPool->DestroyItem(item);
    item = nullptr;
  }
  _made.clear();
  _ownerId = nullptr;
  _levelData = nullptr;
  _buffCtrl = nullptr;
  _itemPool = nullptr;
}

void ItemCtrl::StartItem(int itemIndex, IHero* hero) {
  if (Item* item = GetItem(itemIndex, true)) item->StartItem(hero);
}

bool ItemCtrl::TryStartCool(int itemIndex) {
  Item* item = GetItem(itemIndex, true);
  return item && item->TryStartCool();
}

void ItemCtrl::SetHud(int itemIndex, UI::EquippedItem* hud) {
  if (Item* item = GetItem(itemIndex, true)) item->SetHud(hud);
}

void ItemCtrl::StopAllItems() {
  ForEachItem([](Item& item) { item.StopItem(); });
}

void ItemCtrl::CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero) {
  ForEachItem([&](Item& item) { item.CountTimer(elapsedTime, unscaledElapsedTime, hero); });
}

void ItemCtrl::CountZoneTimer() {
  ForEachItem([](Item& item) { item.CountZoneTimer(); });
}

void ItemCtrl::UpdateView(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate) {
  ForEachItem([&](Item& item) { item.UpdateView(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate); });
}

void ItemCtrl::UpdateAnchors() {
  ForEachItem([](Item& item) { item.UpdateAnchors(); });
}

void ItemCtrl::GetSpeedChangeValue(float& multiply, float& add) const {
  // The items add to these values, so they have to start from 0.
  multiply = add = 0;
  ForEachItem([&](const Item& item) { item.GetSpeedChangeValue(multiply, add); });
}

}  // namespace Veltharn::Run::Model
