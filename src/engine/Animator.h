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

  void OnEnable() override;
  void OnAnimate() override;
  void OnDisable() override;

 private:
  using State = AnimController::State;
  // A node moved by poses: how it rested when first bound, and what was added last.
  struct Joint {
    Ref<Node> node;
    Ref<Graphic> graphic;
    Vec2 restPosition, restScale;
    Quat restRotation;
    float restAlpha = 1;
    AnimController::PoseValues now, from;
  };
  struct Slot {
    Ref<Node> node;
    Ref<Component> component;
  };

  void Prepare();  // parameters of the present controller
  void Bind();     // its nodes and components
  bool Set(int32_t parameter, int32_t value);
  bool Holds(const AnimController::Transition& transition, bool ended) const;
  const AnimController::Transition* Choose(bool ended) const;
  void DropTriggers();
  void Enter(const State& state, float blend);
  void ApplyFalls(const State& state, const State* next);
  void Write(const AnimController::Cue& cue);
  bool RunCues(float until);  // false when a cue ended this run of the state
  void PoseJoints();
  void WriteFields();

  const AnimController* prepared_ = nullptr;
  const AnimController* bound_ = nullptr;
  std::vector<int32_t> values_;
  std::vector<Joint> joints_;
  std::vector<Slot> slots_;
  const State* state_ = nullptr;
  float time_ = 0, blend_ = 0, blended_ = 0;
  size_t cue_ = 0;        // next one to run
  uint32_t run_ = 0;      // counts entered states, so that a cue notices when it caused a change
  bool changed_ = false;  // parameters may allow a transition
  bool playing_ = false;  // the clip or a blend still moves
};

}  // namespace Veltharn::engine
