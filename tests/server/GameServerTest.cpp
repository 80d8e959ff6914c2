#include <fstream>

#include "core/CoreTest.h"
#include "core/DbEncoder.h"
#include "core/ResLoader.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbRizUdeReward.h"
#include "platform/FileMachine.h"
#include "server/GameServer.h"

namespace Veltharn {
namespace {

// The server with the game's own tables, asked without a network.
class GameServerTest : public CoreTest {
 protected:
  GameServerTest() {
    app.machine = &files_;
    ResLoader::instance().LoadAll(nullptr, {}, {});
    std::filesystem::remove(file_);
    At(2026, 5, 10);
    server_.emplace(file_, VELTHARN_SOURCE_DIR "/assets/runs");
  }
  ~GameServerTest() override {
    server_.reset();
    std::filesystem::remove(file_);
  }

  struct Sender {
    std::string tag, cert;
  };
  enum Outcome { Refused, SignedOut, Answered };
  // `pairs`: members of the request, written as JSON.
  Outcome Ask(const Sender& who, const std::string& path, const std::string& pairs = "") {
    std::string body = R"({"tag":")" + who.tag + R"(","cert":")" + who.cert + '"';
    if (!pairs.empty()) body += "," + pairs;
    const auto answer = server_->Answer(path, DbEncoder::Encode(body + "}"));
    if (!answer) return SignedOut;
    if (answer->empty()) return Refused;
    got = User();
    EXPECT_TRUE(engine::FromJson(DbEncoder::Decode(*answer), got));
    return Answered;
  }
  Sender New(const std::string& uuid, const std::string& name) {
    Ask({}, "/user/new/", R"("uuid":")" + uuid + R"(","name":")" + name + '"');
    return {got.tag, got.cert};
  }
  std::string Start(const Sender& who, bool practice = false) {
    EXPECT_EQ(Ask(who, "/stage/start/", Track + R"(,"hero_id":1,"practice":)" + (practice ? "1" : "0")),
              Answered);
    return got.record.tag;
  }
  Outcome Finish(const Sender& who, const std::string& race, const std::string& more = "") {
    return Ask(who, "/stage/result/",
               R"("record_tag":")" + race + R"(","hero_id":1,"rank":1,"play_point":6000,"gold":70,)" +
                   R"("elements":[{"element_id":5,"count":2}],)" + Track + more);
  }
  void Restart(const std::function<void()>& meanwhile = [] {}) {
    server_.reset();
    meanwhile();
    server_.emplace(file_, VELTHARN_SOURCE_DIR "/assets/runs");
  }
  // Changes a player's stored fields behind the server's back.
  void Give(const Sender& who, const std::string& path, const std::string& value) {
    server::Database db(file_);
    db.Run("UPDATE account SET user = json_set(user, ?, json(?)) WHERE tag = ?", "$." + path, value, who.tag);
  }
  int Count(int element) const {
    const auto own = got.GetElement(element);
    return own ? own->count : 0;
  }

  inline static const std::string Track = R"("stage_type":3,"map_tier":1,"map_type":2)";
  User got;  // the last answer

 protected:
  const std::filesystem::path file_ = testing::TempDir() + "server" + std::to_string(getpid()) + ".db";

