/*
 * Checks the player and everything hanging on it: heroes, deck, boxes, quests, guild, season pass
 * and league. Data arrives as JSON read into these objects, the rules then combine it with filled
 * tables and the clock, and some parts go to the local preferences and come back. The first tests
 * flood every field with extreme or wrongly typed values and call the rules just to see them
 * survive. The later ones set an exact second, usually on both sides of midnight in UTC+9, and
 * compare results. Objects such as heroes look up the fixture's current player, so tests replace
 * that player before asking them.
 */
#include "CoreTest.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbQuestType.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbSeasonPass.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTimeReward.h"
#include "core/tables/DbUserLv.h"

namespace Veltharn {
namespace {

class UserTest : public CoreTest {};

// Puts one number into every field and one entry into every list.
struct Flood {
  int number;
  template <class T>
  void operator()(std::string_view, T& value) {
    if constexpr (std::is_same_v<T, bool>)
      value = number != 0;
    else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
      value = static_cast<T>(number);
    else if constexpr (std::is_same_v<T, std::string>)
      value = "[1,2]";
    else if constexpr (
        requires { value.resize(1); } || requires { value.fill(0); }) {
      // Lists grow to one entry, while fixed arrays keep their size and have every slot filled.
      if constexpr (requires { value.resize(1); }) value.resize(1);
      for (auto& entry : value) (*this)({}, entry);
    } else if constexpr (requires { *value; }) {
      // A pointer gets a fresh object first, so the rules never meet a null entry here.
      value = std::make_shared<typename T::element_type>();
      value->VisitFields(*this);
    } else
      value.VisitFields(*this);
  }
};

// All rules at once: none may fail, whatever the server sent.
void AskEverything(User& user) {
  // Results are thrown away: a call fails only by crashing or by not returning.
  int a, b, c, d;
  std::string text;
  user.level();
  // The flooded tier doubles as hero, emoticon and ad id, so the extreme numbers also arrive as
  // arguments.
  user.HeroIsLocked(user.tier, a, text);
  user.EmojiIsLocked(user.tier, a, text);
  user.GetStageBestScore(user.tier, 1, 1, 1, a, b);
  user.HasEmoji(user.tier);
  user.CanBuyBox();
  user.box_cooltime();
  user.box_buy_cooltime();
  user.GetTimeReward(a, b, c, d);
  user.GetRestRewardTime();
  user.GetMonthPremiumCount();
  user.GetMonthPremiumRestDays();
  user.CanGetSeasonReward();
  // May append an entry to ads, so it runs before the loop over them.
  user.GetAd(user.tier);
  user.Sort();
  user.deck.IsValid();
  for (const auto& hero : user.heros) {
    hero->CanLevelUp();
    hero->CanSkillLevelUp();
    hero->IsMaxLevel();
    hero->GetCurrentLevelUpToken();
    hero->GetHp();
  }
  for (const auto& item : user.items) {
    item->CanLevelUp();
    item->GetCurrentLevelUpToken();
    item->GetValue();
  }
  for (const auto& quest : user.quests) quest->canRewarded();
  for (const auto& ad : user.ads) ad->canRewarded(), ad->canRestCount(), ad->restTime();
  for (const auto& room : user.rooms) room->HasItem(room->room_id), room->CanComplete();
  for (const auto& best : user.best_records) best->canRewarded(), best->isMax();
  for (const auto& member : user.circle.members)
    member->GetContribution(), member->reward_id(), member->canRequest();
  user.circle.CanLeave();
  user.circle.GetNewChatCount();
  user.circle.rest_member_count();
  user.season_pass.CanPassReward(user.tier);
  user.season_pass.SeasonEndsTimer();
  user.season_pass.needToUpdate();
  user.rizude.CanPlay();
  user.rizude.CanGetSeasonReward();
  user.rizude.OnCalculateRizUdeLeague();
  user.rizude.heros();
}

TEST_F(UserTest, AnyNumbersFromTheServerAreHarmless) {
  Fill<DbTier>("point,hero_ids", {"1,0,[1]", "2,9,"});
  // The second row makes the lowest number a known ad with a period of zero, which must not end in
  // a division.
  Fill<DbAd>("period,max,cooltime", {"1,86400,3,9", "-2147483648,0,0,0"});
  // The lowest int is written as a subtraction because 2147483648 does not fit the type.
  for (const int number : {0, 1, -1, 2147483647, -2147483647 - 1}) {
    user = std::make_shared<User>();
    user->VisitFields(Flood{number});
    // Replacing the player first matters, because hero and item rules look up the current one.
    AskEverything(*user);
    const std::string json = engine::ToJson(*user);
    // Whatever was stored must be written, read and written again without a change.
    EXPECT_EQ(engine::ToJson(*Read<User>(json)), json);
  }
}

TEST_F(UserTest, AnswersWithWrongTypesAreRefused) {
  user->VisitFields(Flood{1});
  const std::string good = engine::ToJson(*user);
  int refused = 0, accepted = 0;
  for (size_t colon = good.find(':'); colon != good.npos; colon = good.find(':', colon + 1)) {
    // The cut ends at the first comma or bracket. For a nested object, a list or the text "[1,2]"
    // this leaves a torn remainder, so malformed JSON is covered along with wrong types.
    const size_t end = good.find_first_of(",}]", colon);
    for (const char* value : {"null", "{}", "[]", "\"x\"", "1e30", "-1.5", "[[[", "99999999999999999999"}) {
      User other;
      const std::string changed = good.substr(0, colon + 1) + value + good.substr(end);
      // Reading may refuse or accept, but an accepted player must withstand all the rules.
      if (!engine::FromJson(changed, other)) {
        ++refused;
        continue;
      }
      ++accepted;
      AskEverything(other);
    }
  }
  // Keeps the loop from passing with only one of the two outcomes, for example when every text is
  // refused.
  EXPECT_GT(refused, 1000);
  EXPECT_GT(accepted, 100);
}

TEST_F(UserTest, KeysFollowTheFields) {
  const auto read = Read<User>(
      R"({"country":"kr","_exp":9,"heros":null,"unknown":{"a":[1]},"deck":{"heros":[1,2,3,4],"items":[5]}})");
  EXPECT_EQ(read->GetCountry(), "kr");
  // The fourth hero does not fit the three slots and is dropped; item slots that are not sent stay
  // 0.
  EXPECT_EQ(read->deck.heros, (std::array{1, 2, 3}));
  EXPECT_EQ(read->deck.items[8], 0);
  EXPECT_EQ(read->level(), 1);
  EXPECT_EQ(Element(7, 3).ToString(), R"({"element_id":7,"count":3})");
  // Pins the names and the order of the keys as well as the defaults.
  EXPECT_EQ(engine::ToJson(Hero()), R"({"hero_id":0,"level":0,"skill_level":0,"token":0,"token_gold":0})");
}

TEST_F(UserTest, PlayerLevel) {
  user->exp = 50;
  EXPECT_EQ(user->level(), 0);  // tables are not loaded yet
  Fill<DbUserLv>("exp", {"1,0", "2,50"});
  // The level follows from the exp at each call, so filling the table is enough to change it.
  EXPECT_EQ(user->level(), 2);
}

TEST_F(UserTest, LevellingAHeroUp) {
  Fill<DbHero>("grade,hp,hp_up,skill_elements", {"1,2,200,5,\"[5,1]\""});
  // Token costs are running totals: 3 for level 1, then 7 for level 2. The gold of 0 in row 3
  // marks the last level.
  Fill<DbHeroLv>("token2,gold2", {"1,3,100", "2,7,200", "3,7,0"});
  Fill<DbHeroSkillLv>("gold,element1_count,element3_count", {"0,50,3,1", "1,0,0,0"});
  Fill<DbElement>("type,grade", {"1,1,1", "5,2,3"});
  user = Read<User>(
      R"({"gold":199,"heros":[{"hero_id":1,"level":2,"token":7}],"elements":[{"element_id":1,"count":3}]})");
  const auto hero = user->GetHero(1);
  // The 3 tokens of level 1 are taken off both numbers, so 7 held and 7 needed show as 4 of 4.
  EXPECT_EQ(hero->GetCurrentToken(), 4);
  EXPECT_EQ(hero->GetCurrentLevelUpToken(), 4);
  EXPECT_EQ(hero->GetHp(), 205);
  // The step from level 2 costs 200 gold and one coin is missing.
  EXPECT_FALSE(hero->CanLevelUp());
  user->gold = 200;
  EXPECT_TRUE(hero->CanLevelUp());
  hero->token = 6;
  EXPECT_FALSE(hero->CanLevelUp());
  hero->token = 0;
  // Without tokens the hero counts as level 1, although its level field still holds 2.
  EXPECT_EQ(hero->GetLevel(), 1);

  EXPECT_EQ(hero->GetSkillElementId(), 1);
  // The skill needs three of the grade 1 element and one of the grade 3 element, and the player
  // has only the first.
  EXPECT_FALSE(hero->CanSkillLevelUp());
  user->elements.push_back(std::make_shared<Element>(5, 1));
  EXPECT_TRUE(hero->CanSkillLevelUp());
  user->gold = 49;
  EXPECT_FALSE(hero->CanSkillLevelUp());
  // A screen may keep the hero while an answer replaces the player.
  user = std::make_shared<User>();
  EXPECT_FALSE(hero->CanLevelUp());
}

TEST_F(UserTest, DeckSlots) {
  user = Read<User>(R"({"heros":[{"hero_id":1}],"deck":{"heros":[1,2,1],"items":[0,4]}})");
  // Hero 1 fills the first and the last slot; the last one is reported.
  EXPECT_EQ(user->deck.GetHeroIndex(1), 2);
  EXPECT_EQ(user->deck.GetItemIndex(4), 1);
  EXPECT_EQ(user->deck.GetItemIndex(9), -1);
  // Hero 2 and item 4 are in the deck but the player owns neither. Values of 0 and below count as
  // empty slots, which is why the changes below make the deck valid.
  EXPECT_FALSE(user->deck.IsValid());
  user->deck.heros[1] = -1;
  user->deck.items[1] = 0;
  EXPECT_TRUE(user->deck.IsValid());
}

TEST_F(UserTest, RewardBoxes) {
  const int now = Time(2024, 5, 10, 12);
  At(now);
  // The timer is when all four boxes are full, and each box takes six hours. Seven hours ahead
  // means two boxes are missing and the next comes in one hour. Exactly six hours ahead means one
  // is missing with nothing left to wait, and 25 hours would miss five, so the count stops at 0.
  const int cases[][3] = {{now, 4, 0},
                          {0, 4, 0},
                          {now + 1, 3, 1},
                          {now + 7 * 3600, 2, 3600},
                          {now + 6 * 3600, 3, 0},
                          {now + 25 * 3600, 0, 3600}};
  for (const auto& [timer, count, rest] : cases) {
    user->box_timer = timer;
    EXPECT_EQ(user->box_count(), count) << timer - now;
    EXPECT_EQ(user->box_cooltime(), rest) << timer - now;
  }
  // Purchases of the day end at midnight UTC+9.
  Fill<DbTier>("box_gem_cost", {"1,30"});
  user->tier = 1;
  user->gem = 30;
  user->box_buy_count = 5;
  user->box_buy_timer = Time(2024, 12, 31, 23, 59, 59);
  At(user->box_buy_timer);
  EXPECT_EQ(user->box_buy_cooltime(), 1);
  user->box_timer = user->box_buy_timer + 3600;
  // All five purchases of the day are used, even with enough gems. One second later a new day and
  // a new year begin.
  EXPECT_FALSE(user->CanBuyBox());
  At(2025, 1, 1);
  EXPECT_EQ(user->box_buy_rest_count(), 5);
  EXPECT_EQ(user->box_buy_cooltime(), 86400);
  // 30 gems are exactly the price, which is enough.
  EXPECT_TRUE(user->CanBuyBox());
  user->gem = 29;
  EXPECT_FALSE(user->CanBuyBox());
}

TEST_F(UserTest, TimeReward) {
  // Rows hold the amounts for a whole day, and the row is the number of complete rooms plus one.
  Fill<DbTimeReward>("gold,gem,dust,element", {"1,2400,24,47,0", "2,4800,48,0,0"});
  const int start = Time(2024, 5, 10);
  user->time_reward_timer = start;
  int gold, gem, dust, element;
  At(start + 3599);
  EXPECT_FALSE(user->CanGetTimeReward());
  At(start + 3600);
  EXPECT_TRUE(user->CanGetTimeReward());
  user->GetTimeReward(gold, gem, dust, element);
  // One hour is a 24th of the day. 47 dust would be 1.96 and is rounded down to 1.
  EXPECT_EQ(std::tuple(gold, gem, dust, element), std::tuple(100, 1, 1, 0));
  user->rooms.push_back(Read<Room>(R"({"complete":true})"));
  At(start + 3 * 86400);
  user->GetTimeReward(gold, gem, dust, element);
  // Three days pay no more than one day, now from row 2.
  EXPECT_EQ(std::tuple(gold, gem, dust, element), std::tuple(4800, 48, 0, 0));
  user->rooms.push_back(user->rooms[0]);
  user->GetTimeReward(gold, gem, dust, element);
  // Two complete rooms ask for row 3, which does not exist, so nothing is paid.
  EXPECT_EQ(gold, 0);
}

TEST_F(UserTest, HalfMonthSeasons) {
  const struct {
    int last, now;
    bool sameSeason;
  } cases[] = {
      {Time(2024, 5, 1), Time(2024, 5, 15, 23, 59, 59), true},
      {Time(2024, 5, 15, 23, 59, 59), Time(2024, 5, 16), false},
      {Time(2024, 5, 16), Time(2024, 5, 31, 23, 59, 59), true},
      {Time(2024, 12, 31, 23, 59, 59), Time(2025, 1, 1), false},
      {Time(2023, 5, 10), Time(2024, 5, 10), false},
  };
  // A reward needs a past tier or ranking besides a new season; both are cleared at the end to
  // show it.
  user->past_tier = user->rizude.past_ranking = 1;
  for (const auto& [last, now, sameSeason] : cases) {
    At(now);
    user->season_reward_timer = user->rizude.reward_time = user->rizude.pass_time = last;
    EXPECT_EQ(user->CanGetSeasonReward(), !sameSeason) << now;
    EXPECT_EQ(user->rizude.CanGetSeasonReward(), !sameSeason) << now;
    EXPECT_EQ(user->rizude.CanPlay(), sameSeason) << now;
  }
  // 366 days lead from 10 May 2023 to 10 May 2024, because 29 February 2024 lies between.
  user->rizude.pass_time = Time(2023, 5, 10) + 366 * 86400 + 1;  // admitted a second from now
  EXPECT_FALSE(user->rizude.CanPlay());
  user->past_tier = user->rizude.past_ranking = 0;
  EXPECT_FALSE(user->CanGetSeasonReward() || user->rizude.CanGetSeasonReward());
}

TEST_F(UserTest, MonthPremium) {
  user->month_premium = 30;
  // Bought an hour before midnight, yet that day counts as the first. At midnight, one hour later,
  // the second day has begun.
  user->month_premium_timer = Time(2024, 2, 10, 23);
  // Columns are days since the purchase, days used and days left. Used and left add up to 30, and
  // after the last day they stay at 30 and 0.
  const int cases[][3] = {{0, 1, 29}, {1, 2, 28}, {28, 29, 1}, {29, 30, 0}, {40, 30, 0}};
  for (const auto& [days, count, rest] : cases) {
    At(Time(2024, 2, 10) + days * 86400);
    EXPECT_EQ(user->GetMonthPremiumCount(), count) << days;
    EXPECT_EQ(user->GetMonthPremiumRestDays(), rest) << days;
  }
}

TEST_F(UserTest, LocksOfHeroesAndEmoticons) {
  Fill<DbTier>("hero_ids,emoji_ids", {"2,[5],", "3,,[32]"});
  Fill<DbRoom>("hero_ids", {"1,[5]", "2,[6]"});
  int textId;
  std::string text;
  user->tier = 1;
  // Hero 5 waits for tier 2 and hero 6 for room 2. Hero 7 is in no table row and is therefore
  // free.
  EXPECT_TRUE(user->HeroIsLocked(5, textId, text));
  EXPECT_TRUE(user->HeroIsLocked(6, textId, text));
  EXPECT_FALSE(user->HeroIsLocked(7, textId, text));
  user->tier = 2;
  // The tier alone is enough, although room 1 also lists hero 5 and is not complete.
  EXPECT_FALSE(user->HeroIsLocked(5, textId, text));
  EXPECT_TRUE(user->EmojiIsLocked(32, textId, text));
  user->rooms.push_back(Read<Room>(R"({"room_id":2})"));
  // Having the room is not enough; it must be complete.
  EXPECT_TRUE(user->HeroIsLocked(6, textId, text));
  user->rooms[0]->complete = true;
  EXPECT_FALSE(user->HeroIsLocked(6, textId, text));

  // Emoticon n is bit n - 1, so this sets 1 and 32. Ids 0 and 33 would need a shift outside the 32
  // bits.
  user->emoji_flag = 0x80000001;
  EXPECT_TRUE(user->HasEmoji(1) && user->HasEmoji(32));
  EXPECT_FALSE(user->HasEmoji(0) || user->HasEmoji(33) || user->HasEmoji(2));
  EXPECT_EQ(user->GetEmojiCount(), 2);
}

TEST_F(UserTest, BestScores) {
  user = Read<User>(
      R"({"best_records":[{"tier":1,"stage_type":3,"map_type":2,"hero_id":3,"play_point":900,"step":5},
      {"tier":1,"stage_type":3,"map_type":2,"hero_id":5,"play_point":1200},{"tier":2,"play_point":9999}]})");
  int worldBest, heroBest;
  user->GetStageBestScore(1, 3, 2, 3, worldBest, heroBest);
  // The first number is the best of all heroes, the second that of hero 3 alone. The 9999 belongs
  // to tier 2 and must not leak in.
  EXPECT_EQ(std::pair(worldBest, heroBest), std::pair(1200, 900));
  user->GetStageBestScore(1, 3, 2, 9, worldBest, heroBest);
  EXPECT_EQ(std::pair(worldBest, heroBest), std::pair(1200, 0));
  // Row 5 is the last, so step 5 is the maximum, and 900 points miss its goal by one.
  Fill<DbBestRecord>("point", {"4,1", "5,901"});
  EXPECT_TRUE(user->best_records[0]->isMax());
  EXPECT_FALSE(user->best_records[0]->canRewarded());
}

