#include "core/tables/DbTier.h"

namespace Veltharn {

int DbTier::GetTier(int point) const {
  const auto& keys = GetKeys();
  if (keys.empty()) return DefaultTier;
  for (size_t i = 0; i + 1 < keys.size(); ++i)
    if (GetInt(keys[i], DbTier_Int::point) <= point && GetInt(keys[i + 1], DbTier_Int::point) > point)
      return keys[i];
  return keys.back();
}

}  // namespace Veltharn
