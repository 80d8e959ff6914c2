#include "engine/Animator.h"

#include "engine/App.h"
#include "engine/Painter.h"

namespace Veltharn::engine {
namespace {

Node* FindPath(Node& from, std::string_view path) {
  Node* node = &from;
  for (size_t end; node && !path.empty(); path.remove_prefix(end)) {
    end = std::min(path.find('/'), path.size());
    node = node->Find(path.substr(0, end));
    if (end < path.size()) ++end;
  }
  return node;
}

// How far a moment lies between two keys. Tracks of a clip often have the same ones, and curves are dear.
class Progress {
 public:
  explicit Progress(float time) : time_(time) {}
  float time() const { return time_; }
  float Between(float from, float to, Ease ease) {
    if (from != from_ || to != to_ || ease != ease_) {
      from_ = from;
      to_ = to;
      ease_ = ease;
      share_ = Apply(ease, (time_ - from) / (to - from));
    }
    return share_;
  }

 private:
  float time_, from_ = 0, to_ = 0, share_ = 0;
  Ease ease_ = Ease::Linear;
};

void Sample(const AnimController::Track& track, Progress& progress, float* out) {
  const float time = progress.time();
  const auto& keys = track.keys;
  size_t next = 0;
  while (next < keys.size() && keys[next].at <= time) ++next;
  const auto& a = keys[next ? next - 1 : 0].value;
  if (next == 0 || next == keys.size()) {
    std::copy_n(a.begin(), track.count, out);
    return;
  }
  const float t = progress.Between(keys[next - 1].at, keys[next].at, track.ease);
  for (int i = 0; i < track.count; ++i) out[i] = LerpUnclamped(a[i], keys[next].value[i], t);
}

}  // namespace

// ------------------------------------------------------------------------------------------- parameters

void Animator::Prepare() {
  if (prepared_ == controller) return;
  prepared_ = controller;
  values_.clear();
  if (!controller) return;
  for (const auto& p : controller->parameters) values_.push_back(p.initial);
}

void Animator::Set(int32_t parameter, int32_t value) {
  Prepare();
  for (size_t i = 0; i < values_.size(); ++i)
    if (controller->parameters[i].hash == parameter) {
      if (values_[i] != value) changed_ = true;
      values_[i] = value;
      return;
    }
}

void Animator::SetBool(int32_t parameter, bool on) { Set(parameter, on); }
void Animator::SetInteger(int32_t parameter, int32_t value) { Set(parameter, value); }
void Animator::SetTrigger(int32_t parameter) { Set(parameter, 1); }
void Animator::ResetTrigger(int32_t parameter) { Set(parameter, 0); }

int32_t Animator::GetInteger(int32_t parameter) const {
  if (!controller) return 0;
  for (size_t i = 0; i < controller->parameters.size(); ++i)
    if (controller->parameters[i].hash == parameter)
      return prepared_ == controller ? values_[i] : controller->parameters[i].initial;
  return 0;
}

// ------------------------------------------------------------------------------------------- activation

void Animator::Bind() {
  bound_ = controller;
  joints_.clear();
  slots_.clear();
  shown_.clear();
  if (!controller) return;
  for (const std::string& path : controller->joints) {
    Joint joint;
    if (Node* n = FindPath(node(), path)) {
      joint.node = n;
      joint.position = n->hasRect() ? Vec3(n->anchored()) : n->localPosition();
      joint.rotation = n->localRotation();
      joint.scale = n->localScale();
      joint.graphic = n->Get<Graphic>();
      if (joint.graphic) joint.alpha = joint.graphic->color.a;
    }
    joints_.push_back(std::move(joint));
  }
  for (const auto& wanted : controller->slots) {
    Slot slot;
    slot.node = FindPath(node(), wanted.node);
    if (slot.node)
      for (const auto& c : slot.node->components())
        if (&c->info() == wanted.component) {
          slot.component = c.get();
          break;
        }
    slots_.push_back(std::move(slot));
  }
}

void Animator::Restart() {
  state_ = nullptr;
  Prepare();
  if (bound_ != controller) Bind();
  if (controller) Enter(controller->states.front(), 0);
}

void Animator::OnEnable() {
  const bool shownAgain = std::exchange(activation_, node().activations()) != node().activations();
  if (shownAgain) Leave();  // hidden while it was switched off
  if (!state_) Restart();
}

// Switched off alone, it freezes.
void Animator::OnDisable() {
  if (!node().active()) Leave();
}

void Animator::Leave() {
  // Forgotten first: a fall may switch nodes, and this one with them.
  if (state_) ApplyFalls(*std::exchange(state_, nullptr), nullptr);
}

// ----------------------------------------------------------------------------------------------- states

const Animator::Way* Animator::Choose() const {
  const auto holds = [&](const Way& t) {
    if (t.atEnd && !ended_) return false;
    for (const auto& test : t.tests) {
      const int32_t v = values_[test.parameter];
      if (!(test.op == '='   ? v == test.value
            : test.op == '!' ? v != test.value
            : test.op == '<' ? v < test.value
                             : v > test.value))
        return false;
    }
    return true;
  };
  const int now = static_cast<int>(state_ - controller->states.data());
  for (const Way& way : controller->ways) {
    // Into the same state only by a trigger, or it would start over for as long as the condition holds.
    if (way.to == now && !way.trigger) continue;
    if (!way.from.empty() && std::find(way.from.begin(), way.from.end(), now) == way.from.end()) continue;
    if (holds(way)) return &way;
  }
  return nullptr;
}

// A dropped trigger leaves things as if its state had come and gone.
void Animator::DropTriggers() {
  for (const int parameter : state_->drops) {
    if (!values_[parameter]) continue;
    values_[parameter] = 0;
    for (const Way& t : controller->ways)
      for (const auto& test : t.tests)
        if (test.parameter == parameter) ApplyFalls(controller->states[t.to], state_);
  }
}

void Animator::Enter(const State& state, float blend) {
  const State* left = std::exchange(state_, &state);
  if (left && ended_) {
    // Keys between the last frame and the end count too.
    state_ = left;
    WriteFields();
    state_ = &state;
  }
  ++run_;
  time_ = blended_ = 0;
  cue_ = 0;
  ended_ = false;
  changed_ = true;
  blend_ = blend;
  for (Joint& joint : joints_) {
    joint.from = joint.now;
    joint.from[2] = std::remainder(joint.from[2], 360.0f);  // a finished somersault is not turned back
  }
  if (left) ApplyFalls(*left, &state);
}

void Animator::ApplyFalls(const State& left, const State* next) {
  for (const auto& fall : left.falls) {
    // The next state has just been asked for by raising the same flag; that one is its own to lower.
    const bool goesOn = next && std::any_of(next->falls.begin(), next->falls.end(),
                                            [&](const auto& f) { return f.slot == fall.slot; });
    if (!goesOn) Write(fall.slot, fall.value, false);
  }
}

// ----------------------------------------------------------------------------------------------- frames

void Animator::OnAnimate() {
  if (!Rests()) Advance();  // most do
}

void Animator::Advance() {
  if (bound_ != controller) Restart();
  if (!state_) return;
  const float seconds = std::max(0.0f, App::Get().time.delta * speed);
  if (seconds <= 0 && !changed_) return;
  bool ask = std::exchange(changed_, false);  // parameters and ends are all that ways depend on
  if (ask) ShowParameters();
  float left = seconds;
  for (int step = 0; step < 8; ++step) {  // states of no length may lead to each other
    if (ask) DropTriggers();
    if (const Way* t = ask || ended_ ? Choose() : nullptr) {
      for (const auto& test : t->tests)
        if (controller->parameters[test.parameter].kind == AnimController::Kind::Trigger)
          values_[test.parameter] = 0;
      Enter(controller->states[t->to], seconds > 0 ? t->blend : 0);
      changed_ = false;
      ask = true;
      continue;
    }
    if (left < 0) break;
    const uint32_t run = run_;
    left = Play(left);
    if (run != run_ || !active() || !state_) return;
  }
  WriteFields();
  WritePoses(seconds);
}

float Animator::Play(float seconds) {
  if (ended_) {
    if (!state_->loop) return -1;
    time_ = 0;
    cue_ = 0;
  }
  time_ += seconds;
  const float over = time_ - state_->length;
  ended_ = over >= 0;
  if (ended_) time_ = state_->length;
  const uint32_t run = run_;
  while (cue_ < state_->cues.size() && state_->cues[cue_].at <= time_) {
    const auto& cue = state_->cues[cue_++];
    if (cue.slot < 0)
      Call(cue.value);
    else
      Write(cue.slot, cue.value, cue.add);
    if (run != run_ || !active() || !state_) return -1;
  }
  return ended_ ? over : -1;
}

void Animator::Call(std::string_view operation) {
  for (const auto& c : node().components())
    for (const auto& [name, call] : c->info().operations)
      if (name == operation) {
        call(*c);
        return;
      }
}

void Animator::Write(int index, const std::string& value, bool add) {
  const auto& slot = controller->slots[index];
  if (!slot.component) {
    bool on = false;
    if (Node* n = slots_[index].node.get(); n && ParseField(value, on)) n->SetActive(on);
    return;
  }
  Component* c = slots_[index].component.get();
  if (!c) return;
  if (slot.field->name == "enabled") {  // has hooks to run
    bool on = false;
    if (ParseField(value, on)) c->SetEnabled(on);
    return;
  }
  void* field = slot.field->In(c);
  const int32_t before = add ? *static_cast<int32_t*>(field) : 0;
  slot.field->type->parse(field, value, nullptr);
  if (add) *static_cast<int32_t*>(field) += before;
}

void Animator::ShowParameters() {
  shown_.resize(controller->followers.size(), std::numeric_limits<int32_t>::min());
  for (size_t i = 0; i < shown_.size(); ++i) {
    const auto& f = controller->followers[i];
    if (shown_[i] == values_[f.parameter]) continue;
    shown_[i] = values_[f.parameter];
    std::string number = std::to_string(shown_[i]);
    if (static_cast<int>(number.size()) < f.digits) number.insert(0, f.digits - number.size(), '0');
    Write(f.slot, f.before + number + f.after, false);
  }
}

void Animator::WriteFields() {
  Progress progress(time_);
  for (const auto& track : state_->fields)
    if (Component* c = slots_[track.target].component.get())
      Sample(track, progress, static_cast<float*>(controller->slots[track.target].field->In(c)));
}

void Animator::WritePoses(float seconds) {
  for (Joint& joint : joints_) joint.goal = AnimController::Rest;
  Progress progress(time_);
  for (const auto& track : state_->poses) Sample(track, progress, &joints_[track.target].goal[track.first]);
  const bool blending = blended_ < blend_;
  if (blending) blended_ += seconds;
  const float share = blending ? Apply(Ease::InOutSine, blended_ / blend_) : 1;
  for (Joint& joint : joints_) {
    auto v = joint.goal;
    if (share < 1)
      for (size_t i = 0; i < v.size(); ++i) v[i] = LerpUnclamped(joint.from[i], v[i], share);
    Node* n = joint.node.get();
    if (v == joint.now || !n) continue;
    if (v[0] != joint.now[0] || v[1] != joint.now[1]) {
      const Vec3 p = joint.position + Vec3(v[0], v[1]);
      if (n->hasRect())
        n->SetAnchored(p.xy());
      else
        n->SetLocalPosition(p);
    }
    if (v[2] != joint.now[2]) n->SetLocalRotation(joint.rotation * Quat::AboutZ(v[2]));
    if (v[3] != joint.now[3] || v[4] != joint.now[4]) n->SetLocalScale(joint.scale * Vec3(v[3], v[4], 1));
    if (v[5] != joint.now[5] && joint.graphic) joint.graphic->color.a = joint.alpha * v[5];
    joint.now = v;
  }
}

COMPONENT(Animator)

}  // namespace Veltharn::engine
