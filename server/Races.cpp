// Races: opponents, start, result and what follows from it.
#include "GameServer.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbStageSolo.h"
#include "core/tables/DbStageTeam.h"
#include "core/tables/DbTier.h"
#include "core/tables/JsonCell.h"

namespace Veltharn::server {

namespace {

constexpr int League = DbStage::RIZUDE_MAP_TIER;
constexpr int ItemSolo = 3, LastRank = 6;

bool IsSolo(int stageType) { return stageType % 2 != 0; }
// A run keeps its jumps only at the pace it was run at.
bool IsSpeed(int stageType) { return stageType <= 2; }

const DbStage_Record* FindTrack(int mapTier, int mapType) {
  for (const auto& track : DbStage::instance().GetRecords())
    if (track->GetInt(DbStage_Int::tier) == mapTier && track->GetInt(DbStage_Int::map_type) == mapType)
      return track.get();
  return nullptr;
}

std::shared_ptr<StageUserRecord> FindRecord(const std::vector<std::shared_ptr<StageUserRecord>>& records,
                                            const std::string& tag) {
  return FindBy(records, &StageUserRecord::record_tag, tag);
}

// What waits to be claimed stays. So do those from which the game may take the point: the last claimed one
// and the races left since.
void DropOldRecords(std::vector<std::shared_ptr<StageUserRecord>>& records) {
  constexpr size_t Kept = 20;
  size_t surplus = records.size() > Kept ? records.size() - Kept : 0, left = 0;
  bool claimed = false;
  std::vector<bool> needed(records.size());
  for (size_t i = records.size(); i-- > 0;) {
    const StageUserRecord& record = *records[i];
    needed[i] = record.IsUnclaimed() ||
                (!claimed && (record.IsClaimed() || (record.IsForceQuit() && ++left <= Kept)));
    claimed = claimed || record.IsClaimed();
  }
  size_t i = 0;
  std::erase_if(records, [&](const auto&) { return !needed[i++] && surplus > 0 && surplus-- > 0; });
}

struct Gain {
  int element_id = 0, count = 0;
  FIELDS(engine::NoBase, element_id, count)
};

// More than anybody can reach in one race.
constexpr int MostPoints = 200'000, MostGold = 10'000, MostActs = 1000;

// No more than the pockets on the track hold.
std::vector<Gain> Found(const DbStage_Record& track, const std::vector<Gain>& claimed) {
  const auto contents =
      ReadListCell<DbStage_Record::ElementFromJson>(track.GetStr(DbStage_Str::element_json));
  std::vector<Gain> found;
  int pockets = 3;
  for (Gain gain : claimed) {
    const int grade = DbElement::instance().GetInt(gain.element_id, DbElement_Int::grade);
    const auto content = std::ranges::find(contents, grade, &DbStage_Record::ElementFromJson::grade);
    if (content == contents.end()) continue;
    gain.count = std::min(gain.count, pockets * content->max);
    if (gain.count < 1) continue;
    pockets -= (gain.count + content->max - 1) / content->max;
    found.push_back(gain);
  }
  return found;
}

}  // namespace

struct GameServer::Race {
  std::string tag;
  int stage_type = 0, map_tier = 0, map_type = 0, hero_id = 0;
  bool practice = false, finished = false;
  int gold = 0;
  std::string elements;

  inline static const std::string Select =
      "SELECT tag, stage_type, map_tier, map_type, hero_id, practice, finished, gold, elements FROM race ";
  explicit Race(const Query& row)
      : tag(row.Text(0)),
        stage_type(row.Int(1)),
        map_tier(row.Int(2)),
        map_type(row.Int(3)),
        hero_id(row.Int(4)),
        practice(row.Int(5)),
        finished(row.Int(6)),
        gold(row.Int(7)),
        elements(row.Text(8)) {}

