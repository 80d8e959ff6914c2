/*
 * Places a node in the field according to its anchor type: at the owner, at the view's position,
 * or at a mix of both. UpdateView picks the place and hands it to SetAnchorPos, which remembers it
 * once the field accepts it. With _keepWorldPos set, later updates repeat that remembered place
 * until Reposition drops it.
 */
#include "race/view/Anchor.h"

#include "race/model/shape/Field.h"

namespace Veltharn::Run::View {

COMPONENT(Anchor)

using Model::Field;

void Anchor::SetAnchorPos(Vec2 anchorPos) {
  if (!Field::instance().SetPosTo(&node(), anchorPos)) return;
  _localPos = anchorPos;
  _hasLocalPos = true;
}

void Anchor::KeepLoosyScale() {
  const Node* parent = node().parent();
  if (!parent) return;
  const Vec3 scale = parent->world().scale;
  const auto local = [](float wanted, float s) {
    // Divides out the parent's scale: a wanted 1 under a parent of 2 becomes 0.5. A parent scale
    // near zero or below gives the tolerance, so nothing is divided by zero.
    return s > engine::Tolerance ? wanted / s : engine::Tolerance;
  };
  node().SetLocalScale({local(_initLossyScale.x, scale.x), local(_initLossyScale.y, scale.y),
                        local(_initLossyScale.z, scale.z)});
}

void Anchor::UpdateView(HeroId* ownerId) {
  const bool onScreen = _anchorType == AnchorType::SceneCenter || _anchorType == AnchorType::HeroX_ScreenY;
  if (_keepWorldPos && _hasLocalPos) {
    if (!node().active()) return;
    SetAnchorPos(_localPos);
    if (onScreen) KeepLoosyScale();
    return;
  }

  // What stands in the middle of the screen is for the user's own runner.
  if (_anchorType == AnchorType::SceneCenter && ownerId && !ownerId->onUserControl()) node().SetActive(false);
  if (_anchorType == AnchorType::None || !node().active()) return;

  const HeroId* id = ownerId ? ownerId : HeroId::userControlled();
  const Node* ownerTr = id ? id->viewTr() : nullptr;
  const Vec2 viewPos = Field::instance().viewPos();
  // With no owner node, the view's position stands in for the owner's.
  const Vec2 ownerPos = ownerTr ? ownerTr->localPosition().xy() : viewPos;
  switch (_anchorType) {
    case AnchorType::Hero:
      SetAnchorPos(ownerPos);
      break;
    case AnchorType::SceneCenter:
      SetAnchorPos(viewPos);
      KeepLoosyScale();
      break;
    case AnchorType::HeroX_ScreenY:
      SetAnchorPos({ownerPos.x, viewPos.y});
      break;
    case AnchorType::None:
      break;
  }
}

}  // namespace Veltharn::Run::View
