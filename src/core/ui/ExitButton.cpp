#include "core/ui/ExitButton.h"

namespace Veltharn {

WIDGET(ExitButton)

}  // namespace Veltharn
