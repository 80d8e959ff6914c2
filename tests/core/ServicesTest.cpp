/*
 * Checks saved preferences and server time against a temporary file and a device clock that the
 * tests control. Preference writes stay in memory until a frame of the app puts them on disk, so
 * the first test runs a frame before it reads the file. The time tests sync once or not at all,
 * then move the clock and compare seconds, days and cool-downs around midnight in UTC+9.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "engine/App.h"

using namespace Veltharn;

namespace {

TEST(LocalPrefs, SavesOncePerFrameAndForgetsTheUser) {
  const auto file = std::filesystem::path(testing::TempDir()) / "veltharn-prefs" / "p.json";
  std::filesystem::remove_all(file.parent_path());
  engine::App app;
  LocalPrefs() = platform::Preferences(file);
  auto& helper = LocalPrefsHelper::instance();
  for (const auto key : {LocalPrefsKey::krTermsOfServiceKeyName, LocalPrefsKey::rizudeInfoKey,
                         LocalPrefsKey::userGamePlayKey, std::string_view("VH_USER_TAG")})
    helper.SetBool(key, true);
  EXPECT_FALSE(std::filesystem::exists(file));
  app.Frame(0, 0);
  EXPECT_EQ(platform::Preferences(file).GetInt(LocalPrefsKey::userGamePlayKey), 1);
  // Four writes leave a single child under the surviving node, not one for each write.
  EXPECT_EQ(app.surviving().children().size(), 1u);

  // Clear has to save as well, because the result is read back from disk by a second Preferences
  // object.
  LocalPrefsKey::Clear(true);
  const platform::Preferences saved(file);
  EXPECT_TRUE(saved.HasKey("KR_TERMS_AGREED") && saved.HasKey("RIZUDE_INFO") && saved.HasKey("VH_USER_TAG"));
  EXPECT_FALSE(saved.HasKey("USER_GAME_PLAY"));
  LocalPrefsKey::Clear(false);
  EXPECT_FALSE(LocalPrefs().HasKey("KR_TERMS_AGREED"));
  std::filesystem::remove_all(file.parent_path());
}

class ServerTimeTest : public testing::Test {
 protected:
  // The device clock counts ten-millionths of a second.
  void SetNow(int64_t t) { platform::Services::Get().device->now = t * 10'000'000; }
  engine::App app;
  ServerTimeUtil time;
  static constexpr int32_t Noon = 1709607600;  // 2024-03-05 12:00 in UTC+9
  bool valid = false;
};

TEST_F(ServerTimeTest, FollowsTheServer) {
  SetNow(1000);
  time.SetServerTime(Noon);
  SetNow(1005);
  EXPECT_EQ(time.GetServerUnixtime(), Noon + 5);
  EXPECT_EQ(time.GetServerDateTime(), (DateTime{2024, 3, 5, 12, 0, 5}));
  EXPECT_EQ(time.GetServerRestTimeToDayLimit(), 43195);
  // Twelve hours before Noon is midnight itself, which has a full day left, not zero.
  SetNow(1000 - 43200);
  EXPECT_EQ(time.GetServerRestTimeToDayLimit(), 86400);
  // Noon - 43201 is 23:59:59 of the day before, so days are counted by midnights passed, not by
  // spans of 24 hours.
  EXPECT_EQ(time.GetServerElapsedDays(Noon - 43201), 1);
}

TEST_F(ServerTimeTest, DaysChangeAtKoreanMidnightOnceSignedIn) {
  constexpr int32_t Midnight = Noon + 43200;  // 15:00 UTC
  EXPECT_TRUE(time.IsInDayLimit(Midnight - 1, Midnight));
  time.SetKoreanDayLimit();
  EXPECT_FALSE(time.IsInDayLimit(Midnight - 1, Midnight));
  EXPECT_EQ(time.GetRestTimeToDayLimit(Midnight - 1), 1);
  EXPECT_EQ(time.GetRestTimeToDayLimit(Midnight), 86400);
  // Nine hours added to -40000 gives -7600, still before day 0, yet the answer is 0 and not -1.
  EXPECT_EQ(time.GetDayLimitDay(-40000), 0);
}

TEST_F(ServerTimeTest, CoolDowns) {
  SetNow(Noon);
  time.SetKoreanDayLimit();
  EXPECT_EQ(time.GetRestTimeToCoolEnd(100, Noon - 30, valid), 70);
  EXPECT_EQ(time.GetRestTimeToCoolEnd(100, Noon - 300, valid), 0);
  EXPECT_TRUE(valid);
  // A start in the future reports the whole cool-down and clears valid.
  EXPECT_EQ(time.GetRestTimeToCoolEnd(100, Noon + 1, valid), 100);
  EXPECT_FALSE(valid);
  EXPECT_EQ(time.GetRestTimeToDayLimitedCoolEnd(100, Noon - 30, valid), 70);
  // 89970 seconds of the cool-down remain, but midnight is 43200 away and ends it first.
  EXPECT_EQ(time.GetRestTimeToDayLimitedCoolEnd(90000, Noon - 30, valid), 43200);
  EXPECT_EQ(time.GetRestTimeToDayLimitedCoolEnd(90000, Noon - 43201, valid), 0);
  EXPECT_EQ(time.GetPeriodRestTime(0), 0);
  EXPECT_FALSE(time.IsOnPeriod(Noon, 0));
  // Noon opens a two-hour block of the UTC+9 day, and Noon + 7199 is its last second.
  EXPECT_TRUE(time.IsOnPeriod(Noon + 7199, 7200));
}

}  // namespace
