#pragma once
#include "core/ClassPool.h"
#include "engine/Math.h"

namespace Veltharn::Run::Model {

using engine::Vec2;

// A rectangle of a collision shape, upright in the shape's own frame.
class VhRect {
 public:
  VhRect* next = nullptr;

  void Set(Vec2 baseCenter, Vec2 baseHalfSize, Vec2 scale) {
    _baseCenter = baseCenter;
    _baseHalfSize = baseHalfSize;
    SetScale(scale);
  }
  void SetScale(Vec2 scale) {
    _scale = scale;
    _center = _baseCenter * scale;
    _halfSize = _baseHalfSize * scale;
  }
  void CopyTo(VhRect* dst) const;  // not `next`
  static VhRect* Duplicate(const VhRect* srcHead, ClassPool<VhRect>* rectPool);

  Vec2 GetCenter() const { return _center; }
  Vec2 GetHalfSize() const { return _halfSize; }

  // Against a turned rectangle, given by its centre and its half axes. One that contains this one entirely is
  // missed, so the one that is not larger in both directions has to be the turned one.
  bool DoesOverlap(Vec2 rectCenter, Vec2 rectCenterToRight, Vec2 rectCenterToTop) const;
  // A line relative to the centre, against the boundary.
  bool DoesLocalLineHit(Vec2 lineStart, Vec2 lineEnd) const;

 private:
  bool DoesLocalLineHit_x(Vec2 lineStart, Vec2 lineEnd, Vec2 lineDelta, float rectSide_x) const;
  bool DoesLocalLineHit_y(Vec2 lineStart, Vec2 lineEnd, Vec2 lineDelta, float rectSide_y) const;

  Vec2 _baseCenter, _baseHalfSize, _scale{1, 1}, _center, _halfSize;
};

}  // namespace Veltharn::Run::Model
