/*
 * Runs MobMngr and its mobs through small scenes: hits by runners and zones, treasure, waking,
 * clips, ground and replaced templates. A test fills MobData, makes a template of it, spawns mobs
 * through the shared queue and then calls the manager's methods directly or lets Step run whole
 * steps. Mobs that a hit or a spawner asks for are not in the list until Appear or Step empties
 * the queue. The runner stands at the origin until a test moves it, so a mob's place decides
 * whether the two touch.
 */
#include "race/model/course/CourseFixture.h"

using namespace Veltharn::Run;
using namespace Veltharn::Run::Model;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class MobTest : public Course {
 protected:
  CourseRunner hero{field, -1, HeroId::UserControlledTeamId};
  VhRectSet* body = &hero.shape;
};

// -------------------------------------------------------------------------------------------------- hits

TEST_F(MobTest, SmashedObstaclesGiveTheirDropsNewestFirst) {
  Mob* first = Make(Obstacle(1), {20, 0});
  Mob* second = Make(Obstacle(2), {-20, 0});
  Make(Obstacle(3), {300, 0});
  EXPECT_TRUE(mobs.DoesHitObstacle(body));
  mobs.HitObstacle(body, true, {}, nullptr);
  EXPECT_THAT(drops, ElementsAre(2, 1));
  EXPECT_TRUE(first->IsDead() && second->IsDead());
  EXPECT_FALSE(mobs.DoesHitObstacle(body));
  EXPECT_FALSE(mobs.DoesHitObstacle(nullptr));
  mobs.HitObstacle(body, true, {}, nullptr);
  EXPECT_EQ(drops.size(), 2u);
}

TEST_F(MobTest, UnbreakableOnesHurtOnlyUntilTheFirstSmash) {
  MobData data = Obstacle(1);
  data.immortal = data.ground = true;
  Mob* rock = Make(data, {});
  EXPECT_TRUE(mobs.DoesHitObstacle(body));
  mobs.HitObstacle(body, true, {}, nullptr);
  EXPECT_THAT(drops, IsEmpty());
  EXPECT_FALSE(rock->IsDead());
  // The smash uses up the rock's power to hurt, although it is neither destroyed nor gives a drop.
  EXPECT_FALSE(mobs.DoesHitObstacle(body));
  hero.MoveTo({0, 200});
  Altimeter altimeter;
  float rise;
  Quat rot;
  EXPECT_TRUE(mobs.TryGetLandingPos(body, &altimeter, rise, rot));  // still ground
  // Rise is relative to the runner: the rock's top is at 50 and the feet are at 200, so 50 - 200 =
  // -150.
  EXPECT_NEAR(rise, -150, 1e-3);
}

TEST_F(MobTest, BreaksIntoPieces) {
  using Split = Setting::MobSplitData::SplitType;
  MobData data = Obstacle();
  // Split::Coin reads this entry below. The places are offsets from the block, so from (40, 0) the
  // pieces come to (50, 0) and (30, 5).
  data.mobSplitDatas[2].localPosArr = {{10, 0, 0}, {-10, 5, 0}};
  Node* piece = Template(Treasure());
  Mob* block = Make(data, {40, 0});
  block->Split(Split::Jelly1, piece);  // no places for this kind
  block->Split(Split::None, piece);
  block->Split(Split::Coin, nullptr);
  // None of the three calls asked for a mob, so the block is still the last in the list.
  EXPECT_EQ(Appear(), block);
  mobs.HitObstacle(body, true, Split::Coin, piece);
  Appear();
  ASSERT_EQ(mobs.GetMobCount(), 3u);
  EXPECT_EQ(mobs.GetMob(1)->GetPos(), (Vec2{50, 0}));
  EXPECT_EQ(mobs.GetMob(2)->GetPos(), (Vec2{30, 5}));
  EXPECT_TRUE(block->IsDead());
}

