// Surfaces with materials, for pictures that repeat and scroll.
#pragma once
#include <string>
#include <vector>

#include "engine/Painter.h"

namespace Veltharn::engine {

// Part of a picture, repeated without end: `scale` pictures fit on the surface, beginning at `offset`.
struct Tiling {
  Vec2 scale{1, 1}, offset;
  FIELDS(NoBase, scale, offset)
};

struct Material {
  SpriteRef sprite = nullptr;  // the texture "_MainTex"; none: a plain colour
  Color color;
  std::string shader;
  bool additive = false;
  Tiling main, mask;  // of "_MainTex" and "_Mask"; masks are not drawn
  FIELDS(NoBase, sprite, color, shader, additive, main, mask)

  Tiling* Texture(std::string_view name);  // null for any other name
};

class Renderer : public Graphic {
 public:
  std::vector<Material> materials;  // its own; copies of a template have theirs
  int order = 0;                    // higher ones lie on top at the same depth
  FIELDS(Graphic, materials, order)

  Material* material(int index = 0);  // null when there is none
  void SetAlpha(int index, float alpha);
  void SetTextureOffset(int index, std::string_view texture, Vec2 offset);
  int DrawingOrder() const override { return order; }
};

// A flat square of one unit, as large as its node's scale makes it.
class MeshQuad : public Renderer {
 public:
  FIELDS(Renderer)
  void Draw(Painter& painter) override;
};

}  // namespace Veltharn::engine
