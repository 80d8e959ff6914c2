/*
 * Lets items and skills launch missiles, look for enemies and hand out buffs through an interface,
 * with runners named by their HeroId.
 */
#pragma once
#include <vector>

namespace Veltharn::Run {
// Forward declarations suffice, since the types are used just by pointer, by reference or as a
// vector's element in a declaration; callers include the full definitions.
class HeroId;
namespace Model {
class VhRectSet;
}
namespace Setting {
struct BuffData;
struct TargetingData;
struct TeamBuffData;

// Effects that one runner sends to others.
class ITargetingMngr {
 public:
  virtual ~ITargetingMngr() = default;
  virtual void LaunchMissile(HeroId* makerId, const TargetingData& targetingData) = 0;
  virtual void MissileHit(const TargetingData& targetingData, HeroId* makerId, HeroId* targetId) = 0;
  virtual bool HasEnemyInRange(HeroId* makerId, Model::VhRectSet* range) = 0;
  virtual void AddBuffs(HeroId* id, const std::vector<BuffData>& buffs) = 0;
  virtual void AddTeamBuff(const TeamBuffData& teamBuffData, HeroId* makerId) = 0;
  virtual void RemoveTeamBuff(const TeamBuffData& teamBuffData, HeroId* makerId) = 0;
};

}  // namespace Setting
}  // namespace Veltharn::Run