 private:
  platform::FileMachine files_{VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets"};
  std::optional<server::GameServer> server_;
};

TEST_F(GameServerTest, AnswersOnlyTheAccountsOwner) {
  const Sender ann = New("device-of-ann", "Ann"), bob = New("device-of-bob", "Bob");
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  EXPECT_EQ(Ask({ann.tag, bob.cert}, "/rizude/info/"), SignedOut);
  EXPECT_EQ(Ask({ann.tag, ""}, "/rizude/info/"), SignedOut);
  for (const std::string& taken : {ann.tag, std::string("OLLS5"), std::string("XKP2RY")})
    EXPECT_EQ(Ask({}, "/user/login/", R"("uuid":"device-of-eve","tag":")" + taken + '"'), Refused);

  // A new key at each sign-in; the answer to a first one may have been lost.
  EXPECT_EQ(New("device-of-ann", "Anna").tag, ann.tag);
  EXPECT_EQ(got.name, "Anna");
  EXPECT_EQ(Ask(ann, "/rizude/info/"), SignedOut);
  EXPECT_EQ(Ask({}, "/user/login/", R"("uuid":"device-of-ann","tag":")" + ann.tag + '"'), Answered);
  EXPECT_EQ(got.name, "Anna");
}

TEST_F(GameServerTest, RewardsARaceOnce) {
  const Sender ann = New("a", "Ann"), bob = New("b", "Bob");
  const std::string race = Start(ann);
  EXPECT_EQ(Finish(bob, race), Refused);
  EXPECT_EQ(Finish(ann, race, R"(,"apply_delay":30,"play_data":"run")"), Answered);
  const int gold = got.gold;
  EXPECT_EQ(gold, 1070);
  EXPECT_EQ(Count(5), 2);
  EXPECT_EQ(Finish(ann, race), Answered);  // sent again
  EXPECT_EQ(got.record.tag, race);
  EXPECT_EQ(got.gold, gold);
  EXPECT_EQ(got.records.size(), 1u);

  const std::string tag = R"("record_tag":")" + race + '"';
  EXPECT_EQ(Ask(ann, "/stage/result_ad/", tag + R"(,"gold":99999)"), Answered);
  EXPECT_EQ(got.gold, gold + 70);
  EXPECT_EQ(Ask(ann, "/stage/result_ad/", tag), Refused);

  EXPECT_EQ(Ask(ann, "/stage/reward/", tag), Refused);  // has not come out yet
  At(2026, 5, 11);
  EXPECT_EQ(Ask(ann, "/stage/reward/", tag), Answered);
  EXPECT_EQ(got.box_key, 3);
  EXPECT_EQ(got.point, 30);
  EXPECT_EQ(Ask(ann, "/stage/reward/", tag), Refused);

  // The run now races against others.
  EXPECT_EQ(Ask(bob, "/stage/get/", Track), Answered);
  ASSERT_EQ(got.record.players.size(), 5u);
  EXPECT_EQ(got.record.players[0]->tag, ann.tag);
  EXPECT_EQ(got.record.players[0]->play_data, "run");
  EXPECT_EQ(Ask(ann, "/stage/get/", Track), Answered);
  EXPECT_NE(got.record.players[0]->tag, ann.tag);

  // One that is left costs points.
  const std::string left = Start(ann);
  Start(ann);
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  ASSERT_EQ(got.records.size(), 2u);
  EXPECT_TRUE(got.records[1]->IsForceQuit());
  EXPECT_EQ(got.records[1]->result_point, 20);
  EXPECT_EQ(Finish(ann, left), Answered);
  EXPECT_EQ(got.gold, gold + 70);
}

TEST_F(GameServerTest, PracticeDoesNotUndoThePenaltyForLeaving) {
  const Sender ann = New("a", "Ann");
  Start(ann);
  for (int i = 0; i < 25; ++i) {
    EXPECT_EQ(Finish(ann, Start(ann, true)), Answered);
  }
  ASSERT_EQ(got.records.size(), 20u);
  EXPECT_TRUE(got.records[0]->IsForceQuit());
  EXPECT_TRUE(got.records[1]->IsPractice());
}

TEST_F(GameServerTest, DamageCostsOnlyWhatIsDamaged) {
  const Sender ann = New("a", "Ann"), bob = New("b", "Bob");
  server::Database(file_).Run("UPDATE account SET user = '{\"tag' WHERE tag = ?", ann.tag);
  testing::internal::CaptureStderr();
  EXPECT_EQ(Ask({}, "/user/login/", R"("uuid":"a","tag":")" + ann.tag + '"'), Answered);
  EXPECT_NE(testing::internal::GetCapturedStderr().find("set aside"), std::string::npos);
  EXPECT_EQ(got.tag, ann.tag);
  EXPECT_EQ(Ask(bob, "/rizude/info/"), Answered);

  Restart();
  EXPECT_EQ(Ask(bob, "/rizude/info/"), Answered);
  testing::internal::CaptureStderr();
  Restart([&] { std::ofstream(file_) << "no database at all, but long enough to look like one"; });
  const std::string aside = file_.string() + ".damaged1";
  EXPECT_NE(testing::internal::GetCapturedStderr().find(aside), std::string::npos);
  EXPECT_TRUE(std::filesystem::remove(aside));
  EXPECT_FALSE(New("b", "Bob").tag.empty());
}

TEST_F(GameServerTest, RefusesWhatIsNotOwnedOrPaid) {
  const Sender ann = New("a", "Ann");
  Give(ann, "elements", R"([{"element_id":5,"count":3}])");
  Ask(ann, "/rizude/info/");
  const std::string before = engine::ToJson(got);
  const std::pair<const char*, const char*> requests[] = {
      {"/hero/levelup/", R"("hero_id":1)"},
      {"/hero/levelup/", R"("hero_id":2)"},
      {"/hero/skillup/", R"("hero_id":1)"},
      {"/hero/mileage/", R"("hero_id":3,"times":-1)"},
      {"/element/sell/", R"("elements":[{"element_id":5,"count":2},{"element_id":5,"count":2}])"},
      {"/element/sell/", R"("elements":[{"element_id":5,"count":-2}])"},
      {"/element/buy/", R"("elements":[{"element_id":5,"count":2000000000}],"gem":true)"},
      {"/user/deck/", R"("deck":{"heros":[1,2,0]})"},
      {"/user/name/change/", R"("name":"Ben")"},
      {"/user/emoji/", R"("emoji":15)"},
      {"/user/time_reward/", R"("ad":0)"},
      {"/user/tutorial/", R"("tutorial":5)"},
      {"/user/season_reward/", ""},
      {"/box/open/", ""},
      {"/room/buy/", R"("room_id":1,"slot":0)"},
      {"/room/open/", R"("room_id":2)"},
      {"/quest/complete/", R"("quest_type":1)"},
      {"/shop/buy/", R"("shop_id":1001)"},
      {"/shop/buy/", R"("shop_id":1101)"},
      {"/seasonpass/free/", R"("pass_id":1)"},
      {"/circle/create/", R"("name":"Racers")"},
      {"/circle/shop/", R"("shop_id":1)"},
      {"/stage/start/", R"("stage_type":3,"map_tier":2,"map_type":1,"hero_id":1)"},
      {"/rizude/start/", R"("stage_type":3,"map_type":1,"hero_id":1)"},
      {"/nothing/", ""}};
  for (const auto& [path, pairs] : requests) EXPECT_EQ(Ask(ann, path, pairs), Refused) << path << pairs;
  Ask(ann, "/rizude/info/");
  EXPECT_EQ(engine::ToJson(got), before);

  // Sold once only; free once in an hour.
  Give(ann, "gold", "50000");
  EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":1007)"), Answered);
  EXPECT_EQ(got.gem, 600);
  EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":1007)"), Refused);
  EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":20)"), Answered);
  EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":20)"), Refused);
}

