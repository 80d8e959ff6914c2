/*
 * Gathers rectangles into one local box and turns that into an upright box in the outer frame,
 * using scale, rotation and pivot. Setters just raise a flag; the getters and overlap tests go
 * through Update, which recomputes while the flag is up. The rotation belongs to someone else and
 * has to outlive this object.
 */
#pragma once
#include <algorithm>

#include "race/model/shape/RectRot.h"

namespace Veltharn::Run::Model {

// The upright box around a whole shape at one place, worked out when first asked for. Empty boxes are inside
// out, so that they overlap nothing.
class RectRange {
 public:
  // Keeps the pointer alone. A change inside the rotation raises no flag here, so a setter has to
  // run afterwards, even SetRot with the same pointer.
  void SetRot(const RectRot* rot) {
    _rot = rot;
    _badMinMax = true;
  }
  void SetPivot(Vec2 pivot) {
    _pivot = pivot;
    _badMinMax = true;
  }
  void SetScale(Vec2 scale) {
    _scale = scale;
    _badMinMax = true;
  }
  void ClearLocal() {
    _localMin = Vec2{Inf, Inf};
    _localMax = Vec2{-Inf, -Inf};
    _badMinMax = true;
  }
  // Grows the box: centre (1, 0) and then (3, 0), both with half size (1, 1), give x from 0 to 4
  // and y from -1 to 1.
  void AddLocal(Vec2 center, Vec2 halfSize) {
    _localMin = Min(_localMin, center - halfSize);
    _localMax = Max(_localMax, center + halfSize);
    _badMinMax = true;
  }
  // Pivot, scale and rotation of `dst` stay its own.
  void CopyLocalTo(RectRange& dst) const {
    dst._localMin = _localMin;
    dst._localMax = _localMax;
    dst._badMinMax = true;
  }
  // Looking at x is enough, because ClearLocal and AddLocal treat both axes together.
  bool HasLocal() const { return _localMin.x <= _localMax.x; }

  // In the shape's own frame: the centre of the box, and the middle of its unscaled bottom.
  Vec2 GetScaledLocalMid() const { return HasLocal() ? (_localMin + _localMax) * 0.5f * _scale : Vec2(); }
  Vec2 GetLocalBottom() const {
    return HasLocal() ? Vec2{(_localMin.x + _localMax.x) * 0.5f, _localMin.y} : Vec2();
  }

  float GetMin_x() const { return Update(), _min.x; }
  float GetMax_x() const { return Update(), _max.x; }
  float GetMin_y() const { return Update(), _min.y; }
  float GetMax_y() const { return Update(), _max.y; }
  Vec2 GetMid() const { return Update(), (_min + _max) * 0.5f; }
  Vec2 GetHalfSize() const { return Update(), (_max - _min) * 0.5f; }

  // The x test has to come first: it refreshes both boxes, and the y test then reads their fields
  // directly. Touching edges count as overlap.
  bool DoesOverlap(const RectRange& range) const {
    return DoesOverlap_x(range) && range._max.y >= _min.y && _max.y >= range._min.y;
  }
  bool DoesOverlap_x(const RectRange& range) const {
    range.Update();
    return DoesOverlap_x(range._min.x, range._max.x);
  }
  bool DoesOverlap_x(float min_x, float max_x) const {
    Update();
    return max_x >= _min.x && min_x <= _max.x;
  }

 private:
  static constexpr float Inf = std::numeric_limits<float>::infinity();
  static Vec2 Min(Vec2 a, Vec2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
  static Vec2 Max(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

  void Update() const {
    if (_badMinMax) UpdateMinMax();
  }
  void UpdateMinMax() const;

  Vec2 _pivot, _scale{1, 1};
  const RectRot* _rot = nullptr;
  Vec2 _localMin{Inf, Inf}, _localMax{-Inf, -Inf};
  mutable Vec2 _min, _max;
  mutable bool _badMinMax = true;
};

}  // namespace Veltharn::Run::Model
