/*
 * Finds the one node under the touch and answers whether a button is touched or was just pressed.
 * Each query first calls UpdateInput, which reads the touch once while _read is set. Widgets are
 * tried first, then the sprites of the mapped buttons, then right and left.
 */
#include "race/hud/TouchInputReader.h"

#include "engine/Camera.h"
#include "engine/SpriteView.h"
#include "engine/ui/Pointer.h"

namespace Veltharn::Run {

using engine::TouchPhase;

COMPONENT(TouchInputReader)

static bool IsSpriteAt(const Node& node, engine::Vec3 world) {
  const auto* view = node.active() ? node.Get<engine::SpriteView>() : nullptr;
  if (!view || !view->sprite) return false;
  const engine::Vec2 size = view->sprite->size;
  // The box starts at minus size times pivot: a sprite of 100 by 50 with its pivot in the middle
  // starts at (-50, -25).
  return engine::Box{size * view->pivot * -1.0f, size}.Contains(node.ToLocal(world).xy());
}

void TouchInputReader::UpdateInput() {
  if (_read) return;
  _read = true;
  const engine::Input::Touch& touch = engine::Input::Get().touch();
  _touchedCollider = touch.phase == TouchPhase::None ? nullptr : ReadTouchedCollider(touch.position);
  // Set just for the reading in which the touch begins; a held finger counts as touched but not as
  // touched down.
  _touchedDownCollider = touch.phase == TouchPhase::Began ? _touchedCollider.get() : nullptr;
}

// Widgets lie above the world.
Node* TouchInputReader::ReadTouchedCollider(engine::Vec2 touchPos) {
  if (Node* widget = engine::Pointer::Hit(touchPos)) return widget;
  const auto camera = engine::Camera::Main();
  // Without a camera, widgets alone can be hit.
  if (!camera) return nullptr;
  const engine::Vec3 world = camera->ToWorld(touchPos);
  UpdateBtnTypeToCollider();
  // Where sprites overlap, the lower button type wins.
  for (int btnType = 0; btnType < IngameBtnType::None; ++btnType)
    if (Node* node = _btnTypeToCollider.Convert(btnType).get(); node && IsSpriteAt(*node, world)) return node;
  for (Node* node : {_rightButton.get(), _leftButton.get()})
    if (node && IsSpriteAt(*node, world)) return node;
  return nullptr;
}

bool TouchInputReader::IsTouched(const Node* target) {
  UpdateInput();
  return target && _touchedCollider && _touchedCollider->IsUnder(target);
}

bool TouchInputReader::IsTouchedDown(const Node* target) {
  UpdateInput();
  return target && _touchedDownCollider && _touchedDownCollider->IsUnder(target);
}

bool TouchInputReader::IsTouchedDown(int btnType) {
  UpdateBtnTypeToCollider();
  return IsTouchedDown(_btnTypeToCollider.Convert(btnType).get());
}

void TouchInputReader::AddInvenItemButtons(Node* inven1, Node* inven2) {
  // The set buttons are mapped first, whichever method is called first.
  UpdateBtnTypeToCollider();
  AddBtnTypeToCollider(IngameBtnType::Inven1, inven1);
  AddBtnTypeToCollider(IngameBtnType::Inven2, inven2);
}

void TouchInputReader::UpdateBtnTypeToCollider() {
  // The flag is raised on the first call, so the map is filled once.
  if (std::exchange(_hasBtnTypeToCollider, true)) return;
  for (const ButtonSetting& button : _buttons) AddBtnTypeToCollider(button.btnType, button.collider.get());
  AddBtnTypeToCollider(IngameBtnType::Restart, _restartButton.get());
  AddBtnTypeToCollider(IngameBtnType::Jump, _jumpButton.get());
  AddBtnTypeToCollider(IngameBtnType::Dash, _dashButton.get());
  AddBtnTypeToCollider(IngameBtnType::Skill, _skillButton.get());
}

void TouchInputReader::AddBtnTypeToCollider(int btnType, Node* collider) {
  // A button that is not there gets no entry.
  if (collider) _btnTypeToCollider.Add(btnType, collider);
}

}  // namespace Veltharn::Run
