/*
 * Checks what the data manager does with the services around it: reminders, level statistics and
 * achievements, rewarded ads, and consent by country. The fixture holds fake services, and the
 * tests replace some of them with recorders that append to a string. Most tests set the clock, the
 * player or a table first, then call the manager and compare the collected text. Because callbacks
 * may come at once or only in a later frame, frames are run by hand where that matters.
 */
#include "core/ResLoader.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbUserLv.h"
#include "net/AdMngr.h"
#include "net/GdprMngr.h"
#include "net/NetTest.h"

namespace Veltharn {
namespace {

// Serves a single small table, for whatever folder the path names, and reports every other file as
// not read. The table holds the texts 3513 to 3516.
class TextFiles final : public engine::Machine {
  bool ReadFile(std::string_view path, std::string& bytes) override {
    if (!path.ends_with("db - local.txt")) return false;
    bytes = "\n\n\nmemo,id,english\n,3513,Reward\n,3514,It waits\n,3515,Ads\n,3516,New ones";
    return true;
  }
};

class ReminderTest : public NetTest {
 protected:
  ReminderTest() {
    // The machine has to be in place before LoadAll, so that files are asked of TextFiles.
    app.machine = &files_;
    ResLoader::instance().LoadAll(nullptr, {}, {});
    DbLocal::instance().Read("\n\n\nmemo,id,english\n,3513,Reward\n,3514,It waits\n,3515,Ads\n,3516,New ones",
                             true);
  }
  // Channel and hours and minutes from now, of each that waits.
  std::string Pending() const {
    std::string text;
    for (const auto& n : services.notifications->pending) {
      // Whole minutes, cut off, and printed without padding: 5 hours sharp reads 5:0. The order is
      // that of the pending list.
      const int64_t minutes = (n.fireTime - services.device->UnixTime()) / 60;
      text += n.channel + "+" + std::to_string(minutes / 60) + ":" + std::to_string(minutes % 60) + " ";
    }
    return text;
  }
  TextFiles files_;
};

TEST_F(ReminderTest, WaitForTheMorning) {
  EXPECT_EQ(services.notifications->channels.size(), 6u);
  At(2024, 5, 10, 9, 30);
  data->RegisterNotifications();
  EXPECT_EQ(Pending(), "");  // nobody signed in
  // The timer began at 2:30, seven hours before 9:30. Channels 2, 3 and 4 are therefore due 12, 18
  // and 24 hours after it, at 14:30, 20:30 and 2:30, and channel 0 at midnight.
  SignIn(R"("time_reward_timer":)" + std::to_string(Now() - 7 * 3600));
  data->SetNotification(true);
  EXPECT_EQ(Pending(), "4+17:0 3+11:0 2+5:0 0+14:30 ");
  data->SetNightNotification(false);
  // With the night excluded, the reminders of 2:30 and midnight both move to 8:00 the next day,
  // 22:30 hours away. Those of 14:30 and 20:30 stay.
  EXPECT_EQ(Pending(), "4+22:30 3+11:0 2+5:0 0+22:30 ");
  At(2024, 5, 10, 10, 0);
  data->RegisterNotifications();
  EXPECT_EQ(Pending(), "4+22:0 3+10:30 2+4:30 0+22:0 ");  // 20:30 is the last one before the night
  data->SetNotification(false);
  // Allowing the night does not bring anything back while notifications as a whole are off.
  data->SetNightNotification(true);
  EXPECT_EQ(Pending(), "");
  EXPECT_EQ(LocalPrefs().GetInt("NOTI_DISAGREE"), 1);
}

struct Statistics final : platform::Analytics {
  void SetUser(std::string_view id) override { user = id; }
  void Log(std::string_view event, std::string_view parameter, int32_t value) override {
    log += std::string(event) + ":" + std::string(parameter) + "=" + std::to_string(value) + " ";
  }
  std::string log, user;
};

// Already holds the achievement for level 10 and hands the list over during the call itself, so no
// frame is needed.
struct Games final : platform::GamesService {
  Games() : GamesService("g1") {}
  void LoadAchievements(std::function<void(std::vector<std::string>)> answer) override {
    answer({"level10"});
  }
  void ReportProgress(const std::string& id, double) override { log += id + " "; }
  void ReportScore(const std::string& board, int64_t score) override { log += board + std::to_string(score); }
  std::string log;
};

TEST_F(NetTest, LevelsAreCountedAndReported) {
  auto statistics = std::make_unique<Statistics>();
  auto games = std::make_unique<Games>();
  // The references are taken before the move; ownership goes to services, but the objects stay
  // where they are.
  Statistics& counted = *statistics;
  Games& reported = *games;
  services.analytics = std::move(statistics);
  services.games = std::move(games);
  data->OnStart();
  EXPECT_EQ(counted.user.size(), 32u);
  // The id given to statistics must not contain the start of the stored VH_UUID.
  EXPECT_EQ(counted.user.find(LocalPrefs().GetString("VH_UUID").substr(0, 8)), std::string::npos);

  std::string rows = "\n\n\nmemo,id,exp";
  // Level n takes n points of exp, so an exp of 20 means level 20.
  for (int level = 1; level <= 40; ++level)
    rows += "\n," + std::to_string(level) + "," + std::to_string(level);
  DbUserLv::instance().Read(rows, true);
  SignIn(R"("exp":19,"tutorial":1)");
  data->ReportScore(5);
  // The player has no social_id yet, so the score goes nowhere. The answers below bring "g1", the
  // id of the games service.
  EXPECT_EQ(counted.log + reported.log, "");
  for (const int exp : {20, 21, 30}) {
    http->Answer(Player(R"("tutorial":1,"social_id":"g1","exp":)" + std::to_string(exp)));
    // Each answer leaves tutorial at 1, so it is put back before the next round.
    data->user()->tutorial = 0;
    data->CompleteTutorial(0, {});
  }
  EXPECT_EQ(counted.log, "level_up:level=20 level_up:level=30 ");
  // Statistics hear of 20 and 30 once each, and nothing of 21. Achievements are reported again
  // until the service lists them: one for exp 20, one for 21, two for 30. Level 10 is left out
  // since it is already held.
  EXPECT_EQ(reported.log, "level20 level20 level20 level30 ");
  reported.log.clear();
  data->ReportScore(-1);
  data->ReportScore(7);
  EXPECT_EQ(reported.log, "points7");
  // The table is a shared instance, and its 40 rows would otherwise be there for later tests.
  DbUserLv::instance().Clear();
}

TEST_F(NetTest, AnAdAnswersOnce) {
  Fill<DbAd>("period,max,cooltime", {"1,0,5,0"});
  SignIn();
  const auto show = [&] {
    data->ShowAd(1, Note());
    // Splits the outcome: text before the slash came during ShowAd, text after it in the two
    // frames that follow.
    const std::string atOnce = std::exchange(calls, "");
    app.Frame(0, 0);
    app.Frame(0, 0);
    return atOnce + "/" + calls;
  };
  // Without an AdMngr the request is refused at once.
  EXPECT_EQ(show(), "no /");
  AdMngr& ads = engine::Node::Make("AdMngr").Add<AdMngr>();
  app.Frame(0, 0);
  EXPECT_EQ(show(), "/yes ");
  EXPECT_TRUE(ads.adLoaded());

  // A second one while the first is shown.
  ads.Show(1, Note());
  std::string second;
  ads.Show(1, [&](bool rewarded) { second += rewarded ? "yes" : "no"; });
  // The second request is refused immediately, without disturbing the first, whose reward arrives
  // with the next frame.
  EXPECT_EQ(calls + second, "no");
  app.Frame(0, 0);
  EXPECT_EQ(calls + second, "yes no");
  data->user()->ad_free = true;
  // A player with ad_free gets the reward during the call, with no ad and no frame.
  EXPECT_EQ(show(), "yes /");
}

TEST_F(NetTest, ConsentFollowsTheCountry) {
  for (const auto& [country, eu, kr] :
       std::initializer_list<std::tuple<const char*, bool, bool>>{{"de", true, false},
                                                                  {"GBR", true, false},
                                                                  {"no", true, false},
                                                                  {"CH", false, false},
                                                                  {"kr", false, true},
                                                                  {"", false, false}}) {
    services.device->country = country;
    // The flags are worked out by Init, so it runs again after each change of country. Two-letter
    // and three-letter codes count, in either case.
    GdprMngr::instance()->Init();
    EXPECT_EQ(GdprMngr::instance()->isEu, eu) << country;
    EXPECT_EQ(GdprMngr::instance()->IsKr(), kr) << country;
    EXPECT_EQ(GdprMngr::instance()->isNoCountryCode, !*country);
  }
  GdprMngr& consent = *GdprMngr::instance();
  consent.setAgree();
  // The choice shows in the option button only after another Init.
  consent.Init();
  EXPECT_TRUE(consent.isGDPROptionBtnOn);
  consent.setDisAgree();
  consent.Init();
  EXPECT_FALSE(consent.isGDPROptionBtnOn);
  consent.goDetailView();
  EXPECT_EQ(services.links->last, services.settings.privacyPage);
}

}  // namespace
}  // namespace Veltharn
