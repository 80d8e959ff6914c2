// One past race with every runner's result, as the device keeps it.
#pragma once
#include <string>
#include <vector>

#include "core/user/Reward.h"

namespace Veltharn {

struct IngameUserData {
  static constexpr int TeamType_Solo = 0, TeamType_Blue = 1, TeamType_Red = 2;

  std::string tag, nickName, countryCode;
  int heroId = 0, rank = 0, point = 0, bonusPoint = 0, distance = 0;
  int tierPoint = 0, boxKeyCount = 0;  // what the result earns
  int teamType = TeamType_Solo;
  bool isWin = false;
  FIELDS(engine::NoBase, tag, nickName, countryCode, heroId, rank, point, bonusPoint, distance, tierPoint,
         boxKeyCount, teamType, isWin)

  void SetTierPoint(int stageType, int mapTier, bool rizUde, int playerPoint);
  void SetBoxKeyCount(int stageType, bool rizUde);
};

struct IngamePlayData {
  std::string tag;  // of the race
  int stageType = 0, mapTier = 0, mapType = 0;
  int point = 0;        // league races: the league point before
  bool rizUde = false;  // a league race
  std::vector<IngameUserData> userList;
  Reward reward;  // counts when it is one of points
  FIELDS(engine::NoBase, tag, stageType, mapTier, mapType, point, rizUde, userList, reward)

  bool IsTeamMatch() const { return stageType % 2 == 0; }
  void Set(std::string tag, int stageType, int mapTier, int mapType, int point, bool rizUde);
  void SetStartPoint(int startPoint);
  void SetReward(const Reward& reward);
  void CopyTo(IngamePlayData& to) const;  // all but the point
  const IngameUserData* GetUserData(std::string_view tag) const;
};

}  // namespace Veltharn
