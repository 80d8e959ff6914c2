#pragma once
#include "engine/Node.h"
#include "race/setup/HudType.h"

namespace Veltharn::Run::UI {

// The widgets on the screen during a race.
class IngameHud : public engine::Component {
 public:
  void ShowHud(HudType type, bool onOff);
  void ShowHudsAll(bool onOff);
  engine::Node* GetHudTr(HudType type) const;  // null for what the scene lacks
};

}  // namespace Veltharn::Run::UI
