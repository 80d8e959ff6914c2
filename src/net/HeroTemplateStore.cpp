/*
 * Finds a hero's view by searching the pairs from the back, so one appended later overrides
 * earlier ones.
 */
#include "net/HeroTemplateStore.h"

namespace Veltharn::Run::View {

COMPONENT(HeroTemplateStore)

engine::Node* HeroTemplateStore::GetTemplate(int hero_id) const {
  for (auto pair = _pairs.rbegin(); pair != _pairs.rend(); ++pair)
    if (pair->hero_id == hero_id) return pair->viewTemplate.get();
  return nullptr;
}

}  // namespace Veltharn::Run::View
