#pragma once
#include "core/DbTable.h"

namespace Veltharn {

STR_COLUMNS(DbStageType, icon)
LOCAL_COLUMNS(DbStageType, name)
using DbStageType_Record = DbRecord<DbStageType_Str, DbStageType_Local>;

// The modes of racing. Odd ones are solo races, even ones team races.
class DbStageType : public DbTable<DbStageType, DbStageType_Record> {
 public:
  static constexpr auto File = "stage_type";
  static constexpr int SpeedSoloType = 1, SpeedTeamType = 2, defaultStagetType = 3, ItemTeamType = 4;

  int MinType() const { return GetKeys().empty() ? 0 : GetKeys().front(); }
  int MaxType() const { return GetKeys().size() < 2 ? 1 : GetKeys().back(); }
};

}  // namespace Veltharn
