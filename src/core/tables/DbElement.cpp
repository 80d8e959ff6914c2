/*
 * Picks a random element among those of one grade.
 */
#include "core/tables/DbElement.h"

#include "engine/App.h"

namespace Veltharn {

bool DbElement::TrySelectRandomElement(int grade, int& element_id) const {
  std::vector<int> ids;
  for (const auto& row : GetRecords())
    if (row->GetInt(DbElement_Int::grade) == grade) ids.push_back(row->GetKey());
  // Cleared before the checks, so a failed pick leaves 0 and not the caller's old value.
  element_id = 0;
  if (grade < 0 || ids.empty()) return false;
  element_id = ids[engine::App::Get().random.Range(0, static_cast<int>(ids.size()))];
  return true;
}

}  // namespace Veltharn
