#pragma once
#include "engine/Camera.h"

namespace Veltharn {

// Keeps a camera's picture within a widget's rectangle.
class CamIntoRect : public engine::Component {
 public:
  engine::Ref<engine::Node> _rect;
  engine::Ref<engine::Camera> _camForRect, _camToFit;  // draws the widget; is fitted
  engine::Ref<engine::Node> _rectToFit;                // optional
  FIELDS(Component, _rect, _camForRect, _camToFit, _rectToFit)

  void SetRect(engine::Node* rect) { _rect = rect; }
  void OnAfterFrame() override;
};

}  // namespace Veltharn