TEST_F(GameServerTest, TokensAboveTheHighestLevelBecomeGold) {
  const Sender ann = New("a", "Ann");
  Hero hero;
  hero.hero_id = 1;
  const int max = hero.GetMaxToken();
  Give(ann, "heros[0].token", std::to_string(max - 4));
  Give(ann, "tutorial", "3");
  EXPECT_EQ(Ask(ann, "/user/tutorial/", R"("tutorial":3)"), Answered);  // ten tokens, of 20 gold each
  EXPECT_EQ(got.GetHero(1)->token, max);
  EXPECT_EQ(got.GetHero(1)->token_gold, 120);
  EXPECT_EQ(got.gold, 1120);
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  EXPECT_EQ(got.GetHero(1)->token_gold, 0);  // told once
}

TEST_F(GameServerTest, SeasonsEndWithTheirRewards) {
  const Sender ann = New("a", "Ann");
  Give(ann, "max_tier", "2");
  Give(ann, "tier", "2");
  Give(ann, "point", "270");
  const std::string league = R"("stage_type":3,"map_type":1,"hero_id":1)";
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  EXPECT_EQ(got.rizude.stage_type, 3);
  EXPECT_EQ(Ask(ann, "/rizude/start/", league), Answered);
  EXPECT_EQ(Ask(ann, "/rizude/result/", league + R"(,"rank":1,"record_tag":")" + got.record.tag + '"'),
            Answered);
  EXPECT_EQ(got.rizude.point, 30);
  EXPECT_EQ(Ask(ann, "/rizude/reward/"), Refused);

  At(2026, 5, 16);
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  EXPECT_EQ(got.point, 200);
  EXPECT_EQ(got.past_tier, 2);
  EXPECT_EQ(got.rizude.point, 0);
  EXPECT_EQ(got.rizude.stage_type, 4);
  EXPECT_EQ(got.rizude.past_point, 30);
  EXPECT_GE(got.rizude.past_ranking, 1);
  EXPECT_EQ(Ask(ann, "/user/season_reward/"), Answered);
  EXPECT_EQ(got.gem, 150);
  EXPECT_EQ(Ask(ann, "/user/season_reward/"), Refused);
  EXPECT_EQ(Ask(ann, "/rizude/reward/"), Answered);
  EXPECT_GT(got.gem, 150);
  EXPECT_EQ(Ask(ann, "/rizude/reward/"), Refused);

  // As an earlier version stored it.
  Give(ann, "past_season", "0");
  Give(ann, "tier_rewards", "[]");
  Give(ann, "league_rewards", "[]");
  EXPECT_EQ(Ask(ann, "/user/season_reward/"), Refused);
  EXPECT_EQ(Ask(ann, "/rizude/reward/"), Refused);
}

