#pragma once
#include "engine/Math.h"

namespace Veltharn::Run::Model {

using engine::Vec2;

// A runner's size, on its way to a target size.
class Scaler {
 public:
  void SetTargetScale(Vec2 targetScale, Vec2 scaleSpeed);  // speed per second, without sign
  Vec2 GetScale() const { return _scale; }
  Vec2 GetScale(float timeAfterLastPhyUpdate, bool updateValues);
  void CountTimer(float elapsedTime, bool isStuck) {
    if (_hasScaleSpeed && !isStuck) GetScale(elapsedTime, true);
  }
  bool HasScaleSpeed() const { return _hasScaleSpeed; }
  bool IsScaleDirty() const { return _scaleDirty; }  // the view must take the scale again
  void ClearScaleDirty() { _scaleDirty = false; }
  void Clear() { *this = {}; }

 private:
  Vec2 _scale{1, 1}, _targetScale{1, 1}, _scaleSpeed;
  bool _scaleDown_x = false, _scaleDown_y = false;
  bool _hasScaleSpeed = false, _scaleDirty = true;
};

}  // namespace Veltharn::Run::Model
