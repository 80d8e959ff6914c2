#pragma once
#include "race/model/course/Mob.h"
#include "race/setup/IMobMngr.h"

namespace Veltharn::Run::Model {

// All mobs of a race, in the order in which they appeared.
class MobMngr : public Setting::IMobMngr {
 public:
  using IngameSetting = Setting::IngameSetting;
  using IHero = Setting::IHero;

  explicit MobMngr(IngameSetting* ingameSetting) : _ingameSetting(ingameSetting) {}
  MobMngr(const MobMngr&) = delete;
  ~MobMngr() override;
  void ResetMngr();
  void Spawn(SpawnMobArgs* args);  // the spawn queue's handler

  void CountTimer(float elapsedTime);
  void DestroyOutField();
  void UpdateTriggers(IHero* hero);
  void UpdatePhy(float interval);
  void UpdateView(float timeAfterLastPhyUpdate);
  void UpdateViewWithField(float elapsedTime, float absorbSpeedScale);
  void DestroyAllObstacles();  // at the end of the race, for those who still run
  void DestroyAll();

  size_t GetMobCount() const { return _mobs.size(); }
  Mob* GetMob(size_t index) const { return _mobs[index].mob; }

  bool DoesHitObstacle(VhRectSet* collider) override;
  // Hurts the hero as well.
  bool DoesHitObstacleEnemy(IHero* hero) override;
  void HitObstacle(VhRectSet* collider, bool hitFly, SplitType splitType, Node* splitTemplate) override;
  void HitObstacleEnemy(IHero* hero, bool hitFly) override;
  void HitTreasure(VhRectSet* collider, const Setting::ZoneData& zoneData, Node* absorberRootTr,
                   const std::unordered_set<const Node*>& changeFromSet) override;
  void HitTreasure(VhRectSet* collider) override;
  bool TryGetGroundPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float moveDelta_x,
                       float& deltaToHit_y, Quat& rotAtHit) override;
  bool TryGetLandingPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float& deltaToHit_y,
                        Quat& rotAtHit) override;
  void UpdateMobAltimeter(Altimeter* altimeter, VhRectSet* collider, float moveDelta_x) override;
  void SetTutoHighlightedObstacle(float pos_x, float pos_y) override;
  Node* GetTutoHighlightedObstacleTr() override;

 private:
  // With what most questions can be answered without a look at the mob itself.
  struct Entry {
    Mob* mob;
    int type;
    bool moves, waits;   // at all, ever
    bool rests = false;  // shape and view stay as they are until something hits the mob
    float pos_x = 0;
    float min_x = 0, max_x = 0;  // of the shape, over the last step
    void Update();
  };
  template <class Wanted, class Hit>
  void ForEachHit(int mask, const VhRectSet* collider, Wanted wanted, Hit hit);
  void DestroyMob(size_t index);

  IngameSetting* _ingameSetting;
  Setting::SpeedBattleData* _speedBattleData = nullptr;  // null: no speed battle
  std::vector<Entry> _mobs;
  int _toEnemyCount = 0;  // mostly there are none, and every runner asks for them
  int _waitingCount = 0, _movingCount = 0;
  bool _carriesOff = false;                            // some mob flies or is drawn in
  float _first_x = std::numeric_limits<float>::max();  // no mob lies before this
  ClassPool<Mob> _mobPool;
  Mob* _tutoHighlighted = nullptr;
};

}  // namespace Veltharn::Run::Model