// The machine's clock was ahead while the player raced, opened a box and took rewards; now it is right.
TEST_F(GameServerTest, AClockThatWasAheadCostsNothing) {
  constexpr int Hour = 3600, Day = 24 * Hour;
  for (const int ahead : {10 * Hour, 365 * Day}) {
    SCOPED_TRACE(ahead);
    int now = Time(2026, 5, 15, 18);  // ten hours later it is the next season
    const int wrong = now + ahead;
    At(wrong);
    const std::string name = std::to_string(ahead);
    const Sender ann = New(name, name);
    Give(ann, "gem", "1000");
    Give(ann, "box_key", "40");
    Give(ann, "time_reward_timer", std::to_string(wrong - Day));
    EXPECT_EQ(Ask(ann, "/user/time_reward/", R"("ad":0)"), Answered);
    EXPECT_EQ(Ask(ann, "/box/open/"), Answered);
    EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":1001)"), Answered);
    EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":20)"), Answered);
    Give(ann, "season_pass.point", "500");
    const std::string race = Start(ann);
    EXPECT_EQ(Finish(ann, race, R"(,"apply_delay":185)"), Answered);

    At(now);
    EXPECT_EQ(Ask({}, "/user/login/", R"("uuid":")" + name + '"'), Answered);
    const Sender back{got.tag, got.cert};
    EXPECT_EQ(got.season_version, 9);
    EXPECT_LE(got.records[0]->apply_time, now + User::MaxStageTime);
    At(now += 4 * 60);
    EXPECT_EQ(Ask(back, "/stage/reward/", R"("record_tag":")" + race + '"'), Answered);
    EXPECT_EQ(got.point, 30);
    At(now += Hour);
    EXPECT_EQ(Ask(back, "/user/time_reward/", R"("ad":0)"), Answered);
    EXPECT_EQ(Ask(back, "/shop/buy/", R"("shop_id":20)"), Answered);
    At(now += Day);
    EXPECT_EQ(Ask(back, "/rizude/info/"), Answered);
    EXPECT_GE(got.box_count(), 1);
    EXPECT_GE(got.GetMonthPremiumCount(), 1);
    At(std::max(now, wrong));  // what belongs to that season has waited there, but no timers have
    EXPECT_EQ(Ask(back, "/rizude/info/"), Answered);
    EXPECT_EQ(got.season_pass.GetPoint(), 530u);
    EXPECT_EQ(got.box_count(), User::MAX_BOX_COUNT);
  }
}

