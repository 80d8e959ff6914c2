#pragma once
#include "core/ui/ClickButton.h"

namespace Veltharn::Run::UI {

using engine::Node;
using engine::Ref;

// Lets the count of dash charges pulse.
class DashSequence : public engine::Component {
 public:
  Ref<Node> _myRtf;
  engine::Curve _toEase = engine::Ease::OutQuad, _fromEase = engine::Ease::InQuad;
  float _toDuration = 0.12f, _fromDuration = 0.2f;
  engine::Vec2 _toScale{1.4f, 1.4f}, _fromScale{1, 1};
  FIELDS(Component, _myRtf, _fromEase, _fromDuration, _fromScale, _toEase, _toDuration, _toScale)

  void StartTween();
  void StopTween();
};

// The dash button with its charges.
class DashButton : public ClickButton {
 public:
  Ref<engine::Image> _gauge;            // the next charge
  std::vector<Ref<engine::Image>> _on;  // one for each charge held
  Ref<Node> _chargedFx, _fullFx;        // a charge came in; no more fit
  float _chargedFxTime = 0.9f;
  Ref<DashSequence> _countFx;
  FIELDS(ClickButton, _gauge, _on, _chargedFx, _chargedFxTime, _fullFx, _countFx)

  void Set(int chargedCount, float chargedRatio, bool fullCharged);
  void StartChargedFx();
  void StopChargedFx();

  void OnFrame() override;

 private:
  void SetCount(int count);

  int _count = 0;
  float _chargedFxEndTime = 0;
};

}  // namespace Veltharn::Run::UI
