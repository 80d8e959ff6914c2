/*
 * Adjusts a runner's skill data, registers its templates, and puts the data back to the values it
 * had at the first RestoreSceneValues call.
 */
#include "race/setup/HeroData.h"

namespace Veltharn::Run::Setting {

void SkillData::SetCool(float coolVal) {
  // Zero, negative or tiny values leave an earlier cool-down in force instead of switching it off.
  if (coolVal <= engine::Tolerance) return;
  hasCool = true;
  cool = coolVal;
}

void SkillData::SetHitEnemyBuffMul(BuffType type, float value) {
  if (zoneDataSet) zoneDataSet->SetHitEnemyBuffMul(type, value);
}

void SkillData::SetHitEnemyBuffAdd(BuffType type, float value) {
  if (zoneDataSet) zoneDataSet->SetHitEnemyBuffAdd(type, value);
}

void SkillData::SetHitEnemyScore(int score) {
  if (zoneDataSet) zoneDataSet->SetHitEnemyScore(score);
}

void SkillData::ReadTemplates() const {
  mobSpawningData.ReadTemplates();
  if (zoneDataSet) zoneDataSet->ReadTemplates();
  teamBuffData.ReadTemplates();
}

void HeroData::RestoreSceneValues() {
  // The snapshot holds just a reference to the zone set, so the set restores its own values.
  if (ZoneDataSet* zones = GetSkillZoneDataSet()) zones->RestoreSceneValues();
  if (_sceneValues) {
    // The snapshot's own _sceneValues is null, as it was copied before the pointer was set. The
    // assignment therefore empties the member, and this local keeps the snapshot alive until it is
    // put back.
    const auto kept = _sceneValues;
    *this = *kept;
    _sceneValues = kept;
  } else {
    _sceneValues = std::make_shared<HeroData>(*this);
  }
}

void HeroData::ReadTemplates() const {
  if (alwaysOnZoneDataSet) alwaysOnZoneDataSet->ReadTemplates();
  if (skillData.hasSkill) skillData.ReadTemplates();
}

}  // namespace Veltharn::Run::Setting
