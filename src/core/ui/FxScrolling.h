#pragma once
#include "engine/Renderer.h"

namespace Veltharn {

// Lets the picture on an effect's surface run past, and its mask too where the shader has one.
class FxScrolling : public engine::Component {
 public:
  engine::Vec2 mainTiling{1, 1}, mainOffset, mainScrollSpeed;  // speeds in pictures a second
  engine::Vec2 maskTiling{1, 1}, maskOffset, maskScrollSpeed;
  FIELDS(Component, mainTiling, mainOffset, mainScrollSpeed, maskTiling, maskOffset, maskScrollSpeed)

  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  engine::Vec2 _mainStartOffset, _maskStartOffset;
};

}  // namespace Veltharn
