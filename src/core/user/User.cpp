/*
 * Answers what the game asks about the signed-in player from the lists, timers and counters that
 * its User holds: what is owned or locked, and which boxes and rewards are due. Much of it is
 * worked out on each call from a stored time and the server clock in ServerTimeUtil, with prices,
 * shares and unlock conditions looked up in the Db tables. Claims and purchases aren't booked
 * here; only GetAd, GetCountry and Sort change the player.
 */
#include "core/user/User.h"

#include <bit>

#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTimeReward.h"
#include "core/user/BitSet.h"
#include "core/user/Enviroment_Variable.h"
#include "core/user/HalfMonth.h"

namespace Veltharn {

namespace {

constexpr int MonthPremiumDays = 29;

template <class T>
void SortBy(std::vector<std::shared_ptr<T>>& list, auto field) {
  // Stable, so entries with equal ids keep their order and FindBy, which returns the first match,
  // still finds the same one. The list must hold no null pointer.
  std::stable_sort(list.begin(), list.end(),
                   [&](const auto& a, const auto& b) { return (*a).*field < (*b).*field; });
}

}  // namespace

std::shared_ptr<Hero> User::GetHero(int hero_id) const { return FindBy(heros, &Hero::hero_id, hero_id); }
std::shared_ptr<Item> User::GetItem(int item_id) const { return FindBy(items, &Item::item_id, item_id); }
std::shared_ptr<Element> User::GetElement(int element_id) const {
  return FindBy(elements, &Element::element_id, element_id);
}
std::shared_ptr<Room> User::GetRoom(int room_id) const { return FindBy(rooms, &Room::room_id, room_id); }
std::shared_ptr<Quest> User::GetQuest(int type) const { return FindBy(quests, &Quest::type, type); }

std::shared_ptr<Ad> User::GetAd(int ad_id) {
  if (auto ad = FindBy(ads, &Ad::ad_id, ad_id)) return ad;
  // An id in neither the list nor the table gives null and adds nothing.
  if (!DbAd::instance().HasData(ad_id)) return nullptr;
  return ads.emplace_back(std::make_shared<Ad>(ad_id));
}

std::shared_ptr<StageBestRecord> User::GetStageBestRecord(int tier, int stage_type, int map_type,
                                                          int hero_id) const {
  for (const auto& best : best_records)
    if (best->tier == tier && best->stage_type == stage_type && best->map_type == map_type &&
        best->hero_id == hero_id)
      return best;
  return nullptr;
}

void User::GetStageBestScore(int tier, int stage_type, int map_type, int hero_id, int& worldBest,
                             int& heroBest) const {
  // worldBest spans the heroes in this player's own best_records: with 300 for hero 1 and 450 for
  // hero 2 on the track, asking for hero 1 gives 450 and 300. Without a record both stay 0.
  worldBest = heroBest = 0;
  for (const auto& best : best_records)
    if (best->tier == tier && best->stage_type == stage_type && best->map_type == map_type)
      worldBest = std::max(worldBest, best->play_point);
  if (const auto best = GetStageBestRecord(tier, stage_type, map_type, hero_id)) heroBest = best->play_point;
}

const std::string& User::GetCountry() {
  if (country.empty()) country = SupportTool::GetCountryCode();
  return country;
}

bool User::canNameChange() const { return gem >= Enviroment_Variable::NAME_CHANGE_GEM_COST; }
bool User::HasEmoji(int emoji) const { return HasId(emoji_flag, emoji); }
int User::GetEmojiCount() const { return std::popcount(emoji_flag); }
int User::GetCompleteRoomCount() const {
  return static_cast<int>(
      std::count_if(rooms.begin(), rooms.end(), [](const auto& room) { return room->complete; }));
}

bool User::HeroIsLocked(int hero_id, int& lockTextId, std::string& lockTextParam) const {
  lockTextId = 0;
  return IsLocked(DbTier::instance().GetHeroUnlockId(hero_id), DbRoom::instance().GetHeroUnlockId(hero_id),
                  lockTextParam);
}
bool User::EmojiIsLocked(int emoji_id, int& lockTextId, std::string& lockTextParam) const {
  lockTextId = 0;
  return IsLocked(DbTier::instance().GetEmojiUnlockId(emoji_id),
                  DbRoom::instance().GetEmojiUnlockId(emoji_id), lockTextParam);
}
bool User::IsLocked(int tierId, int roomId, std::string& lockTextParam) const {
  lockTextParam.clear();
  // A tier condition decides alone: with tierId 3 a player of tier 2 stays locked out, even when
  // the room is complete. The room counts only when tierId is below 1, and with both ids below 1
  // the thing is open.
  if (tierId >= 1) {
    if (tier >= tierId) return false;
    lockTextParam = DbTier::instance().GetLocalStr(tierId, DbTier_Local::name);
    return true;
  }
  if (roomId < 1) return false;
  const auto room = GetRoom(roomId);
  if (room && room->complete) return false;
  lockTextParam = DbRoom::instance().GetLocalStr(roomId, DbRoom_Local::name);
  return true;
}

int User::TierOf(int atPoint) const {
  return std::min(DbTier::instance().GetTier(std::max(atPoint, 0)), max_tier);
}

int User::box_count() const {
  // Counts back from the time when the fourth box is ready: 11 hours before it, 24 - 11 = 13 hours
  // have passed, which gives 2 boxes.
  const int since = ServerTimeUtil::instance().GetElapsedTime(box_timer - MAX_BOX_COUNT * BoxPeriod);
  return std::min(since / BoxPeriod, MAX_BOX_COUNT);
}
int User::box_cooltime() const {
  // With the same 11 hours to go, 11 modulo 6 leaves 5 hours until the third box.
  return std::max(box_timer - ServerTimeUtil::instance().GetServerUnixtime(), 0) % BoxPeriod;
}
int User::box_buy_rest_count() const {
  // box_buy_count belongs to the day of box_buy_timer; on a later day it no longer counts, without
  // having to be reset first.
  const bool today = ServerTimeUtil::instance().GetServerElapsedDays(box_buy_timer) == 0;
  return MAX_BOX_BUY_COUNT - (today ? box_buy_count : 0);
}
int User::box_buy_cooltime() const { return ServerTimeUtil::instance().GetServerRestTimeToDayLimit(); }
bool User::CanBuyBox() const {
  return box_buy_rest_count() >= 1 && box_count() < MAX_BOX_COUNT &&
         gem >= DbTier::instance().GetInt(tier, DbTier_Int::box_gem_cost);
}

bool User::CanGetTimeReward() const { return GetRestRewardTime() == 0; }
void User::GetTimeReward(int& gold, int& gem, int& dust, int& element) const {
  const auto* row = DbTimeReward::instance().GetRecord(1 + GetCompleteRoomCount());
  // 64 bits, so that the product in `share` can't overflow. It multiplies before it divides, as
  // the fraction alone would come out as 0 below the full time.
  const int64_t elapsed = GetTimeRewardElapsedTime();
  const auto share = [&](DbTimeReward_Int column) {
    return row ? static_cast<int>(row->GetInt(column) * elapsed / DbTimeReward::TIME_REWARD_MAX_TIME) : 0;
  };
  gold = share(DbTimeReward_Int::gold);
  gem = share(DbTimeReward_Int::gem);
  dust = share(DbTimeReward_Int::dust);
  element = share(DbTimeReward_Int::element);
}
int User::GetTimeRewardElapsedTime() const {
  return std::min(ServerTimeUtil::instance().GetElapsedTime(time_reward_timer),
                  DbTimeReward::TIME_REWARD_MAX_TIME);
}
int User::GetRestRewardTime() const {
  return std::max(
      DbTimeReward::TIME_REWARD_COOLTIME - ServerTimeUtil::instance().GetElapsedTime(time_reward_timer), 0);
}

int User::GetMonthPremiumElapsedDays() const {
  return ServerTimeUtil::instance().GetServerElapsedDays(month_premium_timer);
}
int User::GetMonthPremiumCount() const {
  if (month_premium < 1) return 0;
  // The count is month_premium less the days still to come: with 30 it is 1 on day 0, 11 on day
  // 10, and 30 from day 29 on.
  return month_premium + std::min(GetMonthPremiumElapsedDays() - MonthPremiumDays, 0);
}
int User::GetMonthPremiumRestDays() const {
  return month_premium < 1 ? 0 : std::max(MonthPremiumDays - GetMonthPremiumElapsedDays(), 0);
}

bool User::CanGetSeasonReward() const { return past_tier >= 1 && !IsInThisHalfMonth(season_reward_timer); }

void User::Sort() {
  SortBy(heros, &Hero::hero_id);
  SortBy(items, &Item::item_id);
  SortBy(elements, &Element::element_id);
  circle.SortMembers();
}

}  // namespace Veltharn