TEST_F(UserTest, DailyQuestsStartAnewAtMidnight) {
  // Tab 1 marks the type that starts over each day; types 2 and 31 keep their progress.
  Fill<DbQuestType>("tab", {"1,1", "2,0", "31,0"});
  Fill<DbQuest>("type,step,value", {"11,1,1,5", "13,1,3,7", "23,2,3,7"});
  user = Read<User>(
      R"({"quests":[{"type":1,"step":3,"achieved":7},{"type":2,"step":3,"achieved":7},{"type":31}]})");
  const auto daily = user->GetQuest(1), other = user->GetQuest(2);
  daily->timer = other->timer = Time(2024, 5, 15);
  At(2024, 5, 15, 23, 59, 59);
  EXPECT_EQ(daily->quest_id(), 13);
  EXPECT_TRUE(daily->canRewarded());
  At(2024, 5, 16);
  // The stored step is still 3, but after midnight the daily quest answers as step 1 with nothing
  // achieved.
  EXPECT_EQ(daily->quest_id(), 11);
  EXPECT_EQ(daily->current_achieved(), 0);
  EXPECT_TRUE(other->canRewarded());
  // There is no row for step 4 of type 2, so no quest follows.
  EXPECT_EQ(other->next_quest_id(), 0);
  // This type counts as achieved once although no progress was sent.
  EXPECT_EQ(user->GetQuest(31)->current_achieved(), 1);
}

