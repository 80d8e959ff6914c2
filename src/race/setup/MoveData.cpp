/*
 * Derives a jump's constant downward acceleration from its length, its height and the running
 * speed.
 */
#include "race/setup/MoveData.h"

namespace Veltharn::Run::Setting {

COMPONENT(MoveData)

bool MoveData::TryGetJumpAcc_y(float speed, float& acc_y, float& upTime) const {
  acc_y = upTime = 0;
  if (speed < engine::Tolerance || jumpDist < engine::Tolerance || jumpHeight < engine::Tolerance)
    return false;
  upTime = jumpDist * 0.5f / speed;
  const float upTime2 = upTime * upTime;
  if (upTime2 < engine::Tolerance) return false;
  // From height = a * t * t / 2: with 490 far and 260 high, speed 490 gives 0.5 s up and -2080.
  acc_y = -2 * jumpHeight / upTime2;
  return true;
}

}  // namespace Veltharn::Run::Setting
