// Small movements that run for as long as their node is shown. Nobody has to start them.
#pragma once
#include "engine/Animator.h"
#include "engine/Tween.h"
#include "engine/WidgetAnimation.h"

namespace Veltharn {

// Turns a widget; 360 degrees are a full turn.
class TweenRotation : public engine::Component {
 public:
  engine::Ref<engine::Node> _myRtf;
  engine::Vec3 targetRotate{0, 0, 360};
  float tweenDuration = 1, tweenDelay = 0;
  bool looping = false;
  FIELDS(Component, _myRtf, targetRotate, tweenDuration, tweenDelay, looping)
  void OnEnable() override;
  void OnDisable() override { engine::StopTweens(_myRtf.get()); }
};

// Moves a widget between two places.
class UiTweenPosition : public engine::WidgetAnimation {
 public:
  engine::Vec3 from, to;
  bool isLocal = false;  // in its parent's frame, not from its anchor
  FIELDS(WidgetAnimation, from, to, isLocal)

  engine::Vec3 Value() const;
  void SetValue(engine::Vec3 value);
  void SetStartToCurrentValue() { from = Value(); }
  void SetEndToCurrentValue() { to = Value(); }
  void SetCurrentValueToStart() { SetValue(from); }
  void SetCurrentValueToEnd() { SetValue(to); }
  // From the present place; at once without a duration.
  static UiTweenPosition& Begin(engine::Node& node, float duration, engine::Vec3 pos, bool isLocal = false);

 protected:
  void Progress(float factor) override { SetValue(from + (to - from) * factor); }
};

// Pops in from a larger size.
class EventTween : public engine::Component {
 public:
  engine::Vec3 from{2, 2, 1};
  float duration = 0.2f;
  FIELDS(Component, from, duration)
  void OnEnable() override { engine::ScaleTo(node(), engine::Vec3{1, 1, 1}, duration).From(from); }
  void OnDisable() override { engine::StopTweens(&node()); }
};

// Bobs up and down to point at something.
class UIArrowAnimation : public engine::Component {
 public:
  void OnStart() override { positionOrigin = node().anchored(); }
  void OnFrame() override;

 private:
  engine::Vec2 positionOrigin;
  float _timePassed = 0;
};

// Jumps ahead and grows, comes back, and again.
class LevelUpArrow : public engine::Component {
 public:
  engine::Vec2 _fromPosition, _toPosition{0, 20}, _fromScale{1, 1}, _toScale{1.2f, 1.2f};
  engine::Curve _positionFromEase = engine::Ease::InOutQuad, _positionToEase = engine::Ease::OutQuad,
                _scaleFromEase = engine::Ease::InOutQuad, _scaleToEase = engine::Ease::OutQuad;
  float _positionFromDuration = 0.35f, _positionToDuration = 0.35f, _scaleFromDuration = 0.35f,
        _scaleToDuration = 0.35f;
  FIELDS(Component, _fromPosition, _toPosition, _fromScale, _toScale, _positionFromEase, _positionToEase,
         _scaleFromEase, _scaleToEase, _positionFromDuration, _positionToDuration, _scaleFromDuration,
         _scaleToDuration)
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Sequence sequence;
};

// The first hero runs while the player waits.
class NetworkWaitingUI : public engine::Component {
 public:
  engine::Ref<engine::Animator> heroAnimator;
  FIELDS(Component, heroAnimator)
  void OnEnable() override {
    heroAnimator->SetBool("IsIdle_b", false);
    heroAnimator->SetInteger("HeroId_n", 1);
  }
};

}  // namespace Veltharn