TEST_F(UserTest, AdSlots) {
  Fill<DbAd>("period,max,cooltime,ad_unit_id", {"1,86400,3,60,unit", "2,0,1,600,"});
  EXPECT_EQ(user->GetAd(9), nullptr);
  const auto ad = user->GetAd(1), cooling = user->GetAd(2);
  // Asking for a known ad adds its entry, the same object is returned from then on, and the
  // unknown id 9 added none.
  EXPECT_EQ(user->ads.size(), 2u);
  EXPECT_EQ(user->GetAd(1), ad);
  EXPECT_TRUE(ad->HasAd());
  EXPECT_FALSE(cooling->HasAd());
  ad->timer = cooling->timer = Time(2024, 5, 10, 23, 59, 30);
  ad->count = 2;
  At(2024, 5, 10, 23, 59, 40);
  EXPECT_FALSE(ad->canRewarded());
  // The cool-down has 50 seconds left, but midnight is 20 seconds away.
  EXPECT_EQ(ad->restTime(), 20);  // the day ends before the cool-down
  EXPECT_EQ(ad->canRestCount(), 1);
  ad->count = 3;
  EXPECT_EQ(ad->canRestCount(), 0);
  At(2024, 5, 11);
  EXPECT_TRUE(ad->canRewarded());
  EXPECT_EQ(ad->canRestCount(), 3);
  At(cooling->timer + 300);
  // With a period of 0 only the cool-down of 600 seconds decides.
  EXPECT_FALSE(cooling->canRewarded());
  EXPECT_EQ(cooling->restTime(), 300);
  At(cooling->timer + 600);
  EXPECT_TRUE(cooling->canRewarded());
}

