#include "platform/Raster.h"

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace Veltharn::platform {
namespace {

constexpr int BandHeight = 32;
constexpr uint32_t White = 0xffffffff;

// Two channels at a time; `by` is 0 to 256.
inline uint32_t Scale(uint32_t c, uint32_t by) {
  const uint32_t rb = ((c & 0xff00ff) * by >> 8) & 0xff00ff;
  const uint32_t ag = ((c >> 8) & 0xff00ff) * by & 0xff00ff00;
  return rb | ag;
}

// A shown colour never gets brighter than its alpha allows, so the sum cannot spill over, except for added
// light, which stops at white.
inline uint32_t Add(uint32_t a, uint32_t b) {
  uint32_t rb = (a & 0xff00ff) + (b & 0xff00ff);
  uint32_t ag = ((a >> 8) & 0xff00ff) + ((b >> 8) & 0xff00ff);
  rb |= 0x1000100 - ((rb >> 8) & 0xff00ff);
  ag |= 0x1000100 - ((ag >> 8) & 0xff00ff);
  return (rb & 0xff00ff) | (ag & 0xff00ff) << 8;
}

inline uint32_t Over(uint32_t below, uint32_t above) {
  return Add(above, Scale(below, 256 - (above >> 24) - (above >> 31)));
}

inline uint32_t Multiply(uint32_t a, uint32_t b) {
  uint32_t out = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const uint32_t product = ((a >> shift) & 255) * ((b >> shift) & 255) + 128;
    out |= ((product + (product >> 8)) >> 8) << shift;
  }
  return out;
}

inline uint32_t Mix(uint32_t a, uint32_t b, uint32_t t) {
  const uint32_t rb = (a & 0xff00ff) * (256 - t) + (b & 0xff00ff) * t + 0x800080;
  const uint32_t ag = ((a >> 8) & 0xff00ff) * (256 - t) + ((b >> 8) & 0xff00ff) * t + 0x800080;
  return ((rb >> 8) & 0xff00ff) | (ag & 0xff00ff00);
}

// One row of pixels with the source position moving along a line; 16 bits behind the point.
struct Span {
  uint32_t* to;
  int count;
  int64_t u, v, du, dv;
  uint32_t color;
};

void DrawPlain(const Span& s) {
  if (s.color >> 24 == 255)
    std::fill_n(s.to, s.count, s.color);
  else
    for (int i = 0; i < s.count; ++i) s.to[i] = Over(s.to[i], s.color);
}

void DrawUnscaled(const Span& s, const Pixels& source) {
  int u = static_cast<int>(s.u >> 16), i = 0;
  const uint32_t* row = source.Row(std::clamp(static_cast<int>(s.v >> 16), 0, source.height - 1));
  const int last = source.width - 1;
  for (; i < s.count && u < 0; ++i, ++u) s.to[i] = Over(s.to[i], Multiply(row[0], s.color));
  const int inside = std::clamp(last + 1 - u, 0, s.count - i);
  const uint32_t* from = row + u;
  uint32_t* to = s.to + i;
  if (s.color == White)
    for (int k = 0; k < inside; ++k) to[k] = Over(to[k], from[k]);
  else
    for (int k = 0; k < inside; ++k) to[k] = Over(to[k], Multiply(from[k], s.color));
  for (i += inside; i < s.count; ++i) s.to[i] = Over(s.to[i], Multiply(row[last], s.color));
}

// Buttons and panels are small drawings with a wide middle: whole rows of one colour.
bool IsOneColor(const Span& s, const Pixels& source) {
  const int64_t length = s.du * s.count;
  if (s.dv != 0 || s.du < 0 || length >> 14 > s.count) return false;
  const int lastX = source.width - 1, lastY = source.height - 1, y = static_cast<int>(s.v >> 16);
  const int from = std::clamp(static_cast<int>(s.u >> 16), 0, lastX);
  const int to = std::clamp(static_cast<int>((s.u + length) >> 16) + 1, 0, lastX);
  const uint32_t* a = source.Row(std::clamp(y, 0, lastY));
  const uint32_t* b = source.Row(std::clamp(y + 1, 0, lastY));
  for (int x = from; x <= to; ++x)
    if (a[x] != a[from] || b[x] != a[from]) return false;
  return true;
}

void DrawScaled(Span s, const Pixels& source) {
  const int lastX = source.width - 1, lastY = source.height - 1;
  if (IsOneColor(s, source)) {
    const int x = std::clamp(static_cast<int>(s.u >> 16), 0, lastX);
    const int y = std::clamp(static_cast<int>(s.v >> 16), 0, lastY);
    s.color = Multiply(source.Row(y)[x], s.color);
    return DrawPlain(s);
  }
  for (int i = 0; i < s.count; ++i, s.u += s.du, s.v += s.dv) {
    const int x = static_cast<int>(s.u >> 16), y = static_cast<int>(s.v >> 16);
    const int x0 = std::clamp(x, 0, lastX), x1 = std::clamp(x + 1, 0, lastX);
    const uint32_t* a = source.Row(std::clamp(y, 0, lastY));
    const uint32_t* b = source.Row(std::clamp(y + 1, 0, lastY));
    const uint32_t tx = (s.u >> 8) & 255, ty = (s.v >> 8) & 255;
    uint32_t c = Mix(Mix(a[x0], a[x1], tx), Mix(b[x0], b[x1], tx), ty);
    if (!c) continue;
    if (s.color != White) c = Multiply(c, s.color);
    s.to[i] = Over(s.to[i], c);
  }
}

// A value that changes evenly over the triangle.
struct Slope {
  float dx = 0, dy = 0, at = 0;
  Slope(const Corner& a, const Corner& b, const Corner& c, float area, float va, float vb, float vc) {
    dx = ((vb - va) * (c.y - a.y) - (vc - va) * (b.y - a.y)) / area;
    dy = ((vc - va) * (b.x - a.x) - (vb - va) * (c.x - a.x)) / area;
    at = va - a.x * dx - a.y * dy;
  }
  float operator()(float x, float y) const { return at + x * dx + y * dy; }
};

// Where the edge crosses a row. Neighbouring triangles name its ends in either order and must agree.
float Cross(const Corner* a, const Corner* b, float y) {
  if (a->y > b->y || (a->y == b->y && a->x > b->x)) std::swap(a, b);
  return a->x + (b->x - a->x) * ((y - a->y) / (b->y - a->y));
}

void DrawTriangle(Pixels& target, const Pixels* source, const Area& clip, const Corner* t) {
  const Corner &a = t[0], &b = t[1], &c = t[2];
  const float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
  if (!(std::fabs(area) > 1e-6f) || !std::isfinite(area)) return;
  const auto [low, high] = std::minmax({a.y, b.y, c.y});
  const auto firstCentre = [](float v, int from, int to) {
    return static_cast<int>(std::ceil(std::clamp(v, from - 1.0f, to + 1.0f) - 0.5f));
  };
  const int top = std::max(clip.top, firstCentre(low, clip.top, clip.bottom));
  const int bottom = std::min(clip.bottom, firstCentre(high, clip.top, clip.bottom));
  if (top >= bottom) return;

  const Slope u(a, b, c, area, a.u, b.u, c.u), v(a, b, c, area, a.v, b.v, c.v);
  const bool oneColor = a.color == b.color && b.color == c.color;
  const auto channel = [&](int shift) {
    const auto of = [&](const Corner& corner) { return static_cast<float>((corner.color >> shift) & 255); };
    return Slope(a, b, c, area, of(a), of(b), of(c));
  };
  const Slope colors[] = {channel(0), channel(8), channel(16), channel(24)};
  // Sprites are rasterised for this very screen size: mostly one source pixel falls on one of the target.
  const float width = std::max({a.x, b.x, c.x}) - std::min({a.x, b.x, c.x});
  const float drift = std::max(width, high - low);
  const float skew = std::fabs(u.dx - 1) + std::fabs(u.dy) + std::fabs(v.dx) + std::fabs(v.dy - 1);
  const bool unscaled = skew * drift < 0.75f;

  for (int y = top; y < bottom; ++y) {
    const float middle = y + 0.5f;
    float left = INFINITY, right = -INFINITY;
    for (int i = 0; i < 3; ++i) {
      const Corner *from = &t[i], *to = &t[(i + 1) % 3];
      if ((from->y <= middle) == (to->y <= middle)) continue;
      const float x = Cross(from, to, middle);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    if (!(left < right)) continue;
    const int x0 = std::max(clip.left, firstCentre(left, clip.left, clip.right));
    const int x1 = std::min(clip.right, firstCentre(right, clip.left, clip.right));
    if (x0 >= x1) continue;

    const auto fixed = [](float f) { return static_cast<int64_t>(std::floor(f * 65536.0)); };
    const float x = x0 + 0.5f;
    // Scaled pictures blend from the pixel whose centre lies before the point; others take the pixel under
    // it, and a little more keeps positions halfway between two from wavering.
    const float back = unscaled ? -1.0f / 64 : 0.5f;
    Span span{target.Row(y) + x0, x1 - x0, 0, 0, 0, 0, a.color};
    if (source) {
      span.u = fixed(u(x, middle) - back);
      span.v = fixed(v(x, middle) - back);
      span.du = fixed(u.dx);
      span.dv = fixed(v.dx);
    }
    const auto draw = [&](const Span& s) {
      if (!source)
        DrawPlain(s);
      else if (unscaled)
        DrawUnscaled(s, *source);
      else
        DrawScaled(s, *source);
    };
    if (oneColor) {
      draw(span);
      continue;
    }
    for (span.count = 1; span.to < target.Row(y) + x1; ++span.to) {
      const float at = static_cast<float>(span.to - target.Row(y)) + 0.5f;
      span.color = 0;
      for (int i = 0; i < 4; ++i)
        span.color |= static_cast<uint32_t>(std::clamp(colors[i](at, middle) + 0.5f, 0.0f, 255.0f)) << 8 * i;
      draw(span);
      span.u += span.du;
      span.v += span.dv;
    }
  }
}

}  // namespace

// Threads that wait for the next picture. Each takes the next free band of rows until none is left. A thread
// that wakes up late finds nothing to do, and nobody waits for it.
class Raster::Crew {
 public:
  Crew() {
    const unsigned helpers = std::clamp(std::thread::hardware_concurrency(), 1u, 8u) - 1;
    for (unsigned i = 0; i < helpers; ++i) threads_.emplace_back([this] { Work(); });
  }
  ~Crew() {
    {
      const std::lock_guard lock(mutex_);
      ending_ = true;
    }
    wake_.notify_all();
    for (std::thread& thread : threads_) thread.join();
  }

  void Draw(Pixels& target, std::span<const Batch> batches, std::span<const Corner> corners) {
    std::unique_lock lock(mutex_);
    target_ = &target;
    batches_ = batches;
    corners_ = corners;
    next_ = drawn_ = 0;
    count_ = (target.height + BandHeight - 1) / BandHeight;
    wake_.notify_all();
    DrawBands(lock);
    done_.wait(lock, [this] { return drawn_ == count_; });
  }

 private:
  void Work() {
    std::unique_lock lock(mutex_);
    while (!ending_) {
      DrawBands(lock);
      wake_.wait(lock, [this] { return ending_ || next_ < count_; });
    }
  }

  void DrawBands(std::unique_lock<std::mutex>& lock) {
    while (next_ < count_) {
      const int top = next_++ * BandHeight;
      lock.unlock();
      DrawBand(top);
      lock.lock();
      if (++drawn_ == count_) done_.notify_one();
    }
  }

  void DrawBand(int top) {
    for (const Batch& batch : batches_) {
      const Area clip{std::max(batch.clip.left, 0), std::max(batch.clip.top, top),
                      std::min(batch.clip.right, target_->width),
                      std::min({batch.clip.bottom, top + BandHeight, target_->height})};
      if (clip.left >= clip.right || clip.top >= clip.bottom) continue;
      for (size_t i = 0; i + 2 < batch.count; i += 3)
        DrawTriangle(*target_, batch.source, clip, &corners_[batch.first + i]);
    }
  }

  std::mutex mutex_;
  std::condition_variable wake_, done_;
  std::vector<std::thread> threads_;
  int next_ = 0, drawn_ = 0, count_ = 0;  // bands
  bool ending_ = false;
  Pixels* target_ = nullptr;
  std::span<const Batch> batches_;
  std::span<const Corner> corners_;
};

Raster::Raster() : crew_(std::make_unique<Crew>()) {}
Raster::~Raster() = default;

void Raster::Draw(Pixels& target, std::span<const Batch> batches, std::span<const Corner> corners) {
  crew_->Draw(target, batches, corners);
}

}  // namespace Veltharn::platform
