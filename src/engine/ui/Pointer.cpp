#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

void Pointer::Handle(const InputEvent&) {}
void Pointer::Update() {}

}  // namespace Veltharn::engine
