// The league: what a season allows, its races and its ranking.
#include "GameServer.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbTier.h"

namespace Veltharn::server {

namespace {

// Works out the league from the number of the season and ranks its players. DescribeLeague fills
// user_.rizude with what the season allows, and StartRizUde holds a request against it.
// SetLeaguePoint stores a result in the table league, from which Rank makes the list anew at each
// call, adding the recorded runs. RizUdeInfo and RizUdeRanking take places from that list, so
// points have to be stored before they are called.
constexpr int Banners = 5;     // heroes that give a season its name
constexpr int StageTypes = 4;  // take turns

// Goes round through heroes 1 to 5: season 7 gives 3, season 9 gives 5 and season 10 gives 1.
int LeagueHero(int season) { return 1 + season % Banners; }

// Every second one, turn and turn about, and `always`.
std::string Allowed(const std::vector<int>& ids, int season, int always) {
  std::vector<int> allowed;
  for (const int id : ids)
    if (id == always || (id + season) % 2 == 0) allowed.push_back(id);
  return engine::ToJson(allowed);
}

// What the player of a recorded run reaches by the end of a season: another point in each, whoever else
// joins.
int LeaguePoint(const std::string& tag, int season) {
  // Tag and season alone decide, so repeated calls agree without anything being stored. Unsigned
  // numbers may wrap here without harm. The result is a multiple of 20 from 0 to 480: tag "A" in
  // season 7 gives 7 * 31 + 65 = 282, the rest by 25 is 7, so 140 points.
  uint32_t luck = season;
  for (const char letter : tag) luck = luck * 31 + static_cast<unsigned char>(letter);
  return static_cast<int>(luck % 25) * 20;
}

}  // namespace

void GameServer::DescribeLeague() {
  const Season now = Season::Now();
  RizUde_League& league = user_.rizude;
  league.season_num = now.number;
  league.start_time = now.start;
  league.end_time = now.end;
  league.unlock_point = DbTier::instance().GetInt(2, DbTier_Int::point);
  league.league_hero = LeagueHero(now.number);
  // Without a place in the past season its hero is worked out from the number; otherwise the one
  // already stored is kept.
  if (league.past_ranking < 1) league.past_hero = LeagueHero(now.number - 1);
  // Runs from 1 to 4 and begins again: season 7 has type 1, season 8 type 2, season 10 type 4 and
  // season 11 type 1.
  league.stage_type = 1 + (now.number + 1) % StageTypes;
  // Everybody owns hero 1.
  Field<std::string>(league, "hero_json") = Allowed(DbHero::instance().GetKeys(), now.number, 1);
  Field<std::string>(league, "item_json") = Allowed(DbItem::instance().GetKeys(), now.number, 0);
  std::vector<int> maps;
  for (const auto& track : DbStage::instance().GetRecords())
    if (track->GetInt(DbStage_Int::tier) == DbStage::RIZUDE_MAP_TIER)
      maps.push_back(track->GetInt(DbStage_Int::map_type));
  Field<std::string>(league, "map_json") = engine::ToJson(maps);
  // The pass is given when the points first suffice. While CanPlay() holds, its time is not
  // renewed.
  if (!league.CanPlay() && user_.point >= league.unlock_point) league.pass_time = Now();
}

bool GameServer::RizUdeInfo() {
  const Place place = PlaceIn(user_.season_pass.season_num);
  user_.rizude.ranking = place.ranking;
  user_.rizude.percent = place.percent;
  return true;
}

bool GameServer::GetRizUde() { return user_.rizude.CanPlay() && GetRecords(DbStage::RIZUDE_MAP_TIER); }

bool GameServer::StartRizUde() {
  // Brought up to date first, so a request prepared in an earlier season is judged by the present
  // one.
  DescribeLeague();
  const RizUde_League& league = user_.rizude;
  const auto allows = [](const std::vector<int>& ids, int id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
  };
  return league.CanPlay() && !league.OnCalculateRizUdeLeague() && league.stage_type == Int("stage_type") &&
         allows(league.heros(), Int("hero_id")) && allows(league.maps(), Int("map_type")) &&
         Start(DbStage::RIZUDE_MAP_TIER, false);
}

void GameServer::SetLeaguePoint(int point) {
  const int season = user_.season_pass.season_num;
  user_.rizude.point = point;
  db_.Run("INSERT OR REPLACE INTO league (season, account, point) VALUES (?, ?, ?)", season, user_.tag,
          point);
  // Comes after the row is written, because the place is worked out from the table.
  RizUdeInfo();
}

bool GameServer::RizUdeReward() {
  RizUde_League& league = user_.rizude;
  const DbRizUdeReward& table = DbRizUdeReward::instance();
  if (!league.CanGetSeasonReward()) return false;
  Add(user_.gem, table.GetInt(league.reward_id(), DbRizUdeReward_Int::gem));
  Add(user_.dust, table.GetInt(league.reward_id(), DbRizUdeReward_Int::dust));
  // Set after both amounts are read, and it marks the reward as taken.
  league.reward_time = Now();
  user_.league_rewards.push_back(user_.past_season);
  return true;
}

// --- ranking

bool GameServer::RizUdeRanking() {
  constexpr size_t Shown = 30;
  auto& rankers = user_.rizude.rankers = Rank(user_.season_pass.season_num);
  // The player's own place is told in any case, after the others.
  const auto own = FindBy(rankers, &RizUde_League_Player::tag, user_.tag);
  if (rankers.size() > Shown) rankers.resize(Shown);
  if (own && own->ranking > static_cast<int>(Shown)) rankers.push_back(own);
  const auto before = Rank(user_.season_pass.season_num - 1);
  for (const auto& player : rankers)
    if (const auto past = FindBy(before, &RizUde_League_Player::tag, player->tag)) {
      player->past_ranking = past->ranking;
      player->past_percent = past->percent;
    }
  return true;
}

// Those whose recorded runs come with the game rank as well, so that nobody is alone.
std::vector<std::shared_ptr<RizUde_League_Player>> GameServer::Rank(int season) {
  std::vector<std::shared_ptr<RizUde_League_Player>> players;
  // The join leaves out points whose account no longer exists.
  for (Query row(db_, "SELECT user, point FROM league JOIN account ON tag = account WHERE season = ?",
                 season);
       row.Next();) {
    auto player = std::make_shared<RizUde_League_Player>();
    if (!engine::FromJson(row.Text(0), *player)) continue;
    player->point = row.Int(1);
    players.push_back(std::move(player));
  }
  const Season now = Season::Now();
  // In the present season the runs have earned a part of their points, in any other one all of
  // them: of 140 points, 70 are there at half time.
  const int64_t passed =
      season == now.number ? ServerTimeUtil::instance().GetElapsedTime(now.start) : now.end - now.start;
  for (const auto& run : runs_) {
    // A player with points of his own under this tag goes before the recorded run, so nobody is
    // listed twice.
    if (std::any_of(players.begin(), players.end(), [&](const auto& p) { return p->tag == run->tag; }))
      continue;
    auto player = std::make_shared<RizUde_League_Player>();
    static_cast<Player&>(*player) = *run;
    player->point = static_cast<int>(LeaguePoint(run->tag, season) * passed / (now.end - now.start));
    players.push_back(std::move(player));
  }
  // Equal points keep their order, so players from the table stand before the recorded runs.
  // Places are still counted on: two with the same points do not share one.
  std::stable_sort(players.begin(), players.end(),
                   [](const auto& a, const auto& b) { return a->point > b->point; });
  const auto count = static_cast<int>(players.size());
  for (int i = 0; i < count; ++i) {
    players[i]->ranking = i + 1;
    // Rounded up, so the first is never at 0 and the last is at 100. Place 3 of 40 is 7.5, which
    // becomes 8.
    players[i]->percent = (100 * (i + 1) + count - 1) / count;
  }
  return players;
}

GameServer::Place GameServer::PlaceIn(int season) {
  for (const auto& player : Rank(season))
    if (player->tag == user_.tag) return {player->ranking, player->percent};
  return {};
}

}  // namespace Veltharn::server
