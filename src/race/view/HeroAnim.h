#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::View {

// A runner's animation rig.
class HeroAnim : public engine::Component {
 public:
  enum class AnimType { Die, Hit, Air, Jump, Jump2, Dash, Run, Pulley, Airborne, Skill, Size };
};

}  // namespace Veltharn::Run::View
