/*
 * Changes the hit data of the zones in a set and can undo those changes. RestoreSceneValues has to
 * run before the setters: its first call stores each zone's hit, and later calls put that copy
 * back. Empty zone references are skipped throughout.
 */
#include "race/setup/ZoneDataSet.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

COMPONENT(ZoneDataContainer)
COMPONENT(ZoneDataSet)

void ZoneData::GetChangeFromSet(std::unordered_set<const Node*>& set) const {
  // Cleared even when changeTreasure is off, so a reused set keeps nothing from another zone.
  set.clear();
  if (!changeTreasure) return;
  for (const Template& from : changeFroms)
    if (from) set.insert(from.get());
}

void ZoneData::ReadTemplates() const {
  TemplateRegister& channel = TemplateRegister::instance();
  // A template whose switch is off cannot appear through this zone, so it gets no view.
  if (changeTo && changeTreasure) channel.RegisterMobView(changeTo.get());
  if (splitTemplate && splitType != MobSplitData::SplitType::None)
    channel.RegisterMobView(splitTemplate.get());
  hitEnemyData.ReadTemplate();
}

void ZoneDataContainer::RestoreSceneValues() {
  // Only the hit is restored. If the scene's score is 10 and code sets 30, the next call brings
  // back 10; had the setter run before the first call, 30 would be stored as the scene's value.
  if (_sceneHit)
    data.hitEnemyData = *_sceneHit;
  else
    _sceneHit = data.hitEnemyData;
}

void ZoneDataSet::RestoreSceneValues() {
  for (auto& zone : zones)
    if (zone) zone->RestoreSceneValues();
}

void ZoneDataSet::SetItemType(ItemType type) {
  for (auto& zone : zones)
    if (zone) zone->data.hitEnemyData.SetItemType(type);
}

void ZoneDataSet::SetHitEnemyBuffMul(BuffType type, float value) {
  for (auto& zone : zones)
    if (zone) zone->data.hitEnemyData.SetBuffMul(type, value);
}

void ZoneDataSet::SetHitEnemyBuffAdd(BuffType type, float value) {
  for (auto& zone : zones)
    if (zone) zone->data.hitEnemyData.SetBuffAdd(type, value);
}

void ZoneDataSet::SetHitEnemyScore(int score) {
  for (auto& zone : zones)
    if (zone) zone->data.hitEnemyData.SetScore(score);
}

void ZoneDataSet::ReadTemplates() const {
  for (auto& zone : zones)
    if (zone) zone->data.ReadTemplates();
}

}  // namespace Veltharn::Run::Setting
