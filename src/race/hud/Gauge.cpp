/*
 * Draws a ratio as the x scale of a bar node and steers a second node, the tail, by the same
 * ratio. SetRatio sizes the bar at once and OnFrame eases the tail towards it.
 */
#include "race/hud/Gauge.h"

#include "engine/App.h"

namespace Veltharn::Run::UI {

using engine::Node;

COMPONENT(Gauge)

static void SetLength(Node& bar, float length) {
  const engine::Vec3 scale = bar.localScale();
  bar.SetLocalScale({length, scale.y, scale.z});
}

void Gauge::ResetGauge() {
  _ratio = 1;
  _tailVelocity = 0;
  for (const auto& bar : {_gaugeTr, _tailTr}) {
    SetLength(*bar, 1);
    bar->SetActive(true);
  }
}

void Gauge::SetRatio(float ratio) {
  // Values outside 0..1 are clamped, so 1.3 draws a full bar and never one that is too long.
  const float before = std::exchange(_ratio, std::clamp(ratio, 0.0f, 1.0f));
  SetLength(*_gaugeTr, _ratio);
  _gaugeTr->SetActive(_ratio > 0);
  if (!_tailTr) return;
  if (_tailTr->activeSelf()) {
    const float tail = _tailTr->localScale().x + _ratio - before;
    SetLength(*_tailTr, tail);
    _tailTr->SetActive(tail > 0);
  } else if (_ratio > engine::Tolerance) {
    // A hidden tail comes back at the length of the bar, whatever length it had when it was
    // hidden.
    SetLength(*_tailTr, _ratio);
    _tailTr->SetActive(true);
  }
}

void Gauge::OnFrame() {
  if (!_tailTr) return;
  const float tail = _tailTr->localScale().x;
  // A tail shorter than the bar jumps to its length. Its speed is dropped too, or the next easing
  // would start with the old one.
  if (_ratio > tail) _tailVelocity = 0;
  SetLength(*_tailTr, _ratio > tail ? _ratio
                                    : engine::SmoothDamp(tail, _ratio, _tailVelocity, TailSmoothTime,
                                                         engine::App::Get().time.delta));
}

}  // namespace Veltharn::Run::UI
