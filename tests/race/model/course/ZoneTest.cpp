/*
 * Checks what ZoneCtrl does as it counts steps: hitting runners and, for the user, smashing
 * obstacles and handling treasure. The Course here stands in for the mobs and the hit checker and
 * counts the calls it receives. Count first sets the owner and then runs steps, and the tests show
 * or hide the zone's node in between.
 */
#include "engine/App.h"
#include "race/model/FakeMobMngr.h"
#include "race/model/course/ZoneCtrl.h"
#include "race/model/shape/Field.h"

namespace Veltharn::Run::Model {
namespace {

// Counts what zones do to the course, and lets them hit one runner of side 1.
class Course : public FakeMobMngr, public Setting::IZoneHitHeroChecker {
 public:
  Course() { Setting::GlobalHandler::instance().SetZoneHitHeroChecker(this); }
  ~Course() override { Setting::GlobalHandler::instance().Withdraw(this); }
  int smashes = 0, treasures = 0, hits = 0;
  size_t changeFroms = 0;

  using FakeMobMngr::HitTreasure;
  void HitObstacle(VhRectSet* zone, bool, SplitType, Node*) override {
    EXPECT_EQ(zone->GetPivotPos(1), zone->GetPivotPos());  // placed, not swept
    ++smashes;
  }
  void HitTreasure(VhRectSet*, const Setting::ZoneData&, Node*,
                   const std::unordered_set<const Node*>& changeFromSet) override {
    ++treasures;
    changeFroms = changeFromSet.size();
  }
  void CheckZoneHitHero(const Setting::HitEnemyData&, HeroId*, VhRectSet*, HeroHitHistory& history) override {
    // The history comes from the caller, so how long a runner is spared depends on how the zone
    // keeps it.
    if (!history.CanAddHistory(1, 1)) return;
    history.AddHistory(1);
    ++hits;
  }
};

class Zones : public testing::Test {
 protected:
  Zones() {
    Field::instance().SetTr(&Node::Make("field"));
    container = &Node::Make("zone", Field::instance().tr()).Add<Setting::ZoneDataContainer>();
    container->data.rects.rects = {{{0, 0}, {10, 10}}};
    container->data.hitEnemyData.hasHitEnemy = true;
    // The null entry checks that a zone missing from the set is passed over.
    set.zones = {container, nullptr};
    user.Set(true, 0, 1, nullptr, nullptr, nullptr, nullptr);
    other.Set(false, 0, 2, nullptr, nullptr, nullptr, nullptr);
  }
  ~Zones() override { Field::instance().SetTr(nullptr); }
  void Count(HeroId* owner, int steps = 1) {
    ZoneCtrl& ctrl = *zones;
    ctrl.SetOwner(owner);
    while (steps-- > 0) ctrl.CountTimer();
  }
  void Make() { zones = std::make_unique<ZoneCtrl>(&set); }

  engine::App app;
  Course course;
  Setting::ZoneDataSet set;
  Setting::ZoneDataContainer* container;
  HeroId user, other;
  // Declared last and so destroyed first, while the set it was given and the course are still
  // there.
  std::unique_ptr<ZoneCtrl> zones;
};

TEST_F(Zones, HitEachRunnerOnceWhileShown) {
  Make();
  Count(&other, 3);
  EXPECT_EQ(course.hits, 1);
  container->node().SetActive(false);
  // One step while hidden ends the showing, so the next showing may hit the same runner again.
  Count(&other);
  container->node().SetActive(true);
  Count(&other, 3);
  EXPECT_EQ(course.hits, 2);
  user.SetDead();
  container->node().SetActive(false);
  Count(&other);
  container->node().SetActive(true);
  Count(&other);
  EXPECT_EQ(course.hits, 2);  // the race is over
}

TEST_F(Zones, TheCourseBelongsToTheUser) {
  container->data.destroyObstacles = container->data.changeTreasure = true;
  container->data.changeFroms = {&container->node()};
  Make();
  Count(&other);
  EXPECT_EQ(course.smashes + course.treasures, 0);
  EXPECT_EQ(course.hits, 1);
  // Moved while hidden: when shown again the zone must start at its new place, or HitObstacle
  // would see a sweep from the old one.
  container->node().SetLocalPosition(Vec2{500, 0});
  container->node().SetActive(false);
  Count(&user);
  container->node().SetActive(true);
  Count(&user);
  Count(nullptr);
  // One from the user's step and one from the step without an owner; the hidden step adds nothing.
  EXPECT_EQ(course.smashes, 2);
  EXPECT_EQ(course.treasures, 2);
  EXPECT_EQ(course.changeFroms, 1u);
}

}  // namespace
}  // namespace Veltharn::Run::Model
