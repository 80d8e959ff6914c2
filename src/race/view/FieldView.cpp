/*
 * Moves the field against the camera's position to follow the race. UpdateView gets the next x
 * from Follow, adds the distance steered by the direction buttons, and then updates music and
 * backgrounds. Follow smooths towards a target, but locks to the hero while its speed holds
 * steady. What it measured is kept for the next update, and ResetView clears the flags that make
 * it count.
 */
#include "race/view/FieldView.h"

#include "engine/App.h"
#include "engine/Camera.h"
#include "race/hud/DirectionInput.h"
#include "race/hud/IngameUI.h"
#include "race/model/shape/Field.h"

namespace Veltharn::Run::View {

COMPONENT(FieldView)

void FieldView::ResetView() {
  _hasLastHeroPos_x = _hasLastPivotSpeed_x = false;
  _velocity_x = 0;
  _inputMoveDist = {};
  SetFieldPos({});
  // The player comes first, since the background manager's reset asks it for music.
  if (_bgmPlayer) _bgmPlayer->ResetMngr();
  if (_bgMngr) _bgMngr->ResetMngr(_bgmPlayer.get());
}

void FieldView::SetFieldPos(Vec2 pos) {
  Model::Field::instance().SetViewPos(pos);
  SetPos((pos + _inputMoveDist) * -1);
}

void FieldView::UpdateView(float elapsedTime, Vec2 pos, bool heroOnJump, bool heroOnEscape,
                           float smoothTime) {
  // Follow reads the field's position before the steered distance changes. GetFieldPos subtracts
  // that distance, so it must still be the one used in the last SetPos.
  const float next_x = Follow(pos.x, heroOnJump, heroOnEscape, smoothTime);
  DirectionInput* input = UI::IngameUI::instance()->GetDirInput();
  if (Vec2 dist; input && input->TryGetFieldMoveDist(elapsedTime, dist)) _inputMoveDist += dist;
  SetFieldPos({next_x, 0});

  if (_bgmPlayer) _bgmPlayer->UpdateBgm();
  if (_bgMngr)
    _bgMngr->UpdateView(Vec2{next_x, 0} + _inputMoveDist, next_x - engine::Camera::Main()->HalfWidth(),
                        smoothTime, _bgmPlayer.get());
}

// The camera's next place. In real time, so that it moves alike at every game speed.
float FieldView::Follow(float target_x, bool heroOnJump, bool heroOnEscape, float smoothTime) {
  const float dt = engine::App::Get().time.unscaledDelta;
  const Node* heroTr = HeroId::userControlledTr();
  const float hero_x = heroTr ? heroTr->localPosition().x : 0;
  const float now_x = GetFieldPos().x;
  const float heroOnScreen_x = _lastHeroPos_x - now_x;

  float velocity = _velocity_x;
  float next_x = engine::SmoothDamp(now_x, target_x, velocity, smoothTime, dt);

  const bool measured = _hasLastHeroPos_x && dt > engine::Tolerance;
  const float speed = measured ? (hero_x - _lastHeroPos_x) / dt : 0;
  const auto isLocked = [this](float v) { return std::fabs(v - _lastPivotSpeed_x) <= _pivotSpeedToler; };
  // The lock holds while both the hero's speed and the camera's velocity stay near the stored
  // speed.
  _hasLastPivotSpeed_x = _hasLastPivotSpeed_x && measured && isLocked(speed) && isLocked(velocity);
  if (_hasLastPivotSpeed_x) {
    next_x = hero_x - heroOnScreen_x;
    velocity = (next_x - now_x) / dt;
  } else if (measured) {
    _hasLastPivotSpeed_x = true;
    _lastPivotSpeed_x = static_cast<float>(engine::ToInt(speed + 0.5f));
    // One percent: a stored speed of 300 accepts 297 to 303.
    _pivotSpeedToler = std::fabs(_lastPivotSpeed_x * 0.01f);
  }

  // A jumping hero never slides back on the screen.
  if (heroOnJump && !heroOnEscape && _hasLastHeroPos_x && hero_x - next_x < heroOnScreen_x) {
    _hasLastPivotSpeed_x = false;
    const float delta = target_x - _lastTargetPos_x;
    next_x = now_x + delta;
    velocity = dt > engine::Tolerance ? delta / dt : 0;
  }
  _velocity_x = velocity;
  _lastTargetPos_x = target_x;
  _lastHeroPos_x = hero_x;
  _hasLastHeroPos_x = true;
  return next_x;
}

}  // namespace Veltharn::Run::View