// One story told with a right clock and with wrong ones in between must end alike. With `races` the player
// races at the wrong dates, and his points are the answer; otherwise he takes what rewards he can. The wrong
// dates come before he returns from a break, or before the clock is right again on the next day or in the
// next season.
TEST_F(GameServerTest, AWrongClockLosesAndDoublesNothingOfASeason) {
  using Date = std::array<int, 3>;
  enum When { InBreak, ForADay, UntilNextSeason };
  int player = 0;
  const auto tell = [&](bool oldPlayer, When when, const std::vector<Date>& wrongDates, bool races) {
    Restart([&] { std::filesystem::remove(file_); });
    const std::string uuid = "device" + std::to_string(++player);
    Sender ann;
    const auto signIn = [&] {
      EXPECT_EQ(Ask({}, "/user/login/", R"("uuid":")" + uuid + '"'), Answered);
      ann = {got.tag, got.cert};
    };
    const auto race = [&](int now) {
      const std::string tag = Start(ann);
      EXPECT_EQ(Finish(ann, tag, R"(,"apply_delay":30)"), Answered);
      At(now + 600);
      EXPECT_EQ(Ask(ann, "/stage/reward/", R"("record_tag":")" + tag + '"'), Answered);
    };
    const auto raceInLeague = [&] {
      EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
      const std::string track =
          R"("map_type":1,"hero_id":1,"stage_type":)" + std::to_string(got.rizude.stage_type);
      EXPECT_EQ(Ask(ann, "/rizude/start/", track), Answered);
      EXPECT_EQ(Ask(ann, "/rizude/result/",
                    track + R"(,"rank":1,"win":true,"record_tag":")" + got.record.tag + '"'),
                Answered);
    };
    const auto claim = [&] {
      Ask(ann, "/user/season_reward/");
      Ask(ann, "/rizude/reward/");
      for (const char* path : {"/seasonpass/free/", "/seasonpass/pass/"}) Ask(ann, path, R"("pass_id":1)");
    };
    std::string story;
    const auto note = [&] {
      signIn();
      const SeasonPass& pass = got.season_pass;
      std::ostringstream now;
      now << "season " << pass.season_num << " pass " << pass.has_pass << pass.GetPoint() << ' '
          << pass.IsReceiveReward(1, true) << pass.IsReceiveReward(1, false) << " point " << got.point
          << " tier " << got.tier << " past " << got.past_tier << " league " << got.rizude.point << " past "
          << got.rizude.past_point << ' ' << got.rizude.past_ranking << " premium "
          << got.GetMonthPremiumRestDays() << " last race "
          << (got.records.empty() ? 0 : got.records.back()->result_point);
      Ask(ann, "/rizude/ranking/");
      for (const auto& ranker : got.rizude.rankers)
        if (ranker->tag == ann.tag) now << " place " << ranker->ranking << " before " << ranker->past_ranking;
      story += now.str() + '\n';
    };

    const auto goWrong = [&] {
      for (const auto& [year, month, day] : wrongDates) {
        At(year, month, day);
        signIn();
        if (races)
          race(Time(year, month, day));
        else
          claim();
      }
    };

    At(oldPlayer ? Time(2026, 5, 10) : Time(2026, 5, 20));
    ann = New(uuid, "Ann");
    Give(ann, "max_tier", "2");
    race(Time(2026, 5, oldPlayer ? 10 : 20));
    Give(ann, "records[0].result_point", "270");
    Give(ann, "point", "270");
    Give(ann, "tier", "2");
    Give(ann, "gem", "1000");
    EXPECT_EQ(Ask(ann, "/shop/buy/", R"("shop_id":1001)"), Answered);
    raceInLeague();
    if (oldPlayer) {
      claim();
      if (when == InBreak) goWrong();
      At(2026, 5, 20);
      race(Time(2026, 5, 20));
      Ask(ann, "/user/season_reward/");  // that of the league is left for later
      Give(ann, "point", "230");
      raceInLeague();
    }
    Give(ann, "season_pass.point", "100");
    for (const char* path : {"/seasonpass/free/", "/seasonpass/pass/"})
      EXPECT_EQ(Ask(ann, path, R"("pass_id":1)"), Answered);

    if (when == UntilNextSeason) claim();  // it is too late afterwards
    if (when != InBreak) goWrong();
    if (when != UntilNextSeason) {
      At(2026, 5, 21);
      note();
      if (races) return std::to_string(got.point);
      claim();
      note();
    }
    for (const int day : {1, 16}) {  // seasons turn as ever
      At(2026, 6, day, 12);
      note();
      claim();
      note();
    }
    return story + "gems " + std::to_string(got.gem) + " dust " + std::to_string(got.dust);
  };

  const std::vector<Date> jumps[] = {{{2026, 6, 29}},
                                     {{2026, 6, 2}},
                                     {{2026, 5, 8}},
                                     {{2026, 6, 29}, {2026, 5, 8}},
                                     {{2026, 5, 8}, {2026, 6, 29}},
                                     {{2026, 4, 10}, {2026, 5, 18}},
                                     {{1970, 1, 2}}};
  for (const bool oldPlayer : {false, true}) {
    const int point = std::stoi(tell(oldPlayer, ForADay, {}, true));
    for (const When when : {InBreak, ForADay, UntilNextSeason}) {
      const std::string right = tell(oldPlayer, when, {}, false);
      for (const auto& wrongDates : jumps) {
        SCOPED_TRACE(testing::PrintToString(wrongDates) + (oldPlayer ? " old " : " new ") +
                     std::to_string(when));
        EXPECT_EQ(tell(oldPlayer, when, wrongDates, false), right);
        if (when != ForADay) continue;
        EXPECT_EQ(tell(oldPlayer, when, wrongDates, true), std::to_string(point + 30 * wrongDates.size()));
      }
    }
  }
}

TEST_F(GameServerTest, TheLeagueGoesFromSeasonToSeason) {
  const Sender ann = New("a", "Ann");
  const auto race = [&](int stage, const std::string& result) {
    const std::string league = R"("map_type":1,"hero_id":1,"stage_type":)" + std::to_string(stage);
    if (Ask(ann, "/rizude/start/", league) != Answered) return Refused;
    return Ask(ann, "/rizude/result/", league + "," + result + R"(,"record_tag":")" + got.record.tag + '"');
  };
  const auto points = [&] {  // of the runners in the ranking
    std::map<std::string, int> points;
    EXPECT_EQ(Ask(ann, "/rizude/ranking/"), Answered);
    for (const auto& ranker : got.rizude.rankers) points[ranker->tag] = ranker->point;
    return points;
  };
  Ask(ann, "/rizude/info/");
  EXPECT_EQ(race(3, R"("rank":1)"), Refused);  // not admitted yet
  Give(ann, "point", std::to_string(got.rizude.unlock_point));
  Ask(ann, "/rizude/info/");
  const auto before = points();
  EXPECT_EQ(race(3, R"("rank":1)"), Answered);
  EXPECT_EQ(got.rizude.records.size(), 2);  // the start of the season counts as one
  auto after = points();
  EXPECT_EQ(after[ann.tag], 30);
  after.erase(ann.tag);
  EXPECT_EQ(after, before);

  At(2026, 7, 20);  // by a clock that is ahead for a moment
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  At(2026, 5, 10);
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  EXPECT_EQ(got.rizude.point, 30);
  EXPECT_EQ(points()[ann.tag], 30);

  At(2026, 5, 15, 23, 55);  // five minutes before the end
  EXPECT_EQ(race(3, R"("rank":1)"), Refused);
  At(2026, 5, 16, 0, 15);
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  const int gem = got.gem, place = got.rizude.past_ranking;
  EXPECT_GE(place, 1);
  EXPECT_EQ(Ask(ann, "/rizude/reward/"), Answered);
  EXPECT_EQ(got.gem - gem, DbRizUdeReward::instance().GetInt(DbRizUdeReward::instance().GetId(place, 0),
                                                             DbRizUdeReward_Int::gem));
  EXPECT_EQ(Ask(ann, "/rizude/reward/"), Refused);

  points();
  EXPECT_GE(got.rizude.rankers[0]->past_ranking, 1);

  EXPECT_EQ(race(3, R"("rank":1)"), Refused);  // now teams race
  Give(ann, "point", std::to_string(got.rizude.unlock_point));
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);
  EXPECT_EQ(race(4, R"("win":true)"), Answered);
  EXPECT_GT(got.rizude.point, 0);
}

TEST_F(GameServerTest, ThePlayersPlaceFollowsTheBestThirty) {
  const Sender ann = New("a", "Ann");
  for (int i = 0; i < 30; ++i) {
    const Sender other = New("device" + std::to_string(i), "Other");
    server::Database(file_).Run("INSERT INTO league VALUES (9, ?, 5000)", other.tag);
  }
  server::Database(file_).Run("INSERT INTO league VALUES (9, ?, 4000)", ann.tag);
  EXPECT_EQ(Ask(ann, "/rizude/ranking/"), Answered);
  ASSERT_EQ(got.rizude.rankers.size(), 31u);
  EXPECT_EQ(got.rizude.rankers[30]->tag, ann.tag);
  EXPECT_EQ(got.rizude.rankers[30]->ranking, 31);
}

TEST_F(GameServerTest, ALateLeagueRewardBearsItsSeason) {
  const Sender ann = New("a", "Ann");
  Ask(ann, "/rizude/info/");
  const int hero = got.rizude.league_hero;
  server::Database(file_).Run("INSERT INTO league VALUES (9, ?, 40)", ann.tag);
  At(2026, 7, 20);
  Ask(ann, "/rizude/info/");
  EXPECT_GE(got.rizude.past_ranking, 1);
  EXPECT_EQ(got.rizude.past_hero, hero);
}

TEST_F(GameServerTest, CreditsNoMoreThanARaceCanYield) {
  const Sender ann = New("a", "Ann");
  const std::string race = Start(ann);
  EXPECT_EQ(Ask(ann, "/stage/result/",
                Track + R"(,"record_tag":")" + race +
                    R"(","hero_id":1,"rank":1,"play_point":2000000000,"gold":2000000000,"jump":2000000000,)"
                    R"("elements":[{"element_id":5,"count":2000000000},{"element_id":1,"count":9},)"
                    R"({"element_id":14,"count":1},{"element_id":6,"count":-9}],"apply_delay":2000000000)"),
            Answered);
  EXPECT_LE(got.gold, 11000);
  EXPECT_EQ(Count(5), 9);
  EXPECT_EQ(Count(1) + Count(14) + Count(6), 0);
  EXPECT_LE(got.records[0]->play_point, 200'000);
  EXPECT_LE(got.records[0]->apply_time, Time(2026, 5, 10, 0, 5));
}

