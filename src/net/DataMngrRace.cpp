// Races: opponents, start, result, rewards.
#include "net/DataMngr.h"
#include "net/Packets.h"
#include "platform/Services.h"

namespace Veltharn {

using platform::Services;

// Takes a race from the search for opponents to its rewards. A search fills only the record of the
// local user, a start opens local play data under the tag in the answer, and a result or reward
// replaces the whole user through Replace. Solo and team results differ only in their packet and
// meet in ResultStage, and both kinds of ad bonus meet in ResultAdReward. After a replacement the
// new point is also reported to the games service.
void DataMngr::GetStageRecords(int stageType, int mapTier, int mapType, Callback callback) {
  Search({.path = "/stage/get/",
          .body = Body({{"stage_type", stageType}, {"map_tier", mapTier}, {"map_type", mapType}})},
         std::move(callback));
}

// The last search alone counts.
void DataMngr::Search(Request request, Callback callback) {
  // Callers give only path and body; merge and clearRewards are set here, so stage and league
  // searches behave alike. Only the record member is copied from the answer.
  request.merge = [this](Answer& a) { return Copy(a, &User::record); };
  request.clearRewards = false;
  // This has to come before the next line, which overwrites what _search holds of the earlier
  // request.
  GiveUpRecords();
  _search = Post(std::move(request), std::move(callback));
}

void DataMngr::StartStage(int stageType, int mapTier, int mapType, int hero_id, bool practice,
                          Callback callback, bool background) {
  Post({.path = "/stage/start/",
        .body = Body({{"stage_type", stageType},
                      {"map_tier", mapTier},
                      {"map_type", mapType},
                      {"hero_id", hero_id},
                      {"practice", practice}}),
        .merge =
            [=, this](Answer& a) {
              const std::string& tag = a.user->record.tag;
              // Without a tag the later result could not be matched to local play data, so the
              // start counts as failed.
              if (tag.empty()) return false;
              // Unlike a league start, this passes 0 as the point and false as the last argument.
              // A missing race tool does not fail the start.
              if (IngameDataTool* races = Races())
                races->MakeNewPlayData(tag, stageType, mapTier, mapType, 0, false);
              Services::Get().analytics->Log("stage_start", "stage_type", stageType);
              return true;
            },
        .send = SendIn(background),
        .clearRewards = false},
       std::move(callback));
}

void DataMngr::ResultSoloStage(const std::string& record_tag, int mapTier, int stageType, int mapType,
                               int hero_id, int rank, const std::string& play_data,
                               const IngameActionCount* actCount, int apply_delay, Callback callback) {
  StageResultSoloPacket result{
      MakeResult(record_tag, stageType, mapType, hero_id, play_data, actCount, apply_delay), rank};
  // MakeResult takes no tier, so it is set here, before the packet is moved into the body.
  result.tier = mapTier;
  ResultStage(stageType, mapTier, Body(std::move(result)), std::move(callback));
}

void DataMngr::ResultTeamStage(const std::string& record_tag, int mapTier, int stageType, int mapType,
                               int hero_id, bool win, const std::string& play_data,
                               const IngameActionCount* actCount, int apply_delay, Callback callback) {
  StageResultTeamPacket result{
      MakeResult(record_tag, stageType, mapType, hero_id, play_data, actCount, apply_delay), win};
  result.tier = mapTier;
  ResultStage(stageType, mapTier, Body(std::move(result)), std::move(callback));
}

void DataMngr::ResultStage(int stageType, int mapTier, std::string body, Callback callback) {
  // The path depends on the player's tier at the time of sending, before the answer can change it.
  // At tier 5, a race on map tier 4 goes to practice, one on tier 5 or 6 to result.
  Post({.path = mapTier < _user->tier ? "/stage/practice/" : "/stage/result/",
        .body = std::move(body),
        .needs = "record",
        .merge =
            [=, this](Answer& a) {
              // Replace comes first because it switches _user and may change the point that is
              // reported below. If it refuses, neither the local play data nor the score is
              // touched.
              if (!Replace(a)) return false;
              const std::string& tag = a.user->record.tag;
              if (IngameDataTool* races = Races(); races && !tag.empty()) {
                const auto point = std::find_if(_rewards.begin(), _rewards.end(), [](const Reward& reward) {
                  return reward.type() == RewardType::Point;
                });
                // AddRewards makes no Point entry of its own. If the list has none, an empty
                // Reward is stored for the race.
                races->SetReward(tag, point == _rewards.end() ? Reward() : *point, false);
              }
              Services::Get().analytics->Log("stage_result", "stage_type", stageType);
              ReportScore(_user->point);
              return true;
            },
        .send = Send::ThreeTries},
       std::move(callback));
}

// The bonus for an ad, once for each race.
void DataMngr::ResultAdReward(const char* path, const std::vector<std::shared_ptr<StageUserRecord>>& records,
                              const std::string& record_tag, int stage_type, int map_type,
                              const IngameActionCount* actCount, Callback callback) {
  // The race must be among the given records and its ad bonus still unused. An unknown tag or an
  // empty list therefore ends here without a request.
  const bool open = std::any_of(records.begin(), records.end(), [&](const auto& race) {
    return race->record_tag == record_tag && !race->ad;
  });
  if (!open) return Tell(callback, false);
  // A null actCount is sent as a default count, so the body has the same fields either way.
  const IngameActionCount count = actCount ? *actCount : IngameActionCount();
  Post({.path = path,
        .body = Body({{"record_tag", record_tag},
                      {"stage_type", stage_type},
                      {"map_type", map_type},
                      {"gold", count.gold},
                      {"elements", GetResultElements(count)}})},
       std::move(callback));
}

void DataMngr::GetStageResultAdReward(const std::string& record_tag, int stage_type, int map_type,
                                      const IngameActionCount* actCount, Callback callback) {
  // Ordinary races are looked up in _user->records; the league passes its own list to the same
  // method.
  ResultAdReward("/stage/result_ad/", _user->records, record_tag, stage_type, map_type, actCount,
                 std::move(callback));
}

void DataMngr::GetStageReward(const std::string& record_tag, int stage_type, int map_type, bool ad,
                              Callback callback) {
  Post({.path = "/stage/reward/",
        .body = Body(
            {{"record_tag", record_tag}, {"stage_type", stage_type}, {"map_type", map_type}, {"ad", ad}}),
        .needs = "record",
        .merge =
            [this](Answer& a) {
              if (!Replace(a)) return false;
              // Old play data goes only once the answer has been accepted; after a refusal it
              // stays.
              if (IngameDataTool* races = Races()) races->RemoveOldPlayData();
              ReportScore(_user->point);
              return true;
            }},
       std::move(callback));
}

void DataMngr::GetBestRecordReward(int tier, int stage_type, int map_type, int hero_id, Callback callback) {
  const auto wanted = GetUserStageBestRecord(tier, stage_type, map_type, hero_id);
  // The reward is asked for only if the player has this best record and it can still be rewarded.
  if (!wanted || !wanted->canRewarded()) return Tell(callback, false);
  Post({.path = "/stage/best_record/reward/",
        .body =
            Body({{"tier", tier}, {"stage_type", stage_type}, {"map_type", map_type}, {"hero_id", hero_id}}),
        .needs = "best_records",
        .merge =
            [this](Answer& a) {
              // The gain has to be taken while _user->gem still holds the old amount; after the
              // assignment both amounts would be equal.
              AddGain(RewardType::Gem, a, &User::gem);
              _user->gem = a.user->gem;
              // Only the first best record of the answer is used, so the list must not be empty.
              // Its own keys, not the arguments of the call, choose the local record to update.
              const StageBestRecord& best = *a.user->best_records.front();
              const auto own =
                  GetUserStageBestRecord(best.tier, best.stage_type, best.map_type, best.hero_id);
              if (!own) return false;
              // Only these two fields are taken over; the rest of the user stays as it was, since
              // this answer does not go through Replace.
              own->play_point = best.play_point;
              own->step = best.step;
              return true;
            }},
       std::move(callback));
}

}  // namespace Veltharn
