#include "race/view/ViewFixture.h"

namespace Veltharn::Run::View {
namespace {

class MissileViewTest : public ViewTest, public Setting::ITargetingMngr {
 protected:
  MissileViewTest() {
    Setting::GlobalHandler::instance().SetTargetingMngr(this);
    original.node().SetLocalPosition({0, 0, 7});
    data.missileTemplate = original.node();
    data.missileDamage = 10;
    registry.RegisterMissileView(&original.node());
    otherTr.SetLocalPosition(Vec2{1000, 100});
  }
  ~MissileViewTest() override { Setting::GlobalHandler::instance().Withdraw(this); }

  void Launch(Node* from) {
    registry.MakeMissileView(from, &otherTr, data, &user, &other, StatusBoardMissileType::Missile1);
    missile = field.Find("missile")->children().empty() ? nullptr : field.Find("missile")->children()[0];
  }
  // As a race does it: steps first, then the picture.
  void Step(float seconds) {
    Frame(seconds);
    registry.CheckCollide();
    registry.UpdateView(seconds, {}, false, false, 0.3f);
    registry.DestroyOutField();
  }

  void MissileHit(const Setting::TargetingData& hitData, HeroId* makerId, HeroId* targetId) override {
    EXPECT_EQ(makerId, &user);
    EXPECT_EQ(hitData.missileDamage, 10);
    targets.push_back(targetId);
  }
  void LaunchMissile(HeroId*, const Setting::TargetingData&) override {}
  bool HasEnemyInRange(HeroId*, Model::VhRectSet*) override { return false; }
  void AddBuffs(HeroId*, const std::vector<Setting::BuffData>&) override {}
  void AddTeamBuff(const Setting::TeamBuffData&, HeroId*) override {}
  void RemoveTeamBuff(const Setting::TeamBuffData&, HeroId*) override {}

  MissileView& original = MakeTemplate<MissileView>("missile");
  Setting::TargetingData data;
  Node* missile = nullptr;
  std::vector<HeroId*> targets;
};

TEST_F(MissileViewTest, ReachesAMovingTargetInTimeAndHitsOnce) {
  Launch(&userTr);
  ASSERT_TRUE(missile);
  EXPECT_FALSE(missile->active());
  Step(0);
  EXPECT_TRUE(missile->active());
  userTr.SetLocalPosition(Vec2{50, 0});
  Step(0.75f);
  EXPECT_EQ(missile->localPosition(), (Vec3{50, 0, 7})) << "still on its launcher";
  Step(0.75f);
  EXPECT_EQ(missile->localPosition(), (Vec3{525, 50, 7})) << "half the time, half the way";
  otherTr.SetLocalPosition(Vec2{2000, 0});
  Step(0.25f);
  EXPECT_FLOAT_EQ(missile->localPosition().x, 525 + (2000 - 525) / 2.0f);
  EXPECT_TRUE(targets.empty());
  Step(0.25f);
  EXPECT_TRUE(targets.empty()) << "the race hears of it in its next step";
  Step(0.01f);
  EXPECT_EQ(targets, std::vector{&other});
  Step(0.01f);
  EXPECT_EQ(targets.size(), 1u);
  EXPECT_FALSE(missile->active());
  Launch(&userTr);
  EXPECT_EQ(field.Find("missile")->children().size(), 1u) << "used again";
}

TEST_F(MissileViewTest, ALongFrameDoesNotStretchTheFlight) {
  original._hitDelay = 0.5f;
  original._destroyDelay = 1;
  Launch(&userTr);
  Step(0);
  Step(2.75f);  // decided at 2.5
  EXPECT_TRUE(missile->active());
  Step(0.5f);
  EXPECT_EQ(targets.size(), 1u);
  EXPECT_TRUE(missile->active());
  Step(0.3f);  // gone at 3.5
  EXPECT_FALSE(missile->active());
}

TEST_F(MissileViewTest, GoesOnToWhereItLostItsTarget) {
  Launch(&otherTr);  // placed at its target: no time on a launcher
  Step(0);
  otherTr.SetLocalPosition(Vec2{1400, 100});
  Step(0.5f);
  EXPECT_EQ(missile->localPosition().x, 1200);
  otherTr.SetActive(false);
  otherTr.SetLocalPosition(Vec2{5000, 0});
  Step(0.25f);
  EXPECT_EQ(missile->localPosition().x, 1300);
  otherTr.SetActive(true);  // too late
  Step(0.25f);
  Step(0);
  EXPECT_EQ(targets, std::vector<HeroId*>{nullptr});
}

TEST_F(MissileViewTest, NeedsALauncherAndATemplate) {
  Launch(nullptr);
  EXPECT_FALSE(missile);
  data.missileTemplate = userTr;  // never registered
  Launch(&userTr);
  EXPECT_FALSE(missile);
}

}  // namespace
}  // namespace Veltharn::Run::View
