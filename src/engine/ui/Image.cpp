#include "engine/ui/Image.h"

#include "engine/ui/Shadow.h"

namespace Veltharn::engine {

WIDGET(Image)
WIDGET(RawImage)

void Image::Draw(Painter& painter) {
  const float part = Clamp01(fill);
  if (!sprite || color.a <= 0 || part <= 0) return;
  Box box = node().box();
  if (keepAspect && sprite->size.x > 0 && sprite->size.y > 0) {
    const Vec2 size = sprite->size * std::min(box.size.x / sprite->size.x, box.size.y / sprite->size.y);
    box = {box.center() - size * 0.5f, size};
  }
  Sprite shown{{}, sprite->texture, sprite->uv, sprite->size, sprite->border};
  if (material == ImageMaterial::Grey) shown.texture = TheMachine().Grey(shown.texture);

  const bool cut = part < 1, clip = cut && shown.border > 0;
  if (cut) {
    const bool across = fillFrom == FillFrom::Left || fillFrom == FillFrom::Right;
    const Vec2 share = across ? Vec2{part, 1} : Vec2{1, part};
    Box filled{box.min, box.size * share};
    Vec2 from;  // of the picture, from its top left corner
    if (fillFrom == FillFrom::Right) from.x = 1 - part;
    if (fillFrom == FillFrom::Bottom) from.y = 1 - part;
    if (fillFrom == FillFrom::Right) filled.min.x += box.size.x * (1 - part);
    if (fillFrom == FillFrom::Top) filled.min.y += box.size.y * (1 - part);
    if (clip) {  // its corners must not move
      painter.PushClip(filled);
    } else {
      box = filled;
      shown.uv = {shown.uv.min + shown.uv.size * from, shown.uv.size * share};
    }
  }
  Shadow::Each(*this, [&](Vec2 offset, Color c) {
    painter.Picture(&shown, {box.min + offset, box.size}, c);
  });
  painter.Picture(&shown, box, color);
  if (clip) painter.PopClip();
}

void RawImage::Draw(Painter& painter) {
  if (texture) painter.Textured(texture, node().box(), uv, color);
}

}  // namespace Veltharn::engine
