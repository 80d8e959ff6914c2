/*
 * Recomputes the cached upright box by carrying the four corners of the local box into the outer
 * frame and taking their extremes.
 */
#include "race/model/shape/RectRange.h"

namespace Veltharn::Run::Model {

void RectRange::UpdateMinMax() const {
  _badMinMax = false;
  _min = {Inf, Inf};
  _max = {-Inf, -Inf};
  if (!HasLocal()) return;
  // Scale applies before the turn, so a tilted shape stretches along its own axes.
  const Vec2 ax = (_rot ? _rot->GetNorm_x() : Vec2{1, 0}) * _scale.x;
  const Vec2 ay = (_rot ? _rot->GetNorm_y() : Vec2{0, 1}) * _scale.y;
  for (const float x : {_localMin.x, _localMax.x})
    for (const float y : {_localMin.y, _localMax.y}) {
      const Vec2 corner = _pivot + ax * x + ay * y;
      _min = Min(_min, corner);
      _max = Max(_max, corner);
    }
}

}  // namespace Veltharn::Run::Model
