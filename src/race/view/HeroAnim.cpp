/*
 * Turns a runner's logical states into parameters of the animation controller. SetState passes on
 * changes, and ChangeState records them and sets the matching bools and triggers. ResetAnim
 * forgets the recorded states, resets the parameters and ends the blinking.
 */
#include "race/view/HeroAnim.h"

namespace Veltharn::Run::View {

COMPONENT(HeroAnim)

namespace {

using engine::AnimHash;
// Indexed by AnimParamBool, so the names must keep the enum's order. The same goes for Triggers
// and AnimParamTrigger.
constexpr int32_t Bools[] = {AnimHash("Jump"), AnimHash("Air"), AnimHash("Dash"), AnimHash("Run"),
                             AnimHash("Pulley")};
constexpr int32_t Triggers[] = {AnimHash("StartReset"),    AnimHash("StartDie"),  AnimHash("StartHit"),
                                AnimHash("StartJump2"),    AnimHash("StartRun"),  AnimHash("StartPulley"),
                                AnimHash("StartAirborne"), AnimHash("StartSkill")};
// These compare counts, five bools and eight triggers; two names in swapped places would still
// compile.
static_assert(std::size(Bools) == static_cast<size_t>(HeroAnim::AnimParamBool::Size));
static_assert(std::size(Triggers) == static_cast<size_t>(HeroAnim::AnimParamTrigger::Size));

}  // namespace

void HeroAnim::OnCreate() {
  ObjAnim::OnCreate();
  MakeStates(false);
  ClearStates();
}

void HeroAnim::MakeStates(bool forced) {
  // Clears the records on the first call or when forced; otherwise they are kept.
  if (forced || !_hasStates) ClearStates();
  _hasStates = true;
}

void HeroAnim::SetBool(AnimParamBool type, bool onOff) {
  ObjAnim::SetBool(Bools, static_cast<int>(type), onOff);
}

void HeroAnim::SetTrigger(AnimParamTrigger type, bool onOff) {
  ObjAnim::SetTrigger(Triggers, static_cast<int>(type), onOff);
}

void HeroAnim::ChangeState(AnimType type, bool onOff) {
  using Bool = AnimParamBool;
  using Trigger = AnimParamTrigger;
  // Recorded before the switch, so that the same request again finds no change.
  _states[static_cast<size_t>(type)] = onOff;
  switch (type) {
    case AnimType::Die:  // nothing else starts any more
      if (onOff)
        SetTriggerAllOff(Triggers, static_cast<int>(Trigger::StartDie),
                         static_cast<int>(Trigger::StartReset));
      break;
    case AnimType::Hit:
      if (onOff) SetTrigger(Trigger::StartHit, true);
      break;
    case AnimType::Air:
      SetBool(Bool::Air, onOff);
      break;
    case AnimType::Jump:
      // A jump also puts the runner in the air. Ending the jump leaves Air on until it is lowered
      // by its own call.
      if (onOff) SetState(AnimType::Air, true);
      SetBool(Bool::Jump, onOff);
      break;
    case AnimType::Jump2:
      // Lowering the state also takes back the trigger, unlike Hit, where lowering changes just
      // the record.
      SetTrigger(Trigger::StartJump2, onOff);
      break;
    case AnimType::Dash:
      SetBool(Bool::Dash, onOff);
      break;
    case AnimType::Run:
      SetBool(Bool::Run, onOff);
      SetTrigger(Trigger::StartRun, onOff);
      break;
    case AnimType::Pulley:
      SetBool(Bool::Pulley, onOff);
      SetTrigger(Trigger::StartPulley, onOff);
      break;
    case AnimType::Airborne:
      if (!onOff) break;
      // Raised together with the trigger. Lowering the state leaves this flag as it is.
      onAirborne = true;
      SetTrigger(Trigger::StartAirborne, true);
      break;
    case AnimType::Skill:
      if (!onOff) break;
      onSkill = true;
      SetTrigger(Trigger::StartSkill, true);
      break;
    case AnimType::Size:
      break;
  }
}

void HeroAnim::ResetAnim() {
  // Forced, so that a state that was on before the reset counts as a change when it is set again.
  MakeStates(true);
  ResetAnimParams(Bools, Triggers, static_cast<int>(AnimParamTrigger::StartReset));
  onSkill = onAirborne = false;
  ShowBlink(false);
}

void HeroAnim::SetScale(Vec2 scale) {
  // Depth scale stays as it was.
  if (_scaleTr) _scaleTr->SetLocalScale({scale.x, scale.y, _scaleTr->localScale().z});
}

void HeroAnim::ShowBlink(bool onOff) {
  SpriteBlink* blink = _blink.get();
  if (!blink) return;
  if (onOff)
    blink->StartBlink();
  else
    blink->StopBlink();
}

}  // namespace Veltharn::Run::View
