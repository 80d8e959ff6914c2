// Draws textured triangles with the processor, on all its cores. It gives the same pixels on every machine
// and serves screens without a graphics card as well as pictures taken without any screen.
#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Veltharn::platform {

// Pixels are 0xAARRGGBB with the colours multiplied by alpha already. So one way of blending does for
// everything: a colour with alpha 0 only adds light.
struct Pixels {
  int width = 0, height = 0;
  std::vector<uint32_t> data;
  Pixels() = default;
  Pixels(int w, int h, uint32_t fill = 0) : width(w), height(h), data(static_cast<size_t>(w) * h, fill) {}
  uint32_t* Row(int y) { return data.data() + static_cast<size_t>(y) * width; }
  const uint32_t* Row(int y) const { return data.data() + static_cast<size_t>(y) * width; }
};

struct Corner {
  float x, y;  // pixels of the target; centres lie at halves
  float u, v;  // pixels of the source
  uint32_t color;
};

struct Area {
  int left, top, right, bottom;
  friend bool operator==(const Area&, const Area&) = default;
};

struct Batch {
  const Pixels* source;  // null: white
  Area clip;
  size_t first, count;  // corners, three to a triangle
};

class Raster {
 public:
  Raster();
  ~Raster();
  void Draw(Pixels& target, std::span<const Batch> batches, std::span<const Corner> corners);

 private:
  class Crew;
  std::unique_ptr<Crew> crew_;
};

}  // namespace Veltharn::platform
