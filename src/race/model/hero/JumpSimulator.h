#pragma once
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// Jumps as parabolas of the length and height that the match sets, and a second one in the air.
class JumpSimulator {
 public:
  static constexpr int MaxJumpStack = 2;

  void UpdateParameter(const Setting::IngameSetting* ingameSetting, const Setting::MoveData* moveData);
  void Clear() { *this = {}; }

  bool StartJump(float initSpeedScale_y = 1);  // false: no jump left, or none possible
  void StopJump(bool clearJumpStack);
  // Puts a replayed runner into its first or second jump, or out of any.
  void SetJumpStack(int jumpStack);
  bool IsOnJump() const { return _onJump; }
  int GetJumpStack() const { return _onJump ? _jumpStack : 0; }
  int GetRawJumpStack() const { return _jumpStack; }  // jumps since the last ground, also after they ended

  float GetNextSpeed_y(float dt, float speed_y) const;  // vertical velocity of the coming step
  void SetFinalUpdate() { _finalUpdate = true; }        // landed: the next timer step ends the jump
  void CountTimer(float elapsedTime, bool isStuck);

 private:
  bool _hasParam = false;
  float _acc_y = 0, _baseInitSpeed_y = 0, _initSpeed_y = 0;
  bool _needInitSpeed = false;  // the next velocity is the first of this jump
  bool _onJump = false, _finalUpdate = false;
  int _jumpStack = 0;
};

}  // namespace Veltharn::Run::Model
