// Small pictures that fly out of a widget: sparks, stars, confetti. They fly while the node is active.
#pragma once
#include "engine/ui/Image.h"

namespace Veltharn::engine {

class UiParticles : public Graphic {
 public:
  UiParticles() { touchable = false; }

  SpriteRef sprite = nullptr;
  int burst = 0;       // at the beginning
  float rate = 0;      // a second
  float duration = 0;  // of the flow; 0: without end
  float delay = 0;
  Vec2 life{0.6f, 1.2f};  // each from a range
  Vec2 speed{100, 300}, size{16, 40};
  float direction = 90, spread = 360;  // degrees; 90 is up
  Vec2 gravity;
  float spin = 0;      // degrees a second, either way
  float endScale = 0;  // they grow or shrink to this share
  Color endColor{1, 1, 1, 0};
  bool additive = false;
  FIELDS(Graphic, sprite, burst, rate, duration, delay, life, speed, size, direction, spread, gravity, spin,
         endScale, endColor, additive)

  void Refresh();  // from the beginning
  int Alive() const { return static_cast<int>(flying_.size()); }

  void OnEnable() override { Refresh(); }
  void OnTween() override;
  void Draw(Painter& painter) override;

 private:
  struct Particle {
    Vec2 position, speed;
    float age, life, size, angle, spin;
  };
  void Emit(int count);
  std::vector<Particle> flying_;
  float time_ = 0, due_ = 0;
  bool begun_ = false;
};

}  // namespace Veltharn::engine
