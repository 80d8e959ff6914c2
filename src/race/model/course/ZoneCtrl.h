/*
 * Ties the zones of a view to one owner: SetOwner stores it and CountTimer hands it to each Zone,
 * so a change takes effect at the next step.
 */
#pragma once
#include "race/model/course/Zone.h"
#include "race/setup/IZoneHandler.h"

namespace Veltharn::Run::Model {

// The zones of one view.
class ZoneCtrl : public Setting::IZoneHandler {
 public:
  explicit ZoneCtrl(const Setting::ZoneDataSet* zoneDataSet);

  void SetOwner(HeroId* ownerId) override { _ownerId = ownerId; }
  void CountTimer() override;

 private:
  engine::Ref<HeroId> _ownerId;
  std::vector<std::unique_ptr<Zone>> _zones;
};

}  // namespace Veltharn::Run::Model