TEST_F(UserTest, RoomsAreCompleteWithAllPieces) {
  Fill<DbRoomItem>("room_id,slot", {"1,1,0", "2,1,1", "3,1,2"});
  // 5 is binary 101: the pieces of slots 0 and 2 are there, slot 1 is missing.
  const auto room = Read<Room>(R"({"room_id":1,"item_flag":5})");
  EXPECT_FALSE(room->HasItem(-1) || room->HasItem(1) || room->CanComplete());
  room->item_flag = 7;
  EXPECT_TRUE(room->CanComplete());
  room->room_id = 2;
  // A room without any pieces in the table is not complete, even though none of them is missing.
  EXPECT_FALSE(room->HasAllItems());
}

TEST_F(UserTest, GuildMembers) {
  Fill<DbCircleLv>("exp,max_members", {"1,0,20", "2,100,25"});
  // The player's tag is ME and the member's is me, so tags must match without regard to case.
  user = Read<User>(R"({"tag":"ME","circle":{"tag":"G","exp":100,"join_type":1,"members":[
      {"tag":"a","rank":1},{"tag":"me","rank":3},{"tag":"c","rank":0},{"tag":"d","rank":2}]}})");
  user->Sort();
  Circle& circle = user->circle;
  // Sorted by rank from high to low.
  EXPECT_EQ(circle.members[0]->tag + circle.members[1]->tag + circle.members[2]->tag, "meda");
  // Level 2 holds 25, and only three of the four members count: rank 0 takes no place.
  EXPECT_EQ(circle.rest_member_count(), 22);
  EXPECT_EQ(circle.leader(), circle.user());
  EXPECT_TRUE(circle.HasCircleInfo());
  // The leader cannot leave while others with a real rank remain.
  EXPECT_FALSE(circle.CanLeave());
  circle.members[1]->rank = circle.members[2]->rank = CircleMembership::Reserved;
  EXPECT_TRUE(circle.CanLeave());

  const auto own = circle.user();
  Circle answer;
  answer.circle_point = 5;
  // The answer has no guild tag and no members, so the player is out of the guild. The points are
  // taken over, while join_type, which the answer never set, keeps its value.
  answer.CopyTo(circle, true);
  EXPECT_FALSE(circle.HasCircleInfo());
  EXPECT_EQ(circle.join_type, 1);
  EXPECT_EQ(circle.circle_point, 5);
  EXPECT_EQ(circle.rank(), CircleMembership::None);
  // The removed member stays usable because the test holds its own pointer.
  EXPECT_EQ(own->tag, "me");
}

