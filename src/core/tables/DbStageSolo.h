#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbStageSolo, rank1_point, rank1_key, rank2_point, rank2_key, rank3_point, rank3_key, rank4_point,
            rank4_key, rank5_point, rank5_key, rank6_point, rank6_key)

class DbStageSolo_Record : public DbRecord<DbStageSolo_Int> {
 public:
  int GetRewardPoint(int rank) const { return IsRank(rank) ? GetInt(DbStageSolo_Int(2 * rank - 2)) : 0; }
  int GetRewardKey(int rank) const { return IsRank(rank) ? GetInt(DbStageSolo_Int(2 * rank - 1)) : 0; }

 private:
  static bool IsRank(int rank) { return rank >= 1 && rank <= 6; }
};

// What the ranks of a solo race earn, by stage type.
class DbStageSolo : public DbTable<DbStageSolo, DbStageSolo_Record> {
 public:
  static constexpr auto File = "stage_solo";

  // With the advantage of the world, or of the league tier.
  int GetRewardPoint(int stageType, int rank, int mapTier) const;
  int GetRizUdeRewardPoint(int stageType, int rank, int leaguePoint) const;
  int GetRewardKey(int stageType, int rank) const;
};

}  // namespace Veltharn
