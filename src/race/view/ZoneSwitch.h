#pragma once
#include "race/setup/HeroId.h"
#include "race/setup/ZoneDataSet.h"

namespace Veltharn::Run::View {

// Some zones are only for the user's own runner. What has no owner belongs to the user's race.
inline bool CanShowZones(const Setting::ZoneDataSet* zones, const HeroId* ownerId) {
  return !zones || !zones->hideIfNotMine || !ownerId || ownerId->onUserControl();
}

// Zones act while they are shown. True when they have just come on.
inline bool ShowZones(const Setting::ZoneDataSet* zones, bool onOff, const HeroId* ownerId) {
  if (!zones) return false;
  const bool shown = onOff && CanShowZones(zones, ownerId);
  if (zones->node().activeSelf() == shown) return false;
  zones->node().SetActive(shown);
  return shown;
}

}  // namespace Veltharn::Run::View
