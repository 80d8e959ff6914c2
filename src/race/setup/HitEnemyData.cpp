/*
 * Turns hit data into a siren hit, and decides who sees the hit effect.
 */
#include "race/setup/HitEnemyData.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

void HitEnemyData::SetSirenData(int sirenDamage) {
  damage = sirenDamage;
  // The same object may have held another hit's effects, so these are reset; buffs and score stay
  // as they were.
  freeze = airborne = false;
  airborneProb = 0;
  _itemType = ItemType::Siren;
  hasHitEnemy = sirenDamage > 0;
}

bool HitEnemyData::HasHitFxScreenAnchor() const {
  // The answer is looked up once and cached, so a hitFx replaced after the first question keeps
  // the old answer.
  if (!_hitFxScreenAnchorChecked) {
    _hitFxScreenAnchorChecked = true;
    _hitFxScreenAnchor = TemplateRegister::instance().HasScreenCenterAnchor(hitFx.get());
  }
  return _hitFxScreenAnchor;
}

Node* HitEnemyData::GetVisibleHitFx(bool onUserControl) const {
  // The user's own runner skips the anchor lookup altogether.
  if (!hitFx || (!onUserControl && HasHitFxScreenAnchor())) return nullptr;
  return hitFx.get();
}

void HitEnemyData::ReadTemplate() const {
  if (hitFx) TemplateRegister::instance().RegisterSpawnedView(hitFx.get());
}

}  // namespace Veltharn::Run::Setting
