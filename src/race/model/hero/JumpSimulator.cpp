/*
 * Supplies the vertical velocity of a jump step by step. StartJump sets the first velocity,
 * GetNextSpeed_y derives the coming one and CountTimer completes the step, so it has to follow the
 * velocity query.
 */
#include "race/model/hero/JumpSimulator.h"

namespace Veltharn::Run::Model {

void JumpSimulator::UpdateParameter(const Setting::IngameSetting* ingameSetting,
                                    const Setting::MoveData* moveData) {
  float upTime = 0;
  _acc_y = 0;
  _hasParam = moveData && ingameSetting && ingameSetting->TryGetJumpAcc_y(_acc_y, upTime);
  // The speed that gravity uses up in upTime: an acceleration of -20 and 0.5 seconds give 10.
  _baseInitSpeed_y = -_acc_y * upTime;
}

bool JumpSimulator::StartJump(float initSpeedScale_y) {
  if (!_hasParam || _jumpStack >= MaxJumpStack) return false;
  ++_jumpStack;
  _finalUpdate = false;
  _needInitSpeed = _onJump = true;
  _initSpeed_y = _baseInitSpeed_y * initSpeedScale_y;
  return true;
}

void JumpSimulator::StopJump(bool clearJumpStack) {
  _onJump = false;
  if (clearJumpStack) _jumpStack = 0;
}

void JumpSimulator::SetJumpStack(int jumpStack) {
  if (jumpStack < 1) return StopJump(true);
  _jumpStack = std::min(jumpStack, MaxJumpStack);
  _finalUpdate = false;
  _needInitSpeed = _onJump = true;
  _initSpeed_y = _baseInitSpeed_y;
}

// With a start of 10, an acceleration of -20 and steps of 0.02, the velocities are 9.8, then 9.4.
float JumpSimulator::GetNextSpeed_y(float dt, float speed_y) const {
  if (!_onJump) return speed_y;
  // Half a step first: each velocity is the average over its step, so the heights lie on the parabola.
  return _needInitSpeed ? _initSpeed_y + _acc_y * dt * 0.5f : speed_y + _acc_y * dt;
}

void JumpSimulator::CountTimer(float, bool isStuck) {
  // A stuck runner keeps its first half step for later.
  if (!_onJump || isStuck) return;
  _needInitSpeed = false;
  if (!_finalUpdate) return;
  _finalUpdate = false;
  StopJump(true);
}

}  // namespace Veltharn::Run::Model
