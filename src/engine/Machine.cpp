/*
 * Hands out the app's machine, or an idle one when none is set, and resolves scene fields through
 * it.
 */
#include "engine/Machine.h"

#include "engine/App.h"

namespace Veltharn::engine {

Machine& TheMachine() {
  static Machine none;
  Machine* machine = App::Get().machine;
  return machine ? *machine : none;
}

bool ParseField(std::string_view text, SpriteRef& value) {
  value = text.empty() ? nullptr : TheMachine().FindSprite(text);
  // An empty name is a valid null; a name without a result fails only when strict.
  return value || text.empty() || !TheMachine().strict();
}

bool ParseField(std::string_view text, SoundRef& value) {
  value = text.empty() ? nullptr : TheMachine().FindSound(text);
  return value || text.empty() || !TheMachine().strict();
}

}  // namespace Veltharn::engine
