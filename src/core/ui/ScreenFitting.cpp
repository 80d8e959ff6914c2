#include "core/ui/ScreenFitting.h"

#include "core/ui/UiLabel.h"

namespace Veltharn {

COMPONENT(ScreenRatio)
COMPONENT(AutoScaler)
COMPONENT(ContentSizeSetter)
COMPONENT(RectTransfromSizeDeltaLimitter)
COMPONENT(UiLabelLimitter)
COMPONENT(UiToolTip)

using engine::Vec2;

// The shape of the screen when it has become another one, else 0.
static float NewRatio(const engine::Ref<engine::Canvas>& canvas, Vec2& known) {
  const Vec2 size = canvas ? canvas->pixelSize() : Vec2();
  if (size.x <= 0 || size.y <= 0 || size == known) return 0;
  known = size;
  return size.x / size.y;
}

void ScreenRatio::OnAfterFrame() {
  const float ratio = NewRatio(_targetCanvas, _currentSreenSize);
  if (ratio <= 0) return;
  const bool shrink = _isCumstomRatioRange ? ratio >= _customRatioMin && ratio <= _customRatio
                                           : ratio >= 2 || ratio < _defaultRatio;
  (_myRtf ? *_myRtf : node()).SetLocalScale({shrink ? _decreaseAmount : 1, shrink ? _decreaseAmount : 1, 1});
}

void AutoScaler::OnAfterFrame() {
  const float ratio = NewRatio(myCanvas, _currentSreenSize);
  if (ratio > 0)
    myCanvas->match = ratio > _targetMinRatio && ratio < _targetMaxRatio ? targetScale : defaultScale;
}

void UiLabelLimitter::OnFrame() {
  auto* label = Get<UiLabel>();
  if (!label || label->text == _text) return;
  _text = label->text;
  label->wrap = false;
  const bool wide = label->PreferredWidth() > LabelMaxWidth;
  label->wrap = wide;
  auto& element = node().GetOrAdd<engine::LayoutElement>();
  element.preferredWidth = wide ? LabelMaxWidth : 0;
}

void UiToolTip::OnFrame() {
  for (const auto& target : targetRects)
    if (target->active()) target->SetPosition(node().position() + additivePosition);
}

void UiToolTip::OnParentChanged() {
  node().SetAnchored({});
  node().SetLocalScale({1, 1, node().localScale().z});
}

}  // namespace Veltharn
