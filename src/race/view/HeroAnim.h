/*
 * Holds the states of a runner's rig and the nodes of its effects. Callers ask for a state through
 * SetState, which drops repeats before they reach the controller's parameters. Effects bypass
 * those states: their Show methods switch nodes directly. A node or blink that is not assigned is
 * skipped, so a rig may lack some of them.
 */
#pragma once
#include "core/ui/SpriteBlink.h"
#include "race/view/ObjAnim.h"

namespace Veltharn::Run::View {

// A runner's animation rig.
class HeroAnim : public ObjAnim {
 public:
  // Size stays last: its value, 10, is the length of _states.
  enum class AnimType { Die, Hit, Air, Jump, Jump2, Dash, Run, Pulley, Airborne, Skill, Size };
  // Parameters of the animation controller, by name.
  enum class AnimParamBool { Jump, Air, Dash, Run, Pulley, Size };
  // The order is shared with the table of hashed names in the source file, so a new trigger needs
  // its entry at the same position there.
  enum class AnimParamTrigger {
    StartReset,
    StartDie,
    StartHit,
    StartJump2,
    StartRun,
    StartPulley,
    StartAirborne,
    StartSkill,
    Size
  };

  // Raised with their animations, lowered by the clips at the end: the race waits for that.
  bool onSkill = false, onAirborne = false;
  Ref<SpriteBlink> _blink;
  Ref<Node> _boosterFx, _supersizingFx, _wingFx, _sirenFx, _shockFx, _freezeFx, _slowFx, _shieldFx,
      _speedUpFx, _missileTargetFx, _healFx, _objOnDown;
  Ref<Node> _scaleTr;
  FIELDS(ObjAnim, onSkill, onAirborne, _blink, _boosterFx, _supersizingFx, _wingFx, _sirenFx, _shockFx,
         _freezeFx, _slowFx, _shieldFx, _speedUpFx, _missileTargetFx, _healFx, _objOnDown, _scaleTr)

  void SetBool(AnimParamBool type, bool onOff);
  void SetTrigger(AnimParamTrigger type, bool onOff);
  void SetState(AnimType type, bool onOff) {  // only changes act
    const auto index = static_cast<size_t>(type);
    // Before MakeStates has run, requests are dropped. The range check also keeps Size from
    // indexing past the array.
    if (_hasStates && index < _states.size() && _states[index] != onOff) ChangeState(type, onOff);
  }
  void ResetAnim();
  void MakeStates(bool forced);
  // Clears just the records; the controller's parameters keep their values, which is why ResetAnim
  // resets those too.
  void ClearStates() { _states = {}; }

  bool HasScaleTr() const { return static_cast<bool>(_scaleTr); }
  void SetScaleTr(Node* tr) { _scaleTr = tr; }
  // Has no effect until there is a _scaleTr.
  void SetScale(Vec2 scale);

  static void ShowObj(const Ref<Node>& obj, bool onOff) {
    if (obj) obj->SetActive(onOff);
  }
  void ShowBlink(bool onOff);
  void ShowBoosterFx(bool onOff) { ShowObj(_boosterFx, onOff); }
  void ShowSupersizingFx(bool onOff) { ShowObj(_supersizingFx, onOff); }
  void ShowWingFx(bool onOff) { ShowObj(_wingFx, onOff); }
  void ShowSirenFx(bool onOff) { ShowObj(_sirenFx, onOff); }
  void ShowShockFx(bool onOff) { ShowObj(_shockFx, onOff); }
  void ShowFreezeFx(bool onOff) { ShowObj(_freezeFx, onOff); }
  void ShowSlowFx(bool onOff) { ShowObj(_slowFx, onOff); }
  void ShowShieldFx(bool onOff) { ShowObj(_shieldFx, onOff); }
  void ShowSpeedUpFx(bool onOff) { ShowObj(_speedUpFx, onOff); }
  void ShowMissileTargetFx(bool onOff) { ShowObj(_missileTargetFx, onOff); }
  void ShowHealFx(bool onOff) { ShowObj(_healFx, onOff); }
  void ShowOnDown(bool onOff) { ShowObj(_objOnDown, onOff); }

  void OnCreate() override;

 private:
  void ChangeState(AnimType type, bool onOff);

  // Last requested value of each state, which SetState compares with. It is not read back from the
  // controller.
  std::array<bool, static_cast<size_t>(AnimType::Size)> _states{};
  bool _hasStates = false;
};

}  // namespace Veltharn::Run::View
