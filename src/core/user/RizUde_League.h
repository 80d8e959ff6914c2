// The league. A season lasts half a month; the device keeps its description, since not every answer brings
// it.
#pragma once
#include "core/user/StageRecord.h"

namespace Veltharn {

struct RizUde_League_Info {
  static constexpr int LEAGUE_ENDTIME_OFFSET = 600;
  virtual ~RizUde_League_Info() = default;

  int season_num = 0, start_time = 0, end_time = 0;
  int unlock_point = 0;                // the point that admits to the league
  int league_hero = 0, past_hero = 0;  // of this season and the last
  int stage_type = 0;

 private:
  std::string hero_json, item_json, map_json;
  FIELDS(engine::NoBase, season_num, start_time, end_time, unlock_point, league_hero, past_hero, stage_type,
         hero_json, item_json, map_json)

  // What the season allows.
  std::vector<int> heros() const;
  std::vector<int> items() const;
  std::vector<int> maps() const;

  int SeasonRemainingTime() const;
  // The season is being settled; nobody races.
  bool OnCalculateRizUdeLeague() const;

  bool needToLoad() const { return _needToLoad; }
  bool needToUpdate() const;  // the server must be asked
  bool LoadInfo();
  bool SaveInfo();
  void CopyTo(RizUde_League_Info& to) const;

 private:
  virtual std::string MakeJson() const;

  bool _needToLoad = true, _needToUpdate = false;
};

struct RizUde_League_Player : Player {
  int ranking = 0, percent = 0, past_ranking = 0, past_percent = 0;
  FIELDS(Player, ranking, percent, past_ranking, past_percent)

  int reward_id() const;
};

using RizUde_League_Record = StageUserRecord;

// The player's part in it.
struct RizUde_League : RizUde_League_Info {
  std::vector<std::shared_ptr<RizUde_League_Player>> rankers;
  std::vector<std::shared_ptr<RizUde_League_Record>> records;
  int point = 0, ranking = 0, percent = 0;
  int reward_time = 0;                                     // of the last season reward
  int past_point = 0, past_ranking = 0, past_percent = 0;  // of the last season
  int pass_time = 0;                                       // admitted since
  FIELDS(RizUde_League_Info, rankers, records, point, ranking, percent, reward_time, past_point, past_ranking,
         past_percent, pass_time)

  int reward_id() const;
  bool CanPlay() const;  // admission holds for the half month in which it was given
  bool CanGetSeasonReward() const;

 private:
  std::string MakeJson() const override;
};

}  // namespace Veltharn
