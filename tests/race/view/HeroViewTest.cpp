#include <fstream>

#include "race/view/ViewFixture.h"

namespace Veltharn::Run::View {
namespace {

using engine::Animator;
using Setting::TargetingData;
using AnimType = HeroView::AnimType;

// The one that the game plays. It outlives every animator.
const engine::AnimController& Runner() {
  static const auto controller = [] {
    std::ifstream file(VELTHARN_SOURCE_DIR "/assets/anims/runner.xml");
    std::string error;
    auto read =
        engine::AnimController::Read("runner", std::string(std::istreambuf_iterator(file), {}), error);
    EXPECT_TRUE(read) << error;
    return read;
  }();
  return *controller;
}

class HeroViewTest : public ViewTest {
 protected:
  HeroViewTest() {
    auto& original = MakeTemplate<HeroView>("hero");
    original.anim = MakeRig("rig", original.node());
    Node& healFx = Node::Make("heal", &original.anim->node());
    healFx.SetActive(false);
    original.anim->_healFx = healFx;
    original._revivalFx = Node::Make("revival", &original.node());
    auto& zones = Node::Make("zones", &original.node()).Add<Setting::ZoneDataSet>();
    zones.node().SetActive(false);
    zones.hideIfNotMine = true;
    original.data.skillData.zoneDataSet = zones;
    heroTemplate = &original.node();
    registry.RegisterHeroView(heroTemplate);
    registry.RegisterVillainView(heroTemplate);
  }
  HeroAnim* MakeRig(const char* name, Node& parent) {
    Node& rig = Node::Make(name, &parent);
    rig.Add<Animator>().controller = &Runner();
    return &rig.Add<HeroAnim>();
  }
  HeroView& Take(HeroId& id) {
    HeroView& view =
        *(&id == &user ? registry.MakeHeroView(heroTemplate) : registry.MakeVillainView(heroTemplate));
    view.InitView();
    view.SetOwner(&id);
    view.Show(true);
    view.ResetAnim();
    Frame(0.01f);  // uses up the reset
    return view;
  }
  static std::vector<std::string> Set(const HeroView& view) {
    std::vector<std::string> set;
    for (const char* name : {"Jump", "Air", "Dash", "StartReset", "StartDie", "StartHit", "StartJump2"})
      if (view.anim->Get<Animator>()->GetInteger(Animator::Hash(name))) set.push_back(name);
    return set;
  }
  using Names = std::vector<std::string>;

