/*
 * Lets the parts of a match call each other through small interfaces, without knowing the classes
 * behind them. One shared handler keeps a plain pointer for each interface: a Set method registers
 * the target, the forwarding methods reach it after a null check, mostly through Call, and
 * Withdraw removes it. The handler owns no target, so an owner must withdraw before it is
 * destroyed, or later calls would follow a dangling pointer. Nothing here is locked, so
 * registration and calls must not run on different threads at once.
 */
#pragma once
#include <functional>

#include "race/record/VillainData.h"
#include "race/setup/HeroId.h"
#include "race/setup/IIngameMngr.h"
#include "race/setup/IMobMngr.h"
#include "race/setup/ITargetingMngr.h"
#include "race/setup/ITimeMngr.h"
#include "race/setup/IZoneHandler.h"

namespace Veltharn::Run::Setting {

class IHeroMngr {
 public:
  virtual ~IHeroMngr() = default;
  virtual Vec2 GetHeroPos() = 0;
};

class IVillainMngr {
 public:
  virtual ~IVillainMngr() = default;
  // Passing the pointer by value hands the opponent over to the manager.
  virtual void AddVillainData(std::unique_ptr<Tool::VillainData> villainData) = 0;
  virtual void SpawnInTutorial() = 0;
};

class ISpawnedViewMaker {
 public:
  virtual ~ISpawnedViewMaker() = default;
  virtual void MakeSpawnedView(Node* viewTemplate, Node* posNode, HeroId* ownerId) = 0;
};

class IZoneHandlerMaker {
 public:
  virtual ~IZoneHandlerMaker() = default;
  virtual std::unique_ptr<IZoneHandler> MakeZoneHandler(const ZoneDataSet* zoneDataSet) = 0;
};

class IZoneHitHeroChecker {
 public:
  virtual ~IZoneHitHeroChecker() = default;
  virtual void CheckZoneHitHero(const HitEnemyData& hitEnemyData, HeroId* makerId,
                                Model::VhRectSet* zoneCollider, HeroHitHistory& zoneHitHistory) = 0;
};

class IMobDropHandler {
 public:
  virtual ~IMobDropHandler() = default;
  virtual void AddMobDrop(const MobData& mobData, HeroId* makerId) = 0;
  virtual void HandleTreasure(MobData::TreasureType type, int value) = 0;
};

class IPocketMngr {
 public:
  virtual ~IPocketMngr() = default;
  virtual bool TryMakePocket(int& pocketIndex, int& grade) = 0;
  virtual void SetPocketObtained(int pocketIndex) = 0;
};

class IBgmPlayer {
 public:
  virtual ~IBgmPlayer() = default;
  virtual void PlayBgm() = 0;
  virtual void DisableListener() = 0;
};

// Where settings, runners, mobs, zones, views and widgets reach the managers of the current match. Without
// its target a call does nothing and answers with the neutral value.
class GlobalHandler {
 public:
  using VhRectSet = Model::VhRectSet;
  using Altimeter = Model::Altimeter;

  // Built on first use and kept until the program ends, so registrations outlast a match unless
  // they are replaced or withdrawn.
  static GlobalHandler& instance() {
    static GlobalHandler handler;
    return handler;
  }

  // --- the match
  bool IsPracticeMode() { return Call(_ingameMngr, &IIngameMngr::IsPracticeMode); }
  // Without a match manager the answer is false, so code that runs outside a match doesn't count
  // as paused.
  bool IsPaused() { return Call(_ingameMngr, &IIngameMngr::IsPaused); }
  void AddButtonInput(int btnType) { Call(_ingameMngr, &IIngameMngr::AddButtonInput, btnType); }
  void AddUseRandomBoxItem(ItemType type) { Call(_ingameMngr, &IIngameMngr::AddUseRandomBoxItem, type); }
  // The index is passed on unchecked.
  void AddUseRandomBoxItemToVillain(int villainIndex, ItemType type) {
    Call(_ingameMngr, &IIngameMngr::AddUseRandomBoxItemToVillain, villainIndex, type);
  }
  void ForceQuit() { Call(_ingameMngr, &IIngameMngr::ForceQuit); }
  void ShowNetworkFail() { Call(_ingameMngr, &IIngameMngr::ShowNetworkFail); }
  IIngameMngr::RequestingKey ShowRequesting(bool withDelay) {
    return Call(_ingameMngr, &IIngameMngr::ShowRequesting, withDelay);
  }

