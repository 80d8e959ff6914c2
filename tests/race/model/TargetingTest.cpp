/*
 * Checks whom missiles, team buffs and range tests reach. A test places the user's hero and some
 * opponents with Race, which sends them through the spawn queues and the two managers just like a
 * real race. Launch then fires one kind of targeting and reads the targets back from the hero
 * views, as positions along the course. Positions thus serve as names for the runners, so those a
 * test tells apart need different ones.
 */
#include "engine/App.h"
#include "race/model/HeroMngr.h"
#include "race/model/TargetingMngr.h"
#include "race/model/VillainMngr.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/view/HeroView.h"
#include "race/view/IngameView.h"
#include "race/view/MissileView.h"

using namespace Veltharn;
using namespace Veltharn::Run;
using namespace Veltharn::Run::Model;
using Run::Setting::TargetingData;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Type = TargetingData::TargetingType;

class TargetingTest : public testing::Test {
 protected:
  engine::App app;
  Node& field = Node::Make("field");
  Setting::IngameSetting& setting = field.Add<Setting::IngameSetting>();
  FieldPhy fieldPhy;
  ClassPool<Item> itemPool;
  // The managers get pointers to the setting, the field and the item pool, so these are declared
  // before them and outlive them.
  HeroMngr heroes{&setting, &fieldPhy, &itemPool};
  VillainMngr villains{&setting, &itemPool};
  TargetingMngr targeting{&heroes, &villains};
  TargetingData data;

  void SetUp() override {
    View::IngameView& views = field.Add<View::IngameView>();
    View::IngameView::SetInstance(&views);
    Field::instance().SetTr(&field);

    Node& hero = Node::Make("hero");
    hero.SetActive(false);
    hero.Add<View::HeroView>().data.rectColliders.rects = {{{0, 50}, {40, 100}}};
    setting.heroTemplate = &hero;
    // One template serves the hero and the villains alike, so their colliders have the same shape.
    views.RegisterHeroView(&hero);
    views.RegisterVillainView(&hero);
    setting.heroStartPos = &field;

    data.missileType = TargetingData::MissileType::Missile;
    data.missileTemplate = &Node::Make("missile");
    data.missileTemplate->SetActive(false);
    data.missileTemplate->Add<View::MissileView>();
    views.RegisterMissileView(data.missileTemplate.get());
  }
  void TearDown() override {
    // The runners go while the view instance is still set; it is cleared last.
    villains.DestroyAll();
    heroes.DestroyHero();
    View::IngameView::SetInstance(nullptr);
  }

  struct Place {
    int teamId;
    float x;
  };
  // Spawn only queues the runners, and HandleQ makes them, so the positions can't be set before
  // it. An opponent's place in the list is also its index for Opponent. The user's hero is on team
  // 1, which is why opponents of team 1 are team mates.
  void Race(float hero_x, std::vector<Place> opponents) {
    Tool::PlayData run;
    run.pos_y.assign(10, 0);
    ModelArgs& args = ModelArgs::instance();
    args.spawnHero.SetHandler([this](SpawnHeroArgs* a) { heroes.Spawn(a); }, &heroes);
    args.spawnVillain.SetHandler([this](SpawnHeroArgs* a) { villains.Spawn(a); }, &villains);
    for (size_t i = 0; i < opponents.size(); ++i)
      villains.AddVillainData(Tool::VillainData::Make(opponents[i].teamId, 1, setting.heroTemplate,
                                                      run.GetStr(false), "", static_cast<int>(i), "",
                                                      {40, 10, 20, {}}));
    heroes.Spawn();
    villains.Spawn();
    args.HandleQ();
    heroes.GetHero()->GetViewTr()->SetLocalPosition(Vec2{hero_x, 0});
    for (size_t i = 0; i < opponents.size(); ++i)
      villains.GetVillain(static_cast<int>(i))->GetViewTr()->SetLocalPosition(Vec2{opponents[i].x, 0});
  }
  Hero& Opponent(int index) { return *villains.GetVillain(index); }

  // Where the runners are at whom the maker's missiles are sent.
  std::vector<float> Launch(Hero& maker, Type type) {
    // Takes back the missiles and target counts of an earlier launch, which would otherwise show
    // up in this one.
    View::IngameView::instance()->ResetView();
    for (View::HeroView* view : field.Collect<View::HeroView>(true)) view->ClearMissileTargetCount();
    data.targetingType = type;
    targeting.LaunchMissile(maker.GetId(), data);
    std::vector<float> targets;
    for (View::HeroView* view : field.Collect<View::HeroView>(true))
      if (view->HasMissileTargetCount()) targets.push_back(view->GetPos().x);
    // Sorted, so the expectations don't depend on the order in which views are found.
    std::sort(targets.begin(), targets.end());
    return targets;
  }
  size_t CountMissiles() {
    size_t count = 0;
    // Views of finished missiles stay in the field for later use, so those in the pool aren't
    // counted.
    for (View::MissileView* view : field.Collect<View::MissileView>(true)) count += !view->isPooled;
    return count;
  }
};

