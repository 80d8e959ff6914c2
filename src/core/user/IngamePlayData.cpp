/*
 * Fills in what a race earned each runner and copies races. The table that prices a result is
 * picked twice over: solo results go by rank and team results by isWin, and league races use the
 * starting point where others use the map tier. So teamType, rank and isWin must be set before the
 * two setters of IngameUserData run.
 */
#include "core/user/IngamePlayData.h"

#include "core/tables/DbStageSolo.h"
#include "core/tables/DbStageTeam.h"
#include "engine/Text.h"

namespace Veltharn {

void IngameUserData::SetTierPoint(int stageType, int mapTier, bool rizUde, int playerPoint) {
  const DbStageSolo& solo = DbStageSolo::instance();
  const DbStageTeam& team = DbStageTeam::instance();
  if (teamType == TeamType_Solo)
    tierPoint = rizUde ? solo.GetRizUdeRewardPoint(stageType, rank, playerPoint)
                       : solo.GetRewardPoint(stageType, rank, mapTier);
  else
    tierPoint = rizUde ? team.GetRizUdeRewardPoint(stageType, isWin, playerPoint)
                       : team.GetRewardPoint(stageType, isWin, mapTier);
}

void IngameUserData::SetBoxKeyCount(int stageType, bool rizUde) {
  if (rizUde)
    boxKeyCount = 0;
  else if (teamType == TeamType_Solo)
    boxKeyCount = DbStageSolo::instance().GetRewardKey(stageType, rank);
  else
    boxKeyCount = DbStageTeam::instance().GetRewardKey(stageType, isWin);
}

void IngamePlayData::Set(std::string newTag, int newStageType, int newMapTier, int newMapType, int newPoint,
                         bool newRizUde) {
  tag = std::move(newTag);
  stageType = newStageType;
  mapTier = newMapTier;
  mapType = newMapType;
  point = newPoint;
  rizUde = newRizUde;
}

// Tier points of league races depend on the starting point, so every runner's are worked out anew
// here; assigning point alone would leave them stale.
void IngamePlayData::SetStartPoint(int startPoint) {
  point = startPoint;
  for (IngameUserData& user : userList) user.SetTierPoint(stageType, mapTier, rizUde, point);
}

// Other kinds are ignored, and the reward already held stays.
void IngamePlayData::SetReward(const Reward& newReward) {
  if (newReward.type() == RewardType::Point) reward = newReward;
}

// The target's own point is passed back to Set and so survives. The runners' tier points arrive as
// the source computed them.
void IngamePlayData::CopyTo(IngamePlayData& to) const {
  to.Set(tag, stageType, mapTier, mapType, to.point, rizUde);
  to.userList = userList;
  to.SetReward(reward);
}

const IngameUserData* IngamePlayData::GetUserData(std::string_view userTag) const {
  for (const IngameUserData& user : userList)
    if (engine::EqualsIgnoreCase(user.tag, userTag)) return &user;
  return nullptr;
}

}  // namespace Veltharn
