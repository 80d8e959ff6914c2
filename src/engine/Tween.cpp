#include "engine/Tween.h"

#include "engine/App.h"
#include "engine/ui/Label.h"

namespace Veltharn::engine {
namespace {

void Run(const std::function<void()>& handler) {
  if (const auto copy = handler) copy();  // it may replace itself
}

}  // namespace

// ---------------------------------------------------------------------------------------------- motions

void Motion::AdvanceTo(double to) {
  if (done || stopped || to < delay) return;
  if (!started) {
    started = true;
    Run(onStart);
    if (stopped || !started) return;
    Begin();
  }
  const double length = Length(), t = to - delay;
  const double passes = length > 0 ? std::floor(t / length) : 1;
  if (length <= 0 || (loops >= 0 && passes >= loops)) {
    done = true;
    Show(length, std::max(loops, 1) - 1);
    if (!stopped && done) Run(onComplete);
    return;
  }
  pass_ = static_cast<int>(std::min(passes, 1e9));
  Show(t - pass_ * length, pass_);
}

void Motion::Rewind() {
  if (started) TakeBack();
  time = 0;
  pass_ = 0;
  started = done = false;
}

void TweenRunner::Add(std::shared_ptr<Motion> motion) {
  if (std::exchange(motion->listed, true)) return;
  motions_.push_back(std::move(motion));
}

void TweenRunner::Advance(double seconds) {
  const size_t count = motions_.size();  // those that handlers add begin in the next frame
  for (size_t i = 0; i < count; ++i) {
    const std::shared_ptr<Motion> m = motions_[i];
    if (m->nested || m->paused || m->done || m->stopped) continue;
    if (m->Lost())
      m->stopped = true;
    else
      m->AdvanceTo(m->time += seconds);
  }
  std::erase_if(motions_, [](const auto& m) {
    const bool over = m->nested || m->paused || m->done || m->stopped;
    if (over) m->listed = false;
    return over;
  });
}

void TweenRunner::Stop(const Object* target) {
  for (size_t i = 0; i < motions_.size(); ++i) motions_[i]->Forget(target);
}

void StopTweens(const Object* target) {
  if (target) App::Get().tweens.Stop(target);
}

// ----------------------------------------------------------------------------------------------- tweens

struct Tween::Core final : Motion {
  struct Value {
    double x = 0, y = 0, z = 0;
  };
  Ref<const Object> target;
  std::function<Value()> get;
  std::function<void(const Value&)> set;
  Value from, to;
  double seconds = 0;
  Curve curve = Ease::OutQuad;
  bool fromGiven = false;

