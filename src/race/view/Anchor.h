#pragma once
#include "race/setup/HeroId.h"

namespace Veltharn::Run::View {

using engine::Vec2;
using engine::Vec3;

// Keeps an effect at a place of the field: at its runner, or in the middle of the screen.
class Anchor : public engine::Component {
 public:
  enum class AnchorType { None, Hero, SceneCenter, HeroX_ScreenY };
  friend constexpr std::string_view EnumNames(AnchorType) { return "None,Hero,SceneCenter,HeroX_ScreenY"; }

  AnchorType _anchorType = AnchorType::None;
  bool _keepWorldPos = false;  // stays where it was first put
  FIELDS(Component, _anchorType, _keepWorldPos)

  AnchorType GetAnchorType() const { return _anchorType; }
  void UpdateView(HeroId* ownerId);  // no owner: as for the user's hero
  void Reposition() { _hasLocalPos = false; }
  void SetAnchorPos(Vec2 anchorPos);
  void KeepLoosyScale();

  void OnCreate() override { _initLossyScale = node().world().scale; }

 private:
  Vec3 _initLossyScale{1, 1, 1};
  Vec2 _localPos;
  bool _hasLocalPos = false;
};

}  // namespace Veltharn::Run::View
