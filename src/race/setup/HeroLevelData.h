/*
 * Stores the chosen hero, its levels, a country and a row of item slots as plain serializable
 * values. SetItemCount fixes the number of slots first; SetItem then fills them, and
 * TryGetItemLevel searches them.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace Veltharn::Run::Setting {

// A runner's hero, levels and equipped items.
struct HeroLevelData {
  struct Item {
    // A fresh slot is empty by its id of -1, not by its level.
    int _item_id = -1, _level = 0;  // ids below 1: empty
    FIELDS(engine::NoBase, _item_id, _level)
    void Set(int item_id, int level) {
      _item_id = item_id;
      _level = level;
    }
    int GetItemId() const { return _item_id; }
    int GetLevel() const { return _level; }
  };

  int _hero_id = 0, _level = 0, _skillLevel = 0;
  std::vector<Item> _items;
  std::string _country;
  FIELDS(engine::NoBase, _hero_id, _level, _skillLevel, _items, _country)

  int GetHeroId() const { return _hero_id; }
  int GetLevel() const { return _level; }
  int GetSkillLevel() const { return _skillLevel; }
  const std::vector<Item>& GetItems() const { return _items; }
  const std::string& GetCountry() const { return _country; }
  void Set(int hero_id, int level, int skillLevel, std::string country) {
    _hero_id = hero_id;
    SetLevel(level, skillLevel);
    _country = std::move(country);
  }
  void SetLevel(int level, int skillLevel) {
    _level = level;
    _skillLevel = skillLevel;
  }
  // Negative counts give no slots. Growing keeps the present items and adds empty ones; shrinking
  // drops those at the end.
  void SetItemCount(int count) { _items.resize(count > 0 ? count : 0); }
  // Empties each slot but keeps their number, so SetItem still works afterwards.
  void ClearItems() { _items.assign(_items.size(), Item()); }
  void SetItem(int slot, int item_id, int level) {
    // A slot outside the row is ignored; the row never grows here.
    if (slot >= 0 && slot < static_cast<int>(_items.size())) _items[slot].Set(item_id, level);
  }
  // The last slot that holds the item.
  bool TryGetItemLevel(int item_id, int& level) const {
    // Set first so that a failed search leaves 0. With slots (5, level 1), (7, level 2), (5, level
    // 3), asking for 5 gives 3.
    level = 0;
    for (size_t i = _items.size(); i-- > 0;)
      if (_items[i]._item_id == item_id) return level = _items[i]._level, true;
    return false;
  }
};

}  // namespace Veltharn::Run::Setting
