#pragma once
#include <array>

#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::UI {
class HpBar;
}

namespace Veltharn::Run::Model {

// Two slots for items out of random boxes. A new item enters its slot when its flight from the box has ended.
class Inven {
 public:
  static constexpr int InvenSize = 2, ItemTypeNone = 0;

  void Set(bool onUserControl, const Setting::RandomBoxData* data, UI::HpBar* hpBar);
  void Clear();

  void AddRandomItem();
  void ResvNewItem(int newItemType);
  void PutNewIntoInven();
  void CountTimer();

  bool HasEmptySlot() const { return !HasItem(0) || !HasItem(1); }
  bool HasItem(int slotNumber) const { return GetItem(slotNumber) != ItemTypeNone; }
  int GetItem(int slotNumber) const;
  int PopItem(int slotNumber);
  void RemoveItem(int slotNumber);
  void UpdateIcons(int newSlotIndex);  // -1: none is new

 private:
  static float GetCurTime();

  bool _onUserControl = false;
  engine::Ref<const Setting::RandomBoxData> _data;
  std::array<int, InvenSize> _itemTypes{};
  int _newItemType = ItemTypeNone;
  float _newToSlotTime = 0;  // match time
  engine::Ref<UI::HpBar> _hpBar;
};

}  // namespace Veltharn::Run::Model
