#include "core/tables/DbStageTeam.h"

#include "core/tables/DbRizUdeTier.h"
#include "core/tables/DbTier.h"

namespace Veltharn {

int DbStageTeam::GetRewardPoint(int stageType, bool isWin, int mapTier) const {
  const DbStageTeam_Record* row = GetRecord(stageType);
  return row ? row->GetRewardPoint(isWin) + DbTier::instance().GetInt(mapTier, DbTier_Int::point_advantage)
             : 0;
}

int DbStageTeam::GetRizUdeRewardPoint(int stageType, bool isWin, int leaguePoint) const {
  const DbStageTeam_Record* row = GetRecord(stageType);
  return row ? row->GetRewardPoint(isWin) + DbRizUdeTier::instance().GetRizUdeAdvantage(leaguePoint) : 0;
}

int DbStageTeam::GetRewardKey(int stageType, bool isWin) const {
  const DbStageTeam_Record* row = GetRecord(stageType);
  return row ? row->GetRewardKey(isWin) : 0;
}

}  // namespace Veltharn
