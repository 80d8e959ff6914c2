/*
 * Checks how a session begins and what it keeps: creating a player, judging login answers,
 * seasons, clock marks, points and tiers, saved choices, loading, and the link to a games account.
 * Each test queues a server answer, calls the data manager, and compares the callback text with
 * the dialogs the lobby logged. State lives both in the user object and in the local preferences,
 * and many checks are about which of the two survives an answer. The order matters: answers are
 * queued before the call that uses them, and preferences are set before the code that reads them.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbMapType.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbUserLv.h"
#include "net/NetTest.h"

namespace Veltharn {
namespace {

class SessionTest : public NetTest {
 protected:
  // Signs in and tells what came of it, dialogs first.
  std::string SignInWith(const std::string& answer) {
    http->Answer(answer);
    data->UserLogin(Note());
    // Empties the lobby log, so that each call sees only its own dialogs.
    return std::exchange(lobby.log, "") + calls;
  }
  // An answer for player T7 that would be accepted but for its version. Further fields in more
  // have to begin with a comma.
  static std::string Version(const std::string& version, const std::string& more = "") {
    return R"({"tag":"T7","cert":"new","version":")" + version + "\"" + more + "}";
  }
};

TEST_F(SessionTest, ANewPlayerKeepsHisTag) {
  services.device->country = "kr";
  EXPECT_TRUE(data->IsFirst());
  EXPECT_EQ(data->MapTier(), -1);
  http->Answer("");
  data->MakeNewUser("Ann", Note());
  // An empty answer fails the creation without a dialog.
  EXPECT_EQ(lobby.log + calls, "no ");

  http->Answer(Player());
  data->MakeNewUser("Ann", Note());
  EXPECT_EQ(calls, "yes ");
  EXPECT_FALSE(data->IsFirst());
  const std::string id = LocalPrefs().GetString("VH_UUID");
  EXPECT_EQ(http->requests.back().path, "/user/new/");
  EXPECT_EQ(http->requests.back().body, R"({"uuid":")" + id + R"(","name":"Ann","country":"kr"})");

  // The answer names B2 although T7 was asked for. The device goes on using T7 as its tag while
  // the user object shows B2, and that difference is what makes IsDeviceOriginal false.
  SignInWith(R"({"tag":"B2","cert":"key","version":"1.0.0","country":"de"})");
  EXPECT_EQ(http->requests.back().body, R"({"uuid":")" + id + R"(","tag":"T7","country":"kr"})");
  EXPECT_EQ(data->GetUserTag(), "T7");
  EXPECT_EQ(data->user()->tag, "B2");
  EXPECT_FALSE(data->IsDeviceOriginal());
}

TEST_F(SessionTest, ChecksOfWholeAnswers) {
  SignIn();
  for (const auto& [answer, outcome] : std::initializer_list<std::pair<std::string, std::string>>{
           {Version("0"), "Maintenance:0 no "},
           {Version("0.0.0", R"(,"serverCheckEndTime":9)"), "Maintenance:9 no "},
           {Version("0.0.0.0"), "yes "},
           {Version("1.0.1"), "VersionError no "},
           {Version("1.0.0.0"), "VersionError no "},
           {Version("1.0"), "yes "},
           {Version(""), "LoginError no "},
           {Version("1.x"), "LoginError no "},
           {Version("1.0.0", R"(,"banned":true)"), "Dialog no "},
           {R"({"tag":"T7","cert":"","version":"1.0.0"})", "LoginError no "},
           {"{}", "LoginError no "},
           {"", "LoginError no "}}) {
    // Marks the user before each answer: only an accepted answer may replace the cert, and a
    // refused one has to leave the old one in place.
    data->user()->cert = "old";
    EXPECT_EQ(SignInWith(answer), outcome) << answer;
    EXPECT_EQ(data->user()->cert, outcome == "yes " ? "new" : "old") << answer;
    // The clock must keep a present-day value, also after answers that were refused.
    EXPECT_GT(Now(), 1'700'000'000);
  }
  // Runs the confirmation of the last dialog, the login error for the empty answer, which closes
  // the app.
  lobby.confirmed();
  EXPECT_TRUE(app.quitting());
  http->Fail(platform::HttpAnswer::NetworkError);
  data->UserLogin(Note());
  EXPECT_EQ(lobby.log, "NetworkError ");
}

TEST_F(SessionTest, RefusesAnswersForAnotherAccount) {
  SignIn(R"("gold":5,"tutorial":1)");
  // The tag belongs to another player, so neither the gold nor the tutorial step is taken over.
  // The same values are accepted below under "t7", because tags are compared without regard to
  // case.
  http->Answer(R"({"tag":"B2","cert":"key","version":"1.0.0","gold":900,"tutorial":2})");
  data->CompleteTutorial(1, Note());
  EXPECT_EQ(calls + Rewards(), "no ");
  EXPECT_EQ(data->user()->tag, "T7");
  http->Answer(R"({"tag":"t7","version":"1.0.0","gold":900,"tutorial":2})");
  data->CompleteTutorial(1, Note());
  // The reward shown is the difference to the gold held before: 900 - 5 = 895.
  EXPECT_EQ(calls + Rewards(), "yes Gold 895");
}

TEST_F(SessionTest, ANewSeasonDropsWhatWasKept) {
  SignIn(R"("season_version":12)");
  // The stored value joins the version of the answer and the season number, so a change in the
  // season alone makes it differ.
  EXPECT_EQ(LocalPrefs().GetString("SEASON_VERSION"), "1.0.0.12");
  LocalPrefs().SetString("RIZUDE_INFO", "{}");
  SignIn(R"("season_version":12)");
  // Signing in again within the same season keeps what is stored; only season 13 removes it.
  EXPECT_TRUE(LocalPrefs().HasKey("RIZUDE_INFO"));
  SignIn(R"("season_version":13)");
  EXPECT_FALSE(LocalPrefs().HasKey("RIZUDE_INFO"));
}

TEST_F(SessionTest, MarksOfAClockThatWasAheadAreTakenBack) {
  constexpr int Hour = 3600;
  SignIn();
  // A small and a very large lead, 10 hours and a year, since both have to be noticed.
  for (const int ahead : {10 * Hour, 365 * 24 * Hour}) {
    const int now = Now();
    // Both read marks lie in the future. Left as they are, a race or message of one hour from now
    // would be older than the mark and count as read.
    for (const auto key : {LocalPrefsKey::lastReadRecordKey, LocalPrefsKey::userLastReadChatKey})
      LocalPrefs().SetInt(key, now + ahead);
    data->user()->rizude.season_num = 4;
    data->user()->rizude.start_time = now + ahead;
    data->user()->rizude.end_time = now + 2 * ahead;
    // Saved before signing in, so that the sign-in finds season data that starts in the future and
    // must ask for it anew.
    data->user()->rizude.SaveInfo();
    // A race that was left later counts as unread, and so does what the guild says.
    const std::string later = std::to_string(now + Hour);
    SignIn(R"("records":[{"record_tag":"a","apply_time":)" + later +
           R"(}],"circle":{"chat_logs":[{"tag":"B","time":)" + later + "}]}");
    EXPECT_TRUE(data->user()->rizude.needToUpdate());
    // One second past the time of the race and the message, so that both have happened by now.
    At(now + Hour + 1);
    EXPECT_EQ(lobby.races.ReceivableCount(), 1);
    EXPECT_EQ(data->user()->circle.GetNewChatCount(), 1);
    // Puts the clock back, so the second round starts from the same time.
    At(now);
  }
}

TEST_F(SessionTest, PointAndTierFollowTheRacesOnTheDevice) {
  // Tier 2 begins at 200 points, tier 3 at 1000 and tier 4 at 2000.
  Fill<DbTier>("point", {"1,0", "2,200", "3,1000", "4,2000"});
  // One finished race that starts and ends at the given points. The point field of 5 differs on
  // purpose: the race has to win over it.
  const auto raced = [](int point) {
    const std::string p = std::to_string(point);
    return R"("point":5,"max_tier":3,"tutorial":1,"records":[{"record_tag":"a","rewardable":true,"rewarded":true,)"
           R"("apply_time":)" +
           std::to_string(Now() - 1) + R"(,"start_point":)" + p + R"(,"result_point":)" + p + "}]";
  };
  SignIn(raced(980));
  data->CheckPoint();
  EXPECT_EQ(data->user()->point, 980);
  // 980 lies between 200 and 1000, hence tier 2.
  EXPECT_EQ(data->user()->tier, 2);
  // A map tier equal to the player's own tier moves up with him, from 2 to 3. A lower one was
  // chosen deliberately and stays at 1.
  for (const int chosen : {2, 1}) {
    data->user()->point = 980;
    LocalPrefs().SetInt("USER_MAP_TIER", chosen);
    lobby.log.clear();
    data->user()->tutorial = 0;
    http->Answer(Player(raced(1040)));
    data->CompleteTutorial(0, Note());
    // From 980 to 1040 the lobby shows a gain of 60.
    EXPECT_EQ(calls + lobby.log, "yes Point:60 ");
    EXPECT_EQ(data->user()->tier, 3);
    EXPECT_EQ(data->MapTier(), chosen == 2 ? 3 : 1);
  }
  // Map tier 1 is below the player's tier 3.
  EXPECT_TRUE(data->IsPracticeMode());
  // Never above the highest tier reached; a fall flies no points.
  data->user()->max_tier = 1;
  // The race still says 1040, so this is a fall. 1040 would give tier 3, but the highest tier of 1
  // limits it.
  data->user()->point = 3000;
  lobby.log.clear();
  data->CheckPoint();
  EXPECT_EQ(lobby.log + std::to_string(data->user()->tier), "1");
}

TEST_F(SessionTest, Choices) {
  EXPECT_EQ(data->UserSelectedStage(), 3);
  // Asking for the stage also stores the default.
  EXPECT_EQ(LocalPrefs().GetInt("USER_STAGE_TYPE"), 3);
  Fill<DbMapType>("memo2", {"4,", "5,"});
  // Nothing has been chosen yet, so the first row of the table decides.
  EXPECT_EQ(data->MapTier(), 4);
  SignIn(R"("tier":5,"max_tier":2,"rooms":[{"room_id":2,"complete":true},{"room_id":3}])");
  LocalPrefs().SetInt("USER_MAP_TIER", 9);
  EXPECT_EQ(data->MapTier(), 5);
  // A stored 9 is beyond the player's tier 5; the corrected value is written back as well.
  EXPECT_EQ(LocalPrefs().GetInt("USER_MAP_TIER"), 5);
  LocalPrefs().SetInt("USER_ROOM_TYPE", 3);
  // Room 3 is chosen but not complete, so the complete room 2 is used instead.
  EXPECT_EQ(data->CurrentRoomId(), 2);

  LocalPrefs().SetString("EMOJI_0",
                         R"({"list":[{"slotId":2,"emojiId":7},{"slotId":2,"emojiId":8},{"slotId":40}]})");
  // Of two entries for slot 2 the first counts, and slot 40 is dropped. The list still has all
  // nine slots, the unnamed ones with emoji 0.
  const auto& slots = data->EmojiList();
  ASSERT_EQ(slots.size(), 9u);
  EXPECT_TRUE(slots[2].emojiId == 7 && slots[8].slotId == 8 && slots[8].emojiId == 0);
}

TEST_F(SessionTest, LoadsDataWithProgress) {
  std::vector<float> progress;
  const auto note = [&](float p) { progress.push_back(p); };
  data->StartLocalDataLoad(note);
  ASSERT_GT(progress.size(), 30u);
  EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
  // Only the last report may reach 1, since 1 says that loading is over.
  EXPECT_LT(progress[progress.size() - 2], 1);
  EXPECT_EQ(progress.back(), 1);
  progress.clear();
  data->StartLocalDataLoad(note);
  // Everything is loaded by now, so a second call reports the end straight away.
  EXPECT_EQ(progress, std::vector<float>{1});
}

// --- the link to a player beyond the device

class SocialTest : public SessionTest {
 protected:
  SocialTest() {
    services.games = std::make_unique<platform::GamesService>("g1");
    // Stored in lower case while answers mostly say T7, so these tests also cover the comparison
    // of tags.
    LocalPrefs().SetString("VH_USER_TAG", "t7");
    LocalPrefs().SetInt("USER_STAGE_TYPE", 2);
    SignIn();
  }
  void Connect(bool force, const std::string& answer) {
    // Drops answers left over from a call that never sent a request, which would otherwise be
    // taken for this one.
    http->answers.clear();
    http->Answer(answer);
    data->ConnectSocial(force, [this](bool success, const std::shared_ptr<User>& user) {
      lobby.log += (success ? "yes " : "no ") + (user ? user->tag : "none");
    });
  }
  std::string Log() { return std::exchange(lobby.log, ""); }
};

TEST_F(SocialTest, Connects) {
  Connect(true, "{}");
  EXPECT_EQ(Log(), "no none");
  Connect(false, R"({"tag":"B2","social_id":"g1"})");
  // Without force, a games account that belongs to B2 is only handed to the caller. The device
  // stays unlinked until an answer names its own player.
  EXPECT_EQ(Log(), "yes B2");
  EXPECT_EQ(http->requests.back().body,
            R"({"tag":"T7","cert":"key","platform":"playgames","social_id":"g1","force":0})");
  EXPECT_FALSE(data->IsSocialConnected());
  Connect(false, R"({"tag":"t7","social_id":"g1"})");
  EXPECT_EQ(Log(), "yes t7");
  EXPECT_TRUE(data->IsSocialConnected());
  const size_t sent = http->requests.size();
  Connect(false, "");
  EXPECT_EQ(Log(), "no none");
  // Once linked, connecting again fails without a request.
  EXPECT_EQ(http->requests.size(), sent);

  http->answers.clear();
  // The link is removed only when the answer names this player; the refusals before that leave the
  // login and the preferences alone.
  for (const char* bad : {"{}", R"({"tag":"B2","social_id":"g1"})"}) {
    http->Answer(bad);
    data->DisconnectSocial(Note());
    EXPECT_EQ(calls, "no ");
  }
  EXPECT_TRUE(data->SocialLogined() && LocalPrefs().HasKey("USER_STAGE_TYPE"));
  http->Answer(R"({"tag":"T7"})");
  data->DisconnectSocial(Note());
  EXPECT_EQ(calls, "yes ");
  EXPECT_FALSE(data->IsSocialConnected() || data->SocialLogined());
}

TEST_F(SocialTest, ChangingTheAccountForgetsTheOldOne) {
  data->EmojiList()[0].emojiId = 5;
  lobby.races.MakeNewPlayData("old", 3, 1, 1, 0, false);
  lobby.races.SaveResults();
  Connect(true, R"({"tag":"B2","social_id":"g1"})");
  // Forcing the change calls back without a user and then restarts. Kept emojis, races and choices
  // belong to the old player and go away.
  EXPECT_EQ(Log(), "no noneRestart ");
  EXPECT_EQ(data->EmojiList()[0].emojiId, 0);
  EXPECT_TRUE(lobby.races.PlayList().empty());
  EXPECT_FALSE(LocalPrefs().HasKey("USER_STAGE_TYPE"));
  EXPECT_EQ(data->GetUserTag(), "t7");
}

}  // namespace
}  // namespace Veltharn
