/*
 * Runs the life of a pooled effect: Set prepares it, the first UpdateView starts its clock, and a
 * later one hides it once its time is up.
 */
#include "race/view/SpawnedView.h"

#include "race/setup/GlobalHandler.h"
#include "race/view/ZoneSwitch.h"

namespace Veltharn::Run::View {

COMPONENT(SpawnedView)

using Setting::GlobalHandler;

void SpawnedView::OnCreate() {
  if (!_anchorCtrl) _anchorCtrl.emplace(node());
  SetOwner(_ownerId.get());
}

void SpawnedView::SetOwner(HeroId* ownerId) {
  _ownerId = ownerId;
  if (_anchorCtrl) _anchorCtrl->SetOwner(ownerId);
  if (_zoneHandler) _zoneHandler->SetOwner(ownerId);
}

void SpawnedView::Set(HeroId* ownerId, Vec3 pos) {
  if (_anchorCtrl) _anchorCtrl->ResetAnchors();
  // Made once and kept across pooled uses; it has to exist before SetOwner, which passes the new
  // owner to it.
  if (!_zoneHandler && zoneDataSet)
    _zoneHandler = GlobalHandler::instance().MakeZoneHandler(zoneDataSet.get());
  SetOwner(ownerId);
  SetPos(pos);
  _viewStarted = false;
  _alive = true;
}

float SpawnedView::GetCurTime() const { return GlobalHandler::instance().GetTime(_withUnscaledTime); }

void SpawnedView::UpdateView() {
  if (!_alive) return;
  const float now = GetCurTime();
  if (!_viewStarted) {
    _viewStarted = true;
    _birthTime = now;
    if (CanShowZones(zoneDataSet.get(), _ownerId.get())) Show(true);
  } else if (now - _birthTime >= _lifeTime) {
    // With _lifeTime 2 and a first update at 10, the first update at 12 or later ends it; with 0
    // the second update does.
    _alive = false;
    Show(false);
    return;
  }
  if (_anchorCtrl) _anchorCtrl->UpdateView();
}

void SpawnedView::CountZoneTimer() {
  if (_zoneHandler) _zoneHandler->CountTimer();
}

void SpawnedView::DestroyView() {
  SetOwner(nullptr);
  ScenePooler<SpawnedView>::Pooling(this);
}

}  // namespace Veltharn::Run::View
