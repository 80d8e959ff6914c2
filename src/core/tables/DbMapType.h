#pragma once
#include "core/DbTable.h"

namespace Veltharn {

using DbMapType_Record = DbRecord<>;

// The worlds. Only their keys matter.
class DbMapType : public DbTable<DbMapType, DbMapType_Record> {
 public:
  static constexpr auto File = "map_type";

  // -1 for none. A single world has no maximum.
  int MinType() const { return GetKeys().empty() ? -1 : GetKeys().front(); }
  int MaxType() const { return GetKeys().size() < 2 ? -1 : GetKeys().back(); }
};

}  // namespace Veltharn