TEST_F(GameServerTest, TextsForOthersAreAsLongAsTheGameAllows) {
  const auto text = [](int letters) {
    std::string text;
    while (letters-- > 0) text += "가";
    return '"' + text + '"';
  };
  EXPECT_EQ(Ask({}, "/user/new/", R"("uuid":"a","name":)" + text(13)), Refused);
  EXPECT_EQ(Ask({}, "/user/new/", R"("uuid":"a","country":"nowhere","name":)" + text(12)), Answered);
  EXPECT_NE(got.GetCountry(), "nowhere");
  const Sender ann{got.tag, got.cert};
  Give(ann, "gem", "1000");
  Give(ann, "exp", "500");
  EXPECT_EQ(Ask(ann, "/user/name/change/", R"("name":)" + text(13)), Refused);
  EXPECT_EQ(Ask(ann, "/circle/create/", R"("name":"Racers","description":)" + text(81)), Refused);
  EXPECT_EQ(Ask(ann, "/circle/create/", R"("name":"Racers","description":)" + text(80)), Answered);
  EXPECT_EQ(Ask(ann, "/circle/update/", R"("description":)" + text(81)), Refused);
  EXPECT_EQ(Ask(ann, "/circle/update/", R"("description":"Fast\nand kind")"), Answered);
  EXPECT_EQ(got.circle.description, "Fast\nand kind");
  EXPECT_EQ(Ask(ann, "/circle/chat/", R"("text":)" + text(81)), Refused);
  EXPECT_EQ(Ask(ann, "/circle/chat/", R"("text":)" + text(80)), Answered);
}

