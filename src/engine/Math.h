// Small vectors and the number rules that every layer shares.
#pragma once
#include <cmath>
#include <cstdint>
#include <limits>

namespace Veltharn::engine {

constexpr float Tolerance = 1e-4f;
constexpr float Pi = 3.14159265f;

struct Vec2 {
  float x = 0, y = 0;
  constexpr Vec2() = default;
  constexpr Vec2(float x, float y) : x(x), y(y) {}
  friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend constexpr Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
  constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
  friend constexpr bool operator==(const Vec2&, const Vec2&) = default;
  float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  constexpr Vec2 xy() const { return {x, y}; }
  friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend constexpr Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
  constexpr Vec3& operator+=(Vec3 b) { return *this = *this + b; }
  constexpr Vec3& operator-=(Vec3 b) { return *this = *this - b; }
  // Compares exactly, not within Tolerance; Node's setters use it to skip a write that changes
  // nothing.
  friend constexpr bool operator==(const Vec3&, const Vec3&) = default;
};

// Unit quaternion; the default value is the identity, so a missing rotation is harmless.
struct Quat {
  float x = 0, y = 0, z = 0, w = 1;
  friend constexpr bool operator==(const Quat&, const Quat&) = default;
  // The conjugate, which is the inverse only while the length is 1.
  constexpr Quat Inverse() const { return {-x, -y, -z, w}; }
  // The product turns by b first and then by a, so the order matters.
  friend constexpr Quat operator*(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
  }
  // Gives the same as q * v * inverse(q) for a unit quaternion, with two cross products. For 90
  // degrees about z, z and w are 0.7071; (1, 0, 0) gives t = (0, 1.4142, 0) and the result (0, 1,
  // 0).
  constexpr Vec3 Rotate(Vec3 v) const {
    if (x == 0 && y == 0 && z == 0) return v;
    const Vec3 u{x, y, z};
    const Vec3 t = Cross(u, v) * 2.0f;
    return v + t * w + Cross(u, t);
  }
  // A quaternion holds half the angle, hence 360 and not 180: 90 degrees give the sine and cosine
  // of 45.
  static Quat AboutZ(float degrees) {
    return {0, 0, std::sin(degrees * Pi / 360), std::cos(degrees * Pi / 360)};
  }
  static Quat AboutY(float degrees) {
    return {0, std::sin(degrees * Pi / 360), 0, std::cos(degrees * Pi / 360)};
  }
  static Quat AboutX(float degrees) {
    return {std::sin(degrees * Pi / 360), 0, 0, std::cos(degrees * Pi / 360)};
  }
  // Angle about z in degrees, for flat drawing.
  float Angle() const { return std::atan2(2 * (w * z + x * y), 1 - 2 * (y * y + z * z)) * 180 / Pi; }

 private:
  static constexpr Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  }
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend constexpr bool operator==(const Color&, const Color&) = default;
  friend constexpr Color operator*(Color c, Color d) { return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a}; }
};

// Corner with the smallest coordinates, and size.
struct Box {
  Vec2 min, size;
  constexpr Vec2 max() const { return min + size; }
  constexpr Vec2 center() const { return min + size * 0.5f; }
  // The lower edges belong to the box and the upper ones do not, so of two boxes that meet at x =
  // 10 only the right one contains that line. A box of zero size contains nothing.
  constexpr bool Contains(Vec2 p) const {
    return p.x >= min.x && p.y >= min.y && p.x < min.x + size.x && p.y < min.y + size.y;
  }
  friend constexpr bool operator==(const Box&, const Box&) = default;
};

// NaN fails both comparisons and gives 0.
constexpr float Clamp01(float v) { return v > 1 ? 1 : v > 0 ? v : 0; }
// A t outside 0 to 1 goes on along the line: from 0 to 10 with t = 1.5 gives 15.
constexpr float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
constexpr float Lerp(float a, float b, float t) { return LerpUnclamped(a, b, Clamp01(t)); }
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * Clamp01(t); }
// From 1024 upwards neighbouring floats lie further apart than Tolerance, so there only equal
// values are near.
inline bool Near(float a, float b) { return std::fabs(a - b) < Tolerance; }

// One step of a critically damped spring: follows `target` without swinging past it. `velocity` is kept from
// step to step.
inline float SmoothDamp(float current, float target, float& velocity, float smoothTime, float dt) {
  // The lower bound keeps a smoothTime of 0 from dividing by zero.
  const float w = 2 / std::fmax(smoothTime, Tolerance);
  // k stands in for exp(-x) and stays close for small steps: at x = 1 it is 0.3683 instead of
  // 0.3679.
  const float x = w * dt, k = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  // From 0 to 10 at rest, with smoothTime 1 and dt 0.5: w = 2, e = -10, q = -10, so the next value
  // is 10 - 20 * 0.3683 = 2.63 and the velocity becomes 7.37.
  const float e = current - target, q = (velocity + w * e) * dt;
  velocity = (velocity - w * q) * k;
  const float next = target + (e + q) * k;
  // A step that crosses the target ends on it, at rest.
  if ((e < 0 && next > target) || (e > 0 && next < target)) {
    velocity = 0;
    return target;
  }
  return next;
}

// Truncates toward zero and saturates; NaN gives 0.
constexpr int32_t ToInt(double v) {
  // Only NaN differs from itself.
  if (!(v == v)) return 0;
  // The limits are tested before the cast, because casting a double that does not fit is
  // undefined.
  if (v >= 2147483647.0) return std::numeric_limits<int32_t>::max();
  if (v <= -2147483648.0) return std::numeric_limits<int32_t>::min();
  return static_cast<int32_t>(v);
}
// Halves go to the even neighbour.
inline int32_t RoundToInt(double v) { return ToInt(std::nearbyint(v)); }

}  // namespace Veltharn::engine
