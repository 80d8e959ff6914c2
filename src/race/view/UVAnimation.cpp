/*
 * Scrolls textures by the total distance run, not by steps, so a missed update leaves no lasting
 * error.
 */
#include "race/view/UVAnimation.h"

namespace Veltharn::Run::View {

COMPONENT(UVChanger)
COMPONENT(UVAnimation)
COMPONENT(UVAnimCtrl)

void UVChanger::SetUV(Vec2 offset) {
  if (!_renderer) _renderer = Get<engine::Renderer>();
  if (!_renderer) return;
  // fmod keeps the sign: 1.25 becomes 0.25 and -1.25 becomes -0.25. An axis that is off gets 0.
  _renderer->SetTextureOffset(_materialIndex, _textureName,
                              {_onX ? std::fmod(offset.x, 1.0f) : 0, _onY ? std::fmod(offset.y, 1.0f) : 0});
}

void UVAnimation::UpdateAnim(Vec2 totalDeltaDist, float) {
  // The surface shows its texture once across.
  const Vec3 size = node().localScale();
  // On a surface 4 wide a distance of 10 gives 2.5 at ratio 1; a scale near or below 0 gives 0.
  const auto distToUV = [](float scale) { return scale > engine::Tolerance ? 1 / scale : 0; };
  SetUV(_speedRatio * totalDeltaDist * Vec2{distToUV(size.x), distToUV(size.y)});
}

void UVAnimCtrl::ResetAnim() {
  for (const auto& anim : _anims) anim->ResetUV();
}

void UVAnimCtrl::UpdateAnim(Vec2 totalDeltaDist, float smoothTime) {
  for (size_t i = _anims.size(); i-- > 0;)
    if (_anims[i]) _anims[i]->UpdateAnim(totalDeltaDist, smoothTime);
}

}  // namespace Veltharn::Run::View
