#include "core/tables/DbStageSolo.h"

#include "core/tables/DbRizUdeTier.h"
#include "core/tables/DbTier.h"

namespace Veltharn {

int DbStageSolo::GetRewardPoint(int stageType, int rank, int mapTier) const {
  const DbStageSolo_Record* row = GetRecord(stageType);
  return row ? row->GetRewardPoint(rank) + DbTier::instance().GetInt(mapTier, DbTier_Int::point_advantage)
             : 0;
}

int DbStageSolo::GetRizUdeRewardPoint(int stageType, int rank, int leaguePoint) const {
  const DbStageSolo_Record* row = GetRecord(stageType);
  return row ? row->GetRewardPoint(rank) + DbRizUdeTier::instance().GetRizUdeAdvantage(leaguePoint) : 0;
}

int DbStageSolo::GetRewardKey(int stageType, int rank) const {
  const DbStageSolo_Record* row = GetRecord(stageType);
  return row ? row->GetRewardKey(rank) : 0;
}

}  // namespace Veltharn
