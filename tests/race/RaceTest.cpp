// Whole races in the ordinary frame loop.
#include <cstring>

#include "RaceFixture.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "race/hud/IngameResult.h"
#include "race/model/IngameHelpPlayer.h"
#include "race/model/course/TutoHandler.h"

namespace Veltharn::Run {
namespace {

// FNV-1a over the raw bytes of what is added. The order of the calls matters, and floats count bit
// by bit, so the smallest drift changes the result. Types with padding don't belong here, as their
// spare bytes may differ between equal values.
struct Hash {
  uint64_t value = 14695981039346656037ull;
  template <class T>
  void Add(T v) {
    unsigned char bytes[sizeof(T)];
    std::memcpy(bytes, &v, sizeof(T));
    for (const unsigned char byte : bytes) value = (value ^ byte) * 1099511628211ull;
  }
  void Add(Model::Hero& hero) {
    Add(hero.GetPos());
    Add(hero.GetViewPos_x());
    Add(hero.GetHpRatio());
    Add(hero.GetScore());
    Add(hero.GetRank());
  }
};

// Level ground, with a jump now and then.
std::string MakeRun(float speed, int jumpInterval) {
  // Height above the ground for each of the 22 steps of a jump.
  constexpr float Jump[] = {44,  84,  120, 151, 179, 203, 222, 238, 249, 257, 260,
                            259, 254, 245, 232, 215, 194, 169, 140, 106, 69,  28};
  Tool::PlayData run;
  // 6000 steps are 200 s at 30 steps a second, so the recording outlasts a race of 180 s.
  run.pos_y.assign(6000, -280);
  for (int start = jumpInterval; start + 22 < 6000; start += jumpInterval) {
    for (int i = 0; i < 22; ++i) run.pos_y[start + i] += Jump[i];
    // The list holds pairs of steps, on and then off: a jump at 50 adds 50 and 72.
    run.onOffs[Tool::PlayData::Jump].insert(run.onOffs[Tool::PlayData::Jump].end(), {start, start + 22});
    // Pairs of step and score, 10 points at each take-off. An interval of 50 gives 119 jumps, the
    // last at 5950, and so 1190 points.
    run.treasureScore.insert(run.treasureScore.end(), {start, 10});
  }
  run.outgameBuff_speed = speed;
  return run.GetStr(false);
}

TEST(RaceTest, RunsTheSameTwice) {
  uint64_t hashes[2];
  for (uint64_t& result : hashes) {
    Race race;
    race.heroHp = 2000;
    // Speeds from -0.02 to 0.02 and jump intervals from 50 to 78, so the opponents spread out and
    // meet the course at different moments.
    for (int i = 0; i < 5; ++i) race.AddOpponent(MakeRun(0.01f * static_cast<float>(i - 2), 50 + 7 * i));
    race.Run();
    ASSERT_EQ(race.match().GetVillainMngr().GetVillains().size(), 5u);
    Hash hash;
    for (int frame = 1; frame <= 180 * 30; ++frame) {
      // Input depends on the frame number alone, so both passes get exactly the same.
      if (frame % 41 == 0) race.Press(IngameBtnType::Jump);
      if (frame % 170 == 0) race.Press(IngameBtnType::Dash);
      race.Frame();
      // Hashed in each frame, not just at the end, so a difference that evens out later is still
      // found.
      hash.Add(race.hero());
      for (Model::Hero* villain : race.match().GetVillainMngr().GetVillains()) hash.Add(*villain);
      hash.Add(race.match().GetMobMngr().GetMobCount());
    }
    result = hash.value;
  }
  EXPECT_EQ(hashes[0], hashes[1]);
}

// What one device records runs on another as it ran here.
TEST(RaceTest, ARecordedRunComesBackAsOpponent) {
  constexpr int Steps = 900;
  std::string run;
  std::vector<engine::Vec2> places;
  int score = 0;
  {
    // The inner block ends this race before the next one is built; its destructor would otherwise
    // clear the request of the second.
    Race race;
    race.Run();
    for (int i = 0; i < Steps; ++i) {
      if (i % 41 == 0) race.Press(IngameBtnType::Jump);
      race.Frame();
      places.push_back(race.hero().GetPos());
    }
    score = race.hero().GetScore();
    // Taken while the race still lives, as the managers go with it.
    run = race.match().GetHeroMngr().GetPlayData();
    EXPECT_GT(score, 0);
  }
  Race race;
  race.AddOpponent(run);
  race.Run();
  float worst = 0;
  for (int i = 0; i < Steps; ++i) {
    race.Frame();
    // Height is compared step by step, so a jump replayed one step late would show. For x a
    // tolerance of 30 at the end is enough.
    worst = std::max(worst, std::abs(race.opponent(0).GetPos().y - places[i].y));
  }
  EXPECT_LT(worst, 1);
  EXPECT_NEAR(race.opponent(0).GetPos().x, places.back().x, 30);
  EXPECT_EQ(race.opponent(0).GetScore(), score);
}

TEST(RaceTest, RunnersWaitForTheServersLeave) {
  Race race;
  race.data.user()->tutorial = 3;
  race.Load();
  race.Frames(3);
  EXPECT_TRUE(race.server->asked.empty()) << "the scene is not shown yet";
  race.Start();
  // Three frames without an answer: one request is out, and more frames must not send another or
  // let anybody run.
  race.Frames(3);
  EXPECT_EQ(race.server->asked, std::vector<std::string>{"/stage/start/"});
  EXPECT_FALSE(race.match().IsMoveStarted());
  EXPECT_TRUE(race.lobby.IsBusy());

  race.server->Confirm();
  race.Frames(2);
  EXPECT_TRUE(race.match().IsMoveStarted());
  EXPECT_FALSE(race.lobby.IsBusy());
  // The tag comes from the server's confirmation, which shows that the reply was read and not
  // merely awaited.
  EXPECT_EQ(race.lobby.races.GetRecordTag(), "race 1");
  // Set once the race is under way; a refused race must leave it at 0.
  EXPECT_EQ(LocalPrefs().GetInt(LocalPrefsKey::isUserForceQuitKey, 0), 1);

  race.Frames(100);
  const float x = race.hero().GetPos().x;
  race.Press(IngameBtnType::Restart);
  // A restart puts the hero back behind his old place and goes on at once, without waiting for the
  // server again.
  race.Frames(2);
  EXPECT_TRUE(race.match().IsMoveStarted());
  EXPECT_LT(race.hero().GetPos().x, x);
  EXPECT_EQ(race.server->asked.size(), 1u) << "a restart is the same race";
}

TEST(RaceTest, EndsOnceAndSendsItsResult) {
  Race race;
  race.heroHp = 2000;
  race.AddOpponent(MakeRun(0, 60));
  race.Run();
  // A race of 180 s has 5400 steps. This stops just short of them, and the next ten frames cross
  // the end.
  race.Frames(180 * 30 - 5);
  EXPECT_FALSE(race.match().IsPlayEnd());
  race.Frames(10);
  EXPECT_TRUE(race.match().IsPlayEnd());
  EXPECT_TRUE(race.match().IsTimeOver());
  EXPECT_TRUE(UI::IngameUI::instance()->GetResult()->node().active());
  EXPECT_EQ(race.server->asked, (std::vector<std::string>{"/stage/start/", "/stage/result/"}));
  const engine::Vec2 place = race.opponent(0).GetPos();
  race.Frames(100);
  // Once time is over the opponents stand still too, unlike after the user's death.
  EXPECT_EQ(race.opponent(0).GetPos(), place);
  EXPECT_EQ(race.server->asked.size(), 2u);
}

TEST(RaceTest, OpponentsRunOnAfterTheUsersDeath) {
  Race race;
  race.heroHp = 30;
  race.AddOpponent(MakeRun(0, 60));
  race.Run();
  race.opponent(0).AddMaxHp(1000);
  // Extra health for the opponent alone, so that he outlasts the user, who starts with 30.
  race.opponent(0).AddHp(1000);
  // Bounded to 40 s, so a hero who fails to die gives a failed check and not an endless loop.
  for (int frame = 0; frame < 40 * 30 && !race.match().IsPlayEnd(); ++frame) race.Frame();
  EXPECT_TRUE(race.hero().IsDead());
  EXPECT_FALSE(race.match().IsTimeOver());
  const float x = race.opponent(0).GetPos().x;
  race.Frames(100);
  // 2000 units in 100 steps is more than 20 a step, so he runs on at full pace and doesn't just
  // drift.
  EXPECT_GT(race.opponent(0).GetPos().x, x + 2000);
  EXPECT_EQ(race.app.time.scale, 1);
}

TEST(RaceTest, OnlyPracticeCanBePaused) {
  for (const bool practice : {false, true}) {
    Race race({.practice = practice, .mapType = 1});
    race.Run();
    race.Frames(30);
    // The app is interrupted and comes back. A practice race has to stay paused after that, while
    // a race against others must not have stopped.
    race.app.Pause(true);
    race.app.Pause(false);
    race.Frame();
    EXPECT_EQ(race.match().IsPaused(), practice);
    const float x = race.hero().GetPos().x;
    // Real time goes through the app's own scale here. Frame would feed in a full step of game
    // time even at scale 0 and so move a paused race.
    race.app.Frame(race.app.Scale(0.1), 0.1);
    race.app.Frame(race.app.Scale(0.1), 0.1);
    EXPECT_EQ(race.hero().GetPos().x == x, practice);
    if (!practice) continue;
    race.Press(IngameBtnType::Pause);
    // The button has to work while game time stands still: no scaled time passes, just 0.1 s of
    // real time.
    race.app.Frame(0, 0.1);
    race.Frames(3);
    EXPECT_FALSE(race.match().IsPaused());
    EXPECT_GT(race.hero().GetPos().x, x);
  }
}

TEST(RaceTest, NoDebuffStopsTheGame) {
  Race race;
  race.Run();
  race.Frames(3);
  Setting::BuffData debuff;
  debuff.buffType = Setting::BuffType::Speed;
  // Far more than the whole speed, so without a lower limit the scale would fall to zero or below.
  debuff.add = -10;
  debuff.duration = 3;
  race.hero().AddBuffs({debuff});
  race.Frame();
  EXPECT_LT(race.app.time.scale, 0.1f);
  EXPECT_GT(race.app.time.scale, 0);
  // 60 frames hold just 2 s of game time, less than the debuff's 3. At a scale below 0.1, though,
  // each frame stands for more than 0.33 s of real time, so it runs out early on.
  race.Frames(60);
  EXPECT_EQ(race.app.time.scale, 1);

  race.app.SetTimeScale(1.5f);
  race.match().ForceQuit();
  // Leaving has to undo the scale, which belongs to the app and would otherwise carry over into
  // the next scene.
  EXPECT_EQ(race.app.time.scale, 1);
  EXPECT_EQ(race.left, 1);
}

TEST(RaceTest, ARaceLeftBeforeItsStartNeverStarts) {
  Race race({.practice = true, .mapType = 1});
  race.Load();
  race.Start();
  race.match().OnExitClicked();
  race.Frames(3);
  EXPECT_TRUE(race.match().IsPlayEnd());
  // The answer to the request sent by Start arrives after the user has left, and must find nothing
  // to start.
  race.server->Confirm();
  race.Frames(3);
  EXPECT_FALSE(race.match().IsMoveStarted());
}

TEST(RaceTest, ARefusedRaceLeavesItsScene) {
  Race race;
  race.data.user()->tutorial = 3;
  race.Load();
  race.Start();
  // The request itself succeeds, but the reply has no record, and that counts as a refusal.
  race.server->Answer("{}");
  race.Frames(3);
  EXPECT_FALSE(race.match().IsMoveStarted());
  EXPECT_FALSE(race.lobby.IsBusy());
  ASSERT_EQ(race.lobby.dialogs.size(), 1u);
  EXPECT_EQ(race.left, 0);
  // Plays the user's confirmation. The scene is left by this call and not before, so the message
  // can be read first.
  race.lobby.dialogs[0]();
  EXPECT_EQ(race.left, 1);
  EXPECT_EQ(LocalPrefs().GetInt(LocalPrefsKey::isUserForceQuitKey, 0), 0);
}

TEST(RaceTest, StandsStillWithoutNetworkAndCatchesUp) {
  Race race;
  race.Run();
  race.Frames(60);
  // A reference into the service, so assigning to it below switches the network for the race.
  auto& network = platform::Services::Get().reachability->reachable;
  network = false;
  // Gives the race time to notice the loss before its place is taken as the standstill.
  race.Frames(30);
  const float x = race.hero().GetPos().x;
  race.Frames(170);
  EXPECT_EQ(race.hero().GetPos().x, x);
  EXPECT_TRUE(race.lobby.IsBusy());
  network = true;
  race.Frames(60);
  EXPECT_FALSE(race.lobby.IsBusy());
  EXPECT_TRUE(race.lobby.dialogs.empty());
  // 200 steps were lost. In 60 frames the hero must cover more than 100 steps' worth, so at least
  // 40 of the lost ones are made up.
  EXPECT_GT(race.hero().GetPos().x, x + 100 * StepTime * race.maker->GetIngameSetting()->moveSpeed);

  network = false;
  // The gap of 200 frames, nearly 7 s, passed without a dialog; 12 s must bring up exactly one.
  race.Frames(12 * 30);
  EXPECT_EQ(race.lobby.dialogs.size(), 1u);
}

TEST(RaceTest, ATutorialsScriptEndsItsRace) {
  Race race;
  race.Load();
  auto& tuto = race.maker->node().Add<Setting::TutoData>();
  using OpCode = Setting::TutoData::OpCode;
  tuto.tutorialOn = tuto.undead = true;
  tuto.maxHp = 100;
  tuto.enemyTemplate = race.maker->GetIngameSetting()->heroTemplate;
  tuto.enemyDist_x = 300;
  // Events fire as the hero passes pos_x. The enemy must be there after 60 frames, the end must
  // not have come after 90, and must have come after 210.
  tuto.events = {{.pos_x = 500, .opCode = OpCode::SpawnEnemy}, {.pos_x = 3000, .opCode = OpCode::End}};
  Setting::TemplateRegister::instance().RegisterVillainView(tuto.enemyTemplate.get());
  Model::TutoHandler::instance().SetTutoData(&tuto, nullptr, nullptr);
  // The match was already built in Load, so it is set up once more to take in the tutorial data.
  race.maker->ResetIngame();
  race.Start();
  EXPECT_TRUE(race.match().IsMoveStarted());
  // A tutorial doesn't ask the server, so the runners are off right after Start without a
  // confirmation.
  EXPECT_TRUE(race.server->asked.empty());
  race.Frames(60);
  ASSERT_EQ(race.match().GetVillainMngr().GetVillains().size(), 1u);
  const float enemy_x = race.opponent(0).GetPos().x;
  EXPECT_GT(enemy_x, race.hero().GetPos().x);
  race.Frames(30);
  EXPECT_GT(race.opponent(0).GetPos().x, enemy_x);
  EXPECT_EQ(race.left, 0);
  race.Frames(120);
  EXPECT_EQ(race.left, 1);
  EXPECT_EQ(LocalPrefs().GetInt(LocalPrefsKey::userTutorialRecordKey, 0), 1);
}

TEST(RaceTest, HelpPanelsShowRacesThatRunByThemselves) {
  Race race;
  race.app.LoadSceneNow("match");
  // Taken before the maker is destroyed, since the root is reached through its node.
  engine::Node& scene = race.app.Find<Control::IngameMaker>()->node().root();
  race.app.Find<Control::IngameMaker>()->node().Destroy();
  engine::Node& playerNode = engine::Node::Make("player");
  // Inactive while its fields are filled in below, so the player can't begin with half of them
  // set.
  playerNode.SetActive(false);
  auto& player = playerNode.Add<Control::IngameHelpPlayer>();
  auto& panel = engine::Node::Make("panel").Add<IngameHelpCtrl>();
  panel._playerGo = playerNode;
  player._helpCtrl = panel;
  player._ingameSetting = scene.Find("settings")->Get<Setting::IngameSetting>();
  player._ingameView = scene.Find("view")->Get<View::IngameView>();

  player._tutoData = playerNode.Add<Setting::TutoData>();
  player._tutoData->tutorialOn = true;
  player._tutoData->maxHp = 100;

  panel.Play(IngameHelpType::Booster, nullptr);
  const Model::IngameMngr* match = player.GetIngameMngr();
  ASSERT_TRUE(match);
  EXPECT_EQ(player._ingameSetting->GetMapType(), 1);
  race.Frames(100);
  const float x = match->GetHero()->GetPos().x;
  EXPECT_GT(x, 1000);
  EXPECT_TRUE(race.server->asked.empty());

  panel.Play(IngameHelpType::Wing, nullptr);
  EXPECT_EQ(player._ingameSetting->GetMapType(), 2);
  race.Frames(10);
  // The second Play reuses the same match object and starts it over, so the pointer taken above
  // stays valid and x falls back.
  EXPECT_EQ(player.GetIngameMngr(), match);
  EXPECT_LT(match->GetHero()->GetPos().x, x);

  race.app.SetTimeScale(1.5f);
  panel.Stop();
  EXPECT_EQ(race.app.time.scale, 1);

  // A real race takes everything over for a while.
  engine::Scene* real = race.app.LoadSceneNow("match");
  // Looks in the new scene's own tree, because the scene loaded first is still there.
  race.maker = real->root().Collect<Control::IngameMaker>().front();
  race.Frame(0);
  race.Start();
  race.server->Confirm();
  race.Frames(30);
  EXPECT_GT(race.hero().GetPos().x, 0);
  // The panel's tutorial data must not leak into a real race.
  EXPECT_FALSE(Model::TutoHandler::instance().IsTutorialOn());
  race.app.UnloadScene(real);
  race.Frames(2);
  // The shared view went with the real scene, so the panel has to put its own back when it plays
  // again.
  EXPECT_EQ(View::IngameView::instance(), nullptr);

  panel.Play(IngameHelpType::Booster, nullptr);
  EXPECT_EQ(player._ingameSetting->GetMapType(), 1);
  race.Frames(100);
  EXPECT_GT(match->GetHero()->GetPos().x, 1000);
}

class RankTest : public testing::Test {
 protected:
  // The farther ahead, the less treasure.
  static void Run(Race& race) {
    race.data.user()->tag = "me";
    for (int i = 0; i < 4; ++i) {
      // A is the slowest with a jump every 50 steps, D the fastest with one every 200. In 600
      // frames that is about 12 treasures against 3.
      race.AddOpponent(MakeRun(0.02f * static_cast<float>(i + 1), 50 * (i + 1)));
      race.data.user()->record.players.back()->tag = std::string(1, static_cast<char>('A' + i));
    }
    race.Run();
    race.Frames(600);
  }
  // Winners bear a plus.
  static std::string Stored(Race& race) {
    std::string tags;
    for (const IngamePlayData& stored : race.lobby.races.PlayList())
      for (const IngameUserData& user : stored.userList) tags += user.tag + (user.isWin ? "+ " : " ");
    return tags;
  }
};

TEST_F(RankTest, ResultsGoByScoreAndAreStored) {
  Race race;
  Run(race);
  EXPECT_EQ(race.opponent(3).GetRank(), 0);
  // Ranks start at 0 and go by place during the race: D leads and A is the last of the four,
  // although A wins by score below.
  EXPECT_EQ(race.opponent(0).GetRank(), 3);
  Model::RankMngr ranks(&race.match().GetHeroMngr(), &race.match().GetVillainMngr());
  ranks.InitRanking();
  // The return value tells whether the user won, matching the plus that "me" bears or lacks in the
  // stored list.
  EXPECT_FALSE(ranks.MakeResults(true, race.maker->GetIngameSetting()));
  EXPECT_EQ(Stored(race), "A+ D C B me ");
}

TEST_F(RankTest, SidesWinTogether) {
  Race race({.teamBattle = true, .stageType = 2, .mapType = 1});
  Run(race);
  Model::RankMngr ranks(&race.match().GetHeroMngr(), &race.match().GetVillainMngr());
  ranks.InitRanking();
  EXPECT_TRUE(ranks.MakeResults(true, race.maker->GetIngameSetting()));
  // A, B and the user form one side, C and D the other. B and the user win with A although D and C
  // stand before them in the list.
  EXPECT_EQ(Stored(race), "A+ D C B+ me+ ");
}

TEST_F(RankTest, OpponentsFinishTheirRunsAfterTheUsersRace) {
  Race race({.practice = true, .mapType = 1});
  race.heroHp = 2000;
  Run(race);
  Model::Hero& opponent = race.opponent(0);
  Model::RankMngr ranks(&race.match().GetHeroMngr(), &race.match().GetVillainMngr());
  ranks.InitRanking();
  ranks.MakeResults(false, race.maker->GetIngameSetting());
  EXPECT_EQ(Stored(race), "") << "practice";
  const int score = opponent.GetFinalScore();
  // The final score counts treasure that the rest of the recording will still bring. After 600 of
  // 6000 steps most of A's jumps lie ahead, so the gap is well over 200.
  EXPECT_GT(score, opponent.GetScore() + 200);

  int shown = 0;
  for (int frame = 0; frame < 6000 && !opponent.IsAfterRaceEnd(); ++frame) {
    race.Frame();
    ranks.UpdateAfterRaceRanking(false);
    // The shown score may pause but not fall, and it has to stop at exactly the final score
    // promised before.
    EXPECT_GE(opponent.GetAfterRaceScore(), shown);
    shown = opponent.GetAfterRaceScore();
  }
  EXPECT_TRUE(opponent.IsAfterRaceEnd());
  EXPECT_EQ(shown, score);
}

}  // namespace
}  // namespace Veltharn::Run
