#include "platform/Picture.h"

#include <SDL.h>

#include <algorithm>

namespace Veltharn::platform {

Page::~Page() {
  if (texture) SDL_DestroyTexture(texture);
}

Piece Packer::Place(Pixels pixels) {
  const int width = pixels.width, height = pixels.height;
  if (std::max(width, height) > Largest)
    return {std::make_shared<Page>(std::move(pixels)), 0, 0, static_cast<float>(width),
            static_cast<float>(height)};

  // One pixel around each piece repeats its edge: neighbours never shine through, tiles join without a seam.
  const int w = width + 2, h = height + 2;
  const auto place = [&](OpenPage& open) -> const Shelf* {
    for (Shelf& shelf : open.shelves)
      if (h <= shelf.height && h * 4 >= shelf.height * 3 && shelf.filled + w <= PageSize) return &shelf;
    if (open.filled + h > PageSize) return nullptr;
    open.shelves.push_back({open.filled, h, 0});
    open.filled += h;
    return &open.shelves.back();
  };
  const Shelf* found = pages_.empty() ? nullptr : place(pages_.back());
  if (!found) {
    pages_.push_back({std::make_shared<Page>(Pixels(PageSize, PageSize)), {}, 0});
    found = place(pages_.back());
  }
  Shelf& shelf = const_cast<Shelf&>(*found);
  Page& page = *pages_.back().page;
  const int left = shelf.filled + 1, top = shelf.top + 1;
  shelf.filled += w;
  for (int y = -1; y <= height; ++y) {
    const uint32_t* from = pixels.Row(std::clamp(y, 0, height - 1));
    uint32_t* to = page.pixels.Row(top + y) + left;
    std::copy_n(from, width, to);
    to[-1] = from[0];
    to[width] = from[width - 1];
  }
  page.changedTop = std::min(page.changedTop, top - 1);
  page.changedBottom = std::max(page.changedBottom, top + height + 1);
  return {pages_.back().page, static_cast<float>(left), static_cast<float>(top), static_cast<float>(width),
          static_cast<float>(height)};
}

const Piece& Picture::At(float scale, float screenScale) {
  if (!maker_) return pieces_[0];
  size_t level = 0;
  float made = screenScale * 4;  // drawings shown larger than they are stay sharp
  while (level + 1 < pieces_.size() && scale < made * 0.6f) {
    made /= 2;
    ++level;
  }
  if (!pieces_[level].page) pieces_[level] = maker_(made);
  return pieces_[level];
}

Pixels TakePixels(SDL_Surface* surface) {
  SDL_Surface* argb = surface ? SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
  SDL_FreeSurface(surface);
  if (!argb) return {};
  Pixels pixels(argb->w, argb->h);
  for (int y = 0; y < argb->h; ++y) {
    const auto* from =
        reinterpret_cast<const uint32_t*>(static_cast<const char*>(argb->pixels) + y * argb->pitch);
    uint32_t* to = pixels.Row(y);
    for (int x = 0; x < argb->w; ++x) {
      const uint32_t c = from[x], a = c >> 24;
      const uint32_t rb = (c & 0xff00ff) * a + 0x800080, g = (c & 0xff00) * a + 0x8000;
      to[x] = a << 24 | (((rb + ((rb >> 8) & 0xff00ff)) >> 8) & 0xff00ff) |
              (((g + ((g >> 8) & 0xff00)) >> 8) & 0xff00);
    }
  }
  SDL_FreeSurface(argb);
  return pixels;
}

}  // namespace Veltharn::platform
