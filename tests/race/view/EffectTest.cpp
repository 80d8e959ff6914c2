/*
 * Follows effects from spawning to removal, together with the parts that place and switch them:
 * anchors, animated parts of a rig and sources that leave copies in the field. The tests set modes
 * and counts by hand where a clip would, move the clock with Frame and then call the update.
 * Runners, field and registry come from the fixture.
 */
#include "race/view/ViewFixture.h"

namespace Veltharn::Run::View {
namespace {

using AnchorType = Anchor::AnchorType;

class EffectTest : public ViewTest {
 protected:
  // Removal comes last, so an effect that has left the field still has its zone counted once more
  // in the same pass.
  void UpdateViews() {
    registry.CheckCollide();
    registry.UpdateView(0, {}, false, false, 0.3f);
    registry.DestroyOutField();
  }
  Anchor& MakeAnchor(AnchorType type, Node* parent) {
    auto& anchor = Node::Make("anchor", parent).Add<Anchor>();
    anchor._anchorType = type;
    return anchor;
  }
  static Vec2 InField(const Anchor& anchor, const Node& field) {
    return Model::Field::ReadPose(anchor.node(), field).position.xy();
  }
};

TEST_F(EffectTest, AnchorsHoldTheirPlace) {
  otherTr.SetLocalPosition(Vec2{500, 200});
  registry._fieldView->SetFieldPos({100, 0});
  Node& group = Node::Make("group", &field);
  group.SetLocalPosition(Vec2{33, 44});
  Anchor &atHero = MakeAnchor(AnchorType::Hero, &group),
         &mixed = MakeAnchor(AnchorType::HeroX_ScreenY, &group),
         &atScreen = MakeAnchor(AnchorType::SceneCenter, &group),
         &kept = MakeAnchor(AnchorType::Hero, &group);
  // Holds the place of its first update, 500, though the hero goes on to 600, until ResetAnchors.
  kept._keepWorldPos = true;
  AnchorCtrl anchors(group);
  anchors.SetOwner(&other);
  anchors.UpdateView();
  EXPECT_EQ(InField(atHero, field), Vec2(500, 200));
  EXPECT_EQ(InField(mixed, field), Vec2(500, 0));
  EXPECT_FALSE(atScreen.node().activeSelf()) << "only for the user's own runner";

  otherTr.SetLocalPosition(Vec2{600, 200});
  group.SetLocalPosition(Vec2{0, 0});
  anchors.UpdateView();
  EXPECT_EQ(InField(kept, field), Vec2(500, 200));
  anchors.ResetAnchors();
  anchors.UpdateView();
  EXPECT_EQ(InField(kept, field), Vec2(600, 200));

  HeroId::ClearUserControlled();
  anchors.SetOwner(nullptr);
  atScreen.node().SetActive(true);
  // The anchor undoes its parent's scale: 1 / 2 = 0.5 for y. Zero has no inverse, so x gets the
  // tolerance instead.
  group.SetLocalScale({0, 2, 1});
  anchors.UpdateView();
  EXPECT_EQ(InField(atHero, field).y, 0) << "nobody there: the middle of the screen";
  EXPECT_EQ(atScreen.node().localScale(), (Vec3{engine::Tolerance, 0.5f, 1}));
}

TEST_F(EffectTest, ClipsSwitchPartsOffWithADelay) {
  Node& rig = Node::Make("rig", &field);
  auto& obj = Node::Make("part", &rig).Add<AnimObj>();
  obj._offDelay = 0.5f;
  AnimObjCtrl ctrl(rig);
  // Time passes before the mode changes, so a return to 0 begins the delay at that call: still on
  // after 0 s, off once the full 0.5 s is reached.
  const auto ActiveAfter = [&](float seconds, int mode) {
    Frame(seconds);
    obj._mode = mode;
    ctrl.UpdateCtrl(nullptr);
    return obj.node().activeSelf();
  };
  EXPECT_TRUE(ActiveAfter(0, 0));
  EXPECT_TRUE(ActiveAfter(0.4f, 0));
  EXPECT_TRUE(ActiveAfter(0.05f, 1)) << "in time";
  EXPECT_TRUE(ActiveAfter(1, 1));
  EXPECT_TRUE(ActiveAfter(0, 0));
  EXPECT_FALSE(ActiveAfter(0.5f, 0));
  EXPECT_TRUE(ActiveAfter(0, 2));
  obj.UpdateObj(true);  // the rig plays something else
  EXPECT_EQ(obj._mode, 0);
}

TEST_F(EffectTest, RigsLeaveEffectsBehind) {
  auto& effect = MakeTemplate<SpawnedView>("effect");
  effect._lifeTime = 1;
  Node& rig = Node::Make("rig", &field);
  rig.SetLocalPosition(Vec2{70, 80});
  auto& source = rig.Add<AnimObjWorld>();
  source._template = effect.node();
  // A template has to be registered before copies can be made; registering the rig covers the one
  // its source names.
  registry.RegisterSpawnedView(&rig);
  AnimObjWorldCtrl ctrl(rig);
  ctrl.SetOwner(&other);
  ctrl.UpdateCtrl(nullptr);
  // The count is a running total: going from 0 to 3 makes three copies in one update. They hang
  // below the field, not the rig, so they don't move on with it.
  source._count = 3;
  ctrl.UpdateCtrl(nullptr);
  const auto& made = field.Find("effect")->children();
  ASSERT_EQ(made.size(), 3u);
  EXPECT_EQ(made[0]->localPosition().xy(), Vec2(70, 80));
  source.UpdateObj(true, &other);
  EXPECT_EQ(source._count, 0) << "the next clip counts from the beginning";
  source.UpdateObj(false, &other);
  EXPECT_EQ(made.size(), 3u);

  effect.node().Add<Anchor>()._anchorType = AnchorType::SceneCenter;
  auto& screenSource = rig.Add<AnimObjWorld>();
  screenSource._template = effect.node();
  screenSource._count = 1;
  screenSource.UpdateObj(false, &other);
  EXPECT_EQ(made.size(), 3u) << "not on the user's screen";
}

TEST_F(EffectTest, EffectsLiveTheirTimeAndLeaveWithTheField) {
  auto& effect = MakeTemplate<SpawnedView>("effect");
  effect._lifeTime = 1;
  effect.zoneDataSet = effect.node().Add<Setting::ZoneDataSet>();
  Setting::GlobalHandler& hub = Setting::GlobalHandler::instance();
  hub.MakeSpawnedView(&effect.node(), &userTr, &user);
  EXPECT_EQ(field.Find("effect"), nullptr) << "not registered";
  Setting::TemplateRegister::instance().RegisterSpawnedView(&effect.node());
  hub.MakeSpawnedView(&effect.node(), &userTr, &user);
  Node& view = *field.Find("effect")->children()[0];
  EXPECT_EQ(zoneOwner, &user);

  UpdateViews();
  EXPECT_TRUE(view.active());
  Frame(0.9f);
  UpdateViews();
  EXPECT_TRUE(view.active());
  Frame(0.2f);
  UpdateViews();
  EXPECT_FALSE(view.active());
  UpdateViews();
  // Four passes, four counts, though the view went dark in the third: the zone outlasts the
  // visible effect.
  EXPECT_EQ(zoneCounts, 4);
  Model::Field::instance().SetCenter({Model::Field::HalfSize_x, 0});  // its left edge reaches the effect
  UpdateViews();
  UpdateViews();
  EXPECT_EQ(zoneCounts, 5);
  EXPECT_EQ(zoneOwner, nullptr);
  // The field is a shared instance; its centre has to go back for what follows.
  Model::Field::instance().SetCenter({});

  effect.zoneDataSet->hideIfNotMine = true;
  registry.ResetView();
  hub.MakeSpawnedView(&effect.node(), &userTr, &other);
  UpdateViews();
  for (const Node* made : field.Find("effect")->children()) EXPECT_FALSE(made->active());
}

}  // namespace
}  // namespace Veltharn::Run::View
