/*
 * Checks what the requests send, what their answers change in the player, which rewards are listed
 * from that change, and which calls are refused before anything is sent. The constructor fills
 * small tables, and SignIn gives a player whose holdings fit their prices closely. Expect runs a
 * request with a queued answer, while Refused runs one that must not reach the network. Tests that
 * call a request directly queue the answer first; without one the request stays open, which the
 * deck test relies on.
 */
#include "core/tables/DbAd.h"
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbSeasonPass.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbTier.h"
#include "net/NetTest.h"

namespace Veltharn {
namespace {

using Ask = std::function<void(DataMngr&, DataMngr::Callback)>;

class RequestTest : public NetTest {
 protected:
  // Each row starts with its key, which the column names leave out: `1,5,100` in DbHeroLv is level
  // 1, 5 tokens and 100 gold, and DbRoomItem 204 is slot 4 of room 2. The doubled quotes in DbShop
  // are CSV quoting, so row 1 costs `{"gem":100}`.
  RequestTest() {
    Fill<DbAd>("period,max,cooltime", {"1,0,5,0"});
    Fill<DbBestRecord>("point,reward_gem", {"1,100,5", "2,1000,5"});
    Fill<DbElement>("grade,price_dust,price_gem", {"5,1,50,2", "7,1,50,2"});
    Fill<DbEmoji>("reward_from", {"1,1", "6,2"});
    Fill<DbGrade>("hero_mileage_token,item_mileage_token", {"1,10,0"});
    Fill<DbHero>("grade,skill_elements", {"1,1,[5]", "2,1,[5]"});
    Fill<DbHeroLv>("token1,gold1", {"1,5,100", "2,12,200", "3,0,0"});
    Fill<DbHeroSkillLv>("gold,element1_count", {"0,50,2", "1,60,3"});
    Fill<DbItem>("grade", {"3,1"});
    Fill<DbItemLv>("token1,gold1", {"1,5,100", "2,12,200", "3,0,0"});
    Fill<DbQuest>("type,step,value", {"101,1,1,3", "311,31,1,3"});
    Fill<DbRoom>("tier", {"1,1", "2,2", "3,3"});
    Fill<DbRoomItem>("room_id,slot,gold,elem_id1,elem_cnt1,elem_id2,elem_cnt2,elem_id3,elem_cnt3",
                     {"204,2,4,100,5,2,7,1,8,0"});
    Fill<DbSeasonPass>("point", {"1,50", "2,110"});
    Fill<DbShop>("cost", {R"(1,"{""gem"":100}")", R"(2,"{""month_premium"":1}")"});
    Fill<DbTier>("point,box_key_cost,box_gem_cost", {"1,0,10,30", "2,200,10,30"});
  }

  // Two heroes, an item, two kinds of elements and a room.
  void SignIn(const std::string& more = "") {
    NetTest::SignIn(Things + R"(,"box_timer":)" + std::to_string(Now() + 6 * 3600) +
                    (more.empty() ? "" : "," + more));
  }
  // Sized to the tables: 150 dust pays for 3 of element 7 at 50 each but not for 4, and 10 box
  // keys are just enough for a box on tier 2. The tests below count on these numbers, so a change
  // here moves their expected rewards.
  static inline const std::string Things =
      R"("tier":2,"max_tier":2,"tutorial":4,"gold":1000,"gem":200,"dust":150,"mileage":10000,"box_key":10,)"
      R"("heros":[{"hero_id":1,"level":1,"token":5}],"items":[{"item_id":3,"level":1,"token":5}],)"
      R"("elements":[{"element_id":5,"count":5},{"element_id":7,"count":5}],"rooms":[{"room_id":2}],)"
      R"("quests":[{"type":1,"step":1,"achieved":3,"timer":1},{"type":31,"step":1,"achieved":3,"timer":1}],)"
      R"("records":[{"record_tag":"r1","rewardable":true},{"record_tag":"r2","ad":true}],)"
      R"("best_records":[{"tier":1,"stage_type":3,"map_type":2,"hero_id":1,"play_point":500,"step":1}])";

