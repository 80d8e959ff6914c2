/*
 * Shows an item in its slot and, if it is new, lets it shrink into place while fading in. Setting
 * or clearing an icon that is not new ends a running effect.
 */
#include "race/hud/InvenItemImgButton.h"

#include "engine/Tween.h"

namespace Veltharn::Run::UI {

COMPONENT(ItemSlotSequence)
WIDGET(InvenItemImgButton)

void ItemSlotSequence::SetScale(engine::Vec2 scale) {
  _myRtf->SetLocalScale({scale, _myRtf->localScale().z});
}

void ItemSlotSequence::StartTween() {
  // Ends the tweens still running, so that two do not drive the same node.
  if (_isStart) StopTween();
  _isStart = true;
  SetScale(_fromScale);
  engine::ScaleTo(_myRtf, _toScale, _scaleDuration).SetEase(_scaleEase);
  _itemImage->color = {1, 1, 1, 0};
  engine::FadeTo(_itemImage, _to, _alphaDuration).SetEase(engine::Ease::Linear);
}

void ItemSlotSequence::StopTween() {
  engine::StopTweens(_myRtf.get());
  engine::StopTweens(_itemImage.get());
  // Jumps to the end state, since a tween cut short would leave the icon oversized or half
  // transparent.
  SetScale(_toScale);
  _itemImage->color = {};
  _isStart = false;
}

void InvenItemImgButton::SetIcon(engine::SpriteRef sprite, bool isNew) {
  if (!sprite) return ClearIcon();
  _icon->SetSprite(sprite);
  _icon->SetEnabled(true);
  isNew ? _getFx->StartTween() : _getFx->StopTween();
}

void InvenItemImgButton::ClearIcon() {
  _icon->SetEnabled(false);
  _getFx->StopTween();
}

}  // namespace Veltharn::Run::UI
