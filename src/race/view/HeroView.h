#pragma once
#include "core/ScenePool.h"
#include "race/model/HeroId.h"
#include "race/setup/HeroData.h"
#include "race/view/HeroAnim.h"
#include "race/view/ObjView.h"

namespace Veltharn::Run::View {

// Shows one runner. The race pushes everything into it once per frame and reads only three things back: where
// missiles start and hit, and whether the skill and the knock-up still play.
class HeroView : public ObjView, public IScenePooled {
 public:
  using AnimType = HeroAnim::AnimType;

  Ref<Node> hpBarAchor, snowLaunchAnchor;
  Setting::HeroData data;  // this instance's own
  FIELDS(ObjView, hpBarAchor, snowLaunchAnchor, data)

  void InitView();  // fresh from the pool
  void SetOwner(HeroId* ownerId);
  void MakeAnimObjWorldCtrl();
  void DestroyView();  // back to the pool

  void SetScale(Vec2 scale);
  void SetAnim(AnimType type, bool onOff);
  void ResetAnim();
  void SetAnimSpeed(float speed);
  void ResetAnimSpeed() { SetAnimSpeed(1); }
  bool ChangeAnim(bool withFx);  // to the other form; false: there is only one
  void UpdateView(bool isDead);
  void UpdateAnchors();

  // Shown at the next `UpdateView`.
  void ShowHit();
  void ShowSkill();
  void ShowHealFx();
  void ShowRevivalFx();  // once

  void ShowBoosterFx(bool onOff);
  void ShowSupersizingFx(bool onOff);
  void ShowWingFx(bool onOff);
  void ShowSirenFx(bool onOff);
  void ShowShockFx(bool onOff);
  void ShowFreezeFx(bool onOff);
  void ShowSlowFx(bool onOff);
  void ShowShieldFx(bool onOff);
  void ShowSpeedUpFx(bool onOff);
  void ShowOnDown(bool onOff);
  void ShowBlink(bool onOff);

  void ShowSkillZone(bool onOff);
  void ShowAlwaysOnZone(bool onOff);
  void CountZoneTimer();
  bool IsOnSkill() const;
  bool IsOnAirborne() const;

  Node* GetMissileStartPosTr(const Setting::TargetingData& targetingData) const;
  Node* GetMissileEndPosTr(const Setting::TargetingData& targetingData, bool setAsTargeted);
  // Missiles on their way to this runner.
  void ClearMissileTargetCount();
  void DecMissileTargetCount();
  bool HasMissileTargetCount() const;
};

}  // namespace Veltharn::Run::View
