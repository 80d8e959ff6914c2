/*
 * Follows races from the results kept on the device to the server records that settle them. Race
 * takes one through the tool in the needed order, from MakeNewPlayData to SaveResults, which
 * stores the list as text in LocalPrefs, where a new tool finds it again. Record and Timed put the
 * server's side into the user's lists. The tool compares both sides by tag and works out open
 * rewards and points from the records, the clock and the season.
 */
#include "CoreTest.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbRizUdeTier.h"
#include "core/tables/DbStageSolo.h"
#include "core/tables/DbTier.h"
#include "core/user/IngameDataTool.h"

namespace Veltharn {
namespace {

class IngameDataToolTest : public CoreTest {
 protected:
  IngameDataToolTest() {
    user->tag = "ME";
    // Stage 3 gives the first place 30 points and 4 keys and the second 20 points. Later tests
    // take their expected numbers from these rows.
    Fill<DbStageSolo>("rank1_point,rank1_key,rank2_point", {"3,30,4,20"});
    Fill<DbRizUdeTier>("point,point_advantage", {"1,0,0", "2,500,2"});
    Fill<DbTier>("point", {"1,0", "2,200", "3,1000"});
  }
  void Race(const std::string& tag, bool rizUde = false, int points = 100) {
    // The 3 and the 2, hero 7, result 1 and 100 points come again in Record, so a race and a
    // record of one tag agree until a test changes something.
    tool.MakeNewPlayData(tag, 3, 1, 2, 0, rizUde);
    tool.ClearResults();
    tool.AddResult("me", "I", "kr", 7, 1, points, 0, 5000, 0, true);
    tool.AddResult("", "AI", "", 8, 2, 50, 0, 4000, 0, false);
    tool.SaveResults();
  }
  // What the server says of such a race.
  StageUserRecord& Record(std::vector<std::shared_ptr<StageUserRecord>>& records, const std::string& tag) {
    // The reference is to the record and not to the vector's element, so it stays good when more
    // records are added.
    auto& record = *records.emplace_back(std::make_shared<StageUserRecord>());
    record.record_tag = tag;
    record.stage_type = 3;
    record.map_type = 2;
    record.hero_id = 7;
    record.play_point = 100;
    record.result = 1;
    record.rewardable = true;
    return record;
  }
  // A race of a season's point rules.
  StageUserRecord& Timed(int time, bool rewardable, bool rewarded, int start_point = 0,
                         int result_point = 0) {
    // Tags count up from t0 in the order of the calls, and later steps name a race by them.
    auto& record = Record(user->records, "t" + std::to_string(user->records.size()));
    record.apply_time = time;
    record.rewardable = rewardable;
    record.rewarded = rewarded;
    record.start_point = start_point;
    record.result_point = result_point;
    // Has the totals worked out anew, so that figures asked for after an earlier question include
    // this record.
    tool.ResvUpdateSummary();
    return record;
  }
  std::string Kept() { return LocalPrefs().GetString(LocalPrefsKey::ingameDataKey); }

