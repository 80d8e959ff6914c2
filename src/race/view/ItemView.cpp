#include "race/view/ItemView.h"

#include "race/setup/GlobalHandler.h"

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
  const Setting::ItemData* data = _data.get();
  const Setting::ZoneDataSet* zones = data ? data->zoneDataSet.get() : nullptr;
  if (!zones) return;
  const bool mine = !ownerId || ownerId->onUserControl();
  const bool shown = onOff && (mine || !zones->hideIfNotMine);
  Node& root = zones->node();
  if (root.activeSelf() == shown) return;
  if (shown) _anchorCtrl.ResetAnchors();
  root.SetActive(shown);
}

void ItemView::CountZoneTimer() {
  if (_zoneHandler) _zoneHandler->CountTimer();
}

}  // namespace Veltharn::Run::View
