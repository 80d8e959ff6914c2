/*
 * Builds a collision shape from rectangle data, keeps it on its pivot node, and tests it against
 * other shapes or as a ground probe. Placing it goes through SetPivotPos, which turns the present
 * place into the last one and derives the half-way one. The three places share one rotation and
 * one scale. Until the shape has a place, hit tests and ground searches answer false. The
 * rectangles come from the pool passed in and go back to it.
 */
#include "race/model/shape/VhRectSet.h"

#include "race/model/shape/Field.h"

namespace Veltharn::Run::Model {

using engine::Pose;

// The boxes point at this object's own rotation. CopyTo has to set that pointer again, or the copy
// would turn with its source.
VhRectSet::VhRectSet() {
  for (RectRange& range : _range) range.SetRot(&_rot);
}

// ------------------------------------------------------------------------------------------------- set-up

void VhRectSet::Set(Node* rootTr, const RectSetData* data, Node* fieldTr, RectPool* rectPool, Vec2& scale) {
  scale = {1, 1};
  Clear(rectPool);
  // Empty data ends here too, since MakeRects then returns false. The shape is already cleared and
  // `scale` is already 1 by now.
  if (!rootTr || !fieldTr || !data || !MakeRects(data->rects.size(), rectPool)) return;
  _rootTr = rootTr;
  _fieldTr = fieldTr;
  _pivotTr = data->pivot ? data->pivot : _rootTr;

  const Pose pivot = Field::ReadPose(*_pivotTr, *_fieldTr);
  scale = pivot.scale.xy();
  VhRect* rect = _head;
  for (const Setting::RectData& r : data->rects) {
    rect->Set(r.offset, r.size * 0.5f, scale);
    // The box gets unscaled sizes because it applies the scale itself, while the rectangles above
    // store scaled ones.
    _range[FinalDataIndex].AddLocal(r.offset, r.size * 0.5f);
    rect = rect->next;
  }
  for (int i = 1; i < Precision; ++i) _range[FinalDataIndex].CopyLocalTo(_range[i]);
  _rot.Set(pivot.rotation);
  _rotCleared = false;
}

void VhRectSet::Set(Node* rootTr, const RectSetData* data, Node* fieldTr, RectPool* rectPool) {
  Vec2 scale;
  Set(rootTr, data, fieldTr, rectPool, scale);
  // The pivot of a hidden object is not read; the shape then has no place yet.
  if (CanReadPivotPos())
    UpdatePivotPosAndScale(Field::ReadPose(*_pivotTr, *_fieldTr).position.xy(), scale, true);
}

void VhRectSet::Set(Node* rootTr, Vec2 unscaledRootPos, const RectSetData* data, Node* fieldTr,
                    RectPool* rectPool) {
  Vec2 scale;
  Set(rootTr, data, fieldTr, rectPool, scale);
  // A non-null head shows that the inner Set passed its checks, so the nodes can be read.
  if (_head)
    UpdatePivotPosAndScale(ReadPivotPos(Field::ReadPose(*_pivotTr, *_fieldTr), unscaledRootPos), scale, true);
}

void VhRectSet::Clear(RectPool* rectPool) {
  DestroyRects(rectPool);
  for (int i = 0; i < Precision; ++i) {
    _pivotPos[i] = {};
    _range[i].ClearLocal();
  }
  _hasPivotPos = false;
  _still = true;
  _stamp = 0;
  _pivotTr = _rootTr = _fieldTr = nullptr;
  _rot.Clear();
  _rotCleared = true;
}

void VhRectSet::CopyTo(VhRectSet* dst, RectPool* rectPool) const {
  // Copying onto itself would clear the source first.
  if (!dst || dst == this) return;
  // Clear also leaves the stamp of `dst` at 0, so its first UpdateRects reads the nodes afresh.
  dst->Clear(rectPool);
  dst->_pivotTr = _pivotTr;
  dst->_rootTr = _rootTr;
  dst->_fieldTr = _fieldTr;
  dst->_inField = _inField;
  dst->_hasPivotPos = _hasPivotPos;
  dst->_rotCleared = _rotCleared;
  dst->_still = _still;
  dst->_rot = _rot;
  for (int i = 0; i < Precision; ++i) {
    dst->_pivotPos[i] = _pivotPos[i];
    dst->_range[i] = _range[i];
    // The line above copied the pointer to the source's rotation.
    dst->_range[i].SetRot(&dst->_rot);
  }
  dst->_head = VhRect::Duplicate(_head, rectPool);
}

bool VhRectSet::MakeRects(size_t count, RectPool* rectPool) {
  DestroyRects(rectPool);
  if (!rectPool) return false;
  for (size_t i = 0; i < count; ++i) {
    VhRect* rect = rectPool->MakeItem();
    // Adding at the front is fine, as Set fills in the values later from the head on.
    rect->next = _head;
    _head = rect;
  }
  return _head != nullptr;
}

void VhRectSet::DestroyRects(RectPool* rectPool) {
  while (VhRect* rect = _head) {
    _head = rect->next;
    rect->next = nullptr;
    if (rectPool) rectPool->DestroyItem(rect);
  }
}

// ----------------------------------------------------------------------------------------- following nodes

// The pivot keeps its present offset from the root.
Vec2 VhRectSet::ReadPivotPos(const Pose& pivot, Vec2 newUnscaledRootPos) const {
  // With scale 2 and the bottom at (0, -1), the root moves by (1 - 2) * (0, -1) = (0, 1); the
  // doubled bottom, 2 below it, is again 1 below the unscaled root. The pivot then makes the same
  // shift as the root.
  const Vec2 root = ConvertRootPos(newUnscaledRootPos, RotatedBottom(pivot.rotation), pivot.scale.xy());
  return pivot.position.xy() + (root - Field::ReadPose(*_rootTr, *_fieldTr).position.xy());
}

Vec2 VhRectSet::ConvertRootPos(Vec2 unscaledRootPos) const {
  if (!_pivotTr || !_fieldTr) return unscaledRootPos;
  const Pose pivot = Field::ReadPose(*_pivotTr, *_fieldTr);
  if (pivot.scale.x == 1 && pivot.scale.y == 1) return unscaledRootPos;
  return ConvertRootPos(unscaledRootPos, RotatedBottom(pivot.rotation), pivot.scale.xy());
}

bool VhRectSet::Follow(bool resetPos) {
  const uint64_t stamp = GetNodeStamp();
  const bool active = CanReadPivotPos();
  // Nothing has moved, or its view is gone: the shape stays where it is.
  if (!stamp || (stamp == _stamp && active == _pivotActive)) {
    if (_still) return false;
    // The shape moved in the step before but not in this one. Setting the same place again makes
    // the last place equal to the present one, so the sweep ends and the next call can return
    // false.
    SetPivotPos(_pivotPos[FinalDataIndex], resetPos);
    return true;
  }
  // A stamp other than 0 means that both nodes exist.
  const Pose pose = Field::ReadPose(*_pivotTr, *_fieldTr);
  _rot.Set(pose.rotation);
  _rotCleared = false;
  // A hidden view still passes on its rotation and scale, but the shape keeps its place.
  UpdatePivotPosAndScale(active ? pose.position.xy() : _pivotPos[FinalDataIndex], pose.scale.xy(), resetPos);
  // The order matters: UpdatePivotPosAndScale has reset the stamp to 0, and GetNodeStamp depends
  // on `_inField`, so the stamp is taken last.
  _inField = _pivotTr->IsUnder(_fieldTr.get());
  _stamp = GetNodeStamp();
  _pivotActive = active;
  return true;
}

void VhRectSet::UpdateRects(Vec2 unscaledRootPos, bool resetPos) {
  if (!_pivotTr || !_rootTr || !_fieldTr) return;
  const Pose pose = Field::ReadPose(*_pivotTr, *_fieldTr);
  _rot.Set(pose.rotation);
  _rotCleared = false;
  UpdatePivotPosAndScale(ReadPivotPos(pose, unscaledRootPos), pose.scale.xy(), resetPos);
}

void VhRectSet::MoveRects(Vec2 delta, bool resetPos) {
  if (_hasPivotPos) SetPivotPos(_pivotPos[FinalDataIndex] + delta, resetPos);
  // Makes the next Follow read the nodes again, even if their stamp is unchanged.
  _stamp = 0;
}

void VhRectSet::SetPivotPos(Vec2 pos, bool resetPos) {
  Vec2& now = _pivotPos[0];
  Vec2& last = _pivotPos[1];
  // Has to run before `now` is overwritten. Going from x = 2 to x = 6 gives now 6, last 2 and
  // half-way 4; with `resetPos` all three are 6.
  last = resetPos || !_hasPivotPos ? pos : now;
  now = pos;
  _pivotPos[2] = (now + last) * 0.5f;
  _still = now == last;
  _hasPivotPos = true;
  for (int i = 0; i < Precision; ++i) _range[i].SetPivot(_pivotPos[i]);
}

void VhRectSet::UpdatePivotPosAndScale(Vec2 pivotPos, Vec2 scale, bool resetPos) {
  for (VhRect* rect = _head; rect; rect = rect->next) rect->SetScale(scale);
  // This also marks the boxes as out of date, which brings in a rotation that the caller has just
  // set.
  for (RectRange& range : _range) range.SetScale(scale);
  SetPivotPos(pivotPos, resetPos);
  _stamp = 0;
}

void VhRectSet::DoClearRot() {
  if (_rotCleared) return;
  _rot.Clear();
  _rotCleared = true;
  _stamp = 0;
  // The pointer is the same; the call is there to mark the boxes as out of date.
  for (RectRange& range : _range) range.SetRot(&_rot);
}

// ---------------------------------------------------------------------------------------------- collisions

void VhRectSet::GetSweptRange_x(float& min_x, float& max_x) const {
  min_x = std::numeric_limits<float>::infinity();
  max_x = -min_x;
  if (!_hasPivotPos) return;
  // At rest the three places are equal, so one is enough.
  for (int i = 0; i < (_still ? 1 : Precision); ++i) {
    min_x = std::min(min_x, _range[i].GetMin_x());
    max_x = std::max(max_x, _range[i].GetMax_x());
  }
}

void VhRectSet::Norms::Make(const RectRot& of, const RectRot& in) {
  // One result serves all rectangle pairs and all three places, because the rotation does not
  // differ between them.
  if (made) return;
  made = true;
  x = in.InverseTransformNorm_x(of);
  y = in.InverseTransformNorm_y(of);
}

bool VhRectSet::DoesOverlap(int dataIndex, const VhRect& rectA, const VhRectSet& setB, const VhRect& rectB,
                            Norms& normBtoA) const {
  normBtoA.Make(setB._rot, _rot);
  // Takes the centre of B out to the field's frame and back into A's frame, measured from A's
  // pivot as A's own centres are.
  const Vec2 center =
      _rot.InvRotatePos(setB.TransformPoint(dataIndex, rectB.GetCenter()) - _pivotPos[dataIndex]);
  const Vec2 half = rectB.GetHalfSize();
  return rectA.DoesOverlap(center, normBtoA.x * half.x, normBtoA.y * half.y);
}

bool VhRectSet::DoesHit(const VhRectSet* set) const {
  if (!set || !_hasPivotPos || !set->_hasPivotPos) return false;
  Norms normBtoA, normAtoB;
  // If either shape moves, places of the same index are compared: now with now, last with last,
  // half-way with half-way.
  const int last = _still && set->_still ? FinalDataIndex : MaxDataIndex;
  for (int i = 0; i <= last; ++i) {
    if (!_range[i].DoesOverlap(set->_range[i])) continue;
    for (const VhRect* a = _head; a; a = a->next)
      for (const VhRect* b = set->_head; b; b = b->next) {
        const Vec2 halfA = a->GetHalfSize(), halfB = b->GetHalfSize();
        // The rectangle test misses a turned rectangle that contains the other. Half sizes (3, 3)
        // for B and (1, 1) for A give false, so A is tested as the turned one.
        const bool turnB = halfB.x <= halfA.x || halfB.y <= halfA.y;
        if (turnB ? DoesOverlap(i, *a, *set, *b, normBtoA) : set->DoesOverlap(i, *b, *this, *a, normAtoB))
          return true;
      }
  }
  return false;
}

// --------------------------------------------------------------------------------------------- ground search

bool VhRectSet::IsOnNextMoveRange_x(const VhRectSet* set, float moveDelta_x) {
  if (!set || !_hasPivotPos || !set->_hasPivotPos) return false;
  DoClearRot();
  // Stretches the right edge alone: a probe from 2 to 3 with a delta of 1.5 covers 2 to 4.5.
  return set->_range[FinalDataIndex].DoesOverlap_x(GetMin_x(), GetMax_x() + moveDelta_x);
}

bool VhRectSet::TryGetStandingPos(const VhRectSet* set, float& deltaToHit_y, bool& withRot) {
  deltaToHit_y = 0;
  withRot = false;
  if (!set || !_hasPivotPos || !set->_hasPivotPos) return false;
  DoClearRot();
  const RectRange& range = _range[FinalDataIndex];
  if (!range.DoesOverlap_x(set->_range[FinalDataIndex])) return false;

  const Vec2 norm_x = set->_rot.GetNorm_x(), norm_y = set->_rot.GetNorm_y();
  // Height gained per unit of x along the ground; 0 for an upright wall avoids dividing by almost
  // nothing.
  const float slope = std::fabs(norm_x.x) > engine::Tolerance ? norm_x.y / norm_x.x : 0;
  // The probe's middle as it would lie after taking the ground's tilt about its pivot.
  const Vec2 probe = GetPivotPos() + set->_rot.RotatePos(range.GetScaledLocalMid());
  const Vec2 half = range.GetHalfSize();
  for (const VhRect* ground = set->_head; ground; ground = ground->next) {
    const Vec2 groundHalf = ground->GetHalfSize();
    const Vec2 top = set->TransformPoint(FinalDataIndex, ground->GetCenter() + Vec2{0, groundHalf.y});
    const Vec2 standing = top + norm_y * half.y;  // the probe's centre when it stands on that point
    const float delta_x = probe.x - standing.x;
    // The reach shrinks with the tilt: half widths 0.5 and 2 with norm_x.x = 0.8 reach 2 to either
    // side. The negated form also skips NaN.
    if (!(std::fabs(delta_x) <= std::fabs(norm_x.x * (half.x + groundHalf.x)))) continue;
    // With standing.y = 1, slope 0.5, delta_x = 2 and probe.y = 3 the rise is 1 + 1 - 3 = -1, a
    // drop of 1.
    const float rise = standing.y + slope * delta_x - probe.y;
    // Tops too far above are skipped, and the greatest remaining rise wins: of -2, -0.5 and 0.4 it
    // is -0.5. `withRot` doubles as the sign that a top was found.
    if (!(rise < AltitudeToler) || (withRot && !(rise > deltaToHit_y))) continue;
    deltaToHit_y = rise;
    withRot = true;
  }
  if (withRot) return true;

  // Beside every top, on the edge of a tilted ground: on its highest point.
  const float rise = set->GetMax_y() + half.y - (GetPivotPos().y + range.GetScaledLocalMid().y);
  // `withRot` is still false here, so the probe does not take the tilt.
  if (!(rise < AltitudeToler)) return false;
  deltaToHit_y = rise;
  return true;
}

}  // namespace Veltharn::Run::Model
