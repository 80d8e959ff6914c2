#pragma once
#include "race/view/UVAnimation.h"

namespace Veltharn::Run::View {

// One background of the course.
class BgView : public engine::Component {
 public:
  Ref<UVAnimCtrl> _anim;
  FIELDS(Component, _anim)

  void Show(bool onOff) { node().SetActive(onOff); }
  void ResetView() { _anim->ResetAnim(); }
  void UpdateView(Vec2 totalDeltaDist, float smoothTime) { _anim->UpdateAnim(totalDeltaDist, smoothTime); }
};

// Darkens the background where one follows another.
class BgBlack : public engine::Component {
 public:
  FIELDS(Component)

  void Show(bool onOff) { node().SetActive(onOff); }
  void SetAlpha(float alpha);

 private:
  Ref<engine::Renderer> _renderer;
};

}  // namespace Veltharn::Run::View
