#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbStageTeam, win_point, win_key, lose_point, lose_key)

class DbStageTeam_Record : public DbRecord<DbStageTeam_Int> {
 public:
  int GetRewardPoint(bool isWin) const {
    return GetInt(isWin ? DbStageTeam_Int::win_point : DbStageTeam_Int::lose_point);
  }
  int GetRewardKey(bool isWin) const {
    return GetInt(isWin ? DbStageTeam_Int::win_key : DbStageTeam_Int::lose_key);
  }
};

// What the sides of a team race earn, by stage type.
class DbStageTeam : public DbTable<DbStageTeam, DbStageTeam_Record> {
 public:
  static constexpr auto File = "stage_team";

  // With the advantage of the world, or of the league tier.
  int GetRewardPoint(int stageType, bool isWin, int mapTier) const;
  int GetRizUdeRewardPoint(int stageType, bool isWin, int leaguePoint) const;
  int GetRewardKey(int stageType, bool isWin) const;
};

}  // namespace Veltharn
