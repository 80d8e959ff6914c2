// The game's requests against the real server, over the network of this machine.
#include <sys/wait.h>

#include <csignal>
#include <fstream>

#include "core/ResLoader.h"
#include "net/NetTest.h"
#include "platform/FileMachine.h"
#include "platform/LocalServer.h"

namespace Veltharn {
namespace {

namespace fs = std::filesystem;

// One run of the game and its server.
class Game {
 public:
  // The server starts first, in the initializer list, because the settings need its address. Its
  // folder and the preferences both lie under `folder`, so a second Game on the same folder
  // carries on with the first one's player.
  explicit Game(const fs::path& folder)
      : server_(VELTHARN_BINARY_DIR "/server/veltharn-server", folder / "server") {
    app.machine = &files_;
    platform::Settings settings;
    settings.server = server_.Address();
    settings.country = "kr";
    app.System<platform::Services>().UseSystem(settings, folder / "preferences.json");
    ResLoader::instance().LoadAll(nullptr, {}, {});
    data = engine::Node::Make("DataMngr").Add<DataMngr>();
    data->SetDataMngrUI(&lobby);
    app.Frame(0, 0);
  }
  ~Game() {
    // The guard matters: kill with 0 would signal the test's own process group, and with -1 nearly
    // every other process.
    if (server_.process() > 0) kill(server_.process(), SIGKILL);  // as in a crash: without a word
    // The tables belong to the process and outlive the Game, so they are emptied for the next
    // LoadAll.
    for (IDbTable* table : ResLoader::GetClientDbTables()) table->Clear();
  }

  // Sends a request and runs frames until it is answered. `ask` takes the callback.
  bool Do(auto ask) {
    // Stays empty until the callback has run, which keeps a refusal apart from no answer yet. A
    // request refused on the spot needs no frame; one still open after 1000 frames counts as
    // failed.
    std::optional<bool> outcome;
    ask([&](bool success, auto&&...) { outcome = success; });
    for (int i = 0; i < 1000 && !outcome; ++i) {
      app.System<platform::Services>().http->Wait();
      app.Frame(0.1, 0.1);
    }
    return outcome.value_or(false);
  }
  // For requests that take the callback last. Others, such as StartStage, use the overload above
  // with a lambda.
  template <class... Arguments>
  bool Do(void (DataMngr::*request)(Arguments...), auto&&... arguments) {
    return Do([&](auto done) { ((*data).*request)(arguments..., done); });
  }
  // The player as text, from a copy without the parts that may differ between two logins. He must
  // be in a circle, since his member entry is looked up here.
  std::string Player() const {
    User user = *data->user();
    user.cert.clear();
    user.serverTime = 0;
    user.record = {};
    user.rizude.rankers.clear();
    user.season_pass.infos.clear();
    user.circle.GetCircleMember(user.tag)->last_active_time = 0;
    return engine::ToJson(user);
  }