TEST_F(UserTest, GuildDaysAndWeeks) {
  const auto member = Read<Circle_Member>(R"({"donate_count":5,"contribution":40})");
  member->donate_timer = member->request_timer = member->contribution_timer =
      Time(2024, 5, 11, 23, 59, 59);  // Saturday
  At(member->donate_timer);
  EXPECT_EQ(member->rest_donate_count(), 0);
  EXPECT_FALSE(member->canRequest());
  EXPECT_EQ(member->GetContribution(), 40);
  EXPECT_EQ(member->TimeRemain(), 1);
  At(2024, 5, 12);
  // Five donations are allowed each day and return at midnight.
  EXPECT_EQ(member->rest_donate_count(), 5);
  EXPECT_TRUE(member->canRequest());
  // Contribution is counted by week, and a new week starts on Sunday.
  EXPECT_EQ(member->GetContribution(), 0);
}

TEST_F(UserTest, NewLinesInTheGuild) {
  const auto circle = Read<Circle>(R"({"logs":[{"time":5},{"time":6}],"chat_logs":[{"time":7}],
      "members":[{"request":9,"request_timer":6},{"request":9,"request_timer":6,"donation":9},{"request_timer":6}]})");
  // Without a stored time of the last reading nothing counts as new.
  EXPECT_EQ(circle->GetNewChatCount(), 0);
  LocalPrefs().SetInt(LocalPrefsKey::userLastReadChatKey, 5);
  // Newer than 5 are the log at 6, the chat line at 7 and the first member's request. The second
  // request is already filled, 9 of 9, and the third member asked for nothing.
  EXPECT_EQ(circle->GetNewChatCount(), 3);
}

