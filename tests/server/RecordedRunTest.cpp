#include "bot/Bot.h"
#include "bot/WholeRace.h"
#include "core/DbEncoder.h"
#include "platform/Services.h"
#include "server/GameServer.h"

namespace Veltharn::Run {
namespace {

// A team race without items: nothing that one runner does changes the other's way.
struct TestRace : WholeRace {
  TestRace()
      : WholeRace("race/world1", {.hero_id = 2, .level = 3, .skillLevel = 1},
                  {.teamBattle = true, .stageType = 2, .mapTier = 1, .mapType = 1}) {}
  void Play() {
    if (!_bot) _bot.emplace(match(), setting(), false);
    _bot->Play();
    Frame();
  }
  std::optional<Bot> _bot;
};

class Server {
 public:
  Server() {
    _app.machine = &_files;
    ResLoader::instance().LoadAll(nullptr, {}, {});
    std::filesystem::remove(_file);
    _server.emplace(_file, "");
  }
  ~Server() {
    _server.reset();
    std::filesystem::remove(_file);
  }
  User Ask(const std::string& path, const std::string& pairs) {
    const auto answer = _server->Answer(path, DbEncoder::Encode('{' + pairs + '}'));
    User user;
    EXPECT_TRUE(answer && engine::FromJson(DbEncoder::Decode(*answer), user)) << path;
    return user;
  }
  std::string SignIn(const std::string& name) {
    const User user = Ask("/user/new/", R"("uuid":")" + name + R"(","name":")" + name + '"');
    return R"("stage_type":2,"map_tier":1,"map_type":1,"hero_id":1,"practice":0,"tag":")" + user.tag +
           R"(","cert":")" + user.cert + '"';
  }

 private:
  GameFiles _files;
  engine::App _app;
  const std::filesystem::path _file = testing::TempDir() + "runs" + std::to_string(getpid()) + ".db";
  std::optional<server::GameServer> _server;
};

TEST(RecordedRunTest, ComesBackFromTheServerAsItWasRun) {
  std::string run;
  {
    TestRace race;
    race.Start();
    while (!race.IsOver()) race.Play();
    run = race.GetPlayData();
  }
  std::string received;
  {
    Server server;
    const std::string ann = server.SignIn("Ann"), bob = server.SignIn("Bob");
    const std::string tag = server.Ask("/stage/start/", ann).record.tag;
    server.Ask("/stage/result/",
               ann + R"(,"win":1,"play_point":1,"record_tag":")" + tag + R"(","play_data":")" + run + '"');
    const auto players = server.Ask("/stage/get/", bob).record.players;
    ASSERT_EQ(players.size(), 1u);
    received = players[0]->play_data;
  }
  // Another player who runs just the same has the recorded runner beside him all the way.
  TestRace race;
  race.AddOpponent(2, received);
  race.Start();
  Tool::PlayData data;
  ASSERT_TRUE(data.SetStr(received));
  // What was still going on at the end of a run is not replayed.
  int end = static_cast<int>(data.pos_y.size()) - 1;
  for (int type = 0; type < Tool::PlayData::Size; ++type)
    if (const auto& toggles = *data.GetOnOffData(type); toggles.size() % 2)
      end = std::min(end, toggles.back() - 1);
  int steps = 0, score = 0;
  for (; steps < end && !race.IsOver(); ++steps) {
    race.Play();
    Model::Hero &hero = race.hero(), &other = *race.match().GetVillainMngr().GetVillain(0);
    if (other.IsDead()) break;  // potions help only who drinks them
    SCOPED_TRACE(steps);
    ASSERT_NEAR(other.GetPos().x, hero.GetPos().x - 5, 0.1f);
    ASSERT_NEAR(other.GetPos().y, hero.GetPos().y, 0.21f);  // kept in tenths
    const auto states = [](const Model::Hero& h) {
      // A replay that falls off an edge still counts its jumps.
      const bool falls = h.IsOnFreefall();
      return std::tuple(falls, falls || h.IsOnJump(), falls || h.IsOnJump2(), h.IsOnBooster(),
                        h.IsOnSupersizing(), h.IsOnWing(), h.IsOnSiren(), h.IsOnSkill(),
                        h.IsOnRepositioning());
    };
    ASSERT_EQ(states(other), states(hero));
    ASSERT_EQ(score, hero.GetScore());
    score = other.GetScore();  // a replay scores as soon as it gets there, the player once he has left
  }
  EXPECT_GT(steps, 5000);
}

}  // namespace
}  // namespace Veltharn::Run
