#pragma once
#include "core/ui/ClickButton.h"

namespace Veltharn::Run::UI {

// Lets an item that was just gained appear in its slot.
class ItemSlotSequence : public engine::Component {
 public:
  engine::Ref<engine::Node> _myRtf;
  engine::Ref<engine::Image> _itemImage;
  engine::Curve _scaleEase = engine::Ease::OutBack;
  float _scaleDuration = 0.3f, _alphaDuration = 0.15f;
  engine::Vec2 _fromScale{2, 2}, _toScale{1, 1};
  float _to = 1;  // alpha
  FIELDS(Component, _myRtf, _itemImage, _scaleEase, _scaleDuration, _fromScale, _toScale, _alphaDuration, _to)

  void StartTween();
  void StopTween();

 private:
  void SetScale(engine::Vec2 scale);
  bool _isStart = false;
};

// A slot for an item from a random box.
class InvenItemImgButton : public ClickButton {
 public:
  engine::Ref<engine::Image> _icon;
  engine::Ref<ItemSlotSequence> _getFx;
  FIELDS(ClickButton, _icon, _getFx)

  void SetIcon(engine::SpriteRef sprite, bool isNew);  // without a sprite: empty
  void ClearIcon();
};

}  // namespace Veltharn::Run::UI
