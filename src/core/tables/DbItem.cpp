#include "core/tables/DbItem.h"

namespace Veltharn {

float DbItem::GetItemSkillValue(int id, int level) const {
  const float value = GetFloat(id, DbItem_Float::val);
  if (level < 2) return value;
  const float up = GetFloat(id, DbItem_Float::val_up) * static_cast<float>(level - 1);
  // Type 1 is a time to wait, which levels shorten by a share.
  return GetInt(id, DbItem_Int::type) == 1 ? value - value * up : value + up;
}

}  // namespace Veltharn
