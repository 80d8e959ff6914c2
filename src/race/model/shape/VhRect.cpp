/*
 * Copies rectangles, singly or as a list, and tests one against a turned rectangle given in its
 * own frame. DoesOverlap first looks for a corner of the other inside this one, then for a side of
 * the other that crosses the boundary. DoesLocalLineHit does the second part with one helper for
 * each axis.
 */
#include "race/model/shape/VhRect.h"

namespace Veltharn::Run::Model {

void VhRect::CopyTo(VhRect* dst) const {
  if (!dst) return;
  // The assignment overwrites `next` as well, so it is saved and put back to keep `dst` in its own
  // list.
  VhRect* const next = dst->next;
  *dst = *this;
  dst->next = next;
}

VhRect* VhRect::Duplicate(const VhRect* srcHead, ClassPool<VhRect>* rectPool) {
  VhRect* head = nullptr;
  if (!rectPool) return head;
  // `link` is the pointer to fill next, first `head` and then the `next` of the latest copy, so
  // the copies keep the source order.
  for (VhRect** link = &head; srcHead; srcHead = srcHead->next) {
    *link = rectPool->MakeItem();
    **link = *srcHead;
    (*link)->next = nullptr;
    link = &(*link)->next;
  }
  return head;
}

bool VhRect::DoesOverlap(Vec2 rectCenter, Vec2 rectCenterToRight, Vec2 rectCenterToTop) const {
  const Vec2 p = rectCenter - _center;
  const Vec2 corners[] = {p - rectCenterToRight - rectCenterToTop, p - rectCenterToRight + rectCenterToTop,
                          p + rectCenterToRight + rectCenterToTop, p + rectCenterToRight - rectCenterToTop};
  for (const Vec2 c : corners)
    if (-_halfSize.x <= c.x && c.x <= _halfSize.x && -_halfSize.y <= c.y && c.y <= _halfSize.y) return true;
  // The corners run round the rectangle, and the modulo joins the last to the first. This finds
  // two bars that cross with no corner inside.
  for (int i = 0; i < 4; ++i)
    if (DoesLocalLineHit(corners[i], corners[(i + 1) % 4])) return true;
  return false;
}

bool VhRect::DoesLocalLineHit(Vec2 lineStart, Vec2 lineEnd) const {
  const Vec2 d = lineEnd - lineStart;
  // The x helper divides by d.x, so a nearly vertical line is tried against top and bottom alone.
  if (std::fabs(d.x) > engine::Tolerance && (DoesLocalLineHit_x(lineStart, lineEnd, d, -_halfSize.x) ||
                                             DoesLocalLineHit_x(lineStart, lineEnd, d, _halfSize.x)))
    return true;
  return std::fabs(d.y) > engine::Tolerance && (DoesLocalLineHit_y(lineStart, lineEnd, d, -_halfSize.y) ||
                                                DoesLocalLineHit_y(lineStart, lineEnd, d, _halfSize.y));
}

bool VhRect::DoesLocalLineHit_x(Vec2 lineStart, Vec2 lineEnd, Vec2 lineDelta, float rectSide_x) const {
  if ((lineStart.x < rectSide_x && lineEnd.x < rectSide_x) ||
      (lineStart.x > rectSide_x && lineEnd.x > rectSide_x))
    return false;
  // Where the line meets the side: from (0, 0) to (4, 2) with the side at x = 2, y is 0 + 2 * 2 /
  // 4 = 1, a hit if the half height is at least 1.
  const float y = lineStart.y + (rectSide_x - lineStart.x) * lineDelta.y / lineDelta.x;
  return -_halfSize.y <= y && y <= _halfSize.y;
}

bool VhRect::DoesLocalLineHit_y(Vec2 lineStart, Vec2 lineEnd, Vec2 lineDelta, float rectSide_y) const {
  if ((lineStart.y < rectSide_y && lineEnd.y < rectSide_y) ||
      (lineStart.y > rectSide_y && lineEnd.y > rectSide_y))
    return false;
  const float x = lineStart.x + (rectSide_y - lineStart.y) * lineDelta.x / lineDelta.y;
  return -_halfSize.x <= x && x <= _halfSize.x;
}

}  // namespace Veltharn::Run::Model