TEST_F(MobTest, ThrownObstaclesHurtEachEnemyOnce) {
  MobData data = Obstacle(5);
  data.hitEnemyData.hasHitEnemy = data.hitEnemyData.ignoreAirUnit = true;
  data.hitEnemyData.damage = 7;
  CourseRunner friendly(field, 0, 1), enemy(field, 1, 2), flying(field, 2, 3);
  flying.inAir = true;
  Mob* ball = Make(Template(data), {}, hero.GetId());
  EXPECT_FALSE(mobs.DoesHitObstacle(body));
  EXPECT_FALSE(mobs.DoesHitObstacleEnemy(&friendly));
  EXPECT_FALSE(mobs.DoesHitObstacleEnemy(&flying));
  EXPECT_TRUE(mobs.DoesHitObstacleEnemy(&enemy));
  EXPECT_FALSE(mobs.DoesHitObstacleEnemy(&enemy));
  EXPECT_THAT(enemy.hits, ElementsAre(7));
  EXPECT_FALSE(ball->IsDead());
  // Being passed over in the air was not recorded as a hit, so once down this runner can still be
  // hurt.
  flying.inAir = false;
  EXPECT_TRUE(mobs.DoesHitObstacleEnemy(&flying));

  mobs.HitObstacleEnemy(&enemy, true);  // a dashing opponent keeps the drop
  EXPECT_THAT(enemy.drops, ElementsAre(5));
  EXPECT_THAT(drops, IsEmpty());
  EXPECT_TRUE(ball->IsDead());
}

// ----------------------------------------------------------------------------------------------- treasure

TEST_F(MobTest, ZonesPullOrChangeTreasure) {
  Node *coin = Template(Treasure(1)), *jelly = Template(Treasure(2)), *gem = Template(Treasure(3));
  std::unordered_set<const Node*> changeFrom;
  Setting::ZoneData zone;
  zone.absorberTr = &field;

  Mob* first = Make(coin, {});
  mobs.HitTreasure(body, zone, nullptr, changeFrom);  // a zone that does nothing
  EXPECT_FALSE(first->IsDead());

  zone.absorb = true;
  mobs.HitTreasure(body, zone, nullptr, changeFrom);
  // A zone's pull only starts the mob on its way and gives no drop; that comes when the body takes
  // it without a zone.
  EXPECT_TRUE(first->IsBeingAbsorbed());
  EXPECT_THAT(drops, IsEmpty());
  mobs.HitTreasure(body);  // eaten on its way
  EXPECT_THAT(drops, ElementsAre(1));
  EXPECT_TRUE(first->IsDestroyedOrHitFly());

  mobs.DestroyAll();
  zone.changeTreasure = true;
  zone.changeTo = gem;
  changeFrom = {jelly};
  Make(coin, {});
  Make(jelly, {10, 0});
  Make(gem, {20, 0});
  // Jelly is in the set and gets replaced, while the coin and the gem are pulled as they are. The
  // new gem passes through the queue, takes over the jelly's place and is being absorbed from the
  // start.
  mobs.HitTreasure(body, zone, nullptr, changeFrom);
  EXPECT_TRUE(mobs.GetMob(0)->IsBeingAbsorbed());
  EXPECT_TRUE(mobs.GetMob(1)->IsDestroyedOrHitFly());
  EXPECT_TRUE(mobs.GetMob(2)->IsBeingAbsorbed());
  Mob* changed = Appear();
  EXPECT_EQ(changed->GetTemplate(), gem);
  EXPECT_EQ(changed->GetPos(), (Vec2{10, 0}));
  EXPECT_TRUE(changed->IsBeingAbsorbed());
  EXPECT_EQ(drops.size(), 1u);

  mobs.DestroyAll();
  zone.absorb = false;
  Make(coin, {});
  Make(gem, {});
  mobs.HitTreasure(body, zone, nullptr, {});  // any but its own kind
  EXPECT_TRUE(mobs.GetMob(0)->IsDead());
  EXPECT_FALSE(mobs.GetMob(1)->IsDead());
}

TEST_F(MobTest, PocketsCarryTheirIndex) {
  MobData data = Treasure();
  data.treasureType = MobData::TreasureType::Pocket;
  ModelArgs::instance().spawnMob.Enqueue(Template(data), Vec3(), 4);
  Appear();
  mobs.HitTreasure(body);
  EXPECT_THAT(treasures, ElementsAre(std::pair(MobData::TreasureType::Pocket, 4)));
}

// -------------------------------------------------------------------------------------------- life of a mob

