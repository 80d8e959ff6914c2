#pragma once
#include "engine/Node.h"

namespace Veltharn::Run {

// Direction buttons that steer the user's hero or the camera, in scenes that ask for it.
class DirectionInput : public engine::Component {
 public:
  bool TryGetHeroMoveDir(engine::Vec2& dir);
  bool TryGetFieldMoveDist(float elapsedTime, engine::Vec2& dist);
};

}  // namespace Veltharn::Run