  // `body` leaves out the tag and cert that start the request, and `after` lists parts that must
  // occur in the player's JSON. No earlier requests may be left in the fake, as exactly one is
  // expected.
  void Expect(const std::string& name, const Ask& ask, const std::string& path, const std::string& body,
              const std::string& answer, const std::string& rewards,
              std::initializer_list<std::string_view> after) {
    SCOPED_TRACE(name);
    http->answers.clear();
    http->Answer(answer);
    ask(*data, Note());
    EXPECT_EQ(calls, "yes ");
    ASSERT_EQ(http->requests.size(), 1u);
    EXPECT_EQ(http->requests[0].path, path);
    EXPECT_EQ(http->requests[0].body, R"({"tag":"T7","cert":"key")" + (body.empty() ? "" : "," + body) + "}");
    EXPECT_EQ(Rewards(), rewards);
    const std::string player = engine::ToJson(*data->user());
    for (const auto part : after) EXPECT_NE(player.find(part), player.npos) << part;
  }
  void Refused(const std::string& name, const Ask& ask) {
    SCOPED_TRACE(name);
    const size_t sent = http->requests.size();
    ask(*data, Note());
    EXPECT_EQ(calls, "no ");
    EXPECT_EQ(http->requests.size(), sent);
  }
};

// `after` owns nothing: its parts live as long as the array of rows it is written in, so a Row
// must not be copied out of its test.
struct Row {
  const char* name;
  Ask ask;
  const char *path, *body, *answer, *rewards;
  std::initializer_list<std::string_view> after;
};
// The lambda captures nothing, so a row that needs a local variable has to spell its lambda out.
// Commas are fine, as they stand inside the parentheses of the call.
#define ASK(call) [](DataMngr& data, DataMngr::Callback done) { data.call; }

// The answers hold single fields, and a request copies just those it deals with: the name row gets
// gold 7 back, yet the player keeps his 1000.
TEST_F(RequestTest, SendAndCopyTheirFields) {
  // emoji_flag 36 is 32 + 4, so bits 5 and 2, which are emoticons 6 and 3. item_flag 16 is bit 4,
  // so slot 4 of room 2, listed as 204. In the skill and mileage rows the lists merge by id, and
  // element 7 and hero 1 stay; in the furniture row the answer's element list replaces the old
  // one, and element 7 goes.
  const Row rows[] = {
      {"name",
       ASK(ChangeUserName("Ann \"A\"", done)),
       "/user/name/change/",
       R"("name":"Ann \"A\"")",
       R"({"name":"Ann \"A\"","gem":0,"gold":7})",
       "",
       {R"("name":"Ann \"A\"")", R"("gem":0,)", R"("gold":1000,)"}},
      {"emoticon",
       ASK(BuyEmoji(6, done)),
       "/user/emoji/",
       R"("emoji":6)",
       R"({"emoji_flag":36,"gem":190,"gold":1000})",
       "Emoji:6 1, Emoji:3 1",
       {R"("emoji_flag":36)", R"("gem":190)"}},
      {"time reward",
       ASK(GetTimeReward(true, done)),
       "/user/time_reward/",
       R"("ad":1)",
       R"({"gem":210,"gold":1000,"dust":150,"elements":[{"element_id":5,"count":5},{"element_id":7,"count":6}]})",
       "Gem 10, Element:7 1",
       {R"("gem":210)"}},
      {"box", ASK(BuyBox(done)), "/box/buy/", "", R"({"gem":170,"box_buy_count":1})", "", {R"("gem":170)"}},
      {"hero",
       ASK(HeroLevelUp(1, done)),
       "/hero/levelup/",
       R"("hero_id":1)",
       R"({"exp":3,"gold":900,"heros":[{"hero_id":1,"level":2,"token":5}]})",
       "Exp 3",
       {R"("hero_id":1,"level":2)", R"("gold":900)", R"("gem":200)"}},
      {"item",
       ASK(ItemLevelUp(3, done)),
       "/item/levelup/",
       R"("item_id":3)",
       R"({"exp":3,"gold":900,"items":[{"item_id":3,"level":2,"token":5}]})",
       "Exp 3",
       {R"("item_id":3,"level":2)"}},
      {"skill",
       ASK(HeroSkillLevelUp(1, done)),
       "/hero/skillup/",
       R"("hero_id":1)",
       R"({"gold":950,"heros":[{"hero_id":1,"level":1,"skill_level":1,"token":5}],"elements":[{"element_id":5,"count":3}],"quests":[{"type":9}]})",
       "",
       {R"("skill_level":1)", R"("element_id":5,"count":3)", R"("element_id":7,"count":5)", R"({"type":9)"}},
      {"new hero for mileage",
       ASK(MileageToHeroToken(2, 1, done)),
       "/hero/mileage/",
       R"("hero_id":2,"times":1)",
       R"({"mileage":0,"gold":1250,"heros":[{"hero_id":2,"token":10,"token_gold":300}]})",
       "HeroToken:2 10, HeroTokenGold:2 300",
       {R"("mileage":0)", R"("gold":1250)", R"({"hero_id":1,)", R"({"hero_id":2,)"}},
      {"sell",
       ASK(SellElement({{7, 3}}, done)),
       "/element/sell/",
       R"("elements":[{"element_id":7,"count":3,"grade":0}],"gem":false)",
       R"({"gem":200,"dust":210,"elements":[{"element_id":7,"count":2}]})",
       "Dust 60",
       {R"("element_id":7,"count":2)", R"("element_id":5,"count":5)"}},
      {"buy elements",
       ASK(BuyElement({{7, 3}}, false, done)),
       "/element/buy/",
       R"("elements":[{"element_id":7,"count":3,"grade":0}],"gem":false)",
       R"({"gem":200,"dust":0,"elements":[{"element_id":7,"count":8}]})",
       "Element:7 3",
       {R"("dust":0)"}},
      {"furniture",
       ASK(BuyRoomItem(2, 4, done)),
       "/room/buy/",
       R"("room_id":2,"slot":4)",
       R"({"exp":30,"gold":900,"rooms":[{"room_id":2,"item_flag":16}],"elements":[{"element_id":5,"count":3}]})",
       "Exp 30, RoomItem:204 1",
       {R"("item_flag":16)", R"("elements":[{"element_id":5,"count":3,"grade":0}])"}},
      {"room",
       ASK(OpenRoom(3, done)),
       "/room/open/",
       R"("room_id":3)",
       R"({"rooms":[{"room_id":2},{"room_id":3}]})",
       "",
       {R"({"room_id":3,)"}},
      {"opponents",
       ASK(GetStageRecords(3, 1, 2, done)),
       "/stage/get/",
       R"("stage_type":3,"map_tier":1,"map_type":2)",
       R"({"record":{"players":[{"play_data":"x"}]}})",
       "",
       {R"("play_data":"x")"}},
      {"challenge",
       ASK(GetBestRecordReward(1, 3, 2, 1, done)),
       "/stage/best_record/reward/",
       R"("tier":1,"stage_type":3,"map_type":2,"hero_id":1)",
       R"({"gem":205,"best_records":[{"tier":1,"stage_type":3,"map_type":2,"hero_id":1,"play_point":501,"step":2}]})",
       "Gem 5",
       {R"("play_point":501,"last_update":0,"step":2)"}},
  };
  for (const Row& row : rows) {
    SignIn();
    Expect(row.name, row.ask, row.path, row.body, row.answer, row.rewards, row.after);
    // An answer without any of its fields changes nothing.
    for (const char* bad : {"{}", R"({"error":"no","code":5})", R"({"gem":"many"})", "[1]", ""}) {
      // A fresh player for each bad answer, so nothing an earlier one did can hide in `before`. A
      // field of the wrong type, such as gem as text, counts as missing.
      SignIn();
      const std::string before = engine::ToJson(*data->user());
      http->Answer(bad);
      row.ask(*data, Note());
      EXPECT_EQ(calls, "no ") << row.name << bad;
      EXPECT_EQ(engine::ToJson(*data->user()), before) << row.name << bad;
    }
  }
}

