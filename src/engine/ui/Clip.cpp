#include "engine/ui/Clip.h"

namespace Veltharn::engine {

WIDGET(Clip)

}  // namespace Veltharn::engine
