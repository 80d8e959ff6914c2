#include "core/ui/OnOffButton.h"

namespace Veltharn {

WIDGET(OnOffButton)

}  // namespace Veltharn