TEST_F(TargetingTest, EachForHimself) {
  Race(900, {{2, 500}, {3, 800}, {4, 300}});
  Hero& maker = Opponent(0);
  // The maker stands at 500. First means the leader at 900, Front the nearest ahead at 800, and
  // All leaves out the maker itself.
  EXPECT_THAT(Launch(maker, Type::First), ElementsAre(900));
  EXPECT_THAT(Launch(maker, Type::Front), ElementsAre(800));
  EXPECT_THAT(Launch(maker, Type::Back), ElementsAre(300));
  EXPECT_THAT(Launch(maker, Type::FrontAll), ElementsAre(800, 900));
  EXPECT_THAT(Launch(maker, Type::BackAll), ElementsAre(300));
  EXPECT_THAT(Launch(maker, Type::All), ElementsAre(300, 800, 900));
  EXPECT_EQ(CountMissiles(), 3u);
  EXPECT_THAT(Launch(maker, Type::None), IsEmpty());
  EXPECT_EQ(CountMissiles(), 0u);

  // The leader has nobody to aim at, and still shoots.
  for (const Type type : {Type::First, Type::Front, Type::FrontAll}) {
    EXPECT_THAT(Launch(*heroes.GetHero(), type), IsEmpty());
    // One missile flies even without a target, whereas the type None above makes none.
    EXPECT_EQ(CountMissiles(), 1u);
  }
}

TEST_F(TargetingTest, SparesItsOwnSide) {
  Race(500, {{1, 900}, {1, 700}, {2, 800}, {2, 100}});
  Hero& maker = *heroes.GetHero();
  EXPECT_THAT(Launch(maker, Type::First), IsEmpty());  // a team mate leads
  // The mate at 700 is nearer but is passed over for the opponent at 800. First, in contrast,
  // doesn't move on to the next when the leader is a mate.
  EXPECT_THAT(Launch(maker, Type::Front), ElementsAre(800));
  EXPECT_THAT(Launch(maker, Type::All), ElementsAre(100, 800));
  EXPECT_THAT(Launch(Opponent(3), Type::First), ElementsAre(900));
}

TEST_F(TargetingTest, EnemyInRange) {
  Race(0, {{1, 0}, {2, 1000}});
  Hero& enemy = Opponent(1);
  enemy.GetViewTr()->SetActive(true);
  const auto reach = [&](float x) {
    enemy.GetViewTr()->SetLocalPosition(Vec2{x, 0});
    // The collider has to be updated after the move, or the test would use the old place.
    enemy.GetCollider()->UpdateRects(true);
    return targeting.HasEnemyInRange(heroes.GetHero()->GetId(), heroes.GetHero()->GetCollider());
  };
  // The team mate stands right at the hero's place and must not count as an enemy.
  EXPECT_FALSE(reach(1000));
  EXPECT_TRUE(reach(30));
  EXPECT_FALSE(targeting.HasEnemyInRange(heroes.GetHero()->GetId(), nullptr));
  EXPECT_FALSE(targeting.HasEnemyInRange(nullptr, heroes.GetHero()->GetCollider()));
}

TEST_F(TargetingTest, TeamBuffsAndHitsReachThoseWhoRace) {
  Race(0, {{1, 0}, {2, 0}});
  Setting::TeamBuffData buff;
  buff.hpUp = 50;
  Hero &hero = *heroes.GetHero(), &mate = Opponent(0), &enemy = Opponent(1);
  for (Hero* runner : {&hero, &mate, &enemy}) runner->StartMove(), runner->UpdateAI();
  // Everybody loses hit points first, so that a gain can show in the ratio.
  for (Hero* runner : {&hero, &mate, &enemy}) runner->AddHp(-90);
  const float ratio = hero.GetHpRatio(), enemyRatio = enemy.GetHpRatio();
  targeting.AddTeamBuff(buff, hero.GetId());  // has none
  // The buff has a value but its flag is off, so nothing may change.
  EXPECT_EQ(hero.GetHpRatio(), ratio);
  buff.hasTeamBuff = true;
  targeting.AddTeamBuff(buff, hero.GetId());
  EXPECT_GT(hero.GetHpRatio(), ratio);
  EXPECT_GT(mate.GetHpRatio(), ratio);
  EXPECT_EQ(enemy.GetHpRatio(), enemyRatio);

  EXPECT_EQ(targeting.GetMatched(enemy.GetId()), &enemy);
  // The id is taken while the enemy still exists; afterwards it matches no runner.
  HeroId* gone = enemy.GetId();
  villains.DestroyAll();
  EXPECT_EQ(targeting.GetMatched(gone), nullptr);
  // There is no expectation here: a hit on a runner who is gone just has to return.
  targeting.MissileHit(data, hero.GetId(), gone);
}

}  // namespace
