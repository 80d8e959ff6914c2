#pragma once
#include "engine/ui/Label.h"

namespace Veltharn {

// The game's text label.
class UiLabel : public engine::Label {
 public:
  FIELDS(engine::Label)
};

}  // namespace Veltharn
