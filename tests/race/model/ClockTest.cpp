/*
 * Checks the match clock, the timer it has in common with other effects, the network watch and the
 * queues that spawn runners and mobs. Time comes from the engine's app: a test pushes a frame with
 * scaled and unscaled seconds and then asks the object under test. The clock and the network watch
 * find the match through its fake, which is therefore made before them. The queues live in one
 * shared object, so their test empties them first and takes its handlers out at the end.
 */
#include "engine/App.h"
#include "platform/Services.h"
#include "race/model/FakeIngameMngr.h"
#include "race/model/NetworkChecker.h"
#include "race/model/TimeMngr.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Timer.h"

using namespace Veltharn;
using namespace Veltharn::Run::Model;

namespace {

struct FakeMatch : FakeIngameMngr {
  int fails = 0;
  // A weak pointer watches the key without keeping it alive, so it expires as soon as the checker
  // lets go of its own.
  std::weak_ptr<void> busy;
  void ShowNetworkFail() override { ++fails; }
  RequestingKey ShowRequesting(bool) override {
    auto key = std::make_shared<int>();
    busy = key;
    return key;
  }
};

class MatchClock : public testing::Test {
 protected:
  engine::App app;
  FakeMatch match;
  TimeMngr clock;
  void SetUp() override {
    clock.Set(180, false);
    clock.ResetMngr();
  }
  // One frame of the race: time moves first, then the clock's updated mark is cleared, then the
  // timer is updated.
  void Pass(double scaled, double unscaled) {
    app.Frame(scaled, unscaled);
    clock.ClearUpdated();
    clock.UpdateTimer();
  }
};

TEST_F(MatchClock, CountsRealTimeFromTheStart) {
  Pass(10, 10);
  // The ten seconds before StartPlayTimer don't count.
  EXPECT_EQ(clock.GetPlayRestTime(), 180);
  clock.StartPlayTimer();
  EXPECT_EQ(clock.GetPlayRestTime(), 180);
  Pass(0.1, 0.25);
  // 179.75 seconds are left and the part of a second is dropped. The steps are fractions a float
  // holds exactly, so they can be compared directly.
  EXPECT_EQ(clock.GetPlayRestTime(), 179);
  EXPECT_EQ(clock.GetTime(true), 10.25f);
  EXPECT_NEAR(clock.GetTime(false), 10.1f, 1e-5);
  Pass(0, 179.25);
  EXPECT_EQ(clock.GetPlayRestTime(), 0);
  // Half a second is left here: the shown rest is 0 already, but the time isn't over until the
  // full 180 have passed.
  EXPECT_FALSE(clock.IsTimeOver());
  Pass(0, 0.5);
  EXPECT_TRUE(clock.IsTimeOver());
  EXPECT_EQ(clock.GetPlayTime(), 180);
  clock.ResetMngr();
  EXPECT_FALSE(clock.IsTimeOver());
  EXPECT_EQ(clock.GetPlayRestTime(), 180);
}

TEST_F(MatchClock, PausesAreLeftOut) {
  clock.StartPlayTimer();
  Pass(100, 100);
  match.paused = true;
  Pass(1, 1);
  Pass(29, 29);
  EXPECT_EQ(clock.GetTime(true), 101);  // from the first look on
  match.paused = false;
  Pass(1, 1);
  EXPECT_EQ(clock.GetTime(true), 101);
  // Of 210 real seconds 30 are left out: the 29 after the pause was noticed and the first frame
  // after it. That makes 101 + 78 = 179, one short of the end.
  Pass(78, 78);
  EXPECT_FALSE(clock.IsTimeOver());
  Pass(1, 1);
  EXPECT_TRUE(clock.IsTimeOver());
}

TEST_F(MatchClock, TutorialsDoNotRunOut) {
  clock.Set(180, true);
  clock.StartPlayTimer();
  Pass(200, 200);
  Pass(1, 1);
  EXPECT_FALSE(clock.IsTimeOver());
  // Rest and play time stop at their limits although 201 seconds have passed.
  EXPECT_EQ(clock.GetPlayRestTime(), 0);
  EXPECT_EQ(clock.GetPlayTime(), 180);
}

TEST(RaceTimer, LongerRestWins) {
  Timer timer;
  timer.SetUnscaled(true);
  timer.Start(5);
  // A shorter start doesn't cut the running 5 seconds, while the 7 below replaces them.
  timer.Start(3);
  EXPECT_EQ(timer.GetRestTime(), 5);
  timer.Start(7);
  timer.CountTimer(0, 3.5f);
  EXPECT_EQ(timer.GetRatio(0, 0), 0.5f);
  // The second argument is unscaled time not yet counted: 3.5 - 0.5 = 3. The 9 is scaled time and
  // is ignored by this timer. Larger values stop at 0 left and 7 elapsed.
  EXPECT_EQ(timer.GetRestTime(9, 0.5f), 3);
  EXPECT_EQ(timer.GetRestTime(0, 9), 0);
  EXPECT_EQ(timer.GetElapsedTime(0, 9), 7);
  timer.CountTimer(0, 3.5f);
  EXPECT_FALSE(timer.IsOnCount());
  EXPECT_EQ(timer.GetRatio(0, 0), 0);

  timer.Start(0);
  // A timer of length 0 still runs until the next count, and its ratio is 1 instead of a division
  // by zero.
  EXPECT_TRUE(timer.IsOnCount());
  EXPECT_EQ(timer.GetRatio(0, 0), 1);
  timer.CountTimer(0, 0);
  EXPECT_FALSE(timer.IsOnCount());
}

// ------------------------------------------------------------------------------------------------ network

class NetworkWatch : public testing::Test {
 protected:
  engine::App app;
  FakeMatch match;
  NetworkChecker checker;
  // Scaled time stands still, so the checker has to measure with unscaled time.
  bool Check(double seconds, bool network) {
    app.Frame(0, seconds);
    platform::Services::Get().reachability->reachable = network;
    return checker.CheckNetwork();
  }
};

TEST_F(NetworkWatch, ShortGapsOnlyHoldTheRace) {
  EXPECT_TRUE(Check(0, true));
  EXPECT_TRUE(Check(0.5, false));  // not looked at yet
  EXPECT_FALSE(Check(0.5, false));
  // The network is back, but the next look is due half a second later, so the race stays held.
  EXPECT_FALSE(Check(0.5, true));
  for (int i = 0; i < 4; ++i) EXPECT_FALSE(Check(i ? 1 : 0.5, false));
  // The gap has lasted 4 seconds since the first failed look, too short for the busy sign.
  EXPECT_TRUE(match.busy.expired());
  EXPECT_TRUE(Check(1, true));
}

TEST_F(NetworkWatch, GivesUpAfterTenSeconds) {
  for (int second = 0; second <= 10; ++second) {
    EXPECT_FALSE(Check(1, false));
    // The busy sign is held from 5 seconds after the first failed look until the failure at 10,
    // which is reported once.
    EXPECT_EQ(!match.busy.expired(), second >= 5 && second < 10) << second;
    EXPECT_EQ(match.fails, second == 10);
  }
  EXPECT_FALSE(Check(1, true));
  EXPECT_EQ(match.fails, 1);
  // After giving up, a working network isn't enough; the checker goes on after Clear.
  checker.Clear();
  EXPECT_TRUE(Check(0, true));
}

// -------------------------------------------------------------------------------------------- spawn queues

TEST(SpawnQueues, MobsFirstThenRunnersInOrder) {
  engine::App app;
  ModelArgs& args = ModelArgs::instance();
  args.ClearQ();
  std::vector<int> made;
  args.spawnMob.SetHandler(
      [&](SpawnMobArgs* mob) {
        made.push_back(mob->pocketIndex);
        // A mob queued from within the handler is still handled in the same run, behind mob 2 and
        // before the runners.
        if (mob->pocketIndex == 1) args.spawnMob.Enqueue(nullptr, {}, 3);
        args.spawnMob.DestroyArgs(mob);
      },
      this);
  args.spawnHero.SetHandler([&](SpawnHeroArgs* hero) {
    made.push_back(hero->onUserControl ? 10 : -1);
    args.spawnHero.DestroyArgs(hero);
  });
  args.spawnVillain.SetHandler([&](SpawnHeroArgs* villain) {
    made.push_back(100 * villain->teamId + villain->playDataIndex);
    args.spawnVillain.DestroyArgs(villain);
  });
  args.spawnVillain.Enqueue(4, 2, nullptr, {});
  args.spawnHero.Enqueue(nullptr, {});
  args.spawnMob.Enqueue(nullptr, {}, 1);
  args.spawnMob.Enqueue(nullptr, {}, 2);
  args.HandleQ();
  // The villain was queued first and comes last. Its 204 stands for team 2 and play data 4.
  EXPECT_THAT(made, testing::ElementsAre(1, 2, 3, 10, 204));

  made.clear();
  args.spawnMob.Enqueue(nullptr, {}, 1);
  args.ClearQ();
  args.HandleQ();
  EXPECT_THAT(made, testing::IsEmpty());

  args.spawnMob.RemoveHandler(&made);  // someone else's
  args.spawnMob.Enqueue(nullptr, {}, 7);
  args.HandleQ();
  EXPECT_THAT(made, testing::ElementsAre(7));
  // The handlers hold references to locals of this test, and the queues outlive it.
  args.spawnMob.RemoveHandler(this);
  args.spawnHero.SetHandler({});
  args.spawnVillain.SetHandler({});
}

}  // namespace