// Here the answer is a whole player who takes the place of the old one, so `items` ends up empty
// when the answer names none. The rewards come from comparing the two.
TEST_F(RequestTest, ReplaceThePlayerAndListWhatIsNew) {
  const IngameActionCount count{.playPoint = 9, .gold = 8, .elementIdCount = {{7, 2}, {5, 1}}};
  const Row rows[] = {
      {"guide", ASK(CompleteTutorial(4, done)), "/user/tutorial/", R"("tutorial":4)"},
      {"ad", ASK(GetAdReward(1, done)), "/ad/", R"("ad_id":1)"},
      {"box", ASK(OpenBox(done)), "/box/open/", ""},
      {"quest", ASK(CompleteQuest(1, done)), "/quest/complete/", R"("quest_type":1)"},
      {"claim", ASK(GetStageReward("r1", 3, 2, true, done)), "/stage/reward/",
       R"("record_tag":"r1","stage_type":3,"map_type":2,"ad":1)"},
      {"ad after a race",
       [&](DataMngr& data, DataMngr::Callback done) {
         data.GetStageResultAdReward("r1", 3, 2, &count, done);
       },
       "/stage/result_ad/",
       R"("record_tag":"r1","stage_type":3,"map_type":2,"gold":8,"elements":[{"element_id":7,"count":2},{"element_id":5,"count":1}])"},
  };
  const std::string answer = Player(
      R"("tutorial":5,"gold":1500,"gem":200,"record":{"tag":"r1"},"heros":[{"hero_id":1,"token":5,"token_gold":300}])");
  SignIn();  // what was paid comes back: a present, though the balance is the same
  // 200 gems less the price of 100 leaves 100, but the answer says 200, so 100 are new. Of the 500
  // more gold, 300 belong to the token_gold of hero 1 and 200 are listed as Gold.
  Expect("shop", ASK(Buy(1, done)), "/shop/buy/", R"("shop_id":1)", answer,
         "Gem 100, HeroTokenGold:1 300, Gold 200", {});
  for (const Row& row : rows) {
    SignIn();
    Expect(row.name, row.ask, row.path, row.body, answer, "HeroTokenGold:1 300, Gold 200",
           {R"("tutorial":5)", R"("items":[])"});
    SignIn();
    http->Answer("{}");
    row.ask(*data, Note());
    EXPECT_EQ(calls, "no ") << row.name;
    EXPECT_EQ(data->user()->gold, 1000) << row.name;
  }
}

