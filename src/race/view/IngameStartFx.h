#pragma once
#include <functional>

#include "engine/Node.h"

namespace Veltharn::Run::UI {

// The opening of a race: shows the track's name and tells when the runners may move.
class IngameStartFx : public engine::Component {
 public:
  void Show(int mapTier, int mapType, bool rizUde, std::function<void()> startMove);
  void Show(bool onOff);
};

}  // namespace Veltharn::Run::UI
