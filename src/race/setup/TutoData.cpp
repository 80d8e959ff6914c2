/*
 * Tells which item type a tutorial forces on random boxes and registers its enemy.
 */
#include "race/setup/TutoData.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

COMPONENT(TutoData)

bool TutoData::TryGetRandomBoxItemType(ItemType& type) const {
  // None and Size are no real kinds, so even when set they count as nothing forced and type
  // becomes None.
  const bool forced =
      _hasRandomBoxItemType && _randomBoxItemType != ItemType::None && _randomBoxItemType != ItemType::Size;
  type = forced ? _randomBoxItemType : ItemType::None;
  return forced;
}

void TutoData::ReadTemplates() const {
  if (enemyTemplate) TemplateRegister::instance().RegisterVillainView(enemyTemplate.get());
}

}  // namespace Veltharn::Run::Setting