TEST_F(RequestTest, CheckBeforeTheySend) {
  SignIn();
  // The guide stands at step 4, not 3. Four of element 7 cost 200 dust, and there are 150. The
  // huge count costs 8,000,000,000 gems, which cut to 32 bits would be -589,934,592 and look
  // affordable. The grade of item 3 gives 0 item tokens, and slot 3 of room 2 is not in the table.
  // `R1` is not `r1`, so the case of a record tag counts, and r2 has had its bonus already.
  for (const auto& [name, ask] : std::initializer_list<std::pair<const char*, Ask>>{
           {"guide step", ASK(CompleteTutorial(3, done))},
           {"emoticon not for sale", ASK(BuyEmoji(1, done))},
           {"no such emoticon", ASK(BuyEmoji(0, done))},
           {"no such hero", ASK(HeroLevelUp(2, done))},
           {"no tokens for the grade", ASK(MileageToItemToken(3, 1, done))},
           {"price", ASK(BuyElement({{7, 4}}, false, done))},
           {"huge count", ASK(BuyElement({{7, 2'000'000'000}, {5, 2'000'000'000}}, true, done))},
           {"negative count", ASK(BuyElement({{7, -3}}, false, done))},
           {"nothing", ASK(SellElement({}, done))},
           {"selling none", ASK(SellElement({{7, 0}}, done))},
           {"selling too many", ASK(SellElement({{7, 6}}, done))},
           {"no furniture there", ASK(BuyRoomItem(2, 3, done))},
           {"unfinished room", ASK(CompleteRoom(2, done))},
           {"owned room", ASK(OpenRoom(2, done))},
           {"unfinished quest", ASK(CompleteQuest(2, done))},
           {"premium shop row", ASK(Buy(2, done))},
           {"no shop row", ASK(Buy(9, done))},
           {"race of somebody", ASK(GetStageResultAdReward("R1", 3, 2, nullptr, done))},
           {"second bonus", ASK(GetStageResultAdReward("r2", 3, 2, nullptr, done))},
           {"no league", ASK(GetRizUdeRecords(1, 1, done))},
           {"no league race", ASK(StartRizUde(1, 1, 1, done, true))},
           {"no league reward", ASK(GetRizUdeReward(done))},
           {"season reward", ASK(GetSeasonReward(done))},
           {"unreached pass", ASK(GetSeasonPass(true, 1, done))}})
    Refused(name, ask);

  // From here on each balance is one below what is needed: 10000 mileage, 10 box keys, 100 gems.
  data->user()->mileage = 9999;
  Refused("mileage", ASK(MileageToHeroToken(2, 1, done)));
  data->user()->box_key = 9;
  Refused("box keys", ASK(OpenBox(done)));
  data->user()->gem = 99;
  Refused("gems", ASK(Buy(1, done)));
  // The gems are checked before the name, so 99 are refused even for no change. With 200 the same
  // name is a success at once, and nothing is sent.
  Refused("even the same name", ASK(ChangeUserName("", done)));
  data->user()->gem = 200;
  data->ChangeUserName("", Note());
  EXPECT_EQ(calls, "yes ");
  EXPECT_TRUE(http->requests.empty());
}

