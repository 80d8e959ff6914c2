// Plays the clips of a controller on its node and the nodes below.
//
//   <Animator controller="runner"/>
//   static const int32_t run = Animator::Hash("Run");
//   animator->SetBool(run, true);
//
// It counts for the race, not just for the eye: clips write fields of components and call their operations
// whether or not anything is drawn.
#pragma once
#include "engine/AnimController.h"
#include "engine/Node.h"

namespace Veltharn::engine {

class Graphic;

class Animator final : public Component {
 public:
  ControllerRef controller = nullptr;
  float speed = 1;  // 0 stops the clip; parameters still choose the state
  FIELDS(Component, controller, speed)

  static constexpr int32_t Hash(std::string_view name) { return AnimHash(name); }

  // At any time, also while inactive or switched off. Unknown names do nothing and read as neutral.
  void SetBool(int32_t parameter, bool on);
  void SetInteger(int32_t parameter, int32_t value);
  void SetTrigger(int32_t parameter);  // stays set until a transition uses it
  void ResetTrigger(int32_t parameter);
  bool GetBool(int32_t parameter) const { return GetInteger(parameter) != 0; }
  int32_t GetInteger(int32_t parameter) const;
  void SetBool(std::string_view name, bool on) { SetBool(Hash(name), on); }
  void SetInteger(std::string_view name, int32_t value) { SetInteger(Hash(name), value); }
  void SetTrigger(std::string_view name) { SetTrigger(Hash(name)); }
  void ResetTrigger(std::string_view name) { ResetTrigger(Hash(name)); }

  // Hash of the current state's full path ("runner/Jump"); 0 before the first activation.
  int32_t stateHash() const { return state_ ? state_->hash : 0; }

  // Its clip is over, and nothing asks for another: it changes nothing until a parameter does.
  bool Rests() const {
    return state_ && ended_ && !state_->loop && blended_ >= blend_ && !changed_ && bound_ == controller;
  }

  void OnEnable() override;
  void OnAnimate() override;
  void OnDisable() override;

 private:
  using State = AnimController::State;
  using Way = AnimController::Way;
  // A node moved by poses: how it rested when first bound, and what is added to that.
  struct Joint {
    Ref<Node> node;
    Ref<Graphic> graphic;
    Vec3 position, scale;
    Quat rotation;
    float alpha = 1;
    AnimController::PoseValues now = AnimController::Rest, from = now, goal = now;
  };
  struct Slot {
    Ref<Node> node;
    Ref<Component> component;
  };

  void Prepare();  // parameters of the present controller
  void Bind();     // nodes and components that it moves
  void Set(int32_t parameter, int32_t value);
  void Restart();
  void Advance();
  void Leave();
  const Way* Choose() const;
  void DropTriggers();
  void Enter(const State& state, float blend);
  float Play(float seconds);  // returns what is left of them after the clip's end, else -1
  void ApplyFalls(const State& left, const State* next);
  void Write(int slot, const std::string& value, bool add);
  void Call(std::string_view operation);
  void ShowParameters();
  void WriteFields();
  void WritePoses(float seconds);

  const AnimController *prepared_ = nullptr, *bound_ = nullptr;
  std::vector<int32_t> values_, shown_;
  std::vector<Joint> joints_;
  std::vector<Slot> slots_;
  const State* state_ = nullptr;
  float time_ = 0, blend_ = 0, blended_ = 0;
  size_t cue_ = 0;           // next one to run
  uint32_t run_ = 0;         // counts entered states, so that a cue's doings are noticed
  bool ended_ = false;       // the clip, or one pass of a loop, is over
  bool changed_ = false;     // parameters may ask for another state
  uint32_t activation_ = 0;  // of the node, in which it plays
};

}  // namespace Veltharn::engine
