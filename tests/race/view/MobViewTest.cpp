#include "race/view/ViewFixture.h"

namespace Veltharn::Run::View {
namespace {

using AnimType = MobView::AnimType;

class MobViewTest : public ViewTest {
 protected:
  MobViewTest() {
    auto& original = MakeTemplate<MobView>("mob");
    original.anim = original.node().Add<MobAnim>();
    Node& pivot = Node::Make("body", &original.node());
    pivot.SetLocalPosition({0, 10, 3});
    original.data.rectColliders.pivot = pivot;
    original.data._hitFlyInitSpeed = {100, 0};
    original.data._hitFlyAcc = {0, -200};
    registry.RegisterMobView(&original.node());
    mobTemplate = &original.node();
  }
  MobView& Take() {
    MobView& view = *registry.MakeMobView(mobTemplate);
    view.SetPos(Vec2{500, 0});
    view.Show(true);
    view.ResetAnim();
    return view;
  }
  static Vec3 Body(const MobView& view) { return view.data.rectColliders.pivot->localPosition(); }
  Node* mobTemplate;
};

TEST_F(MobViewTest, FliesAwayAndComesBackWhole) {
  MobView& view = Take();
  view.SetAnim(AnimType::HitFly, true);
  view.UpdateViewWithField(0.5f, 1);
  EXPECT_EQ(Body(view), (Vec3{0, 10, 3})) << "one frame to see where it is";
  view.UpdateViewWithField(0.5f, 1);
  EXPECT_EQ(Body(view), (Vec3{50, -15, 3}));
  view.SetAnim(AnimType::HitFly, false);
  registry._fieldView->SetFieldPos({1000, 0});
  view.UpdateViewWithField(0.5f, 1);
  EXPECT_EQ(Body(view), (Vec3{1100, -90, 3})) << "it flies over the screen, not over the course";

  view.DestroyView();
  Frame(0.01f);
  EXPECT_EQ(&Take(), &view);
  EXPECT_EQ(Body(view), (Vec3{0, 10, 3}));
  view.UpdateViewWithField(0.5f, 1);
  view.UpdateViewWithField(0.5f, 1);
  EXPECT_EQ(Body(view), (Vec3{0, 10, 3}));
}

TEST_F(MobViewTest, IsDrawnToItsAbsorber) {
  MobView& view = Take();
  Node& mouth = Node::Make("mouth", &userTr);
  mouth.SetLocalPosition(Vec2{0, 210});
  view.SetBeingAbsorbed(&mouth, &userTr);
  view.SetBeingAbsorbed(nullptr, &otherTr);  // one at a time
  view.UpdateViewWithField(0.1f, 5);
  view.UpdateViewWithField(0.1f, 5);
  EXPECT_EQ(Body(view), (Vec3{-250, 110, 3}));
  mouth.SetActive(false);
  view.UpdateViewWithField(1, 5);
  EXPECT_EQ(Body(view), (Vec3{-500, 0, 3}));
  view.DestroyView();
  EXPECT_EQ(Body(view), (Vec3{0, 10, 3})) << "the next mob can be hit before it is first shown";
}

}  // namespace
}  // namespace Veltharn::Run::View
