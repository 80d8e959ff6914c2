// Base of the animations that sit on a widget and know two ends: fades and slides that play there and back.
#pragma once
#include "engine/Curve.h"
#include "engine/Node.h"
#include "engine/Signal.h"

namespace Veltharn::engine {

// Plays while enabled, in scaled time; switches itself off at its end.
class WidgetAnimation : public Component {
 public:
  float duration = 1, delay = 0;
  Curve curve;
  FIELDS(Component, duration, delay, curve)
  Signal<> finished;

  void PlayForward() { Play(true); }
  void Play(bool forward);  // from where it stands, after the delay
  bool forward() const { return forward_; }
  void ResetToBeginning();  // of the present direction
  // Applies a factor at once. With `end` it also counts as finished there.
  void Sample(float factor, bool end = false);

  // Starts one on a node, which keeps and reuses it. Without a duration the caller's `Sample(1, true)`, after
  // setting the ends, shows the result at once.
  template <class T>
  static T& Start(Node& node, float duration, float delay = 0) {
    T& animation = node.GetOrAdd<T>();
    animation.WidgetAnimation::Begin(duration, delay);  // kinds have their own `Begin`
    return animation;
  }

  void OnTween() override;

 protected:
  // 0 is the start, 1 the end; curves may leave that range.
  virtual void Progress(float /*factor*/) {}

 private:
  void Begin(float duration, float delay);
  float factor_ = 0, waited_ = 0;
  bool forward_ = true;
};

}  // namespace Veltharn::engine
