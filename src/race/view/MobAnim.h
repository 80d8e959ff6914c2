#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::View {

// A mob's animation rig.
class MobAnim : public engine::Component {
 public:
  enum class AnimType { Die, HitFly, Summon, Size };
};

}  // namespace Veltharn::Run::View
