/*
 * Registers a mob's templates by asking its spawning and hit data.
 */
#include "race/setup/MobData.h"

namespace Veltharn::Run::Setting {

void MobData::ReadTemplates() const {
  mobSpawningData.ReadTemplates();
  hitEnemyData.ReadTemplate();
}

}  // namespace Veltharn::Run::Setting
