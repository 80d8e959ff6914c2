#include "engine/Renderer.h"

#include <algorithm>
#include <cmath>

namespace Veltharn::engine {

COMPONENT(MeshQuad)

Tiling* Material::Texture(std::string_view name) {
  return name == "_MainTex" ? &main : name == "_Mask" ? &mask : nullptr;
}

Material* Renderer::material(int index) {
  return index >= 0 && index < static_cast<int>(materials.size()) ? &materials[index] : nullptr;
}

void Renderer::SetAlpha(int index, float alpha) {
  if (Material* m = material(index)) m->color.a = alpha;
}

void Renderer::SetTextureOffset(int index, std::string_view texture, Vec2 offset) {
  Material* m = material(index);
  if (Tiling* t = m ? m->Texture(texture) : nullptr) t->offset = offset;
}

void MeshQuad::Draw(Painter& painter) {
  for (const Material& m : materials) {
    const Color c = color * m.color;
    const Vec2 scale = m.main.scale;
    if (!m.sprite || !(scale.x > 0 && scale.y > 0)) {
      painter.Picture(m.sprite, {{-0.5f, -0.5f}, {1, 1}}, c, m.additive);
      continue;
    }
    // One piece for each repetition, cut off at the edges of the surface.
    constexpr float MostPieces = 64;
    const Vec2 from = m.main.offset,
               to = from + Vec2{std::min(scale.x, MostPieces), std::min(scale.y, MostPieces)};
    for (float y = std::floor(from.y); y < to.y; ++y)
      for (float x = std::floor(from.x); x < to.x; ++x) {
        const Vec2 lo{std::max(x, from.x), std::max(y, from.y)},
            hi{std::min(x + 1, to.x), std::min(y + 1, to.y)};
        if (!(hi.x - lo.x > 1e-5f && hi.y - lo.y > 1e-5f)) continue;
        const auto onSurface = [&](Vec2 p) {
          return Vec2{(p.x - from.x) / scale.x - 0.5f, (p.y - from.y) / scale.y - 0.5f};
        };
        const Vec2 corner = onSurface(lo);
        const Box uv{{lo.x - x, 1 - (hi.y - y)}, hi - lo};
        painter.Textured(m.sprite->texture, {corner, onSurface(hi) - corner}, uv, c, m.additive);
      }
  }
}

}  // namespace Veltharn::engine
