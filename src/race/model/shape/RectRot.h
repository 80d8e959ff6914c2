/*
 * Holds a quaternion and caches the flat images of its x and y axes, and those of its inverse. The
 * two pairs have separate flags: Set raises both, and a call refreshes just the pair it needs.
 */
#pragma once
#include "engine/Math.h"

namespace Veltharn::Run::Model {

using engine::Quat;
using engine::Vec2;
using engine::Vec3;

// A rotation with its flat axes, worked out when first asked for.
class RectRot {
 public:
  void Clear() { *this = {}; }
  void Set(Quat rot) {
    if (_rot == rot) return;
    _rot = rot;
    _badNorm = _badInvNorm = true;
  }
  Quat GetRot() const { return _rot; }
  Quat GetInvRot() const { return _rot.Inverse(); }

  Vec2 GetNorm_x() const { return UpdateNorm(), _norm_x; }
  Vec2 GetNorm_y() const { return UpdateNorm(), _norm_y; }

  // Weights the turned axes by the coordinates: with axes (0, 1) and (-1, 0), a quarter turn, the
  // point (2, 1) becomes (-1, 2).
  Vec2 RotatePos(Vec2 pos) const { return UpdateNorm(), _norm_x * pos.x + _norm_y * pos.y; }
  Vec2 InvRotatePos(Vec2 pos) const { return UpdateInvNorm(), _invNorm_x * pos.x + _invNorm_y * pos.y; }
  Vec2 InverseTransformPoint(Vec2 point) const { return GetInvRot().Rotate(point).xy(); }
  // Axes of another rotation as seen in this one.
  Vec2 InverseTransformNorm_x(const RectRot& rot) const { return InverseTransformPoint(rot.GetNorm_x()); }
  Vec2 InverseTransformNorm_y(const RectRot& rot) const { return InverseTransformPoint(rot.GetNorm_y()); }

 private:
  void UpdateNorm() const {
    if (!_badNorm) return;
    _badNorm = false;
    _norm_x = _rot.Rotate({1, 0, 0}).xy();
    _norm_y = _rot.Rotate({0, 1, 0}).xy();
  }
  void UpdateInvNorm() const {
    if (!_badInvNorm) return;
    _badInvNorm = false;
    _invNorm_x = GetInvRot().Rotate({1, 0, 0}).xy();
    _invNorm_y = GetInvRot().Rotate({0, 1, 0}).xy();
  }

  Quat _rot;
  // These are the axes of no rotation. The flags start false, so the axes stand as they are until
  // Set brings a different rotation.
  mutable Vec2 _norm_x{1, 0}, _norm_y{0, 1}, _invNorm_x{1, 0}, _invNorm_y{0, 1};
  mutable bool _badNorm = false, _badInvNorm = false;
};

}  // namespace Veltharn::Run::Model
