#pragma once
#include "race/model/HeroDic.h"
#include "race/setup/ITargetingMngr.h"
#include "race/setup/ItemData.h"

namespace Veltharn::Run::Model {

class HeroMngr;
class VillainMngr;

// Carries what one runner sends to others: missiles, buffs, team buffs.
class TargetingMngr : public Setting::ITargetingMngr {
 public:
  using TargetingData = Setting::TargetingData;

  // Makes the match's map of runners and gives it to both.
  TargetingMngr(HeroMngr* heroMngr, VillainMngr* villainMngr);
  TargetingMngr(const TargetingMngr&) = delete;
  ~TargetingMngr() override;

  void LaunchMissile(HeroId* makerId, const TargetingData& targetingData) override;
  void MissileHit(const TargetingData& targetingData, HeroId* makerId, HeroId* targetId) override;
  bool HasEnemyInRange(HeroId* makerId, VhRectSet* range) override;
  void AddBuffs(HeroId* id, const std::vector<Setting::BuffData>& buffs) override;
  void AddTeamBuff(const Setting::TeamBuffData& teamBuffData, HeroId* makerId) override;
  void RemoveTeamBuff(const Setting::TeamBuffData& teamBuffData, HeroId* makerId) override;

  Hero* GetMatched(const HeroId* id) const;  // null for one who has left the race

 private:
  template <class F>
  void ForEachTarget(const HeroId* makerId, F f) const;
  template <class F>
  Hero* GetTarget(const HeroId& makerId, bool ignoreMakerTeam, F isBetterTarget) const;
  template <class F>
  void Missiles(HeroId* makerId, const TargetingData& targetingData, F isCandidate);
  // At nobody when the target is null.
  void Missile(Hero* target, HeroId* makerId, const TargetingData& targetingData);

  HeroMngr* _heroMngr;
  VillainMngr* _villainMngr;
  HeroDic _heroDic;
};

}  // namespace Veltharn::Run::Model
