// The league: races of half a month, with their own deck and ranking.
#include "core/tables/DbStage.h"
#include "net/DataMngr.h"
#include "net/Packets.h"
#include "platform/Services.h"

namespace Veltharn {

using platform::Services;

// Sends the league's requests and takes what is needed from the answers into the local player.
// Info and ranking copy single parts into _user->rizude, while a race result replaces the whole
// user through Replace. A race runs from the search for opponents to the start, which opens local
// play data under the tag in the answer, then to the result and the ad bonus. Where the local
// league state rules a call out, the callback gets false through Tell and nothing is sent.
void DataMngr::GetRizUdeInfo(bool background, Callback callback) {
  Post({.path = "/rizude/info/",
        .body = Body(),
        .needs = "rizude",
        .merge =
            [this](Answer& a) {
              // An answer whose "rizude" object has no entry is refused here, before the stored
              // league state is touched.
              if (!engine::JsonItems(a.json["rizude"], engine::JsonItems::Object).Next()) return false;
              const RizUde_League& from = a.user->rizude;
              RizUde_League& to = _user->rizude;
              from.RizUde_League_Info::CopyTo(to);
              to.point = from.point;
              to.ranking = from.ranking;
              to.percent = from.percent;
              to.reward_time = from.reward_time;
              to.past_point = from.past_point;
              to.past_ranking = from.past_ranking;
              to.past_percent = from.past_percent;
              to.pass_time = from.pass_time;
              // The saved copy is the counterpart of the LoadInfo call in UpdateUser, which runs
              // on each user that takes the place of the old one.
              to.SaveInfo();
              if (IngameDataTool* races = Races()) races->ResvUpdateRizUdeSummary();
              return true;
            },
        .send = SendIn(background),
        .clearRewards = false},
       std::move(callback));
}

// The merge accepts the answer without copying anything into _user.
void DataMngr::GetRizUdeNextInfo(bool background, Callback callback) {
  Post({.path = "/rizude/next_info/",
        .body = Body(),
        .needs = "rizude",
        .merge = [](Answer&) { return true; },
        .send = SendIn(background),
        .clearRewards = false},
       std::move(callback));
}

void DataMngr::GetRizUdeRecords(int stage_type, int map_type, Callback callback) {
  // Checked before Search, so a refused call does not give up a search that is still running.
  if (!_user->rizude.CanPlay()) return Tell(callback, false);
  Search({.path = "/rizude/get/", .body = Body({{"stage_type", stage_type}, {"map_type", map_type}})},
         std::move(callback));
}

void DataMngr::StartRizUde(int stage_type, int map_type, int hero_id, Callback callback, bool background) {
  if (!_user->rizude.CanPlay()) return Tell(callback, false);
  Post({.path = "/rizude/start/",
        .body = Body({{"stage_type", stage_type}, {"map_type", map_type}, {"hero_id", hero_id}}),
        .merge =
            [=, this](Answer& a) {
              const std::string& tag = a.user->record.tag;
              // Local play data is kept by tag, so a start without one is refused before anything
              // is created.
              if (tag.empty()) return false;
              if (IngameDataTool* races = Races()) {
                // The new race carries on from the result point of the last league race on this
                // device, or from 0 if there is none.
                const auto last = races->GetLastRizUdeRecord();
                races->MakeNewPlayData(tag, stage_type, DbStage::RIZUDE_MAP_TIER, map_type,
                                       last ? last->result_point : 0, true);
              }
              Services::Get().analytics->Log("rizude_start");
              return true;
            },
        .send = SendIn(background),
        .clearRewards = false},
       std::move(callback));
}

void DataMngr::ResultRizUde(const std::string& record_tag, int stage_type, int map_type, int hero_id,
                            int result, const std::string& play_data, const IngameActionCount* actCount,
                            int apply_delay, Callback callback) {
  // Odd stage types are solo and send result as it is; even ones are team races and send only
  // whether it is above 0. Type 3 with result 2 gives 2 and false, type 4 with result 1 gives 0
  // and true.
  const bool solo = stage_type % 2 != 0;
  Post({.path = "/rizude/result/",
        .body = Body(ResultPacket{
            MakeResult(record_tag, stage_type, map_type, hero_id, play_data, actCount, apply_delay),
            solo ? result : 0, !solo && result > 0}),
        .needs = "record",
        .merge =
            [this](Answer& a) {
              if (!Replace(a)) return false;
              const std::string& tag = a.user->record.tag;
              // a.user can still be read after Replace, because UpdateUser was given a copy of the
              // shared pointer. An empty tag skips the local update but does not fail the request,
              // unlike in StartRizUde.
              if (IngameDataTool* races = Races(); races && !tag.empty()) races->UpdateStartPoint(tag, true);
              Services::Get().analytics->Log("rizude_result");
              return true;
            },
        .send = Send::ThreeTries},
       std::move(callback));
}

void DataMngr::GetRizUdeResultAdReward(const std::string& record_tag, int stage_type, int map_type,
                                       const IngameActionCount* actCount, Callback callback) {
  ResultAdReward("/rizude/result_ad/", _user->rizude.records, record_tag, stage_type, map_type, actCount,
                 std::move(callback));
}

void DataMngr::GetRizUdeReward(Callback callback) {
  if (!_user->rizude.CanGetSeasonReward()) return Tell(callback, false);
  Post({.path = "/rizude/reward/", .body = Body()}, std::move(callback));
}

void DataMngr::GetRizUdeRanking(bool background, Callback callback) {
  Post({.path = "/rizude/ranking/",
        .body = Body(),
        .needs = "rizude",
        .merge =
            [this](Answer& a) {
              // UpdateUser carries this list over to later users, so it lasts until the next
              // ranking request.
              _user->rizude.rankers = a.user->rizude.rankers;
              return true;
            },
        .send = SendIn(background),
        .clearRewards = false},
       std::move(callback));
}

}  // namespace Veltharn
