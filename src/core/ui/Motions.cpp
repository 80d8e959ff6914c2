#include "core/ui/Motions.h"

#include "engine/App.h"

namespace Veltharn {

COMPONENT(TweenRotation)
COMPONENT(UiTweenPosition)
COMPONENT(EventTween)
COMPONENT(UIArrowAnimation)
COMPONENT(LevelUpArrow)
COMPONENT(NetworkWaitingUI)

using engine::Vec2;
using engine::Vec3;

void TweenRotation::OnEnable() {
  engine::TurnBy(_myRtf, targetRotate, tweenDuration)
      .SetEase(engine::Ease::Linear)
      .SetDelay(tweenDelay)
      .SetLoops(looping ? -1 : 1, engine::Loop::Incremental);
}

Vec3 UiTweenPosition::Value() const {
  return isLocal ? node().localPosition() : Vec3(node().anchored(), node().localPosition().z);
}

void UiTweenPosition::SetValue(Vec3 value) {
  if (isLocal)
    node().SetLocalPosition(value);
  else
    node().SetAnchored(value.xy());
}

UiTweenPosition& UiTweenPosition::Begin(engine::Node& node, float duration, Vec3 pos, bool isLocal) {
  auto& tween = Start<UiTweenPosition>(node, duration);
  tween.isLocal = isLocal;
  tween.from = tween.Value();
  tween.to = pos;
  if (duration <= 0) tween.Sample(1, true);
  return tween;
}

void UIArrowAnimation::OnFrame() {
  constexpr float Height = 25, Half = 0.75f;
  _timePassed = std::fmod(_timePassed + engine::App::Get().time.delta, 2 * Half);
  const float up = Half - std::abs(Half - _timePassed);
  node().SetAnchored(positionOrigin + Vec2(0, Height * up));
}

void LevelUpArrow::OnEnable() {
  if (!sequence)
    sequence.Append(engine::MoveTo(node(), _toPosition, _positionToDuration).SetEase(_positionToEase))
        .Join(engine::ScaleTo(node(), _toScale, _scaleToDuration).SetEase(_scaleToEase))
        .Wait(0.05f)
        .Append(engine::MoveTo(node(), _fromPosition, _positionFromDuration).SetEase(_positionFromEase))
        .Join(engine::ScaleTo(node(), _fromScale, _scaleFromDuration).SetEase(_scaleFromEase))
        .SetDelay(0.5f)
        .SetLoops(-1);
  sequence.Restart();
}

void LevelUpArrow::OnDisable() {
  sequence.Rewind();
  node().SetAnchored(_fromPosition);
  node().SetLocalScale(Vec3(_fromScale, 1));
}

}  // namespace Veltharn
