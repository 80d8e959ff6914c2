#pragma once
#include "core/ScenePool.h"
#include "race/setup/IZoneHandler.h"
#include "race/setup/ZoneDataSet.h"
#include "race/view/AnchorCtrl.h"
#include "race/view/ObjView.h"

namespace Veltharn::Run::View {

// An effect that stands in the field by itself for some time. It may hit what is near.
class SpawnedView : public ObjView, public IScenePooled {
 public:
  float _lifeTime = 0;
  bool _withUnscaledTime = false;
  Ref<Setting::ZoneDataSet> zoneDataSet;
  FIELDS(ObjView, _lifeTime, _withUnscaledTime, zoneDataSet)

  void Set(HeroId* ownerId, Vec3 pos);
  bool IsOver() const { return !_alive && !_zoneHandler; }
  void UpdateView();
  void CountZoneTimer();
  void DestroyView();  // back to the pool

  void OnCreate() override;

 private:
  void SetOwner(HeroId* ownerId);
  float GetCurTime() const;

  bool _alive = false, _viewStarted = false;
  float _birthTime = 0;
  Ref<HeroId> _ownerId;
  std::optional<AnchorCtrl> _anchorCtrl;
  std::unique_ptr<Setting::IZoneHandler> _zoneHandler;
};

}  // namespace Veltharn::Run::View
