#pragma once
#include <optional>
#include <span>

#include "race/view/AnimObjWorld.h"

namespace Veltharn::Run::View {

// An animation rig: an animator, and the effects that its clips control. What it lacks is left out.
class ObjAnim : public engine::Component {
 public:
  using Hashes = std::span<const int32_t>;  // of parameter names

  Ref<engine::Animator> _animator;  // the one on the same node, unless set
  FIELDS(Component, _animator)

  void SetBool(Hashes hashArr, int hashIndex, bool onOff);
  void SetTrigger(Hashes hashArr, int hashIndex, bool onOff);
  void SetBoolAllOff(Hashes hashArr);
  void SetTriggerAllOff(Hashes hashArr, int onIndex, int skipIndex = -1);  // but for these two
  void ResetAnimParams(Hashes boolHashArr, Hashes triggerHashArr, int resetTriggerIndex);
  void SetAnimSpeed(float speed);
  void ResetAnimSpeed() { SetAnimSpeed(1); }

  void SetOwner(HeroId* ownerId);  // of the effects that it leaves behind
  void UpdateAnim();
  bool HasEffects() const;  // which clips control: they need an update every frame

  void OnCreate() override;

 private:
  engine::Animator* GetAnimator();

  bool _animatorSought = false;
  std::optional<AnimObjCtrl> _animObjCtrl;
  std::optional<AnimObjWorldCtrl> _animObjWorldCtrl;
};

}  // namespace Veltharn::Run::View
