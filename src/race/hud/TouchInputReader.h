#pragma once
#include "core/IngameBtnTypeConverter.h"
#include "engine/Node.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {

using engine::Node;
using engine::Ref;

// Finds the race button under the first finger. A button's collider is the node whose place it takes: a
// widget on a canvas, or a sprite in the world.
class TouchInputReader : public engine::Component {
 public:
  struct ButtonSetting {
    int btnType = IngameBtnType::None;
    Ref<Node> collider;
    FIELDS(engine::NoBase, btnType, collider)
  };
  Ref<Node> _restartButton, _jumpButton, _dashButton, _skillButton, _rightButton, _leftButton;
  std::vector<ButtonSetting> _buttons;
  FIELDS(Component, _restartButton, _jumpButton, _dashButton, _skillButton, _rightButton, _leftButton,
         _buttons)

  bool IsTouched(const Node* target);
  bool IsTouchedDown(const Node* target);  // in this very frame
  bool IsTouchedDown(int btnType);
  bool IsAnyTouchedDown() { return UpdateInput(), static_cast<bool>(_touchedDownCollider); }
  bool IsRight() { return IsTouched(_rightButton.get()); }
  bool IsLeft() { return IsTouched(_leftButton.get()); }
  void AddInvenItemButtons(Node* inven1, Node* inven2);

  void OnAfterFrame() override { _read = false; }

 private:
  void UpdateInput();
  Node* ReadTouchedCollider(engine::Vec2 touchPos);
  void UpdateBtnTypeToCollider();
  void AddBtnTypeToCollider(int btnType, Node* collider);

  IngameBtnTypeConverter<Ref<Node>> _btnTypeToCollider{nullptr};
  bool _hasBtnTypeToCollider = false;
  bool _read = false;  // in this frame
  Ref<Node> _touchedCollider, _touchedDownCollider;
};

}  // namespace Veltharn::Run
