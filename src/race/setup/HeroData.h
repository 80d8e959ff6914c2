#pragma once
#include "race/setup/ItemData.h"

namespace Veltharn::Run::Setting {

struct SkillData {
  bool hasSkill = true;
  Ref<ZoneDataSet> zoneDataSet;
  bool change = false;  // the runner changes form
  ShieldChargingData shieldChargingData;
  HpUpData hpUpData;
  std::vector<BuffData> buffs;
  TeamBuffData teamBuffData;
  std::vector<BuffData> outpaceBuffs;  // added for each rank gained during the skill
  MobSpawningData mobSpawningData;
  bool invincible = false;
  bool hasInvincibleTime = false;
  float invincibleTime = 0;
  bool hasPostInvincibleTime = false;
  float postInvincibleTime = 0;
  bool hasDuration = false;  // without one it lasts until the view says that it has ended
  float duration = 0;
  bool hasCool = false;
  float cool = 0;
  bool withDash = false;
  bool hasTriggerArea = false;
  RectSetData triggerArea;
  FIELDS(engine::NoBase, hasSkill, zoneDataSet, change, shieldChargingData, hpUpData, buffs, teamBuffData,
         outpaceBuffs, mobSpawningData, invincible, hasInvincibleTime, invincibleTime, hasPostInvincibleTime,
         postInvincibleTime, hasDuration, duration, hasCool, cool, withDash, hasTriggerArea, triggerArea)

  bool HasTriggerArea() const { return hasTriggerArea && !triggerArea.rects.empty(); }
  void SetCool(float coolVal);
  void SetBuffMul(BuffType type, float value) { BuffData::SetMulVal(buffs, type, value); }
  void SetBuffAdd(BuffType type, float value) { BuffData::SetAddVal(buffs, type, value); }
  void SetTeamBuffAdd(BuffType type, float value) { teamBuffData.SetBuffAdd(type, value); }
  void SetTeamHpUp(int value) { teamBuffData.SetHpUp(value); }
  void SetHitEnemyBuffMul(BuffType type, float value);
  void SetHitEnemyBuffAdd(BuffType type, float value);
  void SetHitEnemyScore(int score);
  void ReadTemplates() const;
};

// A runner as its template describes it. Every view instance has a copy of its own, since a race writes the
// runner's level values into it.
struct HeroData {
  int maxHp = 100, damagePerSecond = 1, obstacleDamage = 10, screenOutDamage = 20;
  int maxDash = 100, dashUpPerSecond = 10;
  bool hasRevival = false;
  int revivalHp = 0;
  RectSetData rectColliders;
  bool hasRectColliders2 = false;
  RectSetData rectColliders2;
  Ref<ZoneDataSet> alwaysOnZoneDataSet;
  SkillData skillData;
  float _speedBuff = 0;
  FIELDS(engine::NoBase, maxHp, damagePerSecond, obstacleDamage, screenOutDamage, maxDash, dashUpPerSecond,
         hasRevival, revivalHp, rectColliders, hasRectColliders2, rectColliders2, alwaysOnZoneDataSet,
         skillData, _speedBuff)

  const SkillData* GetSkillData() const { return skillData.hasSkill ? &skillData : nullptr; }
  ZoneDataSet* GetSkillZoneDataSet() const {
    return skillData.hasSkill ? skillData.zoneDataSet.get() : nullptr;
  }
  void SetSpeedBuff(float v) { _speedBuff = v; }
  float GetSpeedBuff() const { return _speedBuff; }
  void SetMaxHp(int v) { maxHp = v; }
  void SetMaxDashBySecUp(float secUp) { maxDash += engine::ToInt(dashUpPerSecond * secUp); }
  void SetRevivalHp(int hp) {
    revivalHp = hp;
    hasRevival = hp > 0;
  }
  void ReadTemplates() const;

  // Undoes what an earlier race wrote here.
  void RestoreSceneValues();

 private:
  std::shared_ptr<const HeroData> _sceneValues;
};

}  // namespace Veltharn::Run::Setting
