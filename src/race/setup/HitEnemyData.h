#pragma once
#include "race/setup/BuffData.h"
#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::Setting {

struct HpUpData {
  bool hasHpUp = false;
  int hpUpValue = 0;
  FIELDS(engine::NoBase, hasHpUp, hpUpValue)
};

// What a hit does to another runner: by a mob, a zone or the siren.
struct HitEnemyData {
  bool hasHitEnemy = false;
  bool ignoreAirUnit = false;
  int damage = 0;
  bool freeze = false, airborne = false;
  float airborneProb = 0;
  int score = 0;  // for the maker of the hit
  std::vector<BuffData> buffs, makerBuffs;
  Template hitFx;
  FIELDS(engine::NoBase, hasHitEnemy, ignoreAirUnit, damage, freeze, airborne, airborneProb, score, buffs,
         makerBuffs, hitFx)

  ItemType GetItemType() const { return _itemType; }
  void SetItemType(ItemType type) { _itemType = type; }
  void SetSirenData(int sirenDamage);
  void SetBuffMul(BuffType type, float value) { BuffData::SetMulVal(buffs, type, value); }
  void SetBuffAdd(BuffType type, float value) { BuffData::SetAddVal(buffs, type, value); }
  void SetScore(int scoreVal) {
    if (score > 0) score = scoreVal;
  }
  bool HasHitFxScreenAnchor() const;
  // Effects in the middle of the screen are for the user's own runner only.
  Node* GetVisibleHitFx(bool onUserControl) const;
  void ReadTemplate() const;

 private:
  ItemType _itemType = ItemType::None;
  mutable bool _hitFxScreenAnchor = false, _hitFxScreenAnchorChecked = false;
};

}  // namespace Veltharn::Run::Setting
