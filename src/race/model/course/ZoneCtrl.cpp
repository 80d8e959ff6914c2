/*
 * Builds one Zone for each container that is present and passes every timer step on to all of them
 * with the current owner, which may be null.
 */
#include "race/model/course/ZoneCtrl.h"

namespace Veltharn::Run::Model {

ZoneCtrl::ZoneCtrl(const Setting::ZoneDataSet* zoneDataSet) {
  if (!zoneDataSet) return;
  for (const auto& container : zoneDataSet->zones) {
    if (!container) continue;
    _zones.push_back(std::make_unique<Zone>());
    _zones.back()->Set(&container->data, &container->node());
  }
}

void ZoneCtrl::CountTimer() {
  for (const auto& zone : _zones) zone->CountTimer(_ownerId.get());
}

}  // namespace Veltharn::Run::Model
