#pragma once
#include "core/ScenePool.h"
#include "race/setup/HeroData.h"
#include "race/setup/IZoneHandler.h"
#include "race/view/AnchorCtrl.h"
#include "race/view/HeroAnim.h"
#include "race/view/ObjView.h"

namespace Veltharn::Run::View {

// Shows one runner. The race pushes everything into it once per frame and reads only three things back: where
// missiles start and hit, and whether the skill and the knock-up still play.
class HeroView : public ObjView, public IScenePooled {
 public:
  using AnimType = HeroAnim::AnimType;

  Ref<HeroAnim> anim, anim2;  // the second is the runner's other form
  Ref<Node> _toAnim2Fx, _toAnimFx, _revivalFx;
  // Without them: the view's own node.
  Ref<Node> hpBarAchor, missileLaunchAnchor, missileHitAnchor, thunderboltAnchor, ufoLaunchAnchor,
      ufoHitAnchor, snowLaunchAnchor;
  Ref<Node> _stand;  // all that is seen of the runner
  Vec2 _laneStep;    // from runner to runner, on the screen only
  // Who falls below the course's ground is seen behind it: its height, and a z behind it.
  float _ground_y = -10'000, _behindGround_z = 0;
  Setting::HeroData data;  // this instance's own
  FIELDS(ObjView, _stand, _laneStep, _ground_y, _behindGround_z, anim, anim2, _toAnim2Fx, _toAnimFx,
         _revivalFx, hpBarAchor, missileLaunchAnchor, missileHitAnchor, thunderboltAnchor, ufoLaunchAnchor,
         ufoHitAnchor, snowLaunchAnchor, data)

  void InitView();  // fresh from the pool
  // 0: the player's. The others are paler, and start in a row behind him that closes up on the way.
  void SetLane(int lane);
  void SetOwner(HeroId* ownerId);
  void MakeAnimObjWorldCtrl();
  void DestroyView();  // back to the pool

  void SetScale(Vec2 scale);
  void SetAnim(AnimType type, bool onOff) {
    if (HeroAnim* rig = GetAnim().get()) rig->SetState(type, onOff);
  }
  void ResetAnim();
  void SetAnimSpeed(float speed);
  void ResetAnimSpeed() { SetAnimSpeed(1); }
  bool ChangeAnim(bool withFx);  // to the other form; false: there is only one
  void UpdateView(bool isDead);
  void UpdateAnchors();

  // Shown at the next `UpdateView`.
  void ShowHit() { _showHit = true; }
  void ShowSkill() { _showSkill = true; }
  void ShowHealFx() { _showHeal = true; }
  void ShowRevivalFx();  // once

  void ShowBoosterFx(bool onOff) { GetAnim()->ShowBoosterFx(onOff); }
  void ShowSupersizingFx(bool onOff) { GetAnim()->ShowSupersizingFx(onOff); }
  void ShowWingFx(bool onOff) { GetAnim()->ShowWingFx(onOff); }
  void ShowSirenFx(bool onOff) { GetAnim()->ShowSirenFx(onOff); }
  void ShowShockFx(bool onOff) { GetAnim()->ShowShockFx(onOff); }
  void ShowFreezeFx(bool onOff) { GetAnim()->ShowFreezeFx(onOff); }
  void ShowSlowFx(bool onOff) { GetAnim()->ShowSlowFx(onOff); }
  void ShowShieldFx(bool onOff) { GetAnim()->ShowShieldFx(onOff); }
  void ShowSpeedUpFx(bool onOff) { GetAnim()->ShowSpeedUpFx(onOff); }
  void ShowOnDown(bool onOff) { GetAnim()->ShowOnDown(onOff); }
  void ShowBlink(bool onOff) { GetAnim()->ShowBlink(onOff); }

  void ShowSkillZone(bool onOff);
  void ShowAlwaysOnZone(bool onOff);
  void CountZoneTimer();
  bool IsOnSkill() { return GetAnim()->onSkill; }
  bool IsOnAirborne() { return GetAnim()->onAirborne; }

  Node* GetMissileStartPosTr(const Setting::TargetingData& targetingData) const;
  Node* GetMissileEndPosTr(const Setting::TargetingData& targetingData, bool setAsTargeted);
  // Missiles on their way to this runner.
  void ClearMissileTargetCount() { _missileTargetCount = 0; }
  void DecMissileTargetCount() { _missileTargetCount = std::max(_missileTargetCount - 1, 0); }
  bool HasMissileTargetCount() const { return _missileTargetCount > 0; }

  void OnCreate() override;

 private:
  using ZoneHandler = std::unique_ptr<Setting::IZoneHandler>;
  const Ref<HeroAnim>& GetAnim() {
    if (!_curAnim) _curAnim = anim;
    return _curAnim;
  }
  void ShowRevivalFx(bool onOff) { HeroAnim::ShowObj(_revivalFx, onOff); }
  void ShowHealFx(bool onOff) { GetAnim()->ShowHealFx(onOff); }
  Node* OrRoot(const Ref<Node>& anchor) const { return anchor ? anchor.get() : GetTr(); }
  void MakeZoneHandler(ZoneHandler& handler, const Setting::ZoneDataSet* zoneDataSet);

  Ref<HeroId> _ownerId;
  std::optional<AnchorCtrl> _anchorCtrl;
  ZoneHandler _skillZoneHandler, _alwaysOnZoneHandler;
  Ref<HeroAnim> _curAnim;
  bool _showHit = false, _showSkill = false, _showHeal = false, _showRevival = false;
  int _missileTargetCount = 0;
  bool _pale = false;
  float _behind_x = 0;  // how far he stands back in his row
};

}  // namespace Veltharn::Run::View
