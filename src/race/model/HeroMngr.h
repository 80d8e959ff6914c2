#pragma once
#include "race/model/hero/Hero.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

class HeroDic;

// Owns the user's hero and the run that he records.
class HeroMngr : public Setting::IHeroMngr, public Setting::IMobDropHandler {
 public:
  HeroMngr(Setting::IngameSetting* ingameSetting, FieldPhy* fieldPhy, ClassPool<Item>* itemPool)
      : _ingameSetting(ingameSetting), _fieldPhy(fieldPhy), _itemPool(itemPool) {}
  HeroMngr(const HeroMngr&) = delete;
  ~HeroMngr() override;

  void SetHeroDic(HeroDic* heroDic) { _heroDic = heroDic; }
  void ResetMngr() { DestroyHero(); }
  void DestroyHero();
  void Spawn();                     // he comes when the queues are handled
  void Spawn(SpawnHeroArgs* args);  // the spawn queue's handler

  Hero* GetHero() const { return _hero; }  // null between races
  std::string GetPlayData();               // the run as text

  // Drops and treasure of the course go to the user's hero.
  Vec2 GetHeroPos() override { return _hero ? _hero->GetPos() : Vec2(); }
  void AddMobDrop(const Setting::MobData& mobData, HeroId* makerId) override {
    if (_hero) _hero->AddMobDrop(mobData, makerId);
  }
  void HandleTreasure(Setting::MobData::TreasureType type, int value) override {
    if (_hero) _hero->HandleTreasure(type, value);
  }

 private:
  Setting::IngameSetting* _ingameSetting;
  FieldPhy* _fieldPhy;
  ClassPool<Item>* _itemPool;
  HeroDic* _heroDic = nullptr;
  Hero _heroPool;         // one is enough
  Hero* _hero = nullptr;  // that one, while he races
  Tool::PlayData _playData;
};

}  // namespace Veltharn::Run::Model
