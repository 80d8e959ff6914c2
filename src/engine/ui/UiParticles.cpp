#include "engine/ui/UiParticles.h"

#include "engine/App.h"

namespace Veltharn::engine {

WIDGET(UiParticles)

namespace {

constexpr size_t Most = 500;

// Not the game's source of chance: what is seen must not change a race.
Random& Chance() {
  static Random chance;
  return chance;
}

}  // namespace

void UiParticles::Refresh() {
  flying_.clear();
  time_ = due_ = 0;
  begun_ = false;
}

// They start anywhere in the node's box.
void UiParticles::Emit(int count) {
  const Box box = node().box();
  for (; count > 0 && flying_.size() < Most; --count) {
    const float angle = (direction + Chance().Range(-spread / 2, spread / 2)) * Pi / 180;
    const Vec2 way{std::cos(angle), std::sin(angle)};
    flying_.push_back({box.min + box.size * Vec2{Chance().Unit(), Chance().Unit()},
                       way * Chance().Range(speed.x, speed.y), 0, Chance().Range(life.x, life.y),
                       Chance().Range(size.x, size.y), Chance().Range(0.0f, 360.0f),
                       Chance().Range(-spin, spin)});
  }
}

void UiParticles::OnTween() {
  const float step = App::Get().time.delta;
  for (Particle& p : flying_) {
    p.age += step;
    p.speed += gravity * step;
    p.position += p.speed * step;
    p.angle += p.spin * step;
  }
  std::erase_if(flying_, [](const Particle& p) { return p.age >= p.life; });

  time_ += step;
  if (time_ < delay) return;
  if (!std::exchange(begun_, true)) Emit(burst);
  if (duration > 0 && time_ > delay + duration) return;
  due_ = std::min(due_ + rate * step, static_cast<float>(Most));
  Emit(static_cast<int>(due_));
  due_ -= std::floor(due_);
}

void UiParticles::Draw(Painter& painter) {
  const Pose pose = node().world();
  for (const Particle& p : flying_) {
    const float part = p.age / p.life, size = p.size * LerpUnclamped(1, endScale, part);
    Color c = color;
    c.r = Lerp(color.r, endColor.r, part);
    c.g = Lerp(color.g, endColor.g, part);
    c.b = Lerp(color.b, endColor.b, part);
    c.a = Lerp(color.a, endColor.a, part);
    painter.SetPose(pose * Pose{Vec3(p.position), spin != 0 ? Quat::AboutZ(p.angle) : Quat(), {1, 1, 1}});
    painter.Picture(sprite, {{-size / 2, -size / 2}, {size, size}}, c, additive);
  }
  painter.SetPose(pose);
}

}  // namespace Veltharn::engine
