#pragma once
#include <string>

#include "engine/Machine.h"
#include "engine/Node.h"

namespace Veltharn::Run::UI {

// One runner's row in the live ranking.
class Ranker : public engine::Component {
 public:
  void SetHp(float ratio);
  void SetFinished(bool onOff);
};

class Leaderboard : public engine::Component {
 public:
  void HideAllRankers();
  Ranker* MakeMyView(engine::SpriteRef hero, const std::string& name);
  // Null for an index without a row.
  Ranker* MakeEnemyView(int index, engine::SpriteRef hero, const std::string& name);
  Ranker* MakeTeamView(int index, engine::SpriteRef hero, const std::string& name);
  Ranker* GetMyView() const;
  Ranker* GetRankerView(int index) const;
  bool SetRanking(Ranker* view, int rank);  // 1: first
  void ResetLeaderboard();
};

}  // namespace Veltharn::Run::UI
