/*
 * Adds one item's speed change to sums that the caller keeps, so the changes of several items can
 * be collected in turn.
 */
#pragma once
#include "race/setup/ItemData.h"

namespace Veltharn::Run::Model {

// An item's share of the runner's speed.
class SpeedChanger {
 public:
  // Copies the data, so the pointer need not stay valid after the call.
  void Set(const Setting::SpeedChangeData* data) { _data = data ? *data : Setting::SpeedChangeData(); }
  void GetSpeedChangeValue(float& multiply, float& add) const {
    if (!_data.hasSpeedChange) return;
    // Ratios add up by their distance from 1 and don't multiply: from 1, ratios of 1.2 and 1.5
    // lead to 1.7, not 1.8.
    multiply += _data.speedRatio - 1;
    add += _data.speedAdd;
  }
  void Clear() { *this = {}; }

 private:
  Setting::SpeedChangeData _data;
};

}  // namespace Veltharn::Run::Model
