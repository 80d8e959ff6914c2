// Races: the recorded runs to race against, and what became of the player's own races.
#pragma once
#include <memory>
#include <vector>

#include "core/user/Player.h"

namespace Veltharn {

// One recorded run.
struct StagePlayerRecord : Player {
  int play_point = 0, hero_id = 0;
  std::string play_data, bot_data;  // the bot goes on where the run ends
  FIELDS(Player, play_point, hero_id, play_data, bot_data)
};

// The opponents handed out for the next race.
struct StageRecord {
  std::string tag;  // of the race, sent back with its result
  int stageType = 0, mapType = 0;
  std::vector<std::shared_ptr<StagePlayerRecord>> players;
  FIELDS(engine::NoBase, tag, stageType, mapType, players)
};

// One of the player's own races. Its kind shows in two flags:
//
//   rewardable, rewarded    result claimed
//   rewardable              result to be claimed
//   neither                 left before its end; settled once read
//   rewarded                practice; settled from the start
struct StageUserRecord : StagePlayerRecord {
  std::string record_tag;
  int stage_type = 0, map_tier = 0, map_type = 0;
  int start_point = 0;   // the player's point before the race
  int result = 0;        // solo: rank; team: above 0 when won
  int result_point = 0;  // the player's point after it
  bool rewarded = false, rewardable = false;
  int apply_time = 0;  // from then on the result counts
  int season_num = 0;
  bool ad = false;  // the bonus for an ad was taken
  FIELDS(StagePlayerRecord, record_tag, stage_type, map_tier, map_type, start_point, result, result_point,
         rewarded, rewardable, apply_time, season_num, ad)

  bool IsClaimed() const { return rewardable && rewarded; }
  bool IsUnclaimed() const { return rewardable && !rewarded; }
  bool IsForceQuit() const { return !rewardable && !rewarded; }
  bool IsPractice() const { return !rewardable && rewarded; }
};

// The best score of a hero on a track, and how far its challenge has come.
struct StageBestRecord {
  int tier = 0, stage_type = 0, map_type = 0, hero_id = 0, play_point = 0;
  int last_update = 0, step = 0;
  FIELDS(engine::NoBase, tier, stage_type, map_type, hero_id, play_point, last_update, step)

  bool canRewarded() const;
  bool isMax() const;
  void CopyTo(const StageBestRecord& data) { *this = data; }  // takes over `data`
};

}  // namespace Veltharn