// No answers are queued, so the requests stay open and the player keeps the deck of the sign-in.
// Each draft therefore starts from that deck and not from the draft before it.
TEST_F(RequestTest, DeckChanges) {
  SignIn(
      R"("deck":{"heros":[1,0,2],"rizUde":{"hero_id":1,"items":[3,0,4],"seasonNum":6}},"rizude":{"season_num":6})");
  data->user()->heros.push_back(Read<Hero>(R"({"hero_id":2})"));
  const auto sent = [&] {
    const std::string body = http->requests.empty() ? "none" : http->requests.back().body;
    http->requests.clear();
    // Cuts out the value of deck, the last field: the 7 characters of its name and colon go in
    // front, and the closing brace of the body behind.
    const size_t deck = body.find("\"deck\":");
    return deck == body.npos ? body : body.substr(deck + 7, body.size() - deck - 8);
  };
  const auto league = [](const char* deck) {
    return std::string(R"({"heros":[1,0,2],"items":[0,0,0,0,0,0,0,0,0],"rizUde":)") + deck + "}";
  };
  // Hero 2 moves from slot 2 to slot 0 and changes places with hero 1.
  data->HeroDraft(2, 0, Note());
  EXPECT_EQ(sent().substr(0, 16), R"({"heros":[2,0,1])");
  data->HeroDraft(2, 2, Note());
  EXPECT_EQ(calls + sent(), "yes none");
  for (const int slot : {-1, 3}) {
    data->HeroDraft(2, slot, Note());
    data->RizUdeItemDraft(3, slot, {});
    EXPECT_EQ(calls + sent(), "no none");
  }
  data->HeroDraft(5, 0, Note());
  EXPECT_EQ(calls + sent(), "no none");

  // Item 3 leaves slot 0 for slot 2. Item 4, which the player does not own, is dropped and does
  // not move to slot 0.
  data->RizUdeItemDraft(3, 2, {});
  EXPECT_EQ(sent(), league(R"({"hero_id":1,"items":[0,0,3],"seasonNum":6})"));
  data->RizUdeHeroDraft(1, 0, Note());
  EXPECT_EQ(calls + sent(), "yes none");
  EXPECT_EQ(data->GetUserRizUdeHeroId(), 1);

  // The league deck counts only for its own season. In season 7 the hero reads as -1, and a draft
  // starts from an empty deck: hero 0, no items, seasonNum 7.
  data->user()->rizude.season_num = 7;
  EXPECT_EQ(data->GetUserRizUdeHeroId(), -1);
  data->RizUdeHeroDraft(1, 0, {});
  EXPECT_EQ(sent(), league(R"({"hero_id":1,"items":[0,0,0],"seasonNum":7})"));
  data->RizUdeItemDraft(3, 0, {});
  EXPECT_EQ(sent(), league(R"({"hero_id":0,"items":[3,0,0],"seasonNum":7})"));

  // Without a lobby, what the season does not allow goes.
  data->user()->rizude.season_num = 6;
  // Season 6 fits the deck again and gave hero 1 above, so the -1 comes from the missing lobby. It
  // is also written into the deck.
  data->SetDataMngrUI(nullptr);
  EXPECT_EQ(data->GetUserRizUdeHeroId(), -1);
  EXPECT_EQ(data->user()->deck.rizUde.hero_id, -1);
}