TEST_F(GameServerTest, GuildMembersShare) {
  const Sender ann = New("a", "Ann"), bob = New("b", "Bob");
  Give(ann, "exp", "500");
  EXPECT_EQ(Ask(ann, "/circle/create/", R"("name":"Racers","join_type":1)"), Answered);
  EXPECT_EQ(got.gem, 0);
  const std::string guild = R"("circle_tag":")" + got.circle.tag + '"';
  EXPECT_EQ(Ask(bob, "/circle/join/", guild), Answered);
  EXPECT_EQ(Ask(bob, "/circle/chat/", guild + R"(,"text":"hi")"), Refused);  // still waits
  const std::string setBob = guild + R"(,"user_tag":")" + bob.tag + R"(","rank":)";
  EXPECT_EQ(Ask(bob, "/circle/set_rank/", setBob + "1"), Refused);
  EXPECT_EQ(Ask(ann, "/circle/set_rank/", setBob + "1"), Answered);

  EXPECT_EQ(Ask(ann, "/circle/request/", guild + R"(,"request_type":0)"), Answered);
  const std::string toAnn = guild + R"(,"member_tag":")" + ann.tag + '"';
  for (int i = 0; i < 5; ++i) EXPECT_EQ(Ask(bob, "/circle/donate/", toAnn), Answered);
  EXPECT_EQ(got.gold, 500);
  EXPECT_EQ(got.circle.circle_point, 25);
  EXPECT_EQ(Ask(bob, "/circle/donate/", toAnn), Refused);
  EXPECT_EQ(Ask(ann, "/circle/get/", guild), Answered);
  EXPECT_EQ(got.gold, 1500);

  // Who is sent away is listed once more, for the answer alone.
  EXPECT_EQ(Ask(ann, "/circle/set_rank/", setBob + "-1"), Answered);
  ASSERT_TRUE(got.circle.GetCircleMember(bob.tag));
  EXPECT_EQ(got.circle.GetCircleMember(bob.tag)->rank, CircleMembership::Removed);
  EXPECT_EQ(Ask(ann, "/circle/get/", guild), Answered);
  EXPECT_FALSE(got.circle.GetCircleMember(bob.tag));
  EXPECT_EQ(Ask(bob, "/rizude/info/"), Answered);
  EXPECT_EQ(got.circle.tag, "");
  EXPECT_EQ(got.circle.circle_point, 25);
  EXPECT_EQ(Ask(bob, "/circle/leave/", guild), Answered);  // his game may not know yet
}

