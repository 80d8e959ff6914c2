#pragma once
#include "core/ScenePool.h"
#include "race/view/Absorb.h"
#include "race/view/ObjView.h"

namespace Veltharn::Run::View {

// Shows a mob. Flights after a knock and the pull of an absorber are its own work: they move the visible
// body, and the mob's shape follows that.
class MobView : public ObjView, public IScenePooled {
 public:
  using AnimType = MobAnim::AnimType;

  Ref<MobAnim> anim;
  Setting::MobData data;  // this instance's own
  FIELDS(ObjView, anim, data)

  void OnCreate() override;
  void MakeAnimObjWorldCtrl();
  void ResetAnim();  // at the start of the mob's life
  void SetAnim(AnimType type, bool onOff);
  void SetBeingAbsorbed(Node* absorberTr, Node* absorberRootTr);
  void UpdateView();
  bool CanRest() const;  // nothing in it moves, and it needs no update until a state changes
  void UpdateViewWithField(float elapsedTime, float absorbSpeedScale);
  void DestroyView();  // back to the pool

 private:
  std::vector<Ref<engine::Animator>> _animators;  // all that may move something of it
  std::optional<HitFly> _hitFly;
  std::optional<Absorb> _absorb;
};

}  // namespace Veltharn::Run::View
