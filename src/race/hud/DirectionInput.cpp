/*
 * Turns touches into a sideways direction, for the hero or for the field, depending on which of
 * the two flags the scene sets.
 */
#include "race/hud/DirectionInput.h"

namespace Veltharn::Run {

COMPONENT(DirectionInput)

bool DirectionInput::TryGetMoveDir(engine::Vec2& dir) {
  // The touches are read by the first caller in a frame, and later callers get the same direction
  // until OnAfterFrame clears the flag. Right wins if both sides are held.
  if (!std::exchange(_read, true)) {
    _dir = {};
    if (TouchInputReader* touches = _touchReader.get())
      _dir.x = touches->IsRight() ? 1 : touches->IsLeft() ? -1 : 0;
  }
  dir = _dir;
  return dir.x != 0;
}

bool DirectionInput::TryGetHeroMoveDir(engine::Vec2& dir) {
  dir = {};
  return moveHero && TryGetMoveDir(dir);
}

bool DirectionInput::TryGetFieldMoveDist(float elapsedTime, engine::Vec2& dist) {
  dist = {};
  if (!moveField || !TryGetMoveDir(dist)) return false;
  // At a speed of 500, a frame of 0.02 s moves the field by 10.
  dist = dist * moveFieldSpeed * elapsedTime;
  return true;
}

}  // namespace Veltharn::Run