  // --- clock
  float GetTime(bool unscaled) { return Call(_timeMngr, &ITimeMngr::GetTime, unscaled); }
  // Without a clock the answer is 0, which a caller can't tell from time that has run out.
  int GetPlayRestTime() { return Call(_timeMngr, &ITimeMngr::GetPlayRestTime); }

  // --- runners
  Vec2 GetHeroPos() { return Call(_heroMngr, &IHeroMngr::GetHeroPos); }
  // The opponent is moved along, since a unique_ptr can't be copied. Without a villain manager it
  // is destroyed when this call ends.
  void AddVillainData(std::unique_ptr<Tool::VillainData> villainData) {
    Call(_villainMngr, &IVillainMngr::AddVillainData, std::move(villainData));
  }
  void SpawnTutorialVillain() { Call(_villainMngr, &IVillainMngr::SpawnInTutorial); }
  // The history belongs to the caller and is passed by reference, so that the checker can change
  // it.
  void CheckZoneHitHero(const HitEnemyData& hitEnemyData, HeroId* makerId, VhRectSet* zoneCollider,
                        HeroHitHistory& zoneHitHistory) {
    Call(_zoneHitHeroChecker, &IZoneHitHeroChecker::CheckZoneHitHero, hitEnemyData, makerId, zoneCollider,
         zoneHitHistory);
  }

  // --- what runners send to each other
  void LaunchMissile(HeroId* makerId, const TargetingData& targetingData) {
    Call(_targetingMngr, &ITargetingMngr::LaunchMissile, makerId, targetingData);
  }
  // Maker and target have the same type, so swapping them still compiles. The maker comes first.
  void MissileHit(const TargetingData& targetingData, HeroId* makerId, HeroId* targetId) {
    Call(_targetingMngr, &ITargetingMngr::MissileHit, targetingData, makerId, targetId);
  }
  bool HasEnemyInRange(HeroId* makerId, VhRectSet* range) {
    return Call(_targetingMngr, &ITargetingMngr::HasEnemyInRange, makerId, range);
  }
  void AddBuffs(HeroId* id, const std::vector<BuffData>& buffs) {
    Call(_targetingMngr, &ITargetingMngr::AddBuffs, id, buffs);
  }
  void AddTeamBuff(const TeamBuffData& teamBuffData, HeroId* makerId) {
    Call(_targetingMngr, &ITargetingMngr::AddTeamBuff, teamBuffData, makerId);
  }
  void RemoveTeamBuff(const TeamBuffData& teamBuffData, HeroId* makerId) {
    Call(_targetingMngr, &ITargetingMngr::RemoveTeamBuff, teamBuffData, makerId);
  }

