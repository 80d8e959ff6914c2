#include "race/setup/MobData.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

void MobSpawningData::ReadTemplates() const {
  for (const TemplatePos& entry : templatePosArr)
    if (entry.mobTemplate) TemplateRegister::instance().RegisterMobView(entry.mobTemplate.get());
}

void MobData::ReadTemplates() const {
  mobSpawningData.ReadTemplates();
  hitEnemyData.ReadTemplate();
}

}  // namespace Veltharn::Run::Setting
