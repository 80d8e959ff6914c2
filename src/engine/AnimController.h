// What an Animator plays: parameters, states with their clips, and the ways between them. Read from
// assets/anims/*.xml and shared by all animators that name it.
//
//   <Controller>                                       the first state is the entry
//     <Bool name="Air"/> <Int name="Hero" value="1"/> <Trigger name="StartHit"/>
//     <Follow parameter="Hero" field="head:Image.sprite" value="race/hero{2}_head"/>    2: digits at least
//     <Way to="Hit" when="StartHit" blend="0.05"/>      from every state; the first one that holds is taken
//     <Way from="Run Hit" to="Fall" when="Air !Jump Hero=2"/>
//     <Way from="Fall" to="Run" atEnd="true"/>
//     <State name="Run" length="0.5" loop="true" drops="StartPulley">
//       <Pose node="leg1 leg2" rot="0 40; 0.25 -40; 0.5 40"/>      also pos, scale and alpha
//       <Set field="fx:AnimObj._mode" keys="0 1; 0.3 0" fall="0"/>
//       <Set field="fx:active" keys="0 true"/>
//       <Event at="0.4" call="PlayStep"/>
//     </State>
//   </Controller>
//
// A pose adds to how its node rests. Keys are "time value" pairs. Fractional numbers move between keys,
// everything else steps. `fall` is written when the state is left, however that comes. `add="true"` adds the
// values to a whole number. A trigger that a state drops is used up there without effect.
#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Curve.h"
#include "engine/Node.h"

namespace Veltharn::engine {

constexpr int32_t AnimHash(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (const char c : text) hash = (hash ^ static_cast<unsigned char>(c)) * 16777619u;
  return static_cast<int32_t>(hash);
}

class AnimController {
 public:
  // The one in assets/anims, read once; null when it is missing or wrong, and then the cause is reported.
  static const AnimController* Find(std::string_view name);
  // Null with "file:line: cause" in `error`.
  static std::unique_ptr<AnimController> Read(const std::string& name, std::string_view xml,
                                              std::string& error);

  enum class Kind { Bool, Int, Trigger };
  struct Parameter {
    int32_t hash;
    Kind kind;
    int32_t initial;
  };
  struct Test {
    int parameter;
    char op;  // '=', '!', '<', '>'
    int32_t value;
  };
  struct Way {
    std::vector<int> from;  // empty: every state
    int to = 0;
    std::vector<Test> tests;
    bool atEnd = false, trigger = false;
    float blend = 0;
  };
  // What a pose adds to how a node rests: x, y, angle, and factors for both scales and alpha.
  using PoseValues = std::array<float, 6>;
  static constexpr PoseValues Rest{0, 0, 0, 1, 1, 1};
  struct Key {
    float at;
    std::array<float, 4> value;
  };
  struct Track {  // numbers that move between keys
    int target;   // joint or slot
    int first;    // first of the joint's pose values
    int count;
    Ease ease;
    std::vector<Key> keys;
  };
  struct Cue {  // happens when playback passes it
    float at;
    int slot;  // -1: calls an operation
    std::string value;
    bool add = false;
  };
  struct State {
    std::string name;
    int32_t hash;
    float length = 0;
    bool loop = false;
    std::vector<Track> poses, fields;
    std::vector<Cue> cues, falls;  // cues in order of time
    std::vector<int> drops;
  };
  struct Follower {  // a field that shows a parameter
    int parameter, slot;
    std::string before, after;  // around the number
    int digits;
  };
  struct Slot {
    std::string node;
    const ClassInfo* component;  // null: the node's active flag
    const Field* field;
  };

  std::vector<Parameter> parameters;
  std::vector<State> states;
  std::vector<Way> ways;
  std::vector<Follower> followers;
  std::vector<std::string> joints;  // nodes that poses move
  std::vector<Slot> slots;          // fields that clips write
  // Faults that only the whole game can judge: components and operations that this program doesn't have. What
  // they were to do is left out.
  std::vector<std::string> unknown;
};

// Scene field: a controller by name.
using ControllerRef = const AnimController*;
bool ParseField(std::string_view text, ControllerRef& value);

}  // namespace Veltharn::engine