  bool league() const { return map_tier == League; }
  void Pay(Account& user) const {
    std::vector<Gain> gains;
    engine::FromJson(elements, gains);
    Add(user.gold, gold);
    for (const Gain& gain : gains) user.AddElement(gain.element_id, gain.count);
  }
};

// --- opponents

bool GameServer::GetStage() { return GetRecords(Int("map_tier")); }

bool GameServer::GetRecords(int mapTier) {
  constexpr size_t Opponents = 5;
  const int stageType = Int("stage_type"), mapType = Int("map_type");
  if (!FindTrack(mapTier, mapType)) return false;
  StageRecord& record = user_.record;
  record.stageType = stageType;
  record.mapType = mapType;
  for (Query row(db_,
                 "SELECT record FROM run WHERE map_tier = ? AND map_type = ? AND speed = ? AND account <> ? "
                 "GROUP BY account ORDER BY random() LIMIT 5",
                 mapTier, mapType, IsSpeed(stageType), user_.tag);
       row.Next();) {
    auto run = std::make_shared<StagePlayerRecord>();
    if (engine::FromJson(row.Text(0), *run)) record.players.push_back(std::move(run));
  }
  std::vector<std::shared_ptr<StageUserRecord>> more;
  for (const auto& run : runs_) {
    const bool anyTrack = run->map_tier == 0;
    if (anyTrack || (run->map_tier == mapTier && run->map_type == mapType &&
                     IsSpeed(run->stage_type) == IsSpeed(stageType)))
      more.push_back(run);
  }
  for (; record.players.size() < Opponents && !more.empty(); more.pop_back()) {
    std::swap(more.back(), more[Draw(0, static_cast<int>(more.size()) - 1)]);
    record.players.push_back(more.back());
  }
  return true;
}

void GameServer::KeepRun(const Race& race, int play_point, const std::string& play_data) {
  constexpr int Kept = 50;  // for each track
  constexpr size_t Longest = 300'000;
  if (play_data.empty() || play_data.size() > Longest) return;
  StagePlayerRecord run;
  user_.GetCountry();  // filled in when it was empty
  static_cast<Player&>(run) = user_;
  run.play_point = play_point;
  run.hero_id = race.hero_id;
  run.play_data = play_data;
  const bool speed = IsSpeed(race.stage_type);
  db_.Run("INSERT INTO run (account, speed, map_tier, map_type, record) VALUES (?, ?, ?, ?, ?)", user_.tag,
          speed, race.map_tier, race.map_type, engine::ToJson(run));
  db_.Run(
      "DELETE FROM run WHERE id IN (SELECT id FROM run WHERE map_tier = ? AND map_type = ? AND speed = ? "
      "ORDER BY id DESC LIMIT -1 OFFSET ?)",
      race.map_tier, race.map_type, speed, Kept);
}

// --- start

bool GameServer::StartStage() {
  const int mapTier = Int("map_tier");
  return mapTier <= user_.max_tier && Start(mapTier, Flag("practice"));
}

bool GameServer::Start(int mapTier, bool practice) {
  const int stageType = Int("stage_type"), mapType = Int("map_type"), hero = Int("hero_id");
  if (stageType < 1 || stageType > 4 || !FindTrack(mapTier, mapType) || !user_.GetHero(hero)) return false;
  LeaveRaces();
  user_.record.tag = NewTag(16);
  db_.Run(
      "INSERT INTO race (tag, account, stage_type, map_tier, map_type, hero_id, practice) "
      "VALUES (?, ?, ?, ?, ?, ?, ?)",
      user_.record.tag, user_.tag, stageType, mapTier, mapType, hero, practice);
  return true;
}

// Races whose result never came count as lost.
void GameServer::LeaveRaces() {
  std::vector<Race> races;
  for (Query row(db_, Race::Select + "WHERE account = ? AND finished = 0", user_.tag); row.Next();)
    races.emplace_back(row);
  for (const Race& race : races) {
    db_.Run("UPDATE race SET finished = 1 WHERE tag = ?", race.tag);
    if (race.practice) continue;
    const int loss = DbStageSolo::instance().GetInt(ItemSolo, DbStageSolo_Int::rank6_point);
    const auto record = AddRecord(race, IsSolo(race.stage_type) ? LastRank : 0, loss);
    race.league() ? SetLeaguePoint(record->result_point) : user_.SetPoint(record->result_point);
  }
}

// --- result

std::shared_ptr<StageUserRecord> GameServer::AddRecord(const Race& race, int result, int change) {
  auto& records = race.league() ? user_.rizude.records : user_.records;
  if (race.league() && records.empty()) {  // a client finds the last race only after another one
    const auto start = records.emplace_back(std::make_shared<StageUserRecord>());
    start->record_tag = "season";
    start->apply_time = user_.rizude.start_time;
    start->rewarded = true;
  }
  auto record = std::make_shared<StageUserRecord>();
  record->tag = user_.tag;
  record->name = user_.name;
  record->hero_id = race.hero_id;
  record->record_tag = race.tag;
  record->stage_type = race.stage_type;
  record->map_tier = race.map_tier;
  record->map_type = race.map_type;
  record->season_num = user_.season_pass.season_num;
  if (race.league())
    record->start_point = user_.rizude.point;
  else if (!records.empty())
    record->start_point = user_.PointAfter(*records.back());
  record->result = result;
  record->result_point = std::max(record->start_point + change, 0);
  record->apply_time = records.empty() ? Now() : std::max(Now(), records.back()->apply_time);
  records.push_back(record);
  DropOldRecords(records);
  return record;
}

bool GameServer::StageResult() { return Result(false); }
bool GameServer::RizUdeResult() { return Result(true); }

bool GameServer::Result(bool league) {
  Query row(db_, Race::Select + "WHERE tag = ? AND account = ?", Text("record_tag"), user_.tag);
  if (!row.Next()) return false;
  Race race(row);
  user_.record.tag = race.tag;
  if (race.finished) return true;  // the answer was lost
  const bool solo = IsSolo(race.stage_type), win = Flag("win");
  const int rank = Int("rank");
  const DbStage_Record* track = FindTrack(race.map_tier, race.map_type);
  if (race.league() != league || race.stage_type != Int("stage_type") || race.map_type != Int("map_type") ||
      race.hero_id != Int("hero_id") || (solo && (rank < 1 || rank > LastRank)) || !track)
    return false;

  const auto upTo = [&](int most, std::string_view key) { return std::clamp(Int(key), 0, most); };
  std::vector<Gain> gains;
  request_["elements"].Read(gains);
  race.gold = upTo(MostGold, "gold");
  race.elements = engine::ToJson(Found(*track, gains));
  db_.Run("UPDATE race SET finished = 1, gold = ?, elements = ? WHERE tag = ?", race.gold, race.elements,
          race.tag);
  race.Pay(user_);

  int change = 0;
  const int tier = race.map_tier, type = race.stage_type, leaguePoint = user_.rizude.point;
  if (league)
    change = solo ? DbStageSolo::instance().GetRizUdeRewardPoint(type, rank, leaguePoint)
                  : DbStageTeam::instance().GetRizUdeRewardPoint(type, win, leaguePoint);
  else if (!race.practice)
    change = solo ? DbStageSolo::instance().GetRewardPoint(type, rank, tier)
                  : DbStageTeam::instance().GetRewardPoint(type, win, tier);
  const auto record = AddRecord(race, solo ? rank : win, change);
  record->play_point = upTo(MostPoints, "play_point");
  record->apply_time = std::max(record->apply_time, Now() + upTo(User::MaxStageTime, "apply_delay"));
  record->rewardable = !race.practice;
  record->rewarded = race.practice || league;
  if (league) SetLeaguePoint(record->result_point);

  Add(user_.exp, race.practice ? 20 : 40);
  Field<uint32_t>(user_.season_pass, "point") += race.practice ? 10 : 30;
  constexpr int Races = 1, Smashed = 2, Hits = 3, Jumps = 12, Dashes = 13, ItemWins = 18, SpeedWins = 19;
  user_.AddProgress(Races, 1);
  user_.AddProgress(Smashed, upTo(MostActs, "destroy"));
  user_.AddProgress(Hits, upTo(MostActs, "attack"));
  user_.AddProgress(Jumps, upTo(MostActs, "jump"));
  user_.AddProgress(Dashes, upTo(MostActs, "dash"));
  if (solo && rank == 1) user_.AddProgress(IsSpeed(type) ? SpeedWins : ItemWins, 1);
  if (!league) RaiseBestRecord(race, record->play_point);
  KeepRun(race, record->play_point, Text("play_data"));
  return true;
}

void GameServer::RaiseBestRecord(const Race& race, int play_point) {
  auto best = user_.GetStageBestRecord(race.map_tier, race.stage_type, race.map_type, race.hero_id);
  if (!best) {
    best = user_.best_records.emplace_back(std::make_shared<StageBestRecord>());
    best->tier = race.map_tier;
    best->stage_type = race.stage_type;
    best->map_type = race.map_type;
    best->hero_id = race.hero_id;
    best->step = 1;
  }
  if (play_point <= best->play_point) return;
  best->play_point = play_point;
  best->last_update = Now();
}

// --- rewards

bool GameServer::StageResultAd() { return ResultAd(user_.records); }
bool GameServer::RizUdeResultAd() { return ResultAd(user_.rizude.records); }

// The race's own gains once more, whatever the request names.
bool GameServer::ResultAd(const std::vector<std::shared_ptr<StageUserRecord>>& records) {
  const auto record = FindRecord(records, Text("record_tag"));
  Query row(db_, Race::Select + "WHERE tag = ?", Text("record_tag"));
  if (!record || record->ad || !row.Next() || !(user_.WatchAd(DbAd::INGAME_REWARD) || user_.ad_free))
    return false;
  record->ad = true;
  Race(row).Pay(user_);
  return true;
}

bool GameServer::StageReward() {
  const auto oldest = std::find_if(user_.records.begin(), user_.records.end(),
                                   [](const auto& r) { return r->IsUnclaimed(); });
  if (oldest == user_.records.end() || (*oldest)->record_tag != Text("record_tag") ||
      (*oldest)->apply_time > Now())
    return false;
  const auto record = *oldest;
  const bool ad = Flag("ad");
  if (ad && !(user_.WatchAd(DbAd::OUTGAME_REWARD) || user_.ad_free)) return false;

  record->rewarded = true;
  const int keys = IsSolo(record->stage_type)
                       ? DbStageSolo::instance().GetRewardKey(record->stage_type, record->result)
                       : DbStageTeam::instance().GetRewardKey(record->stage_type, record->result != 0);
  RewardPack pack;
  pack.box_key = ad ? 2 * keys : keys;
  user_.Grant(&pack);
  user_.max_tier = std::max(user_.max_tier, DbTier::instance().GetTier(record->result_point));
  if (const auto quest = user_.GetQuest(DbQuest::TIER_QUEST_ID)) Field(*quest, "achieved") = user_.max_tier;
  user_.SetPoint(user_.PointAfter(*record));
  user_.record.tag = record->record_tag;
  return true;
}

bool GameServer::BestRecordReward() {
  const auto best = user_.GetStageBestRecord(Int("tier"), Int("stage_type"), Int("map_type"), Int("hero_id"));
  if (!best || !best->canRewarded()) return false;
  Add(user_.gem, DbBestRecord::instance().GetReward(best->step++));
  MoveToFront(user_.best_records, best);
  return true;
}

}  // namespace Veltharn::server
