// Moves properties over scaled time.
//
//   ScaleTo(*button, Vec2{1.2f, 1.2f}, 0.2f).SetEase(Ease::OutBack).SetDelay(0.1f);
//   pulse = Sequence().Append(ScaleTo(*icon, big, 0.3f)).Wait(0.05f).Append(ScaleTo(*icon, small, 0.3f))
//               .SetLoops(-1);
//   pulse.Play();
//
// A tween starts by itself, reads the start value after its delay and ends silently with its target. Among
// several on one target the last one made writes last. Operations on a handle of nothing do nothing.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Curve.h"
#include "engine/Math.h"
#include "engine/Object.h"

namespace Veltharn::engine {

class Node;
class Graphic;
class Label;

enum class Loop { Restart, BackAndForth, Incremental };

// One run through time with delay and passes; what moves is up to the two kinds below.
class Motion {
 public:
  virtual ~Motion() = default;
  // `time` counts from the start of the delay.
  void AdvanceTo(double time);
  void Rewind();  // takes back what it did
  virtual double Length() const = 0;
  double Span() const { return delay + Length() * (loops < 0 ? 1 : loops); }
  virtual bool Lost() const = 0;                  // nothing is left to move
  virtual void Forget(const Object* target) = 0;  // stops moving it

  double delay = 0, time = 0;
  int loops = 1;
  Loop loop = Loop::Restart;
  std::function<void()> onStart, onComplete;
  bool started = false, done = false, paused = false, stopped = false;
  bool listed = false, nested = false;

 protected:
  virtual void Begin() = 0;
  virtual void Show(double time, int pass) = 0;
  virtual void TakeBack() = 0;
  int pass_ = 0;
};

class Tween {
 public:
  struct Core;
  Tween() = default;
  explicit Tween(std::shared_ptr<Core> core);

  Tween& SetEase(const Curve& curve);  // OutQuad without it
  Tween& SetDelay(float seconds);
  Tween& SetLoops(int count, Loop loop = Loop::Restart);  // -1: for ever
  Tween& From(Vec3 start);                                // applied at once
  Tween& From(float start) { return From(Vec3(start, 0, 0)); }
  Tween& OnStart(std::function<void()> handler);
  Tween& OnComplete(std::function<void()> handler);
  void Stop();  // the value stays, OnComplete is not called
  bool Running() const;

 private:
  friend class Sequence;
  std::shared_ptr<Core> core_;
};

Tween MoveTo(const Ref<Node>& node, Vec2 anchored, float seconds);
Tween ScaleTo(const Ref<Node>& node, Vec3 scale, float seconds);
Tween ScaleTo(const Ref<Node>& node, Vec2 scale, float seconds);   // keeps z
Tween TurnBy(const Ref<Node>& node, Vec3 degrees, float seconds);  // 360 is a full turn
Tween FadeTo(const Ref<Graphic>& graphic, float alpha, float seconds);
// Any number: scroll positions, counting labels. The two operations may use the target freely.
Tween Change(const Object& target, std::function<double()> get, std::function<void(double)> set, double to,
             float seconds);
// Shows a text letter by letter; its lines are broken for the whole text from the start.
Tween Type(const Ref<Label>& label, std::string text, float seconds);
// Ends all tweens and steps of sequences that move exactly this node or component.
void StopTweens(const Object* target);

// Steps one after another. Made paused, and kept after its end until it is freed or its last handle goes.
class Sequence {
 public:
  Sequence() = default;
  Sequence& Append(const Tween& step);
  Sequence& Join(const Tween& step);  // together with the one before
  Sequence& Wait(float seconds);
  Sequence& Call(std::function<void()> handler);
  Sequence& SetDelay(float seconds);  // before the first pass
  Sequence& SetLoops(int count);
  Sequence& OnStart(std::function<void()> handler);  // each time it starts from its beginning
  Sequence& OnComplete(std::function<void()> handler);

  Sequence& Play();
  void Pause();
  void Rewind();   // to the beginning, paused
  void Restart();  // from the beginning with its delay
  void Free();
  bool Playing() const;
  explicit operator bool() const;

 private:
  struct Core;
  Core& Get();
  std::shared_ptr<Core> core_;
};

class TweenRunner {
 public:
  void Add(std::shared_ptr<Motion> motion);
  void Advance(double seconds);
  void Stop(const Object* target);

 private:
  std::vector<std::shared_ptr<Motion>> motions_;
};

}  // namespace Veltharn::engine
