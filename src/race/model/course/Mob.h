#pragma once
#include "race/model/course/MobPhy.h"
#include "race/model/course/MobSpawner.h"
#include "race/model/course/SpawnArgs.h"
#include "race/setup/HeroHitHistory.h"
#include "race/setup/IHero.h"

namespace Veltharn::Run::View {
class MobView;
class StatusBoardObj;
}  // namespace Veltharn::Run::View

namespace Veltharn::Run::Model {

// Anything on the course that is no runner: ground, obstacles, treasure. A mob with a trigger area waits
// until the user's hero touches it; one without never moves, spawns or expires.
class Mob {
 public:
  static constexpr int MobTypeFlag_None = 0, MobTypeFlag_Ground = 1, MobTypeFlag_Foothold = 2,
                       MobTypeFlag_Obstacle = 4, MobTypeFlag_Treasure = 8,
                       MobTypeFlag_ToEnemy = 16;  // thrown at the runners of other sides
  using MobData = Setting::MobData;
  using SplitType = Setting::MobSplitData::SplitType;

  ~Mob() { Clear(); }
  void Set(SpawnMobArgs* args, const Setting::IngameSetting* ingameSetting);
  void Clear();

  bool CountTimer(float elapsedTime);  // false: its shape has not changed
  void UpdatePhy(float interval) { _phy.UpdatePhy(interval, _summoned && !IsDead()); }
  void UpdateTrigger(Setting::IHero* hero);
  void Split(SplitType splitType, Node* splitTemplate);

  bool CanDamageToEnemy(Setting::IHero* hero) const;
  void DamageToEnemy(Setting::IHero* hero);

  void UpdateView(float timeAfterLastPhyUpdate);
  void UpdateViewWithField(float elapsedTime, float absorbSpeedScale);

  int GetMobType() const { return _mobType; }
  bool IsType(int mask) const { return (_mobType & mask) != 0; }
  // Dead mobs stay until they leave the field; their views fall, fly or are pulled in meanwhile.
  bool IsDead() const { return _destroyed || _hitFly || _beingAbsorbed; }
  bool IsDestroyedOrHitFly() const { return _destroyed || _hitFly; }
  bool IsBeingAbsorbed() const { return _beingAbsorbed; }
  bool IsCarriedOff() const { return (_hitFly || _beingAbsorbed) && !_destroyed; }
  bool IsOnImmortal() const { return _onImmortal; }
  bool IsSummoned() const { return _summoned; }
  bool HasRestingView() const { return _viewRests; }
  bool HasTriggerArea() const { return _hasTriggerArea; }
  bool CanMove() const { return _phy.HasMoveParam(); }
  void SetDestroyed() {
    _destroyed = true;
    _viewRests = false;
  }
  void SetHitFly() {
    _hitFly = true;
    _viewRests = false;
  }
  void SetBeingAbsorbed(Node* absorberTr, Node* absorberRootTr);
  // Whether the mob survives its hits. From the first one on it takes part in none.
  bool SetOnImmortal();

  Node* GetTemplate() const { return _spawnArgs ? _spawnArgs->viewTemplate.get() : nullptr; }
  HeroId* GetMakerId() const { return _makerId; }
  const MobData* GetData() const { return _data; }
  VhRectSet* GetCollider() { return _phy.GetCollider(); }
  Vec2 GetPos() const { return _phy.GetPos(); }
  Node* GetViewTr() const;
  Vec3 GetViewPos() const;  // where it is seen, even while it is pulled away

 private:
  void CountLife(float elapsedTime);
  static int ToMobType(const MobData* data);
  void MakeView();
  void DestroyView();
  void MakeStatusBoardObj();
  void PlaceView(View::MobView& view, float timeAfterLastPhyUpdate);

  int _mobType = MobTypeFlag_None;
  bool _destroyed = false, _hitFly = false, _beingAbsorbed = false, _onImmortal = false, _summoned = false;
  bool _hasLifeTime = false, _hasTriggerArea = false, _initView = false, _viewMoving = false;
  bool _viewRests = false;  // shows all there is to show until something happens to the mob
  uint64_t _viewStamp = 0;  // of the nodes when the view was placed last
  float _restLifeTime = 0;
  HeroId* _makerId = nullptr;
  const MobData* _data = nullptr;  // the view's
  Ref<View::MobView> _view;
  SpawnMobArgs* _spawnArgs = nullptr;
  MobPhy _phy;
  VhRectSet _triggerArea;
  MobSpawner _spawner;
  HeroHitHistory _heroHitHistory;
  Ref<Node> _absorberTr, _absorberRootTr;
  Ref<View::StatusBoardObj> _statusBoardObj;
};

}  // namespace Veltharn::Run::Model