TEST_F(RequestTest, SeasonPass) {
  SignIn();
  // With season 0 the callback says no, though the points are taken over. The answer without
  // fields after it leaves them at 120.
  http->Answer(R"({"season_num":0,"point":120})");
  data->GetSeasonPassInfo(true, Note());
  EXPECT_EQ(calls, "no ");
  EXPECT_EQ(data->user()->season_pass.GetPoint(), 120u);
  http->Answer("{}");
  data->GetSeasonPassInfo(true, Note());
  EXPECT_EQ(data->user()->season_pass.GetPoint(), 120u);

  // 4000000000 is more than a signed 32-bit number holds; read as negative it would not reach the
  // 110 points of pass 2. free_flag 1 marks pass 1 as claimed and leaves pass 2 open.
  http->Answer(
      R"({"season_num":2,"point":4000000000,"free_flag":1,"end_time":2000000000,"infos":[{"id":1}]})");
  data->GetSeasonPassInfo(false, Note());
  EXPECT_EQ(calls, "yes ");
  Refused("claimed", ASK(GetSeasonPass(true, 1, done)));
  Refused("without the pass", ASK(GetSeasonPass(false, 2, done)));
  http->requests.clear();
  // The player in this answer has no infos, so those of the season must be carried over from the
  // old one.
  Expect("step", ASK(GetSeasonPass(true, 2, done)), "/seasonpass/free/", R"("pass_id":2)",
         Player(R"("season_pass":{"season_num":2,"end_time":2000000000})"), "", {R"("infos":[{"id":1)"});
}

// --- races

TEST_F(RequestTest, ARaceFromStartToReward) {
  SignIn();
  // Without a tag in the record there is no race: the callback says no and the lobby gets none.
  http->Answer(R"({"record":{"tag":""}})");
  data->StartStage(3, 1, 2, 1, false, Note(), true);
  EXPECT_EQ(calls + lobby.races.GetRecordTag(), "no ");
  http->Answer(R"({"record":{"tag":"r3"}})");
  data->StartStage(3, 1, 2, 1, true, Note(), true);
  EXPECT_EQ(calls + lobby.races.GetRecordTag(), "yes r3");
  EXPECT_EQ(http->requests.back().body,
            R"({"tag":"T7","cert":"key","stage_type":3,"map_tier":1,"map_type":2,"hero_id":1,"practice":1})");

  const IngameActionCount count{.playPoint = 9,
                                .gold = 8,
                                .elementIdCount = {{5, 2}},
                                .attack = 1,
                                .defense = 2,
                                .jump = 3,
                                .dash = 4,
                                .destroy = 5};
  for (int i = 0; i < 4; ++i) http->Answer(Player(R"("tier":2,"max_tier":2,"record":{"tag":"r3"})"));
  http->requests.clear();
  // This race is on tier 1 while the player is on tier 2, and its result goes to /stage/practice/.
  // The team race on tier 2 goes to /stage/result/.
  data->ResultSoloStage("r3", 1, 3, 2, 1, 4, "run", &count, 60, Note());
  EXPECT_EQ(calls, "yes ");
  data->user()->tier = 2;
  data->ResultTeamStage("r3", 2, 4, 2, 1, true, "run", nullptr, 60, {});
  // The argument before the run is a place or, in a team, a win. Type 4 turns 1 into win true and
  // rank 0; type 3 sends 2 as the rank, with win false.
  data->ResultRizUde("r3", 4, 2, 1, 1, "run", nullptr, 60, {});
  data->ResultRizUde("r3", 3, 2, 1, 2, "run", nullptr, 60, {});
  ASSERT_EQ(http->requests.size(), 4u);
  EXPECT_EQ(
      http->requests[0].path + http->requests[0].body,
      R"(/stage/practice/{"tag":"T7","cert":"key","record_tag":"r3","stage_type":3,"map_type":2,"hero_id":1,)"
      R"("play_point":9,"play_data":"run","gold":8,"elements":[{"element_id":5,"count":2}],"apply_delay":60,)"
      R"("attack":1,"defense":2,"jump":3,"dash":4,"destroy":5,"tier":1,"rank":4})");
  EXPECT_EQ(http->requests[1].path, "/stage/result/");
  const auto end = [&](int i) {
    return http->requests[i].body.substr(http->requests[i].body.rfind(R"("tier")"));
  };
  EXPECT_EQ(end(1), R"("tier":2,"win":true})");
  EXPECT_EQ(end(2), R"("tier":0,"rank":0,"win":true})");
  EXPECT_EQ(end(3), R"("tier":0,"rank":2,"win":false})");
}

