#include "engine/Camera.h"
#include "engine/SpriteView.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiTest.h"
#include "race/hud/ActionInput.h"
#include "race/hud/DirectionInput.h"

namespace Veltharn::Run {
namespace {

using engine::Vec2;

class RaceInputTest : public engine::UiTest {
 protected:
  Node& Picture(Vec2 place) { return Make<engine::Image>(place, {100, 100}).node(); }
  std::vector<int> Pop() {
    std::vector<int> pressed;
    for (int btnType = 0; btnType < IngameBtnType::None; ++btnType)
      if (input.PopInput(btnType)) pressed.push_back(btnType);
    return pressed;
  }
  using Buttons = std::vector<int>;

  TouchInputReader& touches = canvas->node().Add<TouchInputReader>();
  ActionInput& input = canvas->node().Add<ActionInput>();
};

TEST_F(RaceInputTest, APressStaysUntilItIsTakenOnce) {
  input._touchReader = touches;
  touches._jumpButton = Picture({-200, 0});
  touches._buttons = {{IngameBtnType::UFO, Picture({200, 0})}};
  Press({-200, 0});
  EXPECT_TRUE(input.HasInput(IngameBtnType::Jump));
  EXPECT_EQ(Pop(), Buttons{IngameBtnType::Jump});
  Frame();
  EXPECT_EQ(Pop(), Buttons{}) << "held, not pressed again";
  Press({200, 0}, 1);
  EXPECT_EQ(Pop(), Buttons{}) << "a second finger";
  Release({200, 0}, 1);
  Release({-200, 0});
  Press({200, 0});
  EXPECT_EQ(Pop(), Buttons{IngameBtnType::UFO});

  input.SetClicked(-1);
  input.SetClicked(IngameBtnType::None);
  input.SetDashClicked();
  input.SetDashClicked();
  Hit(engine::Key::Escape);
  EXPECT_EQ(Pop(), (Buttons{IngameBtnType::Dash, IngameBtnType::Pause}));
  input.SetDashClicked();
  input.ResetInput();
  EXPECT_EQ(Pop(), Buttons{});

  const int keys[][2] = {
      {' ', IngameBtnType::Jump}, {'1', IngameBtnType::Inven1}, {'2', IngameBtnType::Inven2}};
  for (const auto& [key, btnType] : keys) {
    Hit(static_cast<engine::Key>(key));
    EXPECT_EQ(Pop(), Buttons{btnType});
  }
  Hit(engine::Key::Shift);
  Hit(engine::Key::Right);
  Hit(engine::Key::Up);
  EXPECT_EQ(Pop(), Buttons{IngameBtnType::Jump}) << "the keys of past frames";
}

TEST_F(RaceInputTest, ItemButtonsMayStandInTheWorld) {
  input._touchReader = touches;
  engine::Node::Make("camera").Add<engine::Camera>();
  const engine::Sprite sprite{"box", nullptr, {}, {80, 80}};
  Node& box = Node::Make("box");
  box.SetLocalPosition(Vec2{300, 100});
  box.Add<engine::SpriteView>().sprite = &sprite;
  input.RegisterItemBtnColliders(nullptr, &box);
  Press({330, 110});
  EXPECT_EQ(Pop(), Buttons{IngameBtnType::Inven2});
  Release({330, 110});
  Press({350, 100});
  EXPECT_EQ(Pop(), Buttons{});
}

TEST_F(RaceInputTest, DirectionsSteerWhatTheSceneAllows) {
  auto& direction = canvas->node().Add<DirectionInput>();
  direction._touchReader = touches;
  touches._leftButton = Picture({0, 0});
  direction.moveField = true;
  Press({0, 0});
  Frame();
  Vec2 dir;
  EXPECT_FALSE(direction.TryGetHeroMoveDir(dir));
  EXPECT_TRUE(direction.TryGetFieldMoveDist(0.5f, dir));
  EXPECT_EQ(dir, Vec2(-250, 0));
  direction.moveHero = true;
  EXPECT_TRUE(direction.TryGetHeroMoveDir(dir));
  EXPECT_EQ(dir, Vec2(-1, 0));
  Release({0, 0});
  Frame();
  EXPECT_FALSE(direction.TryGetHeroMoveDir(dir));
}

}  // namespace
}  // namespace Veltharn::Run