  Node* heroTemplate;
};

TEST_F(HeroViewTest, AnimationStatesActOnChangesOnly) {
  HeroView& view = Take(user);
  view.SetAnim(AnimType::Jump, true);
  EXPECT_EQ(Set(view), (Names{"Jump", "Air"}));
  view.SetAnim(AnimType::Jump, false);
  EXPECT_EQ(Set(view), Names{"Air"});

  view.ShowHit();
  view.UpdateView(true);
  EXPECT_EQ(Set(view), Names{"Air"}) << "the dead show no hits";
  view.UpdateView(false);
  EXPECT_EQ(Set(view), Names{"Air"}) << "not even later";
  view.ShowHit();
  view.UpdateView(false);
  view.SetAnim(AnimType::Jump2, true);
  EXPECT_EQ(Set(view), (Names{"Air", "StartHit", "StartJump2"}));
  view.SetAnim(AnimType::Die, true);
  EXPECT_EQ(Set(view), (Names{"Air", "StartDie"}));
  Frame(0.01f);
  view.SetAnim(AnimType::Die, true);
  EXPECT_EQ(Set(view), Names{"Air"});
}

// The race takes a runner back, and ends a skill without a duration, when the art says so.
TEST_F(HeroViewTest, ClipsEndKnockUpAndSkill) {
  HeroView& view = Take(user);
  view.SetAnim(AnimType::Airborne, true);
  EXPECT_TRUE(view.IsOnAirborne());
  for (int i = 0; i < 25; ++i) Frame(1.0f / 30);
  EXPECT_TRUE(view.IsOnAirborne());
  for (int i = 0; i < 10; ++i) Frame(1.0f / 30);
  EXPECT_FALSE(view.IsOnAirborne());

  view.SetAnim(AnimType::Airborne, false);
  view.ShowSkill();
  view.UpdateView(false);
  EXPECT_TRUE(view.IsOnSkill());
  for (int i = 0; i < 30; ++i) Frame(1.0f / 30);
  EXPECT_FALSE(view.IsOnSkill());
}

TEST_F(HeroViewTest, PartsStayUntilTheAnimationChanges) {
  HeroAnim& rig = *heroTemplate->Get<HeroView>()->anim;
  Node::Make("part", &rig.node()).Add<AnimObj>();
  HeroView& view = Take(user);
  AnimObj& part = *view.node().Find("part")->Get<AnimObj>();
  part._mode = 2;
  for (int i = 0; i < 3; ++i) view.UpdateView(false);
  EXPECT_EQ(part._mode, 2);
  view.SetAnim(AnimType::Jump, true);
  Frame(0.01f);
  view.UpdateView(false);
  view.UpdateView(false);
  EXPECT_FALSE(part.node().active());
}

TEST_F(HeroViewTest, EffectsShowOnce) {
  HeroView& view = Take(user);
  EXPECT_FALSE(view._revivalFx->activeSelf());
  view.ShowRevivalFx();
  view._revivalFx->SetActive(false);  // it has run out
  view.ShowRevivalFx();
  EXPECT_FALSE(view._revivalFx->activeSelf());
  view.ShowHealFx();
  view.ShowHealFx();
  EXPECT_FALSE(view.anim->_healFx->activeSelf());
  view.UpdateView(false);
  EXPECT_TRUE(view.anim->_healFx->activeSelf());
}

TEST_F(HeroViewTest, ChangesFormAndBack) {
  HeroView& single = Take(user);
  EXPECT_FALSE(single.ChangeAnim(true));
  EXPECT_TRUE(single.anim->node().active());

  auto& original = *heroTemplate->Get<HeroView>();
  original.anim2 = MakeRig("rig2", original.node());
  original._toAnim2Fx = Node::Make("fx2", &original.node());
  original._toAnimFx = Node::Make("fx", &original.node());
  HeroView& view = *registry.MakeVillainView(heroTemplate);
  view.Show(true);
  const auto shown = [&] {
    return std::array{view.anim->node().active(), view.anim2->node().active(), view._toAnimFx->active(),
                      view._toAnim2Fx->active()};
  };
  view.InitView();
  EXPECT_EQ(shown(), (std::array{true, false, false, false}));
  EXPECT_TRUE(view.ChangeAnim(true));
  EXPECT_EQ(shown(), (std::array{false, true, false, true}));
  EXPECT_TRUE(view.ChangeAnim(true));
  EXPECT_EQ(shown(), (std::array{true, false, true, false}));
}

TEST_F(HeroViewTest, PrivateZonesShowForTheUserOnly) {
  HeroView &mine = Take(user), &theirs = Take(other);
  EXPECT_EQ(zoneOwner, &other);
  for (HeroView* view : {&mine, &theirs}) view->ShowSkillZone(true);
  EXPECT_TRUE(mine.data.GetSkillZoneDataSet()->node().active());
  EXPECT_FALSE(theirs.data.GetSkillZoneDataSet()->node().active());
}

TEST_F(HeroViewTest, WhoFallsIntoAPitIsBehindTheGround) {
  HeroView& original = *heroTemplate->Get<HeroView>();
  original._stand = Node::Make("stand", heroTemplate);
  original._ground_y = -280;
  original._behindGround_z = 155;
  HeroView& view = Take(user);
  for (const auto& [y, z] : {std::pair{-280.f, 20.f}, {-300.f, 155.f}, {-280.f, 20.f}}) {
    view.SetPos(engine::Vec3(0, y, 20));
    view.UpdateView(false);
    EXPECT_EQ(view._stand->position().z, z);
  }
}

TEST_F(HeroViewTest, MissilesKnowWhereToStartAndHit) {
  HeroView& view = Take(user);
  Node& ufo = Node::Make("ufo", &view.node());
  view.ufoLaunchAnchor = view.thunderboltAnchor = ufo;
  TargetingData data;
  data.missileType = TargetingData::MissileType::UFO;
  EXPECT_EQ(view.GetMissileStartPosTr(data), &ufo);
  data.missileNoMove = true;
  EXPECT_EQ(view.GetMissileStartPosTr(data), nullptr);
  data.missileType = TargetingData::MissileType::Thunderbolt;
  EXPECT_EQ(view.GetMissileEndPosTr(data, true), &ufo);
  EXPECT_FALSE(view.HasMissileTargetCount());

  data.missileType = TargetingData::MissileType::Missile;
  EXPECT_EQ(view.GetMissileEndPosTr(data, true), &view.node());
  EXPECT_TRUE(view.HasMissileTargetCount());
  view.ClearMissileTargetCount();
  view.DecMissileTargetCount();  // that missile arrives after all
  view.GetMissileEndPosTr(data, true);
  EXPECT_TRUE(view.HasMissileTargetCount());
}

}  // namespace
}  // namespace Veltharn::Run::View