  IngameDataTool tool;
};

TEST_F(IngameDataToolTest, KeepsTheResultsOfARace) {
  // No race has been begun, so there is nothing to add to and nothing is stored.
  tool.AddResult("me", "I", "kr", 7, 1, 100, 0, 5000, 0, true);
  tool.SaveResults();
  EXPECT_EQ(Kept(), "");
  Race("a", false, 90);
  Race("a", true);
  // Same tag and same kind as the first race, so it replaces that one, 100 points for 90. The
  // league race of that tag is kept beside it.
  Race("a");
  ASSERT_EQ(tool.PlayList().size(), 2u);
  const IngamePlayData& race = *tool.GetPlayData("a", false);
  EXPECT_EQ(race.userList[0].point, 100);
  EXPECT_EQ(race.userList[0].tierPoint, 30);
  EXPECT_EQ(race.userList[0].boxKeyCount, 4);
  // A league race gives no keys.
  EXPECT_EQ(tool.GetPlayData("a", true)->userList[0].boxKeyCount, 0);
  // Here the case of a tag matters.
  EXPECT_EQ(tool.GetPlayData("A", true), nullptr);

  // Gold is refused and leaves the reward as it was; the Point reward below is taken.
  tool.SetReward("a", Reward(RewardType::Gold, 0, 5), false);
  EXPECT_NE(race.reward.type(), RewardType::Gold);
  tool.SetReward("a", Reward(RewardType::Point, 0, 5), false);

  // A second tool knows the list from the stored text alone, so the reward must have been saved
  // too.
  IngameDataTool later;
  ASSERT_EQ(later.PlayList().size(), 2u);
  const StageUserRecord& record = Record(user->records, "a");
  // The clone is found through the tag of the server's record; without a record there is none.
  const auto clone = later.GetPlayDataClone(&record, false);
  EXPECT_EQ(clone->reward.count(), 5);
  EXPECT_EQ(clone->GetUserData("ME")->distance, 5000);
  EXPECT_FALSE(later.GetPlayDataClone(nullptr, false));
}

TEST_F(IngameDataToolTest, StartPointOfALeagueRaceComesLater) {
  Race("a", true);
  Record(user->rizude.records, "a").start_point = 600;
  tool.UpdateStartPoint("a", true);
  EXPECT_EQ(tool.GetPlayData("a", true)->point, 600);
  // 600 points lie above the 500 of league tier 2, whose advantage is 2: the second place gets 20
  // + 2.
  EXPECT_EQ(tool.GetPlayData("a", true)->userList[1].tierPoint, 22);
}

TEST_F(IngameDataToolTest, DropsWhatTheServerDoesNotBearOut) {
  tool.CheckOldPlayData();  // nothing kept yet: it tries again
  // Each tag but good names what is wrong with the race: a record that differs in one thing, or
  // none at all.
  for (const char* tag : {"good", "unrewardable", "CASE", "points", "unknown", "rank"}) Race(tag);
  Race("good", true);
  // A normal race whose record stands in the league list, which doesn't count for it.
  Race("league");
  Record(user->records, "good").apply_time = 5;
  Record(user->records, "good").play_point = 1;  // the older one of two
  Record(user->records, "unrewardable").rewardable = false;
  Record(user->records, "case");
  Record(user->records, "points").play_point = 1;
  Record(user->records, "rank").result = 2;
  // League races are kept even when their record is not rewardable.
  Record(user->rizude.records, "good").rewardable = false;
  Record(user->rizude.records, "league");
  tool.CheckOldPlayData();
  ASSERT_EQ(tool.PlayList().size(), 2u);
  EXPECT_TRUE(tool.GetPlayData("good", false) && tool.GetPlayData("good", true));

  Race("unknown");
  // The check has done its work once and doesn't repeat it, so unknown stays until
  // RemoveOldPlayData.
  tool.CheckOldPlayData();
  EXPECT_EQ(tool.PlayList().size(), 3u);
  tool.RemoveOldPlayData();
  EXPECT_EQ(tool.PlayList().size(), 2u);
  // What was dropped must be gone from the stored text too.
  EXPECT_EQ(IngameDataTool().PlayList().size(), 2u);
}

TEST_F(IngameDataToolTest, ADamagedListIsEmptyAndReportedOnce) {
  testing::internal::CaptureStderr();
  for (const char* text : {"x", R"({"list":[{"userList":5}]})", R"({"list":{}})", "[]"}) {
    LocalPrefs().SetString(LocalPrefsKey::ingameDataKey, text);
    EXPECT_TRUE(IngameDataTool().PlayList().empty()) << text;
  }
  const std::string report = testing::internal::GetCapturedStderr();
  // Four tools meet four damaged texts, and one line comes out in all.
  EXPECT_EQ(std::count(report.begin(), report.end(), '\n'), 1) << report;
  Race("a");
  EXPECT_EQ(IngameDataTool().PlayList().size(), 1u);
}

TEST_F(IngameDataToolTest, AnotherAccountStartsEmpty) {
  Race("a");
  LocalPrefsKey::Clear(true);
  // The tool has its own copy of the list, which emptying the prefs doesn't touch.
  tool.Forget();
  EXPECT_TRUE(tool.PlayList().empty());
}

TEST_F(IngameDataToolTest, OwedRaces) {
  // Ten seconds into a new season: races from now - 11 and before belong to the last one.
  const int now = Time(2024, 5, 16, 0, 0, 10);
  At(now);
  Timed(now - 100, true, true);                                // claimed
  Timed(now - 50, false, false);                               // left, unread
  auto& first = Timed(now - 20, true, false);                  // of the last season
  Timed(now, true, false);                                     // comes out in a moment
  Timed(now - 50, false, true), Timed(now - 51, false, true);  // practice
  EXPECT_EQ(tool.UnrewardedCount(), 4);
  // The left race and the one from now - 20. The race of this very second isn't counted yet.
  EXPECT_EQ(tool.ReceivableCount(), 2);
  EXPECT_EQ(tool.PrevSeasonReceivableCount(), 2);
  EXPECT_EQ(tool.MaxRewardableApplyTime(), now);
  // The practice races are newer and rewarded, but not rewardable, so they don't count.
  EXPECT_EQ(tool.MaxRewardedApplyTime(), now - 100);
  EXPECT_EQ(tool.GetOldestReceivableRecord(), user->records[1]);
  // Nothing has been marked as read, so the newest claimed race sets the time.
  EXPECT_EQ(tool.GetLastReadApplyTime(), now - 100);

  // T1 finds t1, as case doesn't matter here. Once read, the left race is no longer receivable.
  tool.SaveLastReadRecordApplyTime("T1");  // looked at the race that was left
  tool.ResvUpdateSummary();
  EXPECT_EQ(tool.ReceivableCount(), 1);
  EXPECT_EQ(tool.GetOldestReceivableRecord().get(), &first);
  At(now + 1);
  EXPECT_EQ(tool.ReceivableCount(), 2);
}

TEST_F(IngameDataToolTest, ResultPoint) {
  EXPECT_EQ(tool.ResultPoint(), 0);
  At(2024, 5, 15, 23, 59, 59);
  const int now = Time(2024, 5, 15, 23, 59, 59);
  Timed(now - 30, true, false, 200, 230);
  EXPECT_EQ(tool.ResultPoint(), 30);  // nothing is settled
  Timed(now - 20, true, true, 230, 260);
  Timed(now - 20, true, true, 260, 290);
  Timed(now - 5, false, true, 0, 999);
  // Two races were settled in the same second, and the one added later gives 290. The 999 of the
  // practice race is ignored though it is newer.
  EXPECT_EQ(tool.ResultPoint(), 290);
  Timed(now - 10, false, false, 290, 280);
  // The left race cost 10 points, which show after the player has read its record.
  EXPECT_EQ(tool.ResultPoint(), 290);
  tool.SaveLastReadRecordApplyTime("t4");
  EXPECT_EQ(tool.ResultPoint(), 280);

  At(2024, 5, 16);  // a new season: back to the start of the tier
  user->max_tier = 3;
  // 280 points lie in tier 2, which starts at 200, so a highest tier of 3 lifts nothing. With 1 as
  // the highest tier the start is 0.
  EXPECT_EQ(tool.ResultPoint(), 200);
  user->max_tier = 1;
  EXPECT_EQ(tool.ResultPoint(), 0);
  Timed(now - 1, true, false, 280, 310);  // still to be claimed in the last season
  // An unclaimed race of the last season holds the reset back, and its starting 280 points stand.
  EXPECT_EQ(tool.ResultPoint(), 280);
}

TEST_F(IngameDataToolTest, LeaguePoint) {
  const int now = Time(2024, 5, 10);
  auto& first = Record(user->rizude.records, "a");
  first.apply_time = now - 10;
  first.result_point = 40;
  EXPECT_EQ(tool.GetLastRizUdeRecord(), nullptr);
  EXPECT_EQ(tool.RizUdeRealPoint(), 40);
  auto& second = Record(user->rizude.records, "b");
  second.apply_time = now;
  second.result_point = 70;
  // A race of this very second is still coming out. RizUdeRealPoint has its 70 already, while
  // RizUdeResultPoint stays at the 40 of the race before.
  EXPECT_EQ(tool.GetLastRizUdeRecord().get(), &second);
  EXPECT_EQ(tool.RizUdeRealPoint(), 70);
  EXPECT_EQ(tool.RizUdeResultPoint(), 40);
  EXPECT_EQ(tool.MaxApplyTime(), now);
  At(2024, 5, 16);
  // League points start from nothing in a new season, with no tier to fall back to.
  EXPECT_EQ(tool.RizUdeRealPoint() + tool.RizUdeResultPoint(), 0);
  EXPECT_EQ(tool.GetLastRizUdeRecord(), nullptr);
}

}  // namespace
}  // namespace Veltharn
