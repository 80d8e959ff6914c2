/*
 * Registers each non-empty spawn template as a mob view; an empty list or empty entries register
 * nothing.
 */
#include "race/setup/MobSpawningData.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

void MobSpawningData::ReadTemplates() const {
  for (const TemplatePos& entry : templatePosArr)
    if (entry.mobTemplate) TemplateRegister::instance().RegisterMobView(entry.mobTemplate.get());
}

}  // namespace Veltharn::Run::Setting
