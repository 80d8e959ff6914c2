// A runner that only counts what it is given.
#pragma once
#include "race/setup/IHero.h"

namespace Veltharn::Run::Model {

// Added values pile up in the fields, negative ones included, so a test reads totals and not
// single calls. The rank is whatever the test sets. Id and collider are null, which rules out code
// that needs them.
struct FakeHero : Setting::IHero {
  int rank = 0, maxHp = 0, hp = 0, shields = 0;

  HeroId* GetId() override { return nullptr; }
  VhRectSet* GetCollider() override { return nullptr; }
  bool IsOnFalling() override { return false; }
  bool IsOnAir() override { return false; }
  int GetRank() override { return rank; }
  void AddMaxHp(int value) override { maxHp += value; }
  void AddHp(int value) override { hp += value; }
  void AddMobDrop(const Setting::MobData&, HeroId*) override {}
  void AddShield(int count) override { shields += count; }
  void ApplyHitEnemyData(const Setting::HitEnemyData&, HeroId*) override {}
};

}  // namespace Veltharn::Run::Model
