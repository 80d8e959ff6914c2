/*
 * Spreads an item's type to the parts that act for it, registers the templates of those parts, and
 * links in-race items to lobby items. ItemDataSet does the marking by index at set-up, through the
 * setters of each ItemData.
 */
#include "race/setup/ItemData.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

COMPONENT(ItemData)
COMPONENT(EquippedItemData)
COMPONENT(ItemDataSet)

void TargetingData::ReadTemplates() const {
  if (missileTemplate) TemplateRegister::instance().RegisterMissileView(missileTemplate.get());
}

void ItemData::SetItemType(ItemType type) {
  _itemType = type;
  // Zones, mobs and missiles act apart from the item, so each keeps the type itself.
  if (zoneDataSet) zoneDataSet->SetItemType(type);
  mobSpawningData.SetItemType(type);
  targetingData.SetItemType(type);
}

void ItemData::ReadTemplates() const {
  mobSpawningData.ReadTemplates();
  if (zoneDataSet) zoneDataSet->ReadTemplates();
  targetingData.ReadTemplates();
  teamBuffData.ReadTemplates();
}

bool EquippedItemData::TryGetIngameIndex(int itemId, int& index) const {
  // A failed search leaves -1, which GetItemData answers with null.
  index = -1;
  if (itemId < 0) return false;
  for (size_t i = _idToIndexs.size(); i-- > 0;)
    if (_idToIndexs[i].itemId == itemId) return index = _idToIndexs[i].ingameIndex, true;
  return false;
}

void ItemDataSet::SetItemDataType(int index, ItemType type) {
  // An index outside the list, or an empty place in it, is skipped silently.
  if (ItemData* item = GetItemData(index)) item->SetItemType(type);
}

void ItemDataSet::SetEquippedItem(int index, int item_id) {
  if (ItemData* item = GetItemData(index)) item->SetEquippedItem(item_id);
}

void ItemDataSet::SetEquippedItems(const std::vector<EquippedItemData::ItemIdToIndex>& itemIdToIndexs) {
  // Going backwards lets the first entry win when several share an in-race index: with 10 to 3 and
  // then 11 to 3, item 3 ends up standing for 10.
  for (size_t i = itemIdToIndexs.size(); i-- > 0;)
    SetEquippedItem(itemIdToIndexs[i].ingameIndex, itemIdToIndexs[i].itemId);
}

void ItemDataSet::InitItemDataTypes(const EquippedItemData* equippedItemData) {
  // If two of these indexes are equal, the later call decides the type.
  SetItemDataType(missile1ItemIndex, ItemType::Missile1);
  SetItemDataType(missile2ItemIndex, ItemType::Missile2);
  SetItemDataType(thunderboltItemIndex, ItemType::Thunderbolt);
  SetItemDataType(snowballItemIndex, ItemType::Snowball);
  SetItemDataType(ufoItemIndex, ItemType::UFO);
  if (equippedItemData) SetEquippedItems(equippedItemData->GetIdToIndexs());
}

}  // namespace Veltharn::Run::Setting
