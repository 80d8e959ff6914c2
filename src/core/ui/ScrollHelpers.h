#pragma once
#include "engine/Signal.h"
#include "engine/ui/ScrollView.h"

namespace Veltharn {

// Scrolls the scroll view on its node until a chosen item stands in the middle.
class ScrollRectEnsureVisible : public engine::Component {
 public:
  float AnimTime = 0.15f;
  bool Snap = false;                        // at once
  engine::Ref<engine::Node> MaskTransform;  // in the middle of this; of the view, unless set
  FIELDS(Component, AnimTime, Snap, MaskTransform)
  void CenterOnItem(const engine::Ref<engine::Node>& target);
};

// Keeps a scroll view at one place whenever its size changes.
class ScrollRectCustomPosition : public engine::Component {
 public:
  engine::Ref<engine::ScrollView> _myScrollRect;
  float customVerticalNormalizedPosition = 0, customHorizonNormalizedPosition = 0;
  bool useVertical = false, useHorizon = false;
  FIELDS(Component, _myScrollRect, customVerticalNormalizedPosition, customHorizonNormalizedPosition,
         useVertical, useHorizon)
  void OnSizeChanged() override {
    if (useVertical) _myScrollRect->SetVertical(customVerticalNormalizedPosition);
    if (useHorizon) _myScrollRect->SetHorizontal(customHorizonNormalizedPosition);
  }
};

// Passes the drags of its node on to a scroll view and tells of them.
class ScrollRectEventGetter : public engine::Component, public engine::IDrag {
 public:
  engine::Ref<engine::ScrollView> myScrollRect;
  FIELDS(Component, myScrollRect)
  engine::Signal<> onBeginDrag, onDrag, onEndDrag;

  void OnBeginDrag(const engine::PointerEvent& e) override {
    myScrollRect->OnBeginDrag(e);
    onBeginDrag();
  }
  void OnDrag(const engine::PointerEvent& e) override {
    myScrollRect->OnDrag(e);
    onDrag();
  }
  void OnEndDrag(const engine::PointerEvent& e) override {
    myScrollRect->OnEndDrag(e);
    onEndDrag();
  }
};

// Keeps drags from the scroll view around it.
class EventThief : public engine::Component, public engine::IDrag {};

}  // namespace Veltharn
