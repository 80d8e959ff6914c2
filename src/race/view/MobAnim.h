/*
 * Keeps one on/off flag per state of a mob and passes changes on to the base rig as triggers. The
 * hit-fly starter comes from outside and is told when HitFly begins.
 */
#pragma once
#include "race/view/HitFly.h"
#include "race/view/ObjAnim.h"

namespace Veltharn::Run::View {

// A mob's animation rig.
class MobAnim : public ObjAnim {
 public:
  enum class AnimType { Die, HitFly, Summon, Size };
  // Parameters of the animation controller, by name.
  enum class AnimParamBool { Size };
  enum class AnimParamTrigger { StartReset, StartDie, StartHitFly, StartSummon, Size };

  FIELDS(ObjAnim)

  void SetBool(AnimParamBool type, bool onOff);
  void SetTrigger(AnimParamTrigger type, bool onOff);
  void SetState(AnimType type, bool onOff);  // only changes act
  void ResetAnim();
  void MakeStates(bool forced);
  void ClearStates() { _states = {}; }
  void SetHitFlyStarter(IHitFlyStarter* hitFlyStarter) { _hitFlyStarter = hitFlyStarter; }

  void OnCreate() override;

 private:
  std::array<bool, static_cast<size_t>(AnimType::Size)> _states{};
  bool _hasStates = false;
  // Not owned; whoever sets it must keep it alive as long as this may use it.
  IHitFlyStarter* _hitFlyStarter = nullptr;
};

}  // namespace Veltharn::Run::View
