// Pictures on the screen.
#pragma once
#include "engine/Painter.h"
#include "engine/ui/Layout.h"

namespace Veltharn::engine {

enum class ImageMaterial { None, Grey };
constexpr std::string_view EnumNames(ImageMaterial) { return "none,grey"; }
// The side from which a picture fills up.
enum class FillFrom { Left, Right, Bottom, Top };
constexpr std::string_view EnumNames(FillFrom) { return "left,right,bottom,top"; }

// Without a sprite it shows nothing, but still takes touches; the sprite "white" is a plain area.
class Image : public Graphic, public Measured {
 public:
  SpriteRef sprite = nullptr;
  ImageMaterial material = ImageMaterial::None;
  float fill = 1;
  FillFrom fillFrom = FillFrom::Left;
  bool keepAspect = false;  // as large as fits into the node
  FIELDS(Graphic, sprite, material, fill, fillFrom, keepAspect)

  void SetSprite(const Sprite* s) { sprite = s; }
  float PreferredWidth() const override { return sprite ? sprite->size.x : 0; }
  float PreferredHeight(float) const override { return sprite ? sprite->size.y : 0; }
  void Draw(Painter& painter) override;
};

// A picture made at run time, such as a movie.
class RawImage : public Graphic {
 public:
  const Texture* texture = nullptr;
  Box uv{{0, 0}, {1, 1}};
  FIELDS(Graphic)
  void Draw(Painter& painter) override;
};

}  // namespace Veltharn::engine
