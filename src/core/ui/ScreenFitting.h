// Sizes that follow the screen or each other, where rows and anchors don't do.
#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace Veltharn {

// Shrinks its node on screens that are much wider or narrower than 16:9, or within a range of its own.
class ScreenRatio : public engine::Component {
 public:
  engine::Ref<engine::Canvas> _targetCanvas;
  engine::Ref<engine::Node> _myRtf;  // its own node, unless set
  float _defaultRatio = 1.7777f, _customRatio = 0, _customRatioMin = 0, _decreaseAmount = 0.9f;
  bool _isCumstomRatioRange = false;
  FIELDS(Component, _targetCanvas, _myRtf, _defaultRatio, _customRatio, _customRatioMin, _decreaseAmount,
         _isCumstomRatioRange)
  void OnAfterFrame() override;

 private:
  engine::Vec2 _currentSreenSize{1920, 1080};
};

// Lets a canvas keep to its width or to its height, by the shape of the screen.
class AutoScaler : public engine::Component {
 public:
  engine::Ref<engine::Canvas> myCanvas;
  float defaultScale = 1, targetScale = 0;  // 0: width, 1: height
  float _targetMinRatio = 0, _targetMaxRatio = 0;
  FIELDS(Component, myCanvas, defaultScale, targetScale, _targetMinRatio, _targetMaxRatio)
  void OnAfterFrame() override;

 private:
  engine::Vec2 _currentSreenSize{1920, 1080};
};

// Makes another node at least as wide as its own.
class ContentSizeSetter : public engine::Component {
 public:
  engine::Ref<engine::LayoutElement> targetLayoutElement;
  FIELDS(Component, targetLayoutElement)
  void OnSizeChanged() override { targetLayoutElement->minWidth = node().size().x; }
};

class RectTransfromSizeDeltaLimitter : public engine::Component {
 public:
  float _maxWidth = 0, _maxHeight = 0;
  FIELDS(Component, _maxWidth, _maxHeight)
  void OnSizeChanged() override {
    const engine::Vec2 size = node().size();
    node().SetSize({std::min(size.x, _maxWidth), std::min(size.y, _maxHeight)});
  }
};

// Lets a label grow with its text up to a width, from which on it wraps.
class UiLabelLimitter : public engine::Component {
 public:
  float LabelMaxWidth = 1200;
  FIELDS(Component, LabelMaxWidth)
  void OnFrame() override;

 private:
  std::string _text;  // measured last
};

// Keeps tooltips at its own place.
class UiToolTip : public engine::Component {
 public:
  engine::Vec3 additivePosition;
  std::vector<engine::Ref<engine::Node>> targetRects;
  FIELDS(Component, additivePosition, targetRects)
  void SetParent(const engine::Ref<engine::Node>& parent) {
    if (parent) node().SetParent(parent.get());
  }
  void SetAddtivePosition(engine::Vec3 offset) { additivePosition = offset; }
  void OnFrame() override;
  void OnParentChanged() override;
};

}  // namespace Veltharn
