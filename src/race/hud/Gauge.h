#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::UI {

// A bar with a tail that follows what it loses. Both are nodes whose x scale is their length.
class Gauge : public engine::Component {
 public:
  engine::Ref<engine::Node> _gaugeTr, _tailTr;
  FIELDS(Component, _gaugeTr, _tailTr)

  void ResetGauge();
  void SetRatio(float ratio);
  void Show(bool onOff) { node().SetActive(onOff); }

  void OnFrame() override;

 private:
  static constexpr float TailSmoothTime = 0.2f;
  float _ratio = 1, _tailVelocity = 0;
};

}  // namespace Veltharn::Run::UI
