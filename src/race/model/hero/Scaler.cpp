/*
 * Moves a two-axis scale linearly towards a target. `SetTargetScale` fixes direction and speed,
 * then the timer step advances the stored scale through `GetScale`, which can also just predict
 * the scale between two steps.
 */
#include "race/model/hero/Scaler.h"

namespace Veltharn::Run::Model {

void Scaler::SetTargetScale(Vec2 targetScale, Vec2 scaleSpeed) {
  _targetScale = targetScale;
  _scaleDown_x = targetScale.x < _scale.x;
  _scaleDown_y = targetScale.y < _scale.y;
  // The direction comes from target and present scale, so the sign of the given speed is dropped.
  // Growing and shrinking can thus share one speed: from 2 to 1 at speed 4 gives -4.
  _scaleSpeed = {std::copysign(scaleSpeed.x, _scaleDown_x ? -1.0f : 1.0f),
                 std::copysign(scaleSpeed.y, _scaleDown_y ? -1.0f : 1.0f)};
  _hasScaleSpeed = true;
}

Vec2 Scaler::GetScale(float timeAfterLastPhyUpdate, bool updateValues) {
  if (!_hasScaleSpeed) return _scale;
  Vec2 scale = _scale + _scaleSpeed * timeAfterLastPhyUpdate;
  // Stops an axis at its target and reports the arrival. Growing from 1 to 2 at speed 4, a step of
  // 0.3 gives 2.2, which becomes 2.
  const auto clamp = [](float& value, float target, bool down) {
    if (down ? value > target : value < target) return false;
    value = target;
    return true;
  };
  const bool reached_x = clamp(scale.x, _targetScale.x, _scaleDown_x);
  const bool reached_y = clamp(scale.y, _targetScale.y, _scaleDown_y);
  if (updateValues) {
    _scale = scale;
    _scaleDirty = true;
    _hasScaleSpeed = !reached_x || !reached_y;
  }
  return scale;
}

}  // namespace Veltharn::Run::Model
