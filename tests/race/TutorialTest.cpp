// The two lessons, as a player sees them who does at once what he is told.
#include "bot/WholeRace.h"
#include "race/hud/ActionInput.h"
#include "race/hud/IngameUI.h"
#include "race/model/course/TutoHandler.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {
namespace {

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
      constexpr double FrameTime = 1.0 / 60;
      race.app.Frame(FrameTime * race.app.time.scale, FrameTime);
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

}  // namespace
}  // namespace Veltharn::Run
