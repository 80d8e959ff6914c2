#pragma once
#include "race/setup/BuffData.h"

namespace Veltharn::Run::Setting {

// What an item or skill gives to every runner of its side.
struct TeamBuffData {
  enum class RandomType { None, Hp, Buff, Shield, Size };
  bool hasTeamBuff = false;
  int hpUp = 0;
  std::vector<BuffData> buffs;
  Template hitFx;
  bool random = false;  // one of three kinds each time
  std::vector<Template> randomHitFxs;
  FIELDS(engine::NoBase, hasTeamBuff, hpUp, buffs, hitFx, random, randomHitFxs)

  void SetBuffMul(BuffType type, float value) { BuffData::SetMulVal(buffs, type, value); }
  void SetBuffAdd(BuffType type, float value) { BuffData::SetAddVal(buffs, type, value); }
  void SetHpUp(int value) { hpUp = value; }
  RandomType SelectRandomType() const;
  Node* GetVisibleHitFx(RandomType type, bool onUserControl) const;
  void ReadTemplates() const;

 private:
  bool HasHitFxScreenAnchor(RandomType type, Node* fx) const;
  mutable std::array<bool, 4> _hitFxScreenAnchor{}, _hitFxScreenAnchorChecked{};
};

}  // namespace Veltharn::Run::Setting
