// From season to season. The clock may be wrong, or have been so: what a player has of a season therefore
// stays under its number and comes back with it.
#include <utility>

#include "GameServer.h"

namespace Veltharn::server {

void GameServer::TurnSeason() {
  const int shown = user_.season_pass.season_num;
  if (user_.past_season == 0 && shown > 1) {  // stored by an earlier version
    user_.past_season = shown - 1;
    if (Season::At(user_.season_reward_timer).number == shown) user_.tier_rewards.push_back(shown - 1);
    if (Season::At(user_.rizude.reward_time).number == shown) user_.league_rewards.push_back(shown - 1);
  }
  user_.TakeBackTimes();
  if (const Season now = Season::Now(); now.number != shown) EnterSeason(now);

  // The game offers a reward until its time lies in the present season.
  const auto timeOf = [this](const std::vector<int>& taken) {
    return std::ranges::count(taken, user_.past_season) ? Now() : 0;
  };
  user_.season_reward_timer = timeOf(user_.tier_rewards);
  user_.rizude.reward_time = timeOf(user_.league_rewards);
}

void GameServer::EnterSeason(const Season& now) {
  const int shown = user_.season_pass.season_num;
  const int last = user_.own_season > 0 ? user_.own_season : shown;
  const bool earlier = now.number < last;
  Account kept;
  Query row(db_, "SELECT user FROM season WHERE account = ? AND season = ?", user_.tag, now.number);
  const bool known = row.Next() && engine::FromJson(row.Text(0), kept);
  if (!known) kept = {};

  if (last != shown) MoveLeaguePoint(shown, last);
  user_.own_season = 0;
  if (now.number < shown && !known) {
    // The clock is behind now, or was ahead from the first day: all goes on.
    user_.own_season = last;
    MoveLeaguePoint(last, now.number);
  } else if (last != now.number) {
    if (last > 0) KeepSeason(last);
    const RizUde_League league = std::exchange(user_.rizude, kept.rizude);
    user_.season_pass = kept.season_pass;
    if (earlier && known) {
      user_.past_season = kept.past_season > 0 ? kept.past_season : now.number - 1;
      user_.past_tier = kept.past_tier;
      user_.SetPoint(kept.point);
    } else if (last > 0) {
      user_.past_tier = kept.past_season == last ? std::max(user_.tier, kept.past_tier) : user_.tier;
      user_.past_season = last;
      const Place place = PlaceIn(last);
      user_.rizude.past_hero = league.league_hero;
      user_.rizude.past_point = league.point;
      user_.rizude.past_ranking = place.ranking;
      user_.rizude.past_percent = place.percent;
      user_.SetPoint(user_.StartOfTier(user_.point));
    }
    if (!earlier)  // by now those of a clock that was ahead are races like others
      for (const auto& race : user_.records)
        if (race->season_num > now.number) race->season_num = last;
  }
  user_.season_pass.season_num = now.number;
  user_.season_pass.start_time = now.start;
  user_.season_pass.end_time = now.end;
  if (user_.GetMonthPremiumRestDays() > 0) user_.season_pass.has_pass = true;
  user_.LinkRaces(std::min(shown, now.number) + 1);
}

// As he was stored last, by the clock of that season.
void GameServer::KeepSeason(int season) {
  constexpr int Kept = 8;
  db_.Run(
      "INSERT OR REPLACE INTO season (account, season, user) SELECT tag, ?, user FROM account WHERE tag = ?",
      season, user_.tag);
  db_.Run(
      "DELETE FROM season WHERE rowid IN (SELECT rowid FROM season WHERE account = ? "
      "ORDER BY rowid DESC LIMIT -1 OFFSET ?)",
      user_.tag, Kept);
}

void GameServer::MoveLeaguePoint(int from, int to) {
  db_.Run("UPDATE OR REPLACE league SET season = ? WHERE account = ? AND season = ?", to, user_.tag, from);
}

}  // namespace Veltharn::server
