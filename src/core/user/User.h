// The signed-in player, as the server sends it with nearly every answer.
#pragma once
#include "core/user/Ad.h"
#include "core/user/Circle.h"
#include "core/user/Hero.h"
#include "core/user/Quest.h"
#include "core/user/RizUde_League.h"
#include "core/user/Room.h"
#include "core/user/SeasonPass.h"

namespace Veltharn {

// The first entry whose field has the value, or null.
template <class T, class Owner, class Value>
std::shared_ptr<T> FindBy(const std::vector<std::shared_ptr<T>>& list, Value Owner::*field,
                          const std::type_identity_t<Value>& value) {
  for (const auto& entry : list)
    if ((*entry).*field == value) return entry;
  return nullptr;
}

struct User : Player {
  static constexpr int MaxStageTime = 185;  // seconds that a race can take
  static constexpr int MAX_BOX_COUNT = 4, MAX_BOX_BUY_COUNT = 5;
  static constexpr int BoxPeriod = 6 * 3600;  // seconds until a reward box is full

  std::string version;
  int season_version = 0;
  int serverCheckStartTime = 0, serverCheckEndTime = 0;  // maintenance
  int serverTime = 0;
  std::string cert;       // goes with every request
  std::string social_id;  // of the linked games service
  int gold = 0, gem = 0, box_key = 0, dust = 0, mileage = 0;
  int tutorial = 0;         // step of the guide quest
  uint32_t emoji_flag = 0;  // bit id - 1: owned
  int box_timer = 0;        // when the fourth reward box is ready
  int box_buy_timer = 0, box_buy_count = 0;
  int time_reward_timer = 0;
  int month_premium = 0, month_premium_timer = 0;
  int past_tier = 0, max_tier = 0;  // of the last season; ever reached
  int season_reward_timer = 0;
  bool ad_free = false;
  SeasonPass season_pass;
  std::vector<std::shared_ptr<Hero>> heros;
  std::vector<std::shared_ptr<Item>> items;
  std::vector<std::shared_ptr<Element>> elements;
  std::vector<std::shared_ptr<Room>> rooms;
  std::vector<std::shared_ptr<Ad>> ads;
  StageRecord record;
  std::vector<std::shared_ptr<StageUserRecord>> records;
  std::vector<std::shared_ptr<StageBestRecord>> best_records;
  std::vector<std::shared_ptr<Quest>> quests;
  Circle circle;
  RizUde_League rizude;
  FIELDS(Player, version, season_version, serverCheckStartTime, serverCheckEndTime, serverTime, cert,
         social_id, gold, gem, box_key, dust, mileage, tutorial, emoji_flag, box_timer, box_buy_timer,
         box_buy_count, time_reward_timer, month_premium, month_premium_timer, past_tier, max_tier,
         season_reward_timer, ad_free, season_pass, heros, items, elements, rooms, ads, record, records,
         best_records, quests, circle, rizude)

  // Null when the player has no such thing. What is handed out stays valid when an answer replaces the
  // player.
  std::shared_ptr<Hero> GetHero(int hero_id) const;
  std::shared_ptr<Item> GetItem(int item_id) const;
  std::shared_ptr<Element> GetElement(int element_id) const;
  std::shared_ptr<Room> GetRoom(int room_id) const;
  std::shared_ptr<Quest> GetQuest(int type) const;
  std::shared_ptr<Ad> GetAd(int ad_id);  // adds those that the server has not sent yet
  std::shared_ptr<StageBestRecord> GetStageBestRecord(int tier, int stage_type, int map_type,
                                                      int hero_id) const;
  void GetStageBestScore(int tier, int stage_type, int map_type, int hero_id, int& worldBest,
                         int& heroBest) const;

  const std::string& GetCountry() override;
  bool canNameChange() const;
  bool HasEmoji(int emoji) const;
  int GetEmojiCount() const;
  int GetCompleteRoomCount() const;
  // `lockTextParam` becomes the name of the tier or room that opens it.
  bool HeroIsLocked(int hero_id, int& lockTextId, std::string& lockTextParam) const;
  bool EmojiIsLocked(int emoji_id, int& lockTextId, std::string& lockTextParam) const;

  // Reward boxes: one in six hours, four at most; more for gems.
  int box_count() const;
  int box_cooltime() const;
  int box_buy_rest_count() const;
  int box_buy_cooltime() const;
  bool CanBuyBox() const;
  int TierOf(int atPoint) const;  // never above the highest one reached

  bool CanGetTimeReward() const;
  void GetTimeReward(int& gold, int& gem, int& dust, int& element) const;
  int GetTimeRewardElapsedTime() const;
  int GetRestRewardTime() const;

  int GetMonthPremiumCount() const;
  int GetMonthPremiumRestDays() const;
  bool CanGetSeasonReward() const;

  void Sort();

 private:
  int GetMonthPremiumElapsedDays() const;
  bool IsLocked(int tierId, int roomId, std::string& lockTextParam) const;
};

}  // namespace Veltharn
