#pragma once
#include <functional>

#include "core/ui/UiLabel.h"

namespace Veltharn::Run::UI {

// Sits beside the opening's animation, which calls it when the runners may move.
class IngameStartEventRecvr : public engine::Component {
 public:
  FIELDS(Component)
  void SetHandler(std::function<void()> handler) { _handler = std::move(handler); }
  void StartIngame();

 private:
  std::function<void()> _handler;
};

// The opening of a race: shows the track's name and tells when the runners may move.
class IngameStartFx : public engine::Component {
 public:
  engine::Ref<UiLabel> _stageName;
  engine::Ref<IngameStartEventRecvr> _eventRecvr;  // without it they may move at once
  FIELDS(Component, _stageName, _eventRecvr)

  void Show(int mapTier, int mapType, bool rizUde, std::function<void()> startMove);
  void Show(bool onOff) { node().SetActive(onOff); }
};

}  // namespace Veltharn::Run::UI
