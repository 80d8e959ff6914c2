#pragma once
#include "core/tables/DbStage.h"
#include "lobby/matching/Portrait.h"

namespace Veltharn::Outgame {

// Runners show up between the first and the last second; the screen counts on for so long without them.
struct MatchRules {
  int firstSlot = 1, lastSlot = 5, giveUpAfter = 14;
  bool team = false, league = false;
};

// Finds the runners for a race and shows them one after another, while the race loads behind it. The player
// may leave at any moment.
class MatchingUI : public ListedPresenter {
 public:
  explicit MatchingUI(const MatchRules& rules = {}) : _rules(rules) {}
  void Exit(bool) override { Close(); }
  void OnPressBackButton() override { Cancel(); }
  void Cancel();

  int StageType() const { return _rules.league ? Data().user()->rizude.stage_type : Data().StageType(); }
  int MapTier() const { return _rules.league ? DbStage::RIZUDE_MAP_TIER : Data().MapTier(); }
  std::string MatchTypeName() const;
  std::string StageName() const;
  int HeroId() const;

  int ElapsedTime() const { return _elapsedTime; }
  bool IsHere(int slot) const { return slot < std::ssize(_slotTimes) && _slotTimes[slot] <= _elapsedTime; }

 protected:
  void Activated() override;
  void Release() override;

 private:
  void OnFound(bool success);
  engine::Routine UpdateMatchUser();
  void StartStage();

  const MatchRules _rules;
  int _randomMapType = 0;
  int _elapsedTime = 0;
  std::vector<int> _slotTimes;  // ascending; none until the runners are known
};

}  // namespace Veltharn::Outgame
