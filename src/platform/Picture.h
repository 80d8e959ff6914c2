// What the screen can draw from: a picture of its own, or pieces that share a page.
#pragma once
#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Machine.h"
#include "platform/Raster.h"

struct SDL_Texture;
struct SDL_Surface;

namespace Veltharn::platform {

// Pixels, and their copy in the graphics card when there is one.
struct Page {
  explicit Page(Pixels p) : pixels(std::move(p)), changedBottom(pixels.height) {}
  ~Page();
  Page(const Page&) = delete;
  Pixels pixels;
  SDL_Texture* texture = nullptr;
  int changedTop = 0, changedBottom;  // rows that the card has not seen yet
};

struct Piece {
  std::shared_ptr<Page> page;
  float left = 0, top = 0, width = 0, height = 0;  // pixels of the page
};

// Lays small pictures side by side, so that many are drawn at one go.
class Packer {
 public:
  Piece Place(Pixels pixels);
  void Clear() { pages_.clear(); }

 private:
  static constexpr int PageSize = 2048, Largest = 512;
  struct Shelf {
    int top, height, filled;
  };
  struct OpenPage {
    std::shared_ptr<Page> page;
    std::vector<Shelf> shelves;
    int filled = 0;
  };
  std::vector<OpenPage> pages_;
};

// Made when first drawn, at the size at which it shows: halves serve pictures that are drawn small.
class Picture : public engine::Texture {
 public:
  using Maker = std::function<Piece(float scale)>;
  Picture(engine::Vec2 natural, Maker maker) : maker_(std::move(maker)) { size = natural; }
  Picture(engine::Vec2 natural, Piece only) { size = natural, pieces_[0] = std::move(only); }
  const Piece& At(float scale, float screenScale);
  void Forget() {
    if (maker_) pieces_ = {};
  }

 private:
  Maker maker_;
  std::array<Piece, 6> pieces_;  // from four times the screen's size down
};

// Colours multiplied by alpha. Takes any format and frees the surface.
Pixels TakePixels(SDL_Surface* surface);

}  // namespace Veltharn::platform
