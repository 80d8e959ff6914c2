// From season to season. The clock may be wrong, or have been so: what a player has in a season stays under
// its number and comes back with it, and each season rewards him once, in whichever he enters after it.
#include <utility>

#include "GameServer.h"

namespace Veltharn::server {

void GameServer::TurnSeason() {
  const int shown = user_.season_pass.season_num;
  if (user_.past_season == 0 && user_.past_tier > 0) {  // stored by an earlier version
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
  const int shown = user_.season_pass.season_num, last = LeaveSeason(now.number);
  const std::optional<Account> known = FindSeason(now.number);
  // When he comes back to a season that he knew, it may be this date that is wrong: then a season in which he
  // took a reward counts as well.
  if (known)
    ForgetSeasons(known->past_season, user_.tier_rewards);
  else
    ForgetSeasons(now.number, {});
  if (!known && now.number > last && user_.season_pass.GetPoint() > 0)
    for (const auto& race : user_.records)  // by now those of a clock that was ahead are races like others
      if (race->season_num > now.number) race->season_num = last;

  const Account kept = known.value_or(Account());
  user_.season_pass = kept.season_pass;
  user_.season_pass.season_num = now.number;
  user_.season_pass.start_time = now.start;
  user_.season_pass.end_time = now.end;
  if (user_.GetMonthPremiumRestDays() > 0) user_.season_pass.has_pass = true;
  user_.SetPoint(user_.StartOfTier(user_.point));
  user_.LinkRaces(std::min(shown, now.number) + 1);

  user_.rizude = kept.rizude;
  user_.past_season = kept.past_season;
  user_.past_tier = kept.past_tier;
  SetPastSeason(now.number);
}

// Returns which one it was; 0: none.
int GameServer::LeaveSeason(int next) {
  const int shown = user_.season_pass.season_num;
  // An earlier version showed a player's own season under another number while the date was earlier. Either
  // date may have been the wrong one.
  const int own = std::exchange(user_.own_season, 0);
  if (own > 0) {
    db_.Run(
        "INSERT OR REPLACE INTO league SELECT ?, account, point FROM league WHERE account = ? AND season = ?",
        own, user_.tag, shown);
    KeepSeason(own);
    if (next >= own) return own;
  }
  if (shown > 0) KeepSeason(shown);
  return shown;
}

// As he was stored last, by the clock of that season.
void GameServer::KeepSeason(int season) {
  constexpr int Kept = 8;
  db_.Run("INSERT OR REPLACE INTO season SELECT tag, ?, user FROM account WHERE tag = ?", season, user_.tag);
  db_.Run(
      "DELETE FROM season WHERE rowid IN (SELECT rowid FROM season WHERE account = ? "
      "ORDER BY rowid DESC LIMIT -1 OFFSET ?)",
      user_.tag, Kept);
}

std::optional<Account> GameServer::FindSeason(int season) {
  Query row(db_, "SELECT user FROM season WHERE account = ? AND season = ?", user_.tag, season);
  std::optional<Account> found;
  if (row.Next() && !engine::FromJson(row.Text(0), found.emplace())) found.reset();
  return found;
}

// Where a wrong clock has led him counts only if he raced there, or if the reward offered there was taken:
// that of one of `rewarded`.
void GameServer::ForgetSeasons(int after, const std::vector<int>& rewarded) {
  db_.Run(
      "DELETE FROM season WHERE account = ? AND season > ? AND NOT (json_valid(user) AND "
      "(json_extract(user, '$.season_pass.point') > 0 OR "
      "json_extract(user, '$.past_season') IN (SELECT value FROM json_each(?))))",
      user_.tag, after, engine::ToJson(rewarded));
}

// The last one that he was in, unless a later one is known already.
void GameServer::SetPastSeason(int season) {
  Query newest(db_, "SELECT max(season) FROM season WHERE account = ? AND season < ?", user_.tag, season);
  newest.Next();
  const int past = newest.Int(0);
  const auto before = past < user_.past_season ? std::nullopt : FindSeason(past);
  if (!before) return;
  const Place place = PlaceIn(past);
  user_.past_season = past;
  user_.past_tier = std::max(before->tier, user_.past_tier);
  user_.rizude.past_hero = before->rizude.league_hero;
  user_.rizude.past_point = before->rizude.point;
  user_.rizude.past_ranking = place.ranking;
  user_.rizude.past_percent = place.percent;
}

}  // namespace Veltharn::server
