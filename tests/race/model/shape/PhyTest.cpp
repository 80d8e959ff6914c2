#include "engine/App.h"
#include "race/model/shape/Phy.h"
#include "race/setup/IngameSetting.h"

using namespace Veltharn::Run::Model;

namespace {

constexpr float Interval = 1.0f / 30;

// A bound holds for one step and for what is drawn until its end.
TEST(Phy, BoundsLastOneStep) {
  Phy body;
  body.Set({100, -270});
  body.SetMoveSpeed(600, -900);
  body.SetPosMin_y(-279.5f);
  body.SetPosMax_x(110);
  EXPECT_EQ(body.GetPos(1), (Vec2{110, -279.5f}));
  body.CountTimer(Interval);
  EXPECT_EQ(body.GetPos(), (Vec2{110, -279.5f}));
  body.CountTimer(Interval);
  EXPECT_NEAR(body.GetPos().x, 130, 1e-3);
  EXPECT_NEAR(body.GetPos().y, -309.5f, 1e-3);
}

TEST(FieldPhy, WaitsForTheHeroItHasLeftBehind) {
  Veltharn::engine::App app;
  const auto& setting = Veltharn::engine::Node::Make("setting").Add<Veltharn::Run::Setting::IngameSetting>();
  struct Case {
    float lead, speed;
    bool escape;
  } cases[] = {{-5, 650, false},   // behind: it follows at his speed
               {2, 590, true},     // closed in one step
               {10, 455, true},    // no slower than 0.7 of his speed
               {30, -250, true}};  // further ahead than he runs in a step: back at once
  for (const Case& c : cases) {
    FieldPhy field;
    field.SetTotalDeltaDist({90 + c.lead, 0});
    bool escape;
    field.SetMoveSpeed(650, 90, &setting, Interval, escape);
    EXPECT_NEAR(field.GetMoveSpeed().x, c.speed, 0.01f) << c.lead;
    EXPECT_EQ(escape, c.escape);
    field.SetMoveSpeed(650, 90, nullptr, Interval, escape);
    EXPECT_EQ(field.GetMoveSpeed(), (Vec2{650, 0}));
    EXPECT_FALSE(escape);
  }
}

}  // namespace