TEST_F(GameServerTest, NeighboursKeepALonePlayerCompany) {
  const Sender ann = New("a", "Ann");
  const auto pass = [this](int seconds) { At(ServerTimeUtil::instance().GetServerUnixtime() + seconds); };
  const auto own = [&] { return got.circle.GetCircleMember(ann.tag); };

  // A guild by application takes her in, greets her and gives what she asks for.
  const std::string teatime = R"("circle_tag":"OLLC4")";
  ASSERT_EQ(Ask(ann, "/circle/join/", teatime), Answered);
  EXPECT_EQ(own()->rank, CircleMembership::Reserved);
  pass(70);
  ASSERT_EQ(Ask(ann, "/circle/get/", teatime), Answered);
  EXPECT_EQ(own()->rank, CircleMembership::General);
  ASSERT_EQ(Ask(ann, "/circle/request/", teatime + R"(,"request_type":1)"), Answered);
  for (int minute = 0; minute < 6; ++minute) {
    pass(60);
    Ask(ann, "/circle/get/", teatime);
  }
  EXPECT_EQ(own()->donation, own()->request);
  EXPECT_EQ(got.dust, 50 + own()->request);
  ASSERT_EQ(got.circle.chat_logs.size(), 1u);
  EXPECT_EQ(got.circle.chat_logs[0].text, "Hi Ann!");
  ASSERT_EQ(Ask(ann, "/circle/leave/", teatime), Answered);

  // Some ask at a guild of her own, each of them once.
  Give(ann, "exp", "500");
  ASSERT_EQ(Ask(ann, "/circle/create/", R"("name":"Racers","join_type":1)"), Answered);
  const std::string guild = R"("circle_tag":")" + got.circle.tag + '"';
  std::set<std::string> asked;
  for (int hour = 0; hour < 3; ++hour) {
    pass(3600);
    ASSERT_EQ(Ask(ann, "/circle/get/", guild), Answered);
    ASSERT_EQ(got.circle.members.size(), 2u);
    const std::string tag = got.circle.members[1]->tag;
    EXPECT_TRUE(asked.insert(tag).second);
    EXPECT_EQ(Ask(ann, "/circle/set_rank/", guild + R"(,"user_tag":")" + tag + R"(","rank":-2)"), Answered);
  }
}

TEST_F(GameServerTest, SellsEveryEmoticonThatHasAPrice) {
  const Sender ann = New("a", "Ann");
  Give(ann, "gem", "10000");
  const DbEmoji& table = DbEmoji::instance();
  for (const int id : table.GetKeys()) {
    const bool sold = table.GetCost(id) > 0;
    EXPECT_EQ(Ask(ann, "/user/emoji/", R"("emoji":)" + std::to_string(id)), sold ? Answered : Refused) << id;
  }
}

TEST_F(GameServerTest, DeviceChangesToALinkedAccountAndBack) {
  const Sender ann = New("a", "Ann"), bob = New("b", "Bob");
  const std::string link = R"("platform":"playgames","social_id":"P1","force":)";
  EXPECT_EQ(Ask(ann, "/social/connect/", link + "0"), Answered);
  EXPECT_EQ(Ask(bob, "/social/connect/", link + "0"), Answered);
  EXPECT_EQ(got.tag, ann.tag);
  EXPECT_EQ(got.cert, "");
  const auto login = [&] {
    Ask({}, "/user/login/", R"("uuid":"b","tag":")" + bob.tag + '"');
    return Sender{got.tag, got.cert};
  };
  EXPECT_EQ(login().tag, bob.tag);
  EXPECT_EQ(Ask({bob.tag, got.cert}, "/social/connect/", link + "1"), Answered);
  const Sender now = login();
  EXPECT_EQ(now.tag, ann.tag);
  EXPECT_EQ(Ask(ann, "/rizude/info/"), Answered);  // her own device stays signed in
  EXPECT_EQ(Ask(now, "/social/disconnect/", R"("social_id":"P1")"), Answered);
  EXPECT_EQ(got.tag, bob.tag);
  EXPECT_EQ(login().tag, bob.tag);

  // One that cannot be read no longer holds the link.
  const Sender again = login();
  EXPECT_EQ(Ask(ann, "/social/connect/", link + "0"), Answered);
  Give(ann, "gold", R"("lots")");
  testing::internal::CaptureStderr();
  EXPECT_EQ(Ask(again, "/social/connect/", link + "1"), Answered);
  EXPECT_NE(testing::internal::GetCapturedStderr().find("set aside"), std::string::npos);
  EXPECT_EQ(got.tag, bob.tag);
  EXPECT_EQ(got.social_id, "P1");
}

}  // namespace
}  // namespace Veltharn
