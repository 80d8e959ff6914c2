#include "core/ui/UiLabel.h"

namespace Veltharn {

WIDGET(UiLabel)

}  // namespace Veltharn
