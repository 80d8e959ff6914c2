/*
 * Turns changes of a mob's state into animator triggers. SetState compares with the stored flags
 * and acts only on a change, while ResetAnim clears the flags and fires StartReset, so that a
 * state can start again.
 */
#include "race/view/MobAnim.h"

namespace Veltharn::Run::View {

COMPONENT(MobAnim)

namespace {

using engine::AnimHash;
// Indexed by AnimParamTrigger, so the order must be the same as there; the assert below checks
// only the count.
constexpr int32_t Triggers[] = {AnimHash("StartReset"), AnimHash("StartDie"), AnimHash("StartHitFly"),
                                AnimHash("StartSummon")};
static_assert(std::size(Triggers) == static_cast<size_t>(MobAnim::AnimParamTrigger::Size));

}  // namespace

void MobAnim::OnCreate() {
  ObjAnim::OnCreate();
  MakeStates(true);
}

void MobAnim::MakeStates(bool forced) {
  if (forced || !_hasStates) ClearStates();
  _hasStates = true;
}

void MobAnim::SetBool(AnimParamBool type, bool onOff) { ObjAnim::SetBool({}, static_cast<int>(type), onOff); }

void MobAnim::SetTrigger(AnimParamTrigger type, bool onOff) {
  ObjAnim::SetTrigger(Triggers, static_cast<int>(type), onOff);
}

void MobAnim::SetState(AnimType type, bool onOff) {
  const auto index = static_cast<size_t>(type);
  if (!_hasStates || index >= _states.size() || _states[index] == onOff) return;
  _states[index] = onOff;
  if (!onOff) return;
  const auto startOnly = [this](AnimParamTrigger trigger) {
    // Die, for example, sets trigger 1, resets 3 and 2, and leaves 0, so a StartReset still
    // pending is not cancelled.
    SetTriggerAllOff(Triggers, static_cast<int>(trigger), static_cast<int>(AnimParamTrigger::StartReset));
  };
  if (type == AnimType::Die) startOnly(AnimParamTrigger::StartDie);
  if (type == AnimType::Summon) SetTrigger(AnimParamTrigger::StartSummon, true);
  if (type == AnimType::HitFly) {
    startOnly(AnimParamTrigger::StartHitFly);
    if (_hitFlyStarter) _hitFlyStarter->StartHitFly();
  }
}

void MobAnim::ResetAnim() {
  MakeStates(true);
  ResetAnimParams({}, Triggers, static_cast<int>(AnimParamTrigger::StartReset));
}

}  // namespace Veltharn::Run::View