TEST_F(RequestTest, League) {
  const std::string now = std::to_string(Now());
  SignIn(R"("rizude":{"rankers":[{"name":"Ann"}],"records":[{"record_tag":"a"}]})");
  // The answer names no rankers or records, so the ones from the sign-in must stay. pass_time is
  // the current time, and needToUpdate() is then false.
  http->Answer(R"({"rizude":{"season_num":4,"end_time":2000000000,"map_json":"[1]","point":7,"pass_time":)" +
               now + "}}");
  data->GetRizUdeInfo(true, Note());
  const RizUde_League& league = data->user()->rizude;
  EXPECT_EQ(calls, "yes ");
  EXPECT_TRUE(league.season_num == 4 && league.point == 7 && league.CanPlay() && !league.needToUpdate());
  EXPECT_TRUE(league.maps().size() == 1 && league.rankers.size() == 1 && league.records.size() == 1);

  http->Answer(R"({"record":{"tag":"b"}})");
  data->StartRizUde(3, 1, 1, Note(), true);
  EXPECT_EQ(calls + lobby.races.GetRecordTag(), "yes b");

  // The player in this answer does not bring a new ranking: Ann stays, not Bob. The ranking
  // request does change it, and there an empty list counts.
  http->Answer(Player(R"("rizude":{"rankers":[{"name":"Bob"}]})"));
  data->GetRizUdeResultAdReward("a", 3, 1, nullptr, Note());
  EXPECT_EQ(data->user()->rizude.rankers.front()->name, "Ann");
  http->Answer(R"({"rizude":{"rankers":[]}})");
  data->GetRizUdeRanking(true, Note());
  EXPECT_TRUE(data->user()->rizude.rankers.empty());
}

TEST_F(RequestTest, RewardsOfAnAnswer) {
  SignIn(R"("emoji_flag":1)");
  // Only gains are listed, so the lower gold and gems are left out. Box keys go from 10 to 12.
  // emoji_flag goes from 1 to 37, which is 32 + 4 + 1, so emoticons 6 and 3 are new. Hero 1 has 9
  // - 5 = 4 more tokens; hero 2 is new but has none. Slot 4 is filled in rooms 2 and 3, but the
  // table has a row just for room 2, hence one RoomItem.
  http->Answer(Player(
      R"("gold":500,"gem":100,"box_key":12,"emoji_flag":37,"elements":[{"element_id":5,"count":6},)"
      R"({"element_id":7,"count":5},{"element_id":9,"count":1}],"rooms":[{"room_id":2,"item_flag":16},)"
      R"({"room_id":3,"item_flag":16}],"heros":[{"hero_id":1,"token":9},{"hero_id":2}])"));
  data->OpenBox(Note());
  EXPECT_EQ(calls + Rewards(),
            "yes BoxKey 2, Emoji:6 1, Emoji:3 1, HeroToken:1 4, Element:9 1, Element:5 1, RoomItem:204 1");
  // The list is replaced, not extended, and a reward of 0 is still shown.
  data->AddPoint(0);
  EXPECT_EQ(Rewards(), "Point 0");
}

}  // namespace
}  // namespace Veltharn
