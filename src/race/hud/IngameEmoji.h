#pragma once
#include "engine/Animator.h"
#include "engine/Curve.h"

namespace Veltharn::Run::UI {

// An emoticon that pops up over a runner and goes by itself.
class IngameEmoji : public engine::Component {
 public:
  engine::Ref<engine::Animator> _emojiAnimator;
  engine::Ref<engine::Node> _myRtf;
  engine::Curve tweenEase = engine::Ease::OutBack;
  float tweenDuration = 0.2f, emojiDuration = 1.5f;
  FIELDS(Component, _emojiAnimator, _myRtf, tweenEase, tweenDuration, emojiDuration)

  // One that is up stays up unchanged.
  void Show(int emojiId);
  void Hide() { node().SetActive(false); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  static constexpr int32_t emojiPlayKey = engine::Animator::Hash("n_EmojiId");
  engine::Routine HideLater();
  int _emojiId = 0;
};

}  // namespace Veltharn::Run::UI
