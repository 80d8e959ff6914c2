#include "core/ui/HeroTransformAsset.h"

namespace Veltharn {

COMPONENT(HeroTransformAsset)

}  // namespace Veltharn
