#pragma once
#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Setting {

// Movement constants of all runners. Times in seconds.
class MoveData : public engine::Component {
 public:
  float speedScaleMin = 1, speedScaleMax = 1, speedMinToMaxTime = 15;
  float hitInvincibleTime = 0;
  float jumpDist = 490, jumpHeight = 260;  // at the base speed
  float dashTime = 1, dashStartSpeedScale = 4.5f, dashSpeedScaleChange = -2.25f, dashInvincibleTime = 0;
  float boosterTime = 10, boosterSpeedScale = 2, boosterInvincibleTime = 0;
  float supersizingTime = 10, supersizingChangeTime = 0.5f;
  Vec2 supersizingSizeScale{2, 2};
  float supersizingJumpHeightScale = 1.5f, supersizingInvincibleTime = 0;
  float wingTime = 10, wingSpeedScale = 2, wingInvincibleTime = 0;
  float sirenTime = 10, sirenSpeedScale = 2;
  int sirenDamage = 0;
  float sirenInvincibleTime = 0;
  float shockTime = 1, freezeTime = 10, slowTime = 10, slowSpeedScale = 0.2f;
  FIELDS(Component, speedScaleMin, speedScaleMax, speedMinToMaxTime, hitInvincibleTime, jumpDist, jumpHeight,
         dashTime, dashStartSpeedScale, dashSpeedScaleChange, dashInvincibleTime, boosterTime,
         boosterSpeedScale, boosterInvincibleTime, supersizingTime, supersizingChangeTime,
         supersizingSizeScale, supersizingJumpHeightScale, supersizingInvincibleTime, wingTime,
         wingSpeedScale, wingInvincibleTime, sirenTime, sirenSpeedScale, sirenDamage, sirenInvincibleTime,
         shockTime, freezeTime, slowTime, slowSpeedScale)

  // Acceleration of a jump that covers `jumpDist` at the given speed, and the time to its top.
  bool TryGetJumpAcc_y(float speed, float& acc_y, float& upTime) const;
};

}  // namespace Veltharn::Run::Setting
