#pragma once
#include "core/ScenePool.h"
#include "race/hud/StatusBoardMissileType.h"
#include "race/hud/StatusBoardObj.h"
#include "race/setup/HeroId.h"
#include "race/setup/ItemData.h"
#include "race/view/ObjView.h"

namespace Veltharn::Run::View {

// A missile on its way. It decides when it hits; the race hears of that in its next step.
class MissileView : public ObjView, public IScenePooled {
 public:
  enum class Phase { None, Init, Summon, Move, Hit, Disappear, Pending };

  float _moveStartDelay = 1;  // on its launcher
  float _moveTime = 1, _hitDelay = 0, _destroyDelay = 0;
  bool _updateDirectionOnMove = false;
  Vec2 _speedWhenLostTarget{1000, 1000};
  FIELDS(ObjView, _moveStartDelay, _moveTime, _hitDelay, _destroyDelay, _updateDirectionOnMove,
         _speedWhenLostTarget)

  void Set(const Setting::TargetingData& targetingData, HeroId* makerId, HeroId* targetId, Node* startPosTr,
           Node* endPosTr, StatusBoardMissileType statusBoardType);
  void UpdateView();
  void CheckHit();
  void DestroyView();  // back to the pool
  Phase phase() const { return _phase; }

 private:
  float GetCurTime() const;
  bool IsTargetValid();
  void Init(float now);
  void Summon(float now);
  void StartMove(float now);
  void Move(float now);
  void Hit(float now);
  void Disappear(float now);
  void SnapTo(const Ref<Node>& anchor);
  void FollowTarget();
  void SetOffset(Vec2 pos);
  void UpdateMarker();
  void ReleaseMarker();

  Setting::TargetingData _targetingData;
  Ref<HeroId> _makerId, _targetId;
  Phase _phase = Phase::None;
  float _phaseStartTime = 0;
  Ref<Node> _startPosTr, _endPosTr;
  // Offsets from what the camera shows, so that it keeps its place on the screen.
  Vec2 _targetPos, _pos;
  bool _canHit = false;  // hit, and not told yet
  StatusBoardMissileType _statusBoardType = StatusBoardMissileType::Size;
  Ref<StatusBoardObj> _statusBoardObj;
};

}  // namespace Veltharn::Run::View
