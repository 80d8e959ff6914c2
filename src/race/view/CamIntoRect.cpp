/*
 * After a frame, turns two corners of a widget into viewport coordinates, gives that area to
 * another camera, and scales an optional node to match.
 */
#include "race/view/CamIntoRect.h"

namespace Veltharn {

COMPONENT(CamIntoRect)

void CamIntoRect::OnAfterFrame() {
  if (!_rect || !_camForRect || !_camToFit) return;
  const auto corners = _rect->corners();
  const engine::Vec2 min = _camForRect->ToViewport(corners[0]);
  const engine::Vec2 size = _camForRect->ToViewport(corners[2]) - min;
  _camToFit->viewport = {min, size};
  if (_rectToFit) _rectToFit->SetLocalScale({size.x, size.y, _rectToFit->localScale().z});
}

}  // namespace Veltharn