TEST_F(UserTest, SeasonPassSteps) {
  Fill<DbSeasonPass>("point", {"1,0", "2,10", "3,20", "4,30", "5,40", "40,50"});
  const auto pass =
      Read<SeasonPass>(R"({"point":45,"free_flag":4,"pass_flag":0,"infos":[{"id":1},{"id":5}]})");
  // free_flag 4 is bit 2, the mark of step 3, so that reward has been taken.
  EXPECT_FALSE(pass->CanFreeReward(3));
  EXPECT_TRUE(pass->CanFreeReward(4));
  // Step 0 does not exist, 6 has no row, and 40 needs 50 points where only 45 are there.
  EXPECT_FALSE(pass->CanFreeReward(0) || pass->CanFreeReward(6) || pass->CanFreeReward(40));
  EXPECT_FALSE(pass->CanPassReward(3));
  pass->has_pass = true;
  EXPECT_TRUE(pass->CanPassReward(3));
  // Step 35 would be bit 34; a shift that wraps would land on bit 2, which free_flag has set.
  EXPECT_FALSE(pass->IsReceiveReward(35, true));  // 32 steps have a mark
  // Measured by the infos, which end at step 5, and not by the table, which goes on to 40.
  EXPECT_TRUE(pass->IsCompleteSeasonPass());
}

