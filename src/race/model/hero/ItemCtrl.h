#pragma once
#include "race/model/hero/Item.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// A runner's in-race items by index, each made when it is first used.
class ItemCtrl {
 public:
  void Set(HeroId* ownerId, const Setting::IngameSetting* ingameSetting,
           const Setting::HeroLevelData* levelData, BuffCtrl* buffCtrl, ClassPool<Item>* itemPool);
  Item* GetItem(int itemIndex, bool makeIfNull);
  const std::vector<Item*>& GetItems() const { return _items; }  // with gaps
  void Clear();

  void StartItem(int itemIndex, IHero* hero);
  bool TryStartCool(int itemIndex);
  void SetHud(int itemIndex, UI::EquippedItem* hud);

  void StopAllItems();
  void CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero);
  void CountZoneTimer();
  void UpdateView(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate);
  void UpdateAnchors();
  void GetSpeedChangeValue(float& multiply, float& add) const;

 private:
  template <class F>
  void ForEachItem(F f) const {  // from the last index to the first
    for (size_t i = 0; i < _made.size(); ++i) f(*_made[i]);
  }

  HeroId* _ownerId = nullptr;
  const Setting::HeroLevelData* _levelData = nullptr;
  BuffCtrl* _buffCtrl = nullptr;
  std::vector<Item*> _items;
  std::vector<Item*> _made;  // those without the gaps, the last index first
  ClassPool<Item>* _itemPool = nullptr;
};

}  // namespace Veltharn::Run::Model