TEST_F(MobTest, WaitsForTheHero) {
  MobData data = Obstacle();
  data.moveSpeed = {-300, 0};
  data.hasLifeTime = true;
  data.lifeTime = 0.5f;
  // This template holds its own copy of data, so the trigger area added below does not reach it.
  Mob* still = Make(data, {2000, 0});  // nothing ever wakes it
  data.triggerArea.rects = {{{}, {1000, 1000}}};
  data.triggerByFalling = true;
  Mob* mob = Make(data, {1000, 0});
  // The area spans x from 500 to 1500, and the runner at 0 is outside. One second passes, twice
  // the life time, so the life time does not run while the mob waits.
  for (int i = 0; i < 30; ++i) Step(&hero);
  EXPECT_EQ(mob->GetPos(), (Vec2{1000, 0}));
  hero.MoveTo({600, 0});
  Step(&hero);
  EXPECT_FALSE(mob->IsSummoned());
  hero.falling = true;
  Step(&hero);
  EXPECT_TRUE(mob->IsSummoned());
  Step(&hero);
  // The step that wakes it does not move it yet; the next one adds -300 / 30 = -10.
  EXPECT_NEAR(mob->GetPos().x, 990, 1e-3);
  int steps = 1;
  for (; !mob->IsDead() && steps < 100; ++steps) Step(&hero);
  EXPECT_NEAR(steps, 16, 1);
  EXPECT_EQ(still->GetPos(), (Vec2{2000, 0}));
  EXPECT_FALSE(still->IsDead());
}

// Most mobs are left alone while they rest; one that a clip moves is not at rest.
TEST_F(MobTest, ItsShapeFollowsItsClip) {
  std::string error;
  // The arm rests for 0.5 s and has moved 500 to the right at 0.6 s.
  const auto clip =
      Veltharn::engine::AnimController::Read("swing", R"(<Controller> <State name="Swing" length="1">
      <Pose node="arm" pos="0 0 0; 0.5 0 0; 0.6 500 0"/> </State> </Controller>)",
                                             error);
  ASSERT_TRUE(clip) << error;
  Node* mace = Template(Obstacle());
  mace->Get<View::MobView>()->data.rectColliders.pivot = Node::Make("arm", mace);
  mace->Add<Veltharn::engine::Animator>().controller = clip.get();
  Make(mace, {});
  hero.MoveTo({500, 0});
  const auto run = [&](int steps) {
    while (steps-- > 0) {
      Step();
      // The frame advances the clip after the step, so the collider follows the arm to its new
      // place in the next step.
      app.Frame(StepTime, StepTime);
    }
  };
  run(10);
  EXPECT_FALSE(mobs.DoesHitObstacle(body));
  // The first 10 steps were 0.33 s, before the swing; 40 are 1.33 s, well after it.
  run(30);
  EXPECT_TRUE(mobs.DoesHitObstacle(body));
  // Done here and not left to TearDown, because clip is a local and the animators point at it.
  mobs.DestroyAll();
}

TEST_F(MobTest, LeavesTheFieldOnTheLeft) {
  Make(Obstacle(), {-500, 0});
  Make(Ground(), {-499.9f, 0});
  Make(Obstacle(), {0, 0});
  // Puts the field's left edge at -500: a mob exactly on it goes, one at -499.9 stays.
  Field::instance().SetCenter({Field::HalfSize_x - 500, 0});
  mobs.DestroyOutField();
  EXPECT_EQ(mobs.GetMobCount(), 2u);
  mobs.SetTutoHighlightedObstacle(0, 0);
  EXPECT_NE(mobs.GetTutoHighlightedObstacleTr(), nullptr);
  mobs.DestroyAllObstacles();
  EXPECT_EQ(mobs.GetMobCount(), 1u);
  EXPECT_EQ(mobs.GetTutoHighlightedObstacleTr(), nullptr);
}

