#pragma once
#include "engine/Renderer.h"

namespace Veltharn::Run::View {

using engine::Ref;
using engine::Vec2;
using engine::Vec3;

// Moves a texture over its surface.
class UVChanger : public engine::Component {
 public:
  Ref<engine::Renderer> _renderer;  // the one on the same node, unless set
  int _materialIndex = 0;
  std::string _textureName = "_MainTex";
  bool _onX = true, _onY = false;
  FIELDS(Component, _renderer, _materialIndex, _textureName, _onX, _onY)

  void SetUV(Vec2 offset);
  void ResetUV() { SetUV({}); }
};

// By the distance run, so that a background seems near or far.
class UVAnimation : public UVChanger {
 public:
  Vec2 _speedRatio{1, 0};
  FIELDS(UVChanger, _speedRatio)

  void UpdateAnim(Vec2 totalDeltaDist, float smoothTime);
};

class UVAnimCtrl : public engine::Component {
 public:
  std::vector<Ref<UVAnimation>> _anims;
  FIELDS(Component, _anims)

  void ResetAnim();
  void UpdateAnim(Vec2 totalDeltaDist, float smoothTime);
};

}  // namespace Veltharn::Run::View