  // --- the course
  void AddMobDrop(const MobData& mobData, HeroId* makerId) {
    Call(_mobDropHandler, &IMobDropHandler::AddMobDrop, mobData, makerId);
  }
  void HandleTreasure(MobData::TreasureType type, int value) {
    Call(_mobDropHandler, &IMobDropHandler::HandleTreasure, type, value);
  }
  bool TryMakePocket(int& pocketIndex, int& grade) {
    // Set before the call, so that both outputs hold 0 instead of leftovers when no pocket manager
    // is registered.
    pocketIndex = grade = 0;
    return Call(_pocketMngr, &IPocketMngr::TryMakePocket, pocketIndex, grade);
  }
  void SetPocketObtained(int pocketIndex) { Call(_pocketMngr, &IPocketMngr::SetPocketObtained, pocketIndex); }
  bool DoesHitObstacle(VhRectSet* collider) { return Call(_mobMngr, &IMobMngr::DoesHitObstacle, collider); }
  bool DoesHitObstacleEnemy(IHero* hero) { return Call(_mobMngr, &IMobMngr::DoesHitObstacleEnemy, hero); }
  void HitObstacle(VhRectSet* collider, bool hitFly, MobSplitData::SplitType splitType, Node* splitTemplate) {
    Call(_mobMngr, &IMobMngr::HitObstacle, collider, hitFly, splitType, splitTemplate);
  }
  void HitObstacleEnemy(IHero* hero, bool hitFly) {
    Call(_mobMngr, &IMobMngr::HitObstacleEnemy, hero, hitFly);
  }
  void HitTreasure(VhRectSet* collider, const ZoneData& zoneData, Node* absorberRootTr,
                   const std::unordered_set<const Node*>& changeFromSet) {
    // Checked by hand instead of through Call: HitTreasure is overloaded, and a pointer to it
    // would not tell the template which one is meant.
    if (_mobMngr) _mobMngr->HitTreasure(collider, zoneData, absorberRootTr, changeFromSet);
  }
  void HitTreasure(VhRectSet* collider) {
    if (_mobMngr) _mobMngr->HitTreasure(collider);
  }
  bool TryGetGroundPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float moveDelta_x,
                       float& deltaToHit_y, engine::Quat& rotAtHit) {
    // Without a mob manager the caller gets false, a height change of 0 and a default rotation,
    // never its own old values.
    deltaToHit_y = 0;
    rotAtHit = {};
    return Call(_mobMngr, &IMobMngr::TryGetGroundPos, nextMoveCollider, altimeter, moveDelta_x, deltaToHit_y,
                rotAtHit);
  }
  bool TryGetLandingPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float& deltaToHit_y,
                        engine::Quat& rotAtHit) {
    // Reset for the same reason as in TryGetGroundPos.
    deltaToHit_y = 0;
    rotAtHit = {};
    return Call(_mobMngr, &IMobMngr::TryGetLandingPos, nextMoveCollider, altimeter, deltaToHit_y, rotAtHit);
  }
  void UpdateMobAltimeter(Altimeter* altimeter, VhRectSet* collider, float moveDelta_x) {
    Call(_mobMngr, &IMobMngr::UpdateMobAltimeter, altimeter, collider, moveDelta_x);
  }
  void SetTutoHighlightedObstacle(float pos_x, float pos_y) {
    Call(_mobMngr, &IMobMngr::SetTutoHighlightedObstacle, pos_x, pos_y);
  }
  Node* GetTutoHighlightedObstacleTr() { return Call(_mobMngr, &IMobMngr::GetTutoHighlightedObstacleTr); }

  // --- views
  void MakeSpawnedView(Node* viewTemplate, Node* posNode, HeroId* ownerId) {
    Call(_spawnedViewMaker, &ISpawnedViewMaker::MakeSpawnedView, viewTemplate, posNode, ownerId);
  }
  // The caller owns the new handler and must expect null, which is the answer when no maker is
  // registered.
  std::unique_ptr<IZoneHandler> MakeZoneHandler(const ZoneDataSet* zoneDataSet) {
    return Call(_zoneHandlerMaker, &IZoneHandlerMaker::MakeZoneHandler, zoneDataSet);
  }
  void PlayBgm() { Call(_bgmPlayer, &IBgmPlayer::PlayBgm); }
  void DisableAudioListener() { Call(_bgmPlayer, &IBgmPlayer::DisableListener); }

  // --- targets; the next match puts its own in their place
  void SetIngameMngr(IIngameMngr* target) { _ingameMngr = target; }
  // The setters replace the former target without telling it; passing null ends a registration.
  void SetTimeMngr(ITimeMngr* target) { _timeMngr = target; }
  void SetHeroMngr(IHeroMngr* target) { _heroMngr = target; }
  void SetVillainMngr(IVillainMngr* target) { _villainMngr = target; }
  void SetSpawnedViewMaker(ISpawnedViewMaker* target) { _spawnedViewMaker = target; }
  void SetZoneHandlerMaker(IZoneHandlerMaker* target) { _zoneHandlerMaker = target; }
  void SetTargetingMngr(ITargetingMngr* target) { _targetingMngr = target; }
  void SetZoneHitHeroChecker(IZoneHitHeroChecker* target) { _zoneHitHeroChecker = target; }
  void SetMobDropHandler(IMobDropHandler* target) { _mobDropHandler = target; }
  void SetPocketMngr(IPocketMngr* target) { _pocketMngr = target; }
  void SetMobMngr(IMobMngr* target) { _mobMngr = target; }
  void SetBgmPlayer(IBgmPlayer* target) { _bgmPlayer = target; }
  // For an owner that goes away: its own registrations end, a later match's stay.
  template <class Owner>
  void Withdraw(Owner* owner) {
    // Goes by the static type of owner: called with a pointer to a base class, it clears only the
    // interfaces which that base can be converted to. Call it with the full type.
    const auto withdraw = [owner]<class Target>(Target*& target) {
      // Comparing unrelated pointer types would not compile, so interfaces that the owner doesn't
      // implement are skipped. For the others the comparison converts the owner first, which also
      // finds it where it has several bases.
      if constexpr (std::is_convertible_v<Owner*, Target*>)
        if (target == owner) target = nullptr;
    };
    // Each target pointer has to appear in this list; one that is left out would stay set after
    // its owner is gone.
    withdraw(_ingameMngr);
    withdraw(_timeMngr);
    withdraw(_heroMngr);
    withdraw(_villainMngr);
    withdraw(_spawnedViewMaker);
    withdraw(_zoneHandlerMaker);
    withdraw(_targetingMngr);
    withdraw(_zoneHitHeroChecker);
    withdraw(_mobDropHandler);
    withdraw(_pocketMngr);
    withdraw(_mobMngr);
    withdraw(_bgmPlayer);
  }

 private:
  // Forwards one call to a target that may be missing. Forwarding the arguments keeps references
  // as references, so outputs reach the caller, and lets a unique_ptr be moved through.
  template <class T, class Operation, class... Args>
  static std::invoke_result_t<Operation, T*, Args...> Call(T* target, Operation operation, Args&&... args) {
    if (target) return std::invoke(operation, target, std::forward<Args>(args)...);
    // The neutral value is the value-initialized result: false, 0, null or an empty unique_ptr,
    // and nothing for void. An operation that returns a reference can't go through here, as there
    // is no such value for it.
    return std::invoke_result_t<Operation, T*, Args...>();
  }

  // One object may stand behind several of these pointers, which is why Withdraw tries them all.
  IIngameMngr* _ingameMngr = nullptr;
  ITimeMngr* _timeMngr = nullptr;
  IHeroMngr* _heroMngr = nullptr;
  IVillainMngr* _villainMngr = nullptr;
  ISpawnedViewMaker* _spawnedViewMaker = nullptr;
  IZoneHandlerMaker* _zoneHandlerMaker = nullptr;
  ITargetingMngr* _targetingMngr = nullptr;
  IZoneHitHeroChecker* _zoneHitHeroChecker = nullptr;
  IMobDropHandler* _mobDropHandler = nullptr;
  IPocketMngr* _pocketMngr = nullptr;
  IMobMngr* _mobMngr = nullptr;
  IBgmPlayer* _bgmPlayer = nullptr;
};

}  // namespace Veltharn::Run::Setting