TEST_F(UserTest, SeasonPassStepsAreKept) {
  const auto answer =
      Read<SeasonPass>(R"({"season_num":4,"has_pass":true,"infos":[{"id":1,"free_reward":"{}"}]})");
  answer->end_time = Time(2024, 5, 16);
  EXPECT_TRUE(answer->SaveInfo());
  SeasonPass later;
  later.season_num = 4;
  later.end_time = answer->end_time;
  // Season and end time are known but the steps are not, which is when the saved copy is wanted.
  EXPECT_TRUE(later.needToLoad());
  EXPECT_TRUE(later.LoadInfo());
  // Only the steps come back from the copy; has_pass has to come from the server.
  EXPECT_FALSE(later.needToLoad() || later.needToUpdate() || later.has_pass);
  EXPECT_EQ(later.LastPassStep(), 1);
  At(2024, 5, 16);
  // The second of end_time itself already belongs to the next season.
  EXPECT_TRUE(later.needToUpdate());

  later.season_num = 5;
  EXPECT_FALSE(later.LoadInfo());
  later.season_num = 4;
  LocalPrefs().SetString(LocalPrefsKey::seasonPassInfoKey, R"({"infos":[{"id":"x"}]})");
  EXPECT_FALSE(later.LoadInfo());
  // A copy that cannot be read leaves the steps already held untouched.
  EXPECT_EQ(later.LastPassStep(), 1);
  EXPECT_FALSE(SeasonPass().SaveInfo());
}

