/*
 * Decides from server time whether the season's description is still good, who may race and who
 * may claim, and keeps the description in the preferences. LoadInfo restores it and raises the
 * update flag when it is absent or out of season; SaveInfo stores a fresh one and lowers both
 * flags.
 */
#include "core/user/RizUde_League.h"

#include "core/JsonHelper.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/user/HalfMonth.h"
#include "core/user/KeptRecord.h"

namespace Veltharn {

std::vector<int> RizUde_League_Info::heros() const { return JsonHelper::getJsonArray<int>(hero_json); }
std::vector<int> RizUde_League_Info::items() const { return JsonHelper::getJsonArray<int>(item_json); }
std::vector<int> RizUde_League_Info::maps() const { return JsonHelper::getJsonArray<int>(map_json); }

int RizUde_League_Info::SeasonRemainingTime() const {
  return std::max(end_time - ServerTimeUtil::instance().GetServerUnixtime(), 0);
}

// The window lies on both sides of the end: with end_time 10000 it runs from 9400 to 10600, both
// included. Widening to 64 bits keeps the subtraction from overflowing.
bool RizUde_League_Info::OnCalculateRizUdeLeague() const {
  const int64_t sinceEnd = int64_t{ServerTimeUtil::instance().GetServerUnixtime()} - end_time;
  return std::abs(sinceEnd) <= LEAGUE_ENDTIME_OFFSET;
}

// The season covers start_time up to but not including end_time.
bool RizUde_League_Info::needToUpdate() const {
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  return _needToUpdate || season_num < 1 || now >= end_time || now < start_time;
}

// The kept fields are copied in before they are judged, so they stay even when this returns false.
// An update flag raised earlier makes needToUpdate true here as well, and therefore stays raised
// until SaveInfo.
bool RizUde_League_Info::LoadInfo() {
  RizUde_League_Info kept;
  bool ok = ReadKept(LocalPrefsKey::rizudeInfoKey, kept);
  if (ok) {
    kept.CopyTo(*this);
    ok = !needToUpdate();
  }
  _needToUpdate = !ok;
  _needToLoad = false;
  return ok;
}

bool RizUde_League_Info::SaveInfo() {
  if (season_num < 1) return false;
  // MakeJson is virtual: called on a RizUde_League, this stores the player's part too, though
  // LoadInfo reads back only the description.
  LocalPrefsHelper::instance().SetString(LocalPrefsKey::rizudeInfoKey, MakeJson());
  _needToLoad = _needToUpdate = false;
  return true;
}

void RizUde_League_Info::CopyTo(RizUde_League_Info& to) const {
  engine::FieldsOf<RizUde_League_Info>().Copy(&to, this);
}

std::string RizUde_League_Info::MakeJson() const { return engine::ToJson(*this); }
std::string RizUde_League::MakeJson() const { return engine::ToJson(*this); }

int RizUde_League_Player::reward_id() const {
  return DbRizUdeReward::instance().GetId(past_ranking, past_percent);
}
int RizUde_League::reward_id() const { return DbRizUdeReward::instance().GetId(past_ranking, past_percent); }

// A pass_time of 0 means not admitted, and one in the future does not count yet.
bool RizUde_League::CanPlay() const {
  return pass_time > 0 && ServerTimeUtil::instance().GetServerUnixtime() >= pass_time &&
         IsInThisHalfMonth(pass_time);
}
bool RizUde_League::CanGetSeasonReward() const {
  return past_ranking >= 1 && !IsInThisHalfMonth(reward_time);
}

}  // namespace Veltharn
