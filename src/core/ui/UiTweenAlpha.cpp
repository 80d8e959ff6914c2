/*
 * Looks up once which component of the node carries its opacity, then reads and writes alpha
 * through it. Both directions do the lookup themselves, so no set-up call is needed.
 */
#include "core/ui/UiTweenAlpha.h"

namespace Veltharn {

COMPONENT(UiTweenAlpha)

void UiTweenAlpha::Cache() {
  // The flag is set before the search, so a node where nothing was found is not searched again.
  if (std::exchange(_isCached, true)) return;
  if (node().hasRect()) {
    _img = Get<engine::Graphic>();
  } else if ((_light = Get<engine::Light>())) {
    // Alpha scales this value: 0.5 on a light of intensity 2 gives 1.
    _baseIntensity = _light->intensity;
  } else if (auto* renderer = Get<engine::Renderer>(); renderer && renderer->material()) {
    _mat = renderer;
  } else if (const auto found = node().Collect<engine::Graphic>(true); !found.empty()) {
    _img = found[0];
  }
}

float UiTweenAlpha::Value() {
  Cache();
  if (_img) return _img->color.a;
  const engine::Material* material = _mat ? _mat->material() : nullptr;
  return material ? material->color.a : 1;
}

void UiTweenAlpha::SetValue(float alpha) {
  Cache();
  if (_img)
    _img->SetAlpha(alpha);
  else if (_mat)
    _mat->SetAlpha(0, alpha);
  else if (_light)
    _light->intensity = _baseIntensity * alpha;
}

UiTweenAlpha& UiTweenAlpha::Begin(engine::Node& node, float duration, float alpha, float delay) {
  auto& tween = Start<UiTweenAlpha>(node, duration, delay);
  tween.from = tween.Value();
  tween.to = alpha;
  if (duration <= 0) tween.Sample(1, true);
  return tween;
}

}  // namespace Veltharn