TEST_F(UserTest, LeagueSeasonIsKept) {
  user = Read<User>(
      R"({"rizude":{"season_num":4,"hero_json":"[3,5,8]","item_json":"[x","rankers":[{"tag":"a"}],"point":9}})");
  user->rizude.end_time = Time(2024, 5, 16);
  EXPECT_TRUE(user->rizude.SaveInfo());
  EXPECT_NE(LocalPrefs().GetString(LocalPrefsKey::rizudeInfoKey).find(R"("rankers":[{)"), std::string::npos);

  RizUde_League later;
  EXPECT_TRUE(later.LoadInfo());
  EXPECT_EQ(later.heros(), (std::vector<int>{3, 5, 8}));
  // A list that cannot be parsed reads as empty, as does one that was never sent. Rankers are in
  // the saved text but are not taken back.
  EXPECT_TRUE(later.items().empty() && later.maps().empty() && later.rankers.empty());
  EXPECT_EQ(later.point, 0);

  At(later.end_time + 600);
  EXPECT_EQ(later.SeasonRemainingTime(), 0);
  // The league is being calculated for ten minutes after its end, including the last second.
  EXPECT_TRUE(later.OnCalculateRizUdeLeague());
  At(later.end_time + 601);
  EXPECT_FALSE(later.OnCalculateRizUdeLeague());
  RizUde_League ended;
  EXPECT_FALSE(ended.LoadInfo());
  // Loading reports failure after the season, yet the season number has been taken over.
  EXPECT_EQ(ended.season_num, 4);
  At(2024, 5, 10);
  // The failed load is remembered, so turning the clock back does not make the copy good again;
  // SaveInfo lifts this.
  EXPECT_FALSE(ended.LoadInfo());  // asks the server first
  EXPECT_TRUE(ended.needToUpdate());
  EXPECT_TRUE(ended.SaveInfo());
  EXPECT_FALSE(ended.needToUpdate());
  LocalPrefs().SetString(LocalPrefsKey::rizudeInfoKey, "{\"season_num\":7");
  EXPECT_FALSE(ended.LoadInfo());
  // The torn text names season 7, and nothing of it may be taken over.
  EXPECT_EQ(ended.season_num, 4);
}

}  // namespace
}  // namespace Veltharn
