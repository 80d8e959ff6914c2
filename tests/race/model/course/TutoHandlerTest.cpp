/*
 * Plays scripts of tutorial events through TutoHandler. Start hands over a script; Reach then
 * reports the runner's x, and the handler works through the list in its order, stopping at the
 * first event not yet reached. Clicks, hits and overtakings are reported separately and answer
 * what earlier events have set up. Effects are read from the fake race, the hud and the handler's
 * own getters.
 */
#include "engine/App.h"
#include "race/hud/ActionInput.h"
#include "race/hud/DirectionInput.h"
#include "race/hud/IngameUI.h"
#include "race/model/FakeIngameMngr.h"
#include "race/model/course/TutoHandler.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run::Model {
namespace {

using Setting::ItemType;
using Setting::TutoData;
using OpCode = TutoData::OpCode;

class TutoHandlerTest : public testing::Test {
 protected:
  engine::App app;
  FakeIngameMngr race;
  engine::Node& node = engine::Node::Make("tutorial");
  TutoData& data = node.Add<TutoData>();
  UI::TutorialHud& hud = node.Add<UI::TutorialHud>();
  TutoHandler tuto;

  void Start(std::vector<TutoData::TutoEvent> events) {
    data.tutorialOn = true;
    data.events = std::move(events);
    tuto.SetTutoData(&data, nullptr, &hud);
  }
  void Reach(float x) { tuto.UpdateView(true, x, &node); }
  // Gives -1 while the handler asks for no time scale.
  float TimeScale() {
    float scale;
    return tuto.TryGetTimeScale(scale) ? scale : -1;
  }
};

TEST_F(TutoHandlerTest, RunsEachEventOnceWhereTheHeroReachesIt) {
  Start({{.pos_x = 10, .opCode = OpCode::StartBooster},
         {.pos_x = 10, .opCode = OpCode::UseInven2},
         {.pos_x = 20, .opCode = OpCode::MyHeroUseItem, .randomBoxItem = ItemType::Wing},
         {.pos_x = 15, .opCode = OpCode::EnemyUseItem, .randomBoxItem = ItemType::UFO},
         {.pos_x = 30, .opCode = OpCode::CannotUseInven},
         {.pos_x = 30, .opCode = OpCode::StopCameraFollow},
         {.pos_x = 40, .opCode = OpCode::End}});
  Reach(9);
  EXPECT_TRUE(race.buttons.empty());
  Reach(10);
  // 19 is past the UFO's 15, but that event waits behind the one at 20.
  Reach(19);
  EXPECT_EQ(race.buttons, (std::vector<int>{IngameBtnType::Booster, IngameBtnType::Inven2}));
  EXPECT_TRUE(race.items.empty()) << "the list's order counts";
  Reach(35);
  // MyHeroUseItem arrives as index -1, EnemyUseItem as 0.
  EXPECT_EQ(race.items, (std::vector<std::pair<int, ItemType>>{{-1, ItemType::Wing}, {0, ItemType::UFO}}));
  EXPECT_TRUE(tuto.DoesStopCameraFollow());
  EXPECT_FALSE(tuto.IsTutoEnd());
  Reach(50);
  EXPECT_TRUE(tuto.IsTutoEnd());

  tuto.ResetHandler();
  EXPECT_FALSE(tuto.IsTutoEnd());
  EXPECT_FALSE(tuto.DoesStopCameraFollow());
  EXPECT_TRUE(tuto.CannotUseInven()) << "only the script unlocks it";
  Reach(10);
  // Two from the first run and two from the replay, since the fake race keeps its list over the
  // reset.
  EXPECT_EQ(race.buttons.size(), 4u);
}

TEST_F(TutoHandlerTest, SlowMotionEndsWithItsButton) {
  Start({{.pos_x = 1, .opCode = OpCode::TimeScale, .floatVal = 0.2f},
         {.pos_x = 1, .opCode = OpCode::TimeScaleOffByClick, .ui = HudType::Jump},
         {.pos_x = 1, .opCode = OpCode::TimeScaleOffByClick, .ui = HudType::Coin}});
  EXPECT_EQ(TimeScale(), -1);
  Reach(1);
  tuto.SetBtnClicked(IngameBtnType::Dash);
  EXPECT_EQ(TimeScale(), 0.2f);
  // Dash was not awaited and left the slow motion on. Jump ends it, although a later event of the
  // same kind names Coin.
  tuto.SetBtnClicked(IngameBtnType::Jump);
  EXPECT_EQ(TimeScale(), -1);
}

TEST_F(TutoHandlerTest, TextsFollowWhatHappens) {
  DbLocal::instance().Read("\n\n\nmemo,id,english\n,1,hit\n,2,missed\n,3,overtaken", true);
  auto& talk = engine::Node::Make("talk").Add<TutorialTalkingCloudUI>();
  talk.descLabel = engine::Node::Make("text").Add<UiLabel>();
  talk.myRtf = talk.node();
  hud._talk = talk;
  const auto said = [&] {
    // 60 frames of 0.05 s give a new text 3 s to show up before it is read.
    for (int frame = 0; frame < 60; ++frame) app.Frame(0.05, 0.05);
    return talk.descLabel->text;
  };
  const std::vector<TutoData::TutoEvent> lesson = {{.pos_x = 10, .opCode = OpCode::StartCheckHit},
                                                   {.pos_x = 10, .opCode = OpCode::HitText, .intVal = 1},
                                                   {.pos_x = 10, .opCode = OpCode::RankUpText, .intVal = 3},
                                                   {.pos_x = 20, .opCode = OpCode::NonHitText, .intVal = 2}};
  Start(lesson);
  // Hits count from StartCheckHit on, so this early one leaves the cloud empty when 10 is reached.
  tuto.SetHit();  // before anybody watches
  Reach(10);
  EXPECT_EQ(said(), "");
  tuto.SetHit();
  EXPECT_EQ(said(), "hit");
  // NonHitText stays silent, because a hit has been seen since the check began.
  Reach(20);
  EXPECT_EQ(said(), "hit");
  tuto.SetRankUp();
  EXPECT_EQ(said(), "overtaken");

  Start(lesson);
  // One call passes both places: the check starts at 10 and is judged at 20 with no hit in
  // between. The hit that follows comes too late to change the text.
  Reach(20);
  EXPECT_EQ(said(), "missed");
  tuto.SetHit();
  EXPECT_EQ(said(), "missed");
  DbLocal::instance().Clear();
}

TEST_F(TutoHandlerTest, HighlightsGoWithTheirButtonOrTheirObstacle) {
  auto& ui = node.Add<UI::IngameUI>();
  auto& elements = node.Add<UI::IngameHud>();
  elements._jumpButton = engine::Node::Make("jump").Add<ClickButton>();
  ui._hud = elements;
  UI::IngameUI::SetInstance(&ui);
  hud._highlight = engine::Node::Make("highlight");
  Start({{.pos_x = 1, .opCode = OpCode::UiHighlight, .ui = HudType::Jump},
         {.pos_x = 1, .opCode = OpCode::HighlightOffByClick, .ui = HudType::Jump},
         {.pos_x = 2, .opCode = OpCode::UiHighlight, .ui = HudType::Jump},
         {.pos_x = 3, .opCode = OpCode::UiHighlight, .ui = HudType::Coin},
         {.pos_x = 4, .opCode = OpCode::UiHighlight, .ui = HudType::Jump},
         {.pos_x = 5, .opCode = OpCode::ObstacleHighlight}});
  tuto.ResetHandler();
  elements._jumpButton->node().SetActive(true);  // a tutorial begins with an empty screen
  Reach(1);
  EXPECT_TRUE(hud._highlight->active());
  tuto.SetBtnClicked(IngameBtnType::Dash);
  EXPECT_TRUE(hud._highlight->active());
  tuto.SetBtnClicked(IngameBtnType::Jump);
  EXPECT_FALSE(hud._highlight->active());
  Reach(2);
  EXPECT_TRUE(hud._highlight->active());
  Reach(3);
  EXPECT_FALSE(hud._highlight->active()) << "nothing points at coins";
  // Lit again, so that the next check can see it go out.
  Reach(4);
  EXPECT_TRUE(hud._highlight->active());
  Reach(5);
  EXPECT_FALSE(hud._highlight->active()) << "no such obstacle";
}

TEST_F(TutoHandlerTest, IsOffOutsideTutorialsAndAfterTheirScene) {
  Start({{.pos_x = 1, .opCode = OpCode::End}, {.pos_x = 1, .opCode = OpCode::TimeScale}});
  Reach(1);
  // The script and the hud live on this node. End has been reached by now, so IsTutoEnd turning
  // false comes from their loss and not from an unread script.
  node.Destroy();
  EXPECT_FALSE(tuto.IsTutorialOn());
  EXPECT_FALSE(tuto.IsTutoEnd());
  EXPECT_EQ(TimeScale(), -1);
}

}  // namespace
}  // namespace Veltharn::Run::Model
