#include "core/ui/FxScrolling.h"

#include "engine/App.h"

namespace Veltharn {

COMPONENT(FxScrolling)

using engine::Vec2;

void FxScrolling::OnCreate() {
  _mainStartOffset = mainOffset;
  _maskStartOffset = maskOffset;
}

static void Scroll(engine::Tiling& texture, Vec2 tiling, Vec2& offset, Vec2 speed) {
  offset = offset + Vec2(-speed.x, speed.y) * engine::App::Get().time.delta;
  texture = {tiling, offset};
}

void FxScrolling::OnFrame() {
  auto* renderer = Get<engine::Renderer>();
  engine::Material* material = renderer ? renderer->material() : nullptr;
  if (!material || !material->sprite) return;
  Scroll(material->main, mainTiling, mainOffset, mainScrollSpeed);
  for (const char* masked : {"VFX/FX_Mask", "VFX/FX_Distort", "VFX/FX_Discard"})
    if (material->shader == masked) Scroll(material->mask, maskTiling, maskOffset, maskScrollSpeed);
}

void FxScrolling::OnDisable() {
  if (auto* renderer = Get<engine::Renderer>()) renderer->SetTextureOffset(0, "_MainTex", {});
  mainOffset = _mainStartOffset;
  maskOffset = _maskStartOffset;
}

}  // namespace Veltharn
