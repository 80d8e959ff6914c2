#pragma once
#include "race/hud/TouchInputReader.h"

namespace Veltharn::Run {

// Direction buttons that steer the user's hero or the camera, in scenes that ask for it.
class DirectionInput : public engine::Component {
 public:
  bool moveHero = false, moveField = false;
  engine::Vec2 moveFieldSpeed{500, 500};
  Ref<TouchInputReader> _touchReader;
  FIELDS(Component, moveHero, moveField, moveFieldSpeed, _touchReader)

  bool TryGetMoveDir(engine::Vec2& dir);
  bool TryGetHeroMoveDir(engine::Vec2& dir);
  bool TryGetFieldMoveDist(float elapsedTime, engine::Vec2& dist);
  void ResetInput() { _dir = {}; }

  void OnAfterFrame() override { _read = false; }

 private:
  engine::Vec2 _dir;   // touches steer to the sides only
  bool _read = false;  // in this frame
};

}  // namespace Veltharn::Run
