#pragma once

namespace Veltharn::Run {
class HeroId;
namespace Model {
class VhRectSet;
}
namespace Setting {
struct MobData;
struct HitEnemyData;

// What mobs, missiles, items, skills and shields may ask of or do to a runner.
class IHero {
 public:
  virtual ~IHero() = default;
  virtual HeroId* GetId() = 0;
  virtual Model::VhRectSet* GetCollider() = 0;
  virtual bool IsOnFalling() = 0;
  virtual bool IsOnAir() = 0;
  virtual int GetRank() = 0;
  virtual void AddMaxHp(int value) = 0;
  virtual void AddHp(int value) = 0;
  virtual void AddMobDrop(const MobData& mobData, HeroId* makerId) = 0;
  virtual void AddShield(int count) = 0;
  virtual void ApplyHitEnemyData(const HitEnemyData& hitEnemyData, HeroId* makerId) = 0;
};

}  // namespace Setting
}  // namespace Veltharn::Run
