/*
 * Finds a quest's id from its type and step through a derived map.
 */
#include "core/tables/DbQuest.h"

namespace Veltharn {

int DbQuest::GetId(int type, int step) const {
  const auto& steps = steps_.Get(*this, [&] {
    std::map<std::pair<int, int>, int> steps;
    // `emplace` keeps the first id when two rows share type and step.
    for (const int id : GetKeys())
      steps.emplace(std::pair(GetInt(id, DbQuest_Int::type), GetInt(id, DbQuest_Int::step)), id);
    return steps;
  });
  const auto found = steps.find({type, step});
  return found == steps.end() ? 0 : found->second;
}

}  // namespace Veltharn