TEST_F(MobTest, SpawnerBatches) {
  struct Case {
    const char* what;
    float start, interval;
    bool hasEnd;
    float end;
    // In the third case there are 25 intervals of 0.01 from 0.5 to 0.75, so 26 mobs. A step of
    // 1/30 s covers more than three intervals, so one call has to ask for several.
    int mobsAfter1s;
  } cases[] = {{"once", 0.5f, 0, false, 0, 1},
               {"at once", 0, 0, true, 0.2f, 1},
               {"several in a step", 0.5f, 0.01f, true, 0.75f, 26},
               {"ended before its start", 0.5f, 0.01f, true, 0.4f, 0}};
  Setting::MobSpawningData data;
  data.hasSpawner = true;
  data.templatePosArr = {{Template(Obstacle()), hero.node}};
  for (const Case& c : cases) {
    data.startTime = c.start;
    data.interval = c.interval;
    data.hasEndTime = c.hasEnd;
    data.endTime = c.end;
    MobSpawner spawner;
    spawner.Set(&data);
    spawner.StartSpawner(false);
    EXPECT_FALSE(spawner.IsOn());  // for the user's runner only
    spawner.StartSpawner(true);
    for (int i = 0; i < 30; ++i) spawner.CountTimer(StepTime, true, hero.GetId());
    Appear();
    // The integer division allows 26 / 20 = 1 mob of rounding error, and none where 0 or 1 is
    // expected.
    EXPECT_NEAR(static_cast<int>(mobs.GetMobCount()), c.mobsAfter1s, c.mobsAfter1s / 20) << c.what;
    for (size_t i = 0; i < mobs.GetMobCount(); ++i) EXPECT_EQ(mobs.GetMob(i)->GetMakerId(), hero.GetId());
    mobs.DestroyAll();
  }
}

// A ball rolls off a ledge, falls with the gravity of a jump, lands on the lower ground and rolls on.
TEST_F(MobTest, FollowsTheGround) {
  setting.moveData = &setting.node().Add<Setting::MoveData>();
  Node* tile = Template(Ground());
  for (int x = -200; x <= 200; x += 100) Make(tile, {static_cast<float>(x), -50});           // top at 0
  for (int x = 300; x <= 3000; x += 100) Make(tile, {static_cast<float>(x), -50 - 120.0f});  // top at -120
  MobData data = Obstacle();
  data.rectColliders.rects = {{{0, 20}, {40, 40}}};
  data.moveSpeed = {600, 0};
  data.followGround = true;
  data.triggerArea.rects = {{{}, {8000, 8000}}};
  Mob* ball = Make(data, {0, 0});
  float last_y = 0;
  int fallingSteps = 0;
  for (int i = 0; i < 60; ++i) {
    Step(&hero);
    const float y = ball->GetPos().y;
    EXPECT_LE(y, last_y + 1e-3);
    if (y < last_y - 1e-3 && !fallingSteps++) {
      // The first falling step starts from rest: 3660.14 / 900 / 2 is about 2.03.
      EXPECT_NEAR(y, -3660.14f * StepTime * StepTime / 2, 1e-2);
    }
    last_y = y;
  }
  EXPECT_NEAR(ball->GetPos().x, 58 * 20, 20.1f);
  EXPECT_NEAR(last_y, -120, 1e-3);
  // Falling 120 takes the square root of 2 * 120 / 3660.14, about 0.256 s or 7.7 steps.
  EXPECT_NEAR(fallingSteps, 8, 1);

  // Without ground it stays on the floor that catches everybody.
  for (int i = 0; i < 120; ++i) Step(&hero);
  // The 120 steps add up to 2400 to about 1160, beyond the last tile's end at 3050.
  EXPECT_EQ(ball->GetPos().y, setting.noDeathfallMinPos_y);
}

TEST_F(MobTest, SpeedBattlesReplaceTemplates) {
  Node *box = Template(Treasure()), *coin = Template(Treasure());
  auto& data = setting.node().Add<Setting::SpeedBattleData>();
  data._changedFrom = {box};
  data._changedTo = coin;
  setting.speedBattleData = &data;
  EXPECT_EQ(Make(box, {})->GetTemplate(), box);
  Setting::RaceRequest request;
  request.stageType = 1;
  // The function is static and refers to a local, so it has to be emptied before the test ends.
  Setting::IngameSetting::currentRequest = [&] { return &request; };
  mobs.ResetMngr();
  EXPECT_EQ(mobs.GetMobCount(), 0u);
  EXPECT_EQ(Make(box, {})->GetTemplate(), coin);
  Setting::IngameSetting::currentRequest = {};
}

}  // namespace
