#pragma once
#include <memory>

#include "race/model/hero/Hero.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

class HeroDic;

// Owns the opponents: the replayed runs of other players, or the one enemy of a tutorial. All of them take
// their steps from the last to the first.
class VillainMngr : public Setting::IVillainMngr {
 public:
  VillainMngr(Setting::IngameSetting* ingameSetting, ClassPool<Item>* itemPool)
      : _ingameSetting(ingameSetting), _itemPool(itemPool) {}
  VillainMngr(const VillainMngr&) = delete;
  ~VillainMngr() override;

  void SetHeroDic(HeroDic* heroDic) { _heroDic = heroDic; }
  void AddVillainData(std::unique_ptr<Tool::VillainData> villainData) override;
  void Spawn();                     // they come when the queues are handled
  void Spawn(SpawnHeroArgs* args);  // the spawn queue's handler
  void SpawnInTutorial() override;
  void ResetMngr() { DestroyAll(); }
  void DestroyAll();

  const std::vector<Hero*>& GetVillains() const { return _heroList; }
  Hero* GetVillain(int index) const;  // null outside the list

  void StartMove();
  void StopSkillAndItem();
  void UpdateAI();
  void UpdatePhy(float interval);
  void UpdateCollider();
  void CheckCollide();
  void CheckZoneHit(const Setting::HitEnemyData& hitEnemyData, HeroId* makerId, VhRectSet* zoneCollider,
                    HeroHitHistory& zoneHitHistory);
  void CountTimer(float elapsedTime, float unscaledElapsedTime);
  void UpdateView(float elapsedTime, float unscaledElapsedTime, float timeAfterLastPhyUpdate,
                  float unscaledTimeAfterLastPhyUpdate);
  void UpdateAnchors();

  // The largest; false when an opponent cannot give one.
  bool TryGetHpRatioOverDamaged(float& maxRatio) const;

 private:
  void Add(Hero* hero);
  template <class F>
  void ForEach(F f) const;

  Setting::IngameSetting* _ingameSetting;
  ClassPool<Item>* _itemPool;
  HeroDic* _heroDic = nullptr;
  std::vector<Hero*> _heroList;
  ClassPool<Hero> _heroPool;
  std::vector<std::unique_ptr<Tool::VillainData>> _villainDatas;  // by index of the record
  Setting::HeroLevelData _tutoLevelData;
};

}  // namespace Veltharn::Run::Model
