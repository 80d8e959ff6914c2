/*
 * Tests whole runners over many steps: how they answer to buttons, hits, falls, items and speed
 * factors, and how an opponent replays a recorded run. Button input is only noted and takes effect
 * in a later step, so tests step before they look. Recording fills the run that RunOf returns;
 * replay tests copy it, clear the runners and give the copy to AddOpponent. HeroItemTest adds a
 * set with one missile item and a targeting manager that counts launches. The last test drives
 * HeroMngr through the spawn queue.
 */
#include "race/model/HeroDic.h"
#include "race/model/HeroMngr.h"
#include "race/model/hero/HeroFixture.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run::Model {
namespace {

using Tool::PlayData;

// Whether a state was on at a time index.
bool WasOn(PlayData& run, PlayData::OnOffType type, int timeIndex) {
  // The list holds the time indexes at which the state flips, beginning with off. With {20, 41} it
  // is off at 19, on from 20 to 40 and off again from 41.
  bool on = false;
  for (const int toggle : run.onOffs[type])
    if (toggle <= timeIndex) on = !on;
  return on;
}

TEST_F(HeroTest, RecordsFromTheStartOn) {
  Hero& hero = AddHero();
  PlayData& run = RunOf(hero);
  Steps(10);
  // Waiting before the start adds nothing to the one entry for the starting position.
  EXPECT_EQ(run.pos_y.size(), 1u);
  EXPECT_EQ(hero.GetPos().x, 0);
  Start();
  Steps(30);  // a step's height is known in the next one
  // Start has begun one step and 30 more follow, so 30 are complete: 30 entries besides the first,
  // and 30 * 650 / 30 = 650 in x.
  EXPECT_EQ(run.pos_y.size(), 31u);
  EXPECT_FLOAT_EQ(run.pos_y.back(), FakeCourse::Ground);
  EXPECT_NEAR(hero.GetPos().x, 650, 0.1f);
  EXPECT_NEAR(fieldPhy.GetPos().x, 650, 0.1f);
}

TEST_F(HeroTest, ViewsRunOnBetweenSteps) {
  Hero& hero = AddHero();
  hero.UpdateView(0, 0, 0, 0);  // shown before the start
  EXPECT_TRUE(hero.GetViewTr()->active());
  Start();
  Steps(3);
  hero.UpdateView(Step / 2, Step / 2, Step / 2, Step / 2);
  // Three steps are complete, and the view is drawn half a step ahead of them while the position
  // itself stays.
  EXPECT_NEAR(hero.GetViewPos_x(), 3.5f * 650 * Step, 0.01f);
  EXPECT_NEAR(hero.GetPos().x, 3 * 650 * Step, 0.01f);
}

TEST_F(HeroTest, StuckStepsAreNotRecorded) {
  setting.moveData->shockTime = 1;
  Hero& hero = AddHero();
  Start();
  Steps(9);
  hero.AddButtonInput(IngameBtnType::Shock);
  Steps(5);
  EXPECT_TRUE(hero.IsOnShock());
  const Vec2 pos = hero.GetPos();
  const size_t recorded = RunOf(hero).pos_y.size();
  // Both the position and the length of the run stand still until the shock ends; the step after
  // that adds an entry again.
  StepsUntil([&] { return !hero.IsOnShock(); });
  EXPECT_EQ(hero.GetPos(), pos);
  EXPECT_EQ(RunOf(hero).pos_y.size(), recorded);
  Steps(1);
  EXPECT_EQ(RunOf(hero).pos_y.size(), recorded + 1);
}

TEST_F(HeroTest, AKnockUpIsCutOutOfTheRun) {
  Hero& hero = AddHero();
  Start();
  Steps(20);
  hero.AddButtonInput(IngameBtnType::Jump);
  Steps(5);
  EXPECT_TRUE(hero.IsOnJump());
  // Index 0 is the start and 20 steps are complete when the jump is asked for. The next step first
  // completes number 21, still on the ground, and then takes off.
  const size_t ground = 21;  // entry 21 is the last one before the jump
  hero.AddButtonInput(IngameBtnType::Airborne);
  Steps(2);
  EXPECT_TRUE(hero.IsOnAirborne());
  EXPECT_FALSE(hero.IsOnJump());
  StepsUntil([&] { return hero.IsOnRepositioning(); });
  // The entries of the jump and the knock-up are still there and go only when the repositioning is
  // over.
  EXPECT_GT(RunOf(hero).pos_y.size(), ground + 1);
  const int steps = StepsUntil([&] { return !hero.IsOnRepositioning(); });
  // 60 steps are 2 seconds.
  EXPECT_NEAR(steps, 60, 1);
  EXPECT_FALSE(hero.IsOnAirborne());
  EXPECT_EQ(RunOf(hero).pos_y.size(), ground + 1);
  EXPECT_FLOAT_EQ(hero.GetPos().y, FakeCourse::Ground);
  EXPECT_NEAR(hero.GetPos().x, 21 * 650 * Step, 0.1f);
  // An even count means that the cut left no jump open, which would otherwise last for the rest of
  // the run.
  EXPECT_TRUE(RunOf(hero).onOffs[PlayData::Jump].size() % 2 == 0);
}

TEST_F(HeroTest, AFallCostsHpAndPutsBackOnTheLastGround) {
  course.holes = {{1000, 2000}};
  Hero& hero = AddHero();
  Start();
  setting.noDeathfallTime = 1;
  StepsUntil([&] { return hero.IsOnRepositioning(); });
  // Leaving the screen costs 20 of 100.
  EXPECT_FLOAT_EQ(hero.GetHpRatio(), 0.8f);
  EXPECT_FALSE(hero.GetViewTr()->active());
  const Vec2 fallen = hero.GetPos();
  Steps(30);
  EXPECT_EQ(hero.GetPos(), fallen);
  StepsUntil([&] { return !hero.IsOnRepositioning(); });
  EXPECT_TRUE(hero.GetViewTr()->active());
  EXPECT_FLOAT_EQ(hero.GetPos().y, FakeCourse::Ground);
  // Put back before the hole, with a tolerance of two steps of about 21.7 each.
  EXPECT_NEAR(hero.GetPos().x, 1000, 650 * Step * 2);
  // The fall stays in the run, as a state.
  PlayData& run = RunOf(hero);
  ASSERT_EQ(run.onOffs[PlayData::Reposition].size(), 2u);
  // Unlike after a knock-up, the run goes on during the 2 seconds, so a replay waits just as long.
  EXPECT_NEAR(run.onOffs[PlayData::Reposition][1] - run.onOffs[PlayData::Reposition][0], 60, 1);
  // Protected now, he runs over the hole on an invisible floor.
  StepsUntil([&] { return hero.GetPos().x > 1200; });
  // The protection of 1 second covers 650 in x, more than the 200 from the edge of the hole to
  // here.
  EXPECT_GT(hero.GetPos().y, -300);
}

TEST_F(HeroTest, DiesOnTheGroundOrByFalling) {
  Hero& hero = AddHero();
  Start();
  hero.AddButtonInput(IngameBtnType::Jump);
  Steps(3);
  hero.AddHp(-1000);
  Steps(3);
  // He has no hit points left but is in the air, and death waits for the landing.
  EXPECT_FALSE(hero.IsDead());
  StepsUntil([&] { return hero.IsDead(); });
  EXPECT_FALSE(hero.IsOnAir());
  EXPECT_NEAR(hero.GetPos().y, FakeCourse::Ground, 0.01f);
  PlayData& run = RunOf(hero);
  const size_t recorded = run.pos_y.size();
  Steps(10);
  // The height of the last step may still come in after death, but no more.
  EXPECT_LE(run.pos_y.size(), recorded + 1);
  EXPECT_TRUE(run.onOffs[PlayData::Reposition].empty());

  runners.clear();
  course.holes = {{1000, 2000}};
  Hero& faller = AddHero();
  Start();
  // Leaves 10 hit points, fewer than the 20 that the fall costs.
  faller.AddHp(-90);
  StepsUntil([&] { return faller.IsDead(); });
  Steps(10);
  PlayData& fall = RunOf(faller);
  const int last = static_cast<int>(fall.pos_y.size()) - 1;
  // A single toggle: the repositioning begins at the last entry and never ends, which marks a
  // death by falling. The free fall ends at that same entry.
  EXPECT_EQ(fall.onOffs[PlayData::Reposition], std::vector<int>{last});
  EXPECT_FALSE(WasOn(fall, PlayData::Freefall, last));
  EXPECT_TRUE(WasOn(fall, PlayData::Freefall, last - 1));
}

TEST_F(HeroTest, JumpsAndDashesWaitForADash) {
  Hero& hero = AddHero();
  Start();
  hero.AddButtonInput(IngameBtnType::Jump);
  hero.AddButtonInput(IngameBtnType::Dash);  // the newer request counts
  Steps(1);
  EXPECT_TRUE(hero.IsOnDash());
  EXPECT_EQ(hero.GetJumpCount(), 0);
  // The jump is kept while the dash lasts and begins when it ends.
  hero.AddButtonInput(IngameBtnType::Jump);
  Steps(5);
  EXPECT_TRUE(hero.IsOnDash());
  StepsUntil([&] { return !hero.IsOnDash(); });
  EXPECT_TRUE(hero.IsOnJump());

  // With this setting a jump breaks off the dash instead of waiting. He is still in the air from
  // the jump before, so it counts as the second one.
  setting.jumpCancelDash = true;
  hero.AddButtonInput(IngameBtnType::Dash);
  Steps(2);
  EXPECT_TRUE(hero.IsOnDash());
  hero.AddButtonInput(IngameBtnType::Jump);
  Steps(1);
  EXPECT_FALSE(hero.IsOnDash());
  EXPECT_TRUE(hero.IsOnJump2());
  EXPECT_EQ(hero.GetDashCount(), 2);
  hero.AddButtonInput(IngameBtnType::Dash);
  Steps(2);
  // The booster ends a dash too, and the speed is then the booster's factor alone, without the
  // dash.
  hero.AddButtonInput(IngameBtnType::Booster);
  Steps(1);
  EXPECT_FALSE(hero.IsOnDash());
  EXPECT_EQ(hero.CalcSpeed(), setting.moveData->boosterSpeedScale);
  // Waiting out the booster also gives the dash charges time to refill.
  StepsUntil([&] { return !hero.IsOnBooster(); });
  hero.AddButtonInput(IngameBtnType::Dash);  // charges refill in real time, 10 s each
  Steps(1);
  EXPECT_TRUE(hero.IsOnDash());
}

TEST_F(HeroTest, ObstaclesHurtOncePerContact) {
  Hero& hero = AddHero();
  Start();
  const auto hp = [&] { return std::lround(hero.GetHpRatio() * 100); };
  course.obstacle = true;
  // The protection of 0.5 seconds lasts 15 steps, so a contact of 10 steps costs 10 points once,
  // while one of 20 steps costs them twice.
  Steps(10);
  EXPECT_EQ(hp(), 90);
  Steps(10);  // the protection after a hit has ended, the contact has not
  EXPECT_EQ(hp(), 80);
  EXPECT_EQ(RunOf(hero).hit.size(), 2u);

  course.obstacle = false;
  // Lets the protection from the last hit run out, so that it is the shield that takes the next
  // contact.
  Steps(30);
  hero.AddButtonInput(IngameBtnType::Shield);
  Steps(1);
  EXPECT_TRUE(hero.IsOnShield());
  course.obstacle = true;
  // The contact uses up the shield, and the blocked hit does not enter the run.
  Steps(10);  // blocked for the whole contact
  EXPECT_FALSE(hero.IsOnShield());
  EXPECT_EQ(hp(), 80);
  EXPECT_EQ(RunOf(hero).hit.size(), 2u);

  EXPECT_EQ(course.smashed, 0);
  hero.AddButtonInput(IngameBtnType::Booster);
  // The first step starts the booster and the second meets the obstacle, which is smashed without
  // harm to the runner.
  Steps(2);
  EXPECT_EQ(course.smashed, 1);
  EXPECT_EQ(hp(), 80);
}

TEST_F(HeroTest, MissilesAndTheirMakers) {
  Hero& hero = AddHero();
  Hero& maker = AddOpponent();
  Setting::TargetingData missile;
  missile.missileType = Setting::TargetingData::MissileType::Thunderbolt;
  missile.missileDamage = 30;
  hero.ApplyTargetingData(missile, maker.GetId());  // not running yet
  EXPECT_EQ(hero.GetHpRatio(), 1);
  Start();
  // Blocks one missile. The defence is credited to the runner, and the maker gets nothing for it.
  hero.AddShield(1);
  Steps(1);
  hero.ApplyTargetingData(missile, maker.GetId());
  EXPECT_EQ(hero.GetHpRatio(), 1);
  EXPECT_EQ(hero.GetDefSuccessCount(), 1);
  EXPECT_EQ(maker.GetAtkSuccessCount(), 0);
  // With the shield gone the damage of 30 counts at once and the maker is credited. The shock sets
  // in only with the next step.
  hero.ApplyTargetingData(missile, maker.GetId());
  EXPECT_FLOAT_EQ(hero.GetHpRatio(), 0.7f);
  EXPECT_EQ(maker.GetAtkSuccessCount(), 1);
  EXPECT_FALSE(hero.IsOnShock());
  Steps(1);
  EXPECT_TRUE(hero.IsOnShock());
}

TEST_F(HeroTest, ZonesHitEachRunnerOfOtherSidesOnce) {
  Hero& hero = AddHero();
  Hero& friendly = AddOpponent({}, HeroId::UserControlledTeamId);
  Hero& enemy = AddOpponent();
  Start();
  Steps(1);
  Setting::HitEnemyData hit;
  // The second flag makes the zone pass over runners in the air, which the last part relies on.
  hit.hasHitEnemy = hit.ignoreAirUnit = true;
  hit.damage = 10;
  hit.score = 25;
  HeroHitHistory history;
  // The history carries the side of the zone's owner, so his own team is spared, and remembers who
  // has been hit. That is why the second zone call changes nothing.
  history.Init(HeroId::UserControlledTeamId);
  const auto zone = [&] {
    for (Hero* runner : {&hero, &friendly, &enemy})
      runner->CheckZoneHit(hit, hero.GetId(), hero.GetCollider(), history);
  };
  zone();
  zone();
  EXPECT_EQ(hero.GetHpRatio(), 1);
  EXPECT_EQ(friendly.GetHpRatio(), 1);
  EXPECT_FLOAT_EQ(enemy.GetHpRatio(), 0.9f);
  EXPECT_EQ(hero.GetAtkSuccessCount(), 1);
  // The success is counted at once, but the points reach the score only with the next step.
  Steps(1);
  EXPECT_EQ(hero.GetScore(), 25);

  // Forgets the earlier hits, so that only the jump can spare the enemy now.
  history.Init(HeroId::UserControlledTeamId);
  enemy.AddButtonInput(IngameBtnType::Jump);
  Steps(2);
  zone();
  EXPECT_FLOAT_EQ(enemy.GetHpRatio(), 0.9f);
}

TEST_F(HeroTest, TeamBuffsReachTheirOwnSide) {
  Hero& hero = AddHero();
  Hero& enemy = AddOpponent();
  Start();
  hero.AddHp(-50);
  Setting::TeamBuffData gift;
  gift.hasTeamBuff = true;
  gift.hpUp = 10;
  using RandomType = Setting::TeamBuffData::RandomType;
  // A gift from the other side is ignored.
  hero.AddTeamBuff(gift, enemy.GetId(), RandomType::None);
  // Only the chosen part of a gift is given. Buff brings no hit points, None and Hp bring 10 each,
  // so 50 becomes 70 of 100.
  hero.AddTeamBuff(gift, hero.GetId(), RandomType::Buff);
  EXPECT_FLOAT_EQ(hero.GetHpRatio(), 0.5f);
  hero.AddTeamBuff(gift, hero.GetId(), RandomType::None);
  hero.AddTeamBuff(gift, hero.GetId(), RandomType::Hp);
  EXPECT_FLOAT_EQ(hero.GetHpRatio(), 0.7f);
  // The shield is only noted here and appears with the next step.
  hero.AddTeamBuff(gift, hero.GetId(), RandomType::Shield);
  EXPECT_FALSE(hero.IsOnShield());
  Steps(1);
  EXPECT_TRUE(hero.IsOnShield());
}

TEST_F(HeroTest, SpeedHasManyFactors) {
  // Equal limits fix this factor at 2, whatever lies between them.
  setting.moveData->speedScaleMin = setting.moveData->speedScaleMax = 2;
  setting.moveData->wingSpeedScale = 3;
  setting.moveData->slowSpeedScale = 0.5f;
  Hero& hero = AddHero();
  // Set after the hero was added, which works because he reads the bonus through its address.
  runners[0]->bonus.SetSpeed(0.25f);
  EXPECT_FLOAT_EQ(hero.CalcSpeed(), 1.25f * 2);
  Start();
  hero.AddButtonInput(IngameBtnType::Wing);
  hero.AddButtonInput(IngameBtnType::Slow);
  Steps(1);
  // 1.25 * 2 for bonus and base, times 3 for the wing and 0.5 for the slowdown, gives 3.75.
  EXPECT_FLOAT_EQ(hero.CalcSpeed(), 1.25f * 2 * 3 / 2);
  const std::vector<Setting::BuffData> buffs{{Setting::BuffType::Speed, -0.5f, 0.1f}};
  hero.AddBuffs(buffs);
  Steps(1);
  // The buff halves the product to 1.875, and its addend of 0.1 comes last, unscaled by the other
  // factors.
  EXPECT_FLOAT_EQ(hero.CalcSpeed(), 1.25f * 3 / 2 + 0.1f);
  hero.UpdateFinalScore(false);  // after the race nothing slows him down
  // The slowdown and the buff drop out, while the bonus, the base factor and the wing stay: 7.5.
  EXPECT_FLOAT_EQ(hero.CalcSpeed(), 1.25f * 2 * 3);
}

// An opponent who replays the user's run takes the same course, at his own speed.
TEST_F(HeroTest, AReplayTakesTheSameCourse) {
  course.holes = {{3000, 4000}};
  Hero& user = AddHero();
  Start();
  std::vector<Vec2> path;
  const auto run = [&](int steps) {
    for (; steps > 0; --steps) {
      Steps(1);
      path.push_back(user.GetPos());
    }
  };
  run(20);
  user.AddButtonInput(IngameBtnType::Jump);
  run(8);
  user.AddButtonInput(IngameBtnType::Jump);
  run(40);
  user.AddButtonInput(IngameBtnType::Siren);
  run(10);
  user.AddButtonInput(IngameBtnType::Jump);
  run(5);
  user.AddButtonInput(IngameBtnType::Dash);
  run(35);
  // One step of contact gives exactly one hit in the run.
  course.obstacle = true;
  run(1);
  course.obstacle = false;
  while (!user.IsOnRepositioning()) run(1);
  const float fallPos_x = user.GetPos().x;
  // Not through run, so that the path ends where the repositioning begins.
  StepsUntil([&] { return !user.IsOnRepositioning(); });
  Steps(10);
  // A copy, because clearing the runners destroys the recorded one.
  const PlayData recorded = RunOf(user);
  ASSERT_EQ(recorded.hit.size(), 1u);
  const float hp = user.GetHpRatio();
  // A ghost at another speed stands between the recorded points, so the height is interpolated
  // between the two around x. The search starts at 1 so that there is a point before it.
  const auto heightAt = [&](float x) {
    size_t i = 1;
    while (i + 1 < path.size() && path[i].x < x) ++i;
    return engine::Lerp(path[i - 1].y, path[i].y, (x - path[i - 1].x) / (path[i].x - path[i - 1].x));
  };

  // At 1.7 the ghost's steps rarely coincide with recorded entries, which tests the reading
  // between them.
  for (const float speed : {1.0f, 1.7f}) {
    runners.clear();
    AddHero();
    Hero& ghost = AddOpponent(recorded);
    runners.back()->bonus.SetSpeed(speed - 1);
    Start();
    Steps(2);
    EXPECT_NEAR(ghost.GetPos().x, 2 * speed * 650 * Step, 0.1f);
    int dashed = 0;
    StepsUntil([&] {
      EXPECT_NEAR(ghost.GetPos().y, heightAt(ghost.GetPos().x), 0.1f) << ghost.GetPos().x;
      // Shows that the ghost replays the dash as a state and does not just follow the heights.
      dashed += ghost.IsOnDash();
      return ghost.IsOnRepositioning();
    });
    EXPECT_GT(dashed, 5);
    EXPECT_NEAR(ghost.GetPos().x, fallPos_x, 650 * Step * speed * 2);
    StepsUntil([&] { return !ghost.IsOnRepositioning(); });
    EXPECT_NEAR(ghost.GetPos().x, 3000, 650 * Step * speed * 2);
    // The recorded hit and the fall have cost the ghost as much as the user.
    EXPECT_FLOAT_EQ(ghost.GetHpRatio(), hp);
    StepsUntil([&] { return ghost.IsDead(); });  // where his run ends
  }
}

// Recordings of one step on the ground between two holes, as a landing jump and as the end of a fall.
TEST_F(HeroTest, AFasterReplayFindsTheGroundThatItPassesOver) {
  constexpr int Landing = 41, Fall = 70, Back = 130;
  for (const bool byJump : {true, false}) {
    PlayData run;
    // Entries 20 to 40 lie 100 above the ground, 41 is on it, 42 to 129 sink by 20 each and 130
    // onwards are on the ground again. So entry 41 is the only footing between the two holes.
    run.pos_y.assign(200, FakeCourse::Ground);
    for (int t = 20; t < Landing; ++t) run.pos_y[t] = FakeCourse::Ground + 100;
    for (int t = Landing + 1; t < Back; ++t) run.pos_y[t] = run.pos_y[t - 1] - 20;
    // Either the jump lasts through entry 41 and ends at 42, or it ends at 30 and a free fall from
    // there ends at 41. In both cases a new fall begins at 42.
    run.onOffs[PlayData::Jump] = {20, byJump ? Landing + 1 : 30};
    run.onOffs[PlayData::Freefall] = {Landing + 1, Fall};
    if (!byJump) run.onOffs[PlayData::Freefall] = {30, Landing, Landing + 1, Fall};
    run.onOffs[PlayData::Reposition] = {Fall, Back};
    // At 3.3 entries per step the ghost goes from 39.6 to 42.9 and never stands at 41; at 1.9 he
    // goes from 39.9 to 41.8.
    for (const float speed : {1.0f, 1.9f, 3.3f}) {
      runners.clear();
      AddHero();
      Hero& ghost = AddOpponent(run);
      runners.back()->bonus.SetSpeed(speed - 1);
      Start();
      StepsUntil([&] { return ghost.IsOnRepositioning(); });
      StepsUntil([&] { return !ghost.IsOnRepositioning(); });
      // Still he has to return to entry 41, x = 888, and not to the last ground before the first
      // hole.
      EXPECT_NEAR(ghost.GetPos().x, Landing * 650 * Step, 650 * Step) << byJump << ' ' << speed;
    }
  }
}

TEST_F(HeroTest, WhatLastsToTheEndOfTheRaceEndsWithTheRun) {
  Hero& hero = AddHero();
  Start();
  hero.AddButtonInput(IngameBtnType::Siren);
  Steps(60);
  // Closes the states that are still on, which gives the siren its second toggle. Without it a
  // replay would have no end for the siren.
  hero.StopRecording();
  const PlayData recorded = RunOf(hero);
  EXPECT_EQ(recorded.onOffs[PlayData::Siren].size(), 2u);
  runners.clear();
  AddHero();
  Hero& ghost = AddOpponent(recorded);
  Start();
  StepsUntil([&] { return ghost.IsOnSiren(); });
  EXPECT_GE(StepsUntil([&] { return !ghost.IsOnSiren(); }), 30);
}

struct FakeTargeting : Setting::ITargetingMngr {
  int launched = 0;
  // Registers itself as the global targeting manager for its lifetime and withdraws in the
  // destructor, so that no pointer to it remains for later tests.
  FakeTargeting() { Setting::GlobalHandler::instance().SetTargetingMngr(this); }
  ~FakeTargeting() override { Setting::GlobalHandler::instance().Withdraw(this); }
  void LaunchMissile(HeroId*, const Setting::TargetingData&) override { ++launched; }
  void MissileHit(const Setting::TargetingData&, HeroId*, HeroId*) override {}
  bool HasEnemyInRange(HeroId*, VhRectSet*) override { return false; }
  void AddBuffs(HeroId*, const std::vector<Setting::BuffData>&) override {}
  void AddTeamBuff(const Setting::TeamBuffData&, HeroId*) override {}
  void RemoveTeamBuff(const Setting::TeamBuffData&, HeroId*) override {}
};

class HeroItemTest : public HeroTest {
 protected:
  HeroItemTest() {
    auto& item = Node::Make("missile", &field).Add<Setting::ItemData>();
    item.targetingData.missileType = Setting::TargetingData::MissileType::Missile;
    auto& items = field.Add<Setting::ItemDataSet>();
    items.items = {&item};
    // The set has one item, so each special index has to point at 0 as well.
    items.missile1ItemIndex = items.missile2ItemIndex = items.thunderboltItemIndex = items.snowballItemIndex =
        items.ufoItemIndex = 0;
    setting.itemDataSet = items;
    setting.randomBoxData = field.Add<Setting::RandomBoxData>();
    View::IngameView::instance()->Init(&setting);
  }
  // A member of the derived class, so it is withdrawn before the base fixture destroys its
  // runners.
  FakeTargeting targeting;
};

TEST_F(HeroItemTest, ADoctoredRunCannotFloodTheRace) {
  AddHero();
  PlayData run;
  run.pos_y.assign(100, FakeCourse::Ground);
  // Items come in pairs, the second number being the item index. Half of the 40 pairs name item 0,
  // the others an index far beyond the set, which launches nothing.
  for (int i = 0; i < 40; ++i) run.items.insert(run.items.end(), {1, i % 2 ? 0 : 123456789});
  AddOpponent(run);
  Start();
  // The launches are spread over the steps: 8 in the first one, and the remaining 12 of the 20
  // usable ones later.
  EXPECT_EQ(targeting.launched, 8);
  Steps(10);
  EXPECT_EQ(targeting.launched, 20);
}

TEST_F(HeroItemTest, ARefusedBoxItemStaysInItsSlot) {
  Hero& hero = AddHero();
  Start();
  hero.AddButtonInput(IngameBtnType::GetRandomBox);
  Steps(2);
  hero.AddButtonInput(IngameBtnType::Shock);
  Steps(1);
  // He is stuck in the shock, so the press is refused. The item must stay in its slot, which the
  // first press after the shock shows.
  hero.AddButtonInput(IngameBtnType::Inven1);
  Steps(1);
  EXPECT_EQ(hero.GetRandomBoxUseCount(), 0);
  StepsUntil([&] { return !hero.IsStuck(); });
  for (int press = 0; press < 2; ++press) {  // the second finds an empty slot
    hero.AddButtonInput(IngameBtnType::Inven1);
    Steps(1);
    EXPECT_EQ(hero.GetRandomBoxUseCount(), 1);
  }
}

TEST_F(HeroItemTest, EquippedItemsStartByThemselves) {
  auto& indexes = field.Add<Setting::EquippedItemData>();
  // Item id 7 belongs to index 0 of the item set, the index that the run then records.
  indexes._idToIndexs = {{7, 0}};
  setting.equippedItemData = indexes;
  setting.levelData.SetItemCount(2);
  setting.levelData.SetItem(1, 7, 1);
  Hero& hero = AddHero();
  Start();
  EXPECT_EQ(targeting.launched, 1);
  EXPECT_EQ(RunOf(hero).items, (std::vector<int>{1, 0}));

  runners.clear();
  // With a cooldown of 1 second the item does not fire at the start but first has to wait: no new
  // launch after Start, one after 31 more steps.
  setting.itemDataSet->items[0]->SetCool(1);
  AddHero();
  Start();
  EXPECT_EQ(targeting.launched, 1);
  Steps(31);
  EXPECT_EQ(targeting.launched, 2);
}

TEST_F(HeroTest, ManagerKeepsOneHeroAndHisRun) {
  const auto oldRequest = Setting::IngameSetting::currentRequest;
  for (const bool rizUde : {false, true}) {
    Setting::RaceRequest request;
    request.rizUde = rizUde;
    // The request source is global, so it is replaced for each round and the old one is put back
    // after the loop.
    Setting::IngameSetting::currentRequest = [&] { return &request; };
    auto& race = field.Add<Setting::IngameSetting>();
    race.moveData = setting.moveData;
    race.heroTemplate = heroTemplate;
    HeroDic dic;
    HeroMngr mngr(&race, &fieldPhy, &itemPool);
    mngr.SetHeroDic(&dic);
    EXPECT_EQ(mngr.GetHeroPos(), Vec2());
    ModelArgs::instance().spawnHero.SetHandler([&](SpawnHeroArgs* args) { mngr.Spawn(args); }, &mngr);
    // Spawning only queues a request, so there is no hero until HandleQ delivers it to the
    // handler. Two calls still lead to one hero.
    mngr.Spawn();
    mngr.Spawn();
    EXPECT_EQ(mngr.GetHero(), nullptr);
    ModelArgs::instance().HandleQ();
    Hero* hero = mngr.GetHero();
    Hero* found;
    ASSERT_TRUE(hero && dic.TryGetValue(HeroId::userControlled(), found));
    EXPECT_EQ(found, hero);

    PlayData run;
    // The run comes out as a string and has to be readable again. The timed heights are filled
    // only when the request has rizUde set.
    ASSERT_TRUE(run.SetStr(mngr.GetPlayData()));
    EXPECT_EQ(run.timePos_y.empty(), !rizUde);
    mngr.ResetMngr();
    // The reset has to clear both the global user id and the entry in the dictionary, or later
    // lookups would still find the hero.
    EXPECT_EQ(HeroId::userControlled(), nullptr);
    EXPECT_FALSE(dic.TryGetValue(hero->GetId(), found));
  }
  Setting::IngameSetting::currentRequest = oldRequest;
}

}  // namespace
}  // namespace Veltharn::Run::Model
