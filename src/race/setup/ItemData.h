/*
 * Describes in-race items as a bundle of optional parts: zones, shield, hit points, speed, buffs,
 * mobs and targeting. Each ItemData holds one bundle, ItemDataSet finds it by in-race index, and
 * EquippedItemData maps lobby ids to those indexes. InitItemDataTypes joins the three at set-up by
 * writing types and lobby ids into the items. Setters then adjust single values, often switching
 * on the flag that goes with a value.
 */
#pragma once
#include "race/setup/TeamBuffData.h"
#include "race/setup/ZoneDataSet.h"

namespace Veltharn::Run::Setting {

// Says whom an item aims at and what it sends there; ITargetingMngr takes it both at launch and at
// the hit.
struct TargetingData {
  enum class TargetingType { None, First, Front, FrontAll, Back, BackAll, All };
  // One name for each enumerator, in the same order; change both lists together.
  friend constexpr std::string_view EnumNames(TargetingType) {
    return "None,First,Front,FrontAll,Back,BackAll,All";
  }
  enum class MissileType { None, Missile, Thunderbolt, UFO };
  friend constexpr std::string_view EnumNames(MissileType) { return "None,Missile,Thunderbolt,UFO"; }
  TargetingType targetingType = TargetingType::None;
  MissileType missileType = MissileType::None;  // None launches nothing
  int missileDamage = 0;
  Template missileTemplate;
  bool missileNoMove = false;  // placed at its target instead of flying there
  FIELDS(engine::NoBase, targetingType, missileType, missileDamage, missileTemplate, missileNoMove)

  ItemType GetItemType() const { return _itemType; }
  void SetItemType(ItemType type) { _itemType = type; }
  void ReadTemplates() const;

 private:
  // Not among FIELDS, unlike the item's own type; ItemData::SetItemType writes it.
  ItemType _itemType = ItemType::None;
};

struct ShieldChargingData {
  int startChargedCount = 0;
  // chargingTime counts only together with this flag; startChargedCount does not depend on it.
  bool hasChargingTime = false;
  float chargingTime = 0;  // seconds for each shield
  FIELDS(engine::NoBase, startChargedCount, hasChargingTime, chargingTime)
};

struct SpeedChangeData {
  bool hasSpeedChange = false;
  // The defaults are neutral: a ratio of 1 and an addition of 0 change nothing.
  float speedRatio = 1, speedAdd = 0;
  FIELDS(engine::NoBase, hasSpeedChange, speedRatio, speedAdd)
};

// An in-race item: what it does while it is held or used.
class ItemData : public engine::Component {
 public:
  Ref<ZoneDataSet> zoneDataSet;
  ShieldChargingData shieldChargingData;
  HpUpData hpUpData;
  SpeedChangeData speedChangeData;
  std::vector<BuffData> buffs;
  TeamBuffData teamBuffData;
  MobSpawningData mobSpawningData;
  TargetingData targetingData;
  float duration = 0;
  bool noDuration = false;
  bool hasCool = false;
  float cool = 0;
  // Written once at the start of a match and taken over by every copy.
  ItemType _itemType = ItemType::None;
  // Kept apart from the id, since an id of 0 alone would not tell whether the item stands for a
  // lobby item.
  bool _equippedItem = false;
  int _equippedItem_id = 0;
  FIELDS(Component, zoneDataSet, shieldChargingData, hpUpData, speedChangeData, buffs, teamBuffData,
         mobSpawningData, targetingData, duration, noDuration, hasCool, cool, _itemType, _equippedItem,
         _equippedItem_id)

  ItemType GetItemType() const { return _itemType; }
  // Passes the type on to the zones, mobs and targeting data too, so use it rather than writing
  // _itemType.
  void SetItemType(ItemType type);
  bool IsEquippedItem() const { return _equippedItem; }
  int GetEquippedItemId() const { return _equippedItem_id; }
  void SetEquippedItem(int item_id) {
    _equippedItem = true;
    _equippedItem_id = item_id;
  }
  void SetCool(float coolVal) {
    // Takes any value, even 0, unlike SkillData::SetCool, which ignores values that small.
    hasCool = true;
    cool = coolVal;
  }
  void SetBuffMul(BuffType type, float value) { BuffData::SetMulVal(buffs, type, value); }
  // Replaces the whole part, so an earlier ratio and addition are both lost.
  void SetSpeed(float speedRatio, float speedAdd) { speedChangeData = {true, speedRatio, speedAdd}; }
  void SetShield(float chargingTime) {
    // Turns charging on and leaves the shields held at the start unchanged.
    shieldChargingData.hasChargingTime = true;
    shieldChargingData.chargingTime = chargingTime;
  }
  void SetHpUp(int hpUp) { hpUpData = {true, hpUp}; }
  void ReadTemplates() const;
};

// Which in-race item stands for which lobby item.
class EquippedItemData : public engine::Component {
 public:
  struct ItemIdToIndex {
    int itemId = 0, ingameIndex = 0;
    FIELDS(engine::NoBase, itemId, ingameIndex)
  };
  std::vector<ItemIdToIndex> _idToIndexs;
  FIELDS(Component, _idToIndexs)

  const std::vector<ItemIdToIndex>& GetIdToIndexs() const { return _idToIndexs; }
  // Sets index to -1 and returns false for a negative or unknown id. With 4 to 2 and later 4 to 6,
  // id 4 gives 6.
  bool TryGetIngameIndex(int itemId, int& index) const;  // the last entry of an id counts
};

// All items of the match scene by in-race index.
class ItemDataSet : public engine::Component {
 public:
  // The position in this list is the in-race index, so inserting or reordering items shifts what
  // the indexes below and in EquippedItemData refer to.
  std::vector<Ref<ItemData>> items;
  int missile1ItemIndex = 28, missile2ItemIndex = 29, thunderboltItemIndex = 27, snowballItemIndex = 31,
      ufoItemIndex = 30;
  FIELDS(Component, items, missile1ItemIndex, missile2ItemIndex, thunderboltItemIndex, snowballItemIndex,
         ufoItemIndex)

  ItemData* GetItemData(int index) const {
    // Null for an index out of range as well as for an empty place, which lets the setters below
    // skip both with one check.
    return index >= 0 && index < static_cast<int>(items.size()) ? items[index].get() : nullptr;
  }
  void SetItemDataType(int index, ItemType type);
  // Marks the item as equipped as well as storing the lobby id.
  void SetEquippedItem(int index, int item_id);
  void SetEquippedItems(const std::vector<EquippedItemData::ItemIdToIndex>& itemIdToIndexs);
  // Passing null sets just the types and leaves the equipped marks alone.
  void InitItemDataTypes(const EquippedItemData* equippedItemData);
};

}  // namespace Veltharn::Run::Setting
