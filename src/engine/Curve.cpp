#include "engine/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/Fields.h"

namespace Veltharn::engine {
namespace {

float BounceOut(float t) {
  constexpr float strength = 7.5625f, part = 1 / 2.75f;
  if (t < part) return strength * t * t;
  if (t < 2 * part) return t -= 1.5f * part, strength * t * t + 0.75f;
  if (t < 2.5f * part) return t -= 2.25f * part, strength * t * t + 0.9375f;
  return t -= 2.625f * part, strength * t * t + 0.984375f;
}

// The slow start of each family; Out is the same turned round, InOut one after the other.
float In(int family, float t) {
  switch (family) {
    case 0:
      return 1 - std::cos(t * Pi / 2);
    case 1:
      return t * t;
    case 2:
      return t * t * t;
    case 3:
      return t * t * t * t;
    case 4:
      return t * t * t * t * t;
    case 5:
      return std::exp2(10 * (t - 1));
    case 6:
      return 1 - std::sqrt(1 - t * t);
    case 7:
      return t * t * (2.70158f * t - 1.70158f);
    case 8:
      return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
    default:
      return 1 - BounceOut(1 - t);
  }
}

}  // namespace

float Apply(Ease ease, float t) {
  if (!(t > 0)) return 0;
  if (t >= 1) return 1;
  if (ease == Ease::Linear) return t;
  const int family = (static_cast<int>(ease) - 1) / 3;
  switch ((static_cast<int>(ease) - 1) % 3) {
    case 0:
      return In(family, t);
    case 1:
      return 1 - In(family, 1 - t);
    default:
      return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
  }
}

float Curve::At(float t) const {
  if (keys.empty()) return Apply(ease, t);
  if (!(t > keys.front().at)) return keys.front().value;
  for (size_t i = 1; i < keys.size(); ++i)
    if (t < keys[i].at) {
      const Key &a = keys[i - 1], &b = keys[i];
      return LerpUnclamped(a.value, b.value, (t - a.at) / (b.at - a.at));
    }
  return keys.back().value;
}

bool ParseField(std::string_view text, Curve& value) {
  Curve curve;
  if (ParseField(text, curve.ease)) {
    value = curve;
    return static_cast<int>(value.ease) >= 0 && value.ease <= Ease::InOutBounce;
  }
  curve.ease = Ease::Linear;
  // A lone key has no semicolon, and then its two numbers come apart.
  const std::string list = std::string(text) + ";";
  for (std::string_view part : detail::SplitList(list)) {
    Vec2 key;
    if (detail::SplitList(part).size() != 2 || !ParseField(part, key)) return false;
    if (!curve.keys.empty() && key.x < curve.keys.back().at) return false;
    curve.keys.push_back({key.x, key.y});
  }
  if (curve.keys.empty()) return false;
  value = curve;
  return true;
}

}  // namespace Veltharn::engine
