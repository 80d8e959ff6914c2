/*
 * Interface of the result ranking: rankers are made for the player, the team and the enemies, then
 * updated with rank, score and distance. The weak bodies in StandIns.cpp return null rankers, so a
 * caller must test what it gets.
 */
#pragma once
#include <functional>
#include <string>

#include "engine/Node.h"

namespace Veltharn::Run::UI {

// Only pointers are handed out, so a declaration is enough.
class ResultRanker;

// The final ranking; goes on while recorded opponents finish.
class ResultLeaderboard : public engine::Component {
 public:
  void HideAllRankers();
  ResultRanker* MakeMyView(int heroId, const std::string& username, bool teamBattle,
                           const std::string& country);
  ResultRanker* MakeTeamView(int index, int heroId, const std::string& username, const std::string& country);
  ResultRanker* MakeEnemyView(int index, int heroId, const std::string& username, bool teamBattle,
                              const std::string& country);
  void UpdateMyRank(int rank, int score, int dist, bool playEnd);
  void UpdateVillainRank(int index, int rank, int score, int dist, bool playEnd);
  void Show(int mapTier, const std::string& stageName, std::function<void()> onIngameEnd, bool restartIngame);
  void Show(bool onOff);
  void Hide() { Show(false); }
};

}  // namespace Veltharn::Run::UI
