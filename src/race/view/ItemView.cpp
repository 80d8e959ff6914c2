/*
 * Links an item's data object to its zones: makes the zone handler once, passes owner and timer on
 * to it, and shows or hides the zones.
 */
#include "race/view/ItemView.h"

#include "race/setup/GlobalHandler.h"
#include "race/view/ZoneSwitch.h"

namespace Veltharn::Run::View {

ItemView::ItemView(Setting::ItemData& data) : _data(data), _anchorCtrl(data.node()) {
  if (data.zoneDataSet)
    _zoneHandler = Setting::GlobalHandler::instance().MakeZoneHandler(data.zoneDataSet.get());
}

void ItemView::SetOwner(HeroId* ownerId) {
  _anchorCtrl.SetOwner(ownerId);
  if (_zoneHandler) _zoneHandler->SetOwner(ownerId);
}

void ItemView::ShowItemZone(bool onOff, HeroId* ownerId) {
  // The anchors are reset only when ShowZones returns true, so a call without effect leaves them
  // as they are.
  if (_data && ShowZones(_data->zoneDataSet.get(), onOff, ownerId)) _anchorCtrl.ResetAnchors();
}

void ItemView::CountZoneTimer() {
  if (_zoneHandler) _zoneHandler->CountTimer();
}

}  // namespace Veltharn::Run::View