  double Length() const override { return seconds; }
  bool Lost() const override { return stopped || !target; }
  void Forget(const Object* o) override {
    if (target == o) stopped = true;
  }
  void Begin() override {
    if (!fromGiven && !Lost()) from = get();
  }
  void Show(double time, int pass) override {
    if (Lost()) return;
    double share = seconds > 0 ? time / seconds : 1;
    if (loop == Loop::BackAndForth && pass % 2) share = 1 - share;
    share = curve.At(static_cast<float>(share));
    if (loop == Loop::Incremental) share += pass;
    Put(share);
  }
  void Put(double share) {
    set({from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share,
         from.z + (to.z - from.z) * share});
  }
  void TakeBack() override {
    if (!Lost()) Put(0);
  }
};

Tween::Tween(std::shared_ptr<Core> core) : core_(std::move(core)) {}

Tween& Tween::SetEase(const Curve& curve) {
  if (core_) core_->curve = curve;
  return *this;
}
Tween& Tween::SetDelay(float seconds) {
  if (core_) core_->delay = std::max(seconds, 0.0f);
  return *this;
}
Tween& Tween::SetLoops(int count, Loop loop) {
  if (core_) core_->loops = count == 0 ? 1 : count, core_->loop = loop;
  return *this;
}
Tween& Tween::From(Vec3 start) {
  if (core_ && !core_->Lost()) {
    core_->from = {start.x, start.y, start.z};
    core_->fromGiven = true;
    core_->Put(0);
  }
  return *this;
}
Tween& Tween::OnStart(std::function<void()> handler) {
  if (core_) core_->onStart = std::move(handler);
  return *this;
}
Tween& Tween::OnComplete(std::function<void()> handler) {
  if (core_) core_->onComplete = std::move(handler);
  return *this;
}
void Tween::Stop() {
  if (core_) core_->stopped = true;
}
bool Tween::Running() const { return core_ && !core_->done && !core_->Lost(); }

namespace {

using Core = Tween::Core;

Tween Make(const Object* target, std::function<Core::Value()> get,
           std::function<void(const Core::Value&)> set, Core::Value to, float seconds) {
  if (!target) return {};
  auto core = std::make_shared<Core>();
  core->target = target;
  core->get = std::move(get);
  core->set = std::move(set);
  core->to = to;
  core->seconds = std::max(seconds, 0.0f);
  App::Get().tweens.Add(core);
  return Tween(std::move(core));
}

Vec3 ToVec3(const Core::Value& v) {
  return {static_cast<float>(v.x), static_cast<float>(v.y), static_cast<float>(v.z)};
}

}  // namespace

Tween MoveTo(const Ref<Node>& node, Vec2 anchored, float seconds) {
  Node* n = node.get();
  return Make(
      n,
      [n] {
        return Core::Value{n->anchored().x, n->anchored().y};
      },
      [n](const Core::Value& v) { n->SetAnchored(ToVec3(v).xy()); }, {anchored.x, anchored.y}, seconds);
}

Tween ScaleTo(const Ref<Node>& node, Vec3 scale, float seconds) {
  Node* n = node.get();
  return Make(
      n,
      [n] {
        const Vec3 s = n->localScale();
        return Core::Value{s.x, s.y, s.z};
      },
      [n](const Core::Value& v) { n->SetLocalScale(ToVec3(v)); }, {scale.x, scale.y, scale.z}, seconds);
}

Tween ScaleTo(const Ref<Node>& node, Vec2 scale, float seconds) {
  Node* n = node.get();
  return Make(
      n,
      [n] {
        const Vec3 s = n->localScale();
        return Core::Value{s.x, s.y};
      },
      [n](const Core::Value& v) { n->SetLocalScale(Vec3(ToVec3(v).xy(), n->localScale().z)); },
      {scale.x, scale.y}, seconds);
}

Tween TurnBy(const Ref<Node>& node, Vec3 degrees, float seconds) {
  Node* n = node.get();
  // The turn is counted in degrees from the rotation found at the start, so that full turns are not lost.
  const auto start = std::make_shared<Quat>(n ? n->localRotation() : Quat());
  return Make(
      n,
      [n, start] {
        *start = n->localRotation();
        return Core::Value{};
      },
      [n, start](const Core::Value& v) {
        const auto angle = [](double a) { return static_cast<float>(std::remainder(a, 720.0)); };
        n->SetLocalRotation(*start * Quat::AboutY(angle(v.y)) * Quat::AboutX(angle(v.x)) *
                            Quat::AboutZ(angle(v.z)));
      },
      {degrees.x, degrees.y, degrees.z}, seconds);
}

Tween FadeTo(const Ref<Graphic>& graphic, float alpha, float seconds) {
  Graphic* g = graphic.get();
  return Make(
      g, [g] { return Core::Value{g->color.a}; }, [g](const Core::Value& v) { g->SetAlpha(ToVec3(v).x); },
      {alpha}, seconds);
}

Tween Change(const Object& target, std::function<double()> get, std::function<void(double)> set, double to,
             float seconds) {
  return Make(
      &target, [get = std::move(get)] { return Core::Value{get()}; },
      [set = std::move(set)](const Core::Value& v) { set(v.x); }, {to}, seconds);
}

Tween Type(const Ref<Label>& label, std::string text, float seconds) {
  Label* l = label.get();
  return Make(
             l,
             [l, text = std::move(text)] {
               l->SetText(text);
               return Core::Value{};
             },
             [l](const Core::Value& v) { l->shown = v.x < 1 ? static_cast<int>(v.x * l->Letters()) : -1; },
             {1}, seconds)
      .SetEase(Ease::Linear);
}

// -------------------------------------------------------------------------------------------- sequences

struct Sequence::Core final : Motion {
  struct Step {
    double at;
    std::shared_ptr<Motion> motion;  // null: a call
    std::function<void()> call;
    bool called = false;
  };
  std::vector<Step> steps;
  double length = 0, last = 0;  // `last`: start of the newest step
  int shown = 0;

