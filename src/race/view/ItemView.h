#pragma once
#include "race/setup/IZoneHandler.h"
#include "race/setup/ItemData.h"
#include "race/view/AnchorCtrl.h"

namespace Veltharn::Run::View {

// What an in-race item shows: the zones below the object that describes it.
class ItemView {
 public:
  explicit ItemView(Setting::ItemData& data);

  Setting::ItemData* GetData() const { return _data.get(); }
  void SetOwner(HeroId* ownerId);
  void ShowItemZone(bool onOff, HeroId* ownerId);
  void UpdateAnchors() { _anchorCtrl.UpdateView(); }
  void CountZoneTimer();

 private:
  Ref<Setting::ItemData> _data;
  AnchorCtrl _anchorCtrl;
  std::unique_ptr<Setting::IZoneHandler> _zoneHandler;
};

}  // namespace Veltharn::Run::View
