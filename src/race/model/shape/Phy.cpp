/*
 * Chooses the window's horizontal speed from the hero's speed and the distance by which the window
 * is ahead of him.
 */
#include "race/model/shape/Phy.h"

#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

float FieldPhy::GetMoveSpeed_x(float heroSpeed_x, float heroTotalDeltaDist_x,
                               const Setting::IngameSetting* ingameSetting, float phyUpdateInterval,
                               bool& onEscape) const {
  onEscape = false;
  if (phyUpdateInterval < engine::Tolerance || !ingameSetting) return heroSpeed_x;
  const float gap = GetTotalDeltaDist().x - heroTotalDeltaDist_x;
  if (gap < engine::Tolerance) return heroSpeed_x;
  onEscape = true;
  // At this speed one step closes the gap: hero speed 10, gap 0.1 and interval 0.02 give 10 - 5 =
  // 5. The minimum below holds back forward speeds, while a negative one passes unchanged.
  const float speed = heroSpeed_x - gap / phyUpdateInterval;
  const float minSpeed = ingameSetting->fieldMinSpeedScale * heroSpeed_x;
  return speed < 0 ? speed : std::max(speed, minSpeed);
}

}  // namespace Veltharn::Run::Model
