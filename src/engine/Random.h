// The one source of chance in a race: seed it, and the race repeats.
#pragma once
#include <cstdint>

namespace Veltharn::engine {

class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed) { state_ = seed; }
  // Both ends possible.
  float Unit() { return static_cast<float>(Next() >> 40) / 16777215.0f; }
  float Range(float from, float to) { return from + (to - from) * Unit(); }
  // `to` itself never comes, unless both are equal.
  int32_t Range(int32_t from, int32_t to) {
    if (to <= from) return from;
    const uint64_t span = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
    return static_cast<int32_t>(from + static_cast<int64_t>(((Next() >> 32) * span) >> 32));
  }

 private:
  uint64_t Next() {
    uint64_t z = (state_ += 0x9e3779b97f4a7c15ull);
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
    return z ^ (z >> 31);
  }
  uint64_t state_;
};

}  // namespace Veltharn::engine
