// The two lessons, as players see them.
#include "bot/WholeRace.h"
#include "race/hud/ActionInput.h"
#include "race/hud/IngameUI.h"
#include "race/model/course/TutoHandler.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {
namespace {

constexpr double FrameTime = 1.0 / 60;

void RealFrame(WholeRace& race) { race.app.Frame(FrameTime * race.app.time.scale, FrameTime); }

TEST(TutorialTest, EveryTextStandsLongEnoughToBeRead) {
  for (const int lesson : {0, 1}) {
    WholeRace race("race/tutorial" + std::to_string(lesson), {}, {.mapType = lesson + 1});
    race.Start();
    const UiLabel& label = *race.app.Find<UI::TutorialHud>()->_talk->descLabel;
    std::string text;
    double read = 100;
    int texts = 0;
    while (!race.IsOver()) {
      float timeScale;
      if (Model::TutoHandler::instance().TryGetTimeScale(timeScale)) {
        for (const int button : {IngameBtnType::Jump, IngameBtnType::Dash, IngameBtnType::Inven1})
          UI::IngameUI::instance()->GetActInput()->SetClicked(button);
        race.Frame();
        continue;
      }
      RealFrame(race);
      if (label.text.empty()) continue;
      if (label.text != text) {
        EXPECT_GT(read, 1.5) << text;
        text = label.text;
        read = 0;
        ++texts;
      }
      if (label.shown < 0) read += FrameTime;
    }
    EXPECT_GT(read, 1.5) << text;
    EXPECT_EQ(texts, lesson ? 6 : 10) << text;
  }
}

TEST(TutorialTest, WaitingForAButtonCostsNothingAndCanBeLeft) {
  WholeRace race("race/tutorial0", {}, {.mapType = 1});
  race.Start();
  float timeScale;
  while (!Model::TutoHandler::instance().TryGetTimeScale(timeScale)) RealFrame(race);
  const float x = race.hero().GetPos().x, hp = race.hero().GetHpRatio();
  for (int i = 0; i < 120 * 60; ++i) RealFrame(race);
  EXPECT_EQ(race.hero().GetPos().x, x);
  EXPECT_EQ(race.hero().GetHpRatio(), hp);

  race.match().OnExitClicked();
  for (int i = 0; i < 60 && !race.IsOver(); ++i) RealFrame(race);
  EXPECT_TRUE(race.IsOver());
}

}  // namespace
}  // namespace Veltharn::Run