  double Length() const override { return length; }
  bool Lost() const override {
    bool any = false;
    for (const Step& s : steps) {
      if (!s.motion) continue;
      if (!s.motion->Lost()) return stopped;
      any = true;
    }
    return any || stopped;
  }
  void Forget(const Object* target) override {
    for (const Step& s : steps)
      if (s.motion) s.motion->Forget(target);
    stopped |= Lost();
  }
  void Begin() override { shown = 0; }
  void Show(double t, int pass) override {
    if (pass != shown) {
      // The rest of the old pass still counts; whole passes that a long frame skips don't.
      RunSteps(length);
      if (stopped || !started) return;
      TakeBack();
      shown = pass;
    }
    RunSteps(t);
  }
  void RunSteps(double t) {
    for (size_t i = 0; i < steps.size(); ++i) {
      if (stopped || !started) return;
      Step& s = steps[i];
      if (t < s.at) continue;
      if (s.motion) {
        if (!s.motion->Lost()) s.motion->AdvanceTo(t - s.at);
      } else if (!std::exchange(s.called, true))
        Run(s.call);
    }
  }
  void TakeBack() override {
    for (size_t i = steps.size(); i-- > 0;) {
      if (steps[i].motion) steps[i].motion->Rewind();
      steps[i].called = false;
    }
  }
  void Add(std::shared_ptr<Motion> motion, double at) {
    last = at;
    length = std::max(length, at + motion->Span());
    motion->nested = true;
    steps.push_back({at, std::move(motion), {}});
  }
};

Sequence::Core& Sequence::Get() {
  if (!core_) {
    core_ = std::make_shared<Core>();
    core_->paused = true;
  }
  return *core_;
}

Sequence& Sequence::Append(const Tween& step) {
  if (step.core_) Get().Add(step.core_, Get().length);
  return *this;
}
Sequence& Sequence::Join(const Tween& step) {
  if (step.core_) Get().Add(step.core_, Get().last);
  return *this;
}
Sequence& Sequence::Wait(float seconds) {
  Get().last = Get().length += std::max(seconds, 0.0f);
  return *this;
}
Sequence& Sequence::Call(std::function<void()> handler) {
  Get().steps.push_back({Get().length, nullptr, std::move(handler)});
  return *this;
}
Sequence& Sequence::SetDelay(float seconds) {
  Get().delay = std::max(seconds, 0.0f);
  return *this;
}
Sequence& Sequence::SetLoops(int count) {
  Get().loops = count == 0 ? 1 : count;
  return *this;
}
Sequence& Sequence::OnStart(std::function<void()> handler) {
  Get().onStart = std::move(handler);
  return *this;
}
Sequence& Sequence::OnComplete(std::function<void()> handler) {
  Get().onComplete = std::move(handler);
  return *this;
}

Sequence& Sequence::Play() {
  if (!*this || core_->done) return *this;
  core_->paused = false;
  App::Get().tweens.Add(core_);
  return *this;
}
void Sequence::Pause() {
  if (core_) core_->paused = true;
}
void Sequence::Rewind() {
  if (!*this) return;
  core_->Rewind();
  core_->paused = true;
}
void Sequence::Restart() {
  Rewind();
  Play();
}
void Sequence::Free() {
  if (core_) core_->stopped = true;
  core_.reset();
}
bool Sequence::Playing() const { return *this && !core_->paused && !core_->done; }
Sequence::operator bool() const { return core_ && !core_->stopped; }

}  // namespace Veltharn::engine