 private:
  // Declared before app and data, so the server is running when they are made and is the last to
  // go.
  platform::LocalServer server_;
  platform::FileMachine files_{VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets"};

 public:
  engine::App app;
  engine::Ref<DataMngr> data;
  FakeLobby lobby;
};

class FirstDay : public testing::Test {
 protected:
  FirstDay() { fs::create_directories(folder); }
  ~FirstDay() override { fs::remove_all(folder); }
  const fs::path folder = testing::TempDir() + "firstday" + std::to_string(getpid());
};

TEST_F(FirstDay, NothingIsLostOrDoubled) {
  std::string before;
  {
    Game game(folder);
    DataMngr& data = *game.data;
    const auto user = [&]() -> User& { return *data.user(); };
    ASSERT_TRUE(game.Do(&DataMngr::MakeNewUser, "Ann"));
    EXPECT_EQ(user().name, "Ann");

    for (int step = 1; step <= 2; ++step) EXPECT_TRUE(game.Do(&DataMngr::CompleteTutorial, step));
    EXPECT_TRUE(game.Do(&DataMngr::OpenBox));
    EXPECT_TRUE(game.Do(&DataMngr::CompleteTutorial, 3));
    EXPECT_TRUE(game.Do(&DataMngr::HeroLevelUp, 1));
    EXPECT_EQ(user().GetHero(1)->GetLevel(), 2);

    constexpr int ItemSolo = 3, Tier = 1, Map = 1, Hero = 1;
    IngameActionCount count;
    count.playPoint = 9000;
    count.gold = 200;
    count.elementIdCount = {{5, 3}};
    for (int race = 1; race <= 12; ++race) {
      EXPECT_TRUE(game.Do(&DataMngr::GetStageRecords, ItemSolo, Tier, Map));
      ASSERT_EQ(user().record.players.size(), 5u);
      EXPECT_TRUE(game.Do([&](auto done) { data.StartStage(ItemSolo, Tier, Map, Hero, false, done, true); }));
      const std::string tag = game.lobby.races.GetRecordTag();
      const int gold = user().gold;
      // The same tag goes out twice, and the second time must add nothing: after race 1 there are
      // 3 of element 5, not 6, and the gold is up by 200, not 400.
      for (int sent = 0; sent < 2; ++sent) {  // the first answer may get lost
        EXPECT_TRUE(game.Do(&DataMngr::ResultSoloStage, tag, Tier, ItemSolo, Map, Hero, 1, "run", &count, 0));
        EXPECT_EQ(user().gold, gold + 200);
        EXPECT_EQ(user().GetElement(5)->count, 3 * race);
      }
      EXPECT_TRUE(game.Do(&DataMngr::GetStageReward, tag, ItemSolo, Map, false));
      EXPECT_EQ(user().point, 30 * race);
    }
    EXPECT_EQ(user().tier, 2);

    const int gem = user().gem, gold = user().gold;
    EXPECT_TRUE(game.Do(&DataMngr::Buy, 51));
    EXPECT_EQ(user().gem, gem - 20);
    EXPECT_EQ(user().gold, gold + 1000);
    constexpr int ItemWins = 18;
    EXPECT_TRUE(game.Do(&DataMngr::CompleteQuest, ItemWins));
    EXPECT_TRUE(game.Do(&DataMngr::CompleteQuest, ItemWins));
    EXPECT_TRUE(game.Do(&DataMngr::CompleteQuest, ItemWins));
    EXPECT_FALSE(game.Do(&DataMngr::CompleteQuest, ItemWins));
    // The purchase took 20 gems and the three quest steps gave 45 together: -20 + 45 = 25.
    EXPECT_EQ(user().gem, gem + 25);

    EXPECT_TRUE(game.Do([&](auto done) { data.GetSeasonPassInfo(false, done); }));
    EXPECT_TRUE(game.Do(&DataMngr::GetSeasonPass, true, 1));
    EXPECT_TRUE(game.Do(&DataMngr::CreateCircle, 1, "Racers", "We race", 0, 0));
    EXPECT_TRUE(game.Do(&DataMngr::AttendCircle));
    EXPECT_EQ(user().circle.circle_point, 10);

    EXPECT_TRUE(game.Do([&](auto done) { data.GetRizUdeInfo(false, done); }));
    // Depends on the moment the test runs: while OnCalculateRizUdeLeague() holds, no league race
    // is tried.
    if (const int stage = user().rizude.stage_type; !user().rizude.OnCalculateRizUdeLeague()) {
      EXPECT_TRUE(game.Do(&DataMngr::GetRizUdeRecords, stage, Map));
      EXPECT_TRUE(game.Do([&](auto done) { data.StartRizUde(stage, Map, Hero, done, true); }));
      EXPECT_TRUE(game.Do(&DataMngr::ResultRizUde, game.lobby.races.GetRecordTag(), stage, Map, Hero, 1,
                          "run", &count, 0));
      // Odd stage types are raced alone and even ones in teams, so the 1 sent above is a first
      // place or a win.
      const bool solo = stage % 2 == 1;
      EXPECT_EQ(user().rizude.point, solo ? 30 : 20);
    }
    EXPECT_TRUE(game.Do([&](auto done) { data.GetRizUdeRanking(false, done); }));
    // Catches NetworkError, HttpError, LoginError and VersionError alike.
    EXPECT_EQ(game.lobby.log.find("Error"), std::string::npos) << game.lobby.log;
    before = game.Player();
  }
  {
    Game game(folder);
    EXPECT_FALSE(game.data->IsFirst());
    ASSERT_TRUE(game.Do(&DataMngr::UserLogin));
    EXPECT_EQ(game.Player(), before);
  }
}

TEST(LocalServer, ComesBackWhenItEnds) {
  platform::LocalServer server(VELTHARN_BINARY_DIR "/server/veltharn-server", {});
  const std::string old = server.Address();
  EXPECT_FALSE(server.Revive());
  kill(server.process(), SIGKILL);
  // The killed process may take a moment to vanish, so this asks for up to about 10 seconds: 1000
  // times 10 ms.
  for (int i = 0; i < 1000 && !server.Revive(); ++i) usleep(10'000);
  EXPECT_NE(server.Address(), old);
  EXPECT_TRUE(server.Address().starts_with("http://127.0.0.1:")) << server.Address();
}

TEST(LocalServer, TellsWhyItDoesNotStart) {
  const std::string file = testing::TempDir() + "no_folder" + std::to_string(getpid());
  std::ofstream(file) << "in its place";
  platform::LocalServer server(VELTHARN_BINARY_DIR "/server/veltharn-server", file);
  EXPECT_EQ(server.Address(), "");
  EXPECT_EQ(server.TakeError(), file + ": Not a directory");
  EXPECT_EQ(server.TakeError(), "");
  EXPECT_FALSE(server.Revive());
  std::filesystem::remove(file);
}

TEST(LocalServer, EndsWithTheGameHoweverThatEnds) {
  int ends[2];  // held open by the game and its server
  ASSERT_EQ(pipe(ends), 0);
  const pid_t game = fork();
  if (game == 0) {
    platform::LocalServer server(VELTHARN_BINARY_DIR "/server/veltharn-server", {});
    const std::string& address = server.Address();
    // SIGKILL runs no destructor, so the server has to end without being told by the game. If the
    // write fails, _exit keeps the child from going on with the tests.
    if (write(ends[1], address.data(), address.size()) > 0) raise(SIGKILL);
    _exit(1);
  }
  // Without this the test itself would keep the pipe open, and the loop below would never see its
  // end.
  close(ends[1]);
  std::string address;
  // read gives 0 only when the last writer is gone. So the loop ends once both the game and its
  // server have died; a server that lived on would hold the test here.
  for (char c; read(ends[0], &c, 1) == 1;) address += c;
  EXPECT_TRUE(address.starts_with("http://127.0.0.1:")) << address;
  close(ends[0]);
  waitpid(game, nullptr, 0);
}

}  // namespace
}  // namespace Veltharn
