#pragma once
#include "race/model/HeroId.h"

namespace Veltharn::Run::Model {
class VhRectSet;
}

namespace Veltharn::Run::Setting {

struct HitEnemyData;
struct MobData;

// What mobs, missiles, items and skills may ask of a runner or do to it.
class IHero {
 public:
  virtual ~IHero() = default;
  virtual HeroId* GetId() = 0;
  virtual Model::VhRectSet* GetCollider() = 0;
  virtual bool IsOnFalling() const = 0;
  virtual bool IsOnAir() const = 0;
  virtual int GetRank() const = 0;
  virtual void AddMaxHp(int value) = 0;
  virtual void AddHp(int value) = 0;
  virtual void AddMobDrop(const MobData* mobData, HeroId* makerId) = 0;
  virtual void AddShield(int count) = 0;
  virtual void ApplyHitEnemyData(const HitEnemyData* hitEnemyData, HeroId* makerId) = 0;
};

}  // namespace Veltharn::Run::Setting
