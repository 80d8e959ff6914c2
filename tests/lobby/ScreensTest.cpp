#include "lobby/LobbyTest.h"
#include "race/view/IngameView.h"

namespace Veltharn {

using Outgame::Lobby;

TEST_F(LobbyTest, AHeroGrows) {
  SignIn();
  Lobby().ShowHeroDetail(3);
  EXPECT_EQ(Text("heroLevelLabel"), "<size=26>Lv </size>1");
  Tap("levelUpButton");
  EXPECT_TRUE(Until([&] { return Shown("skipButton") != nullptr; }));
  Press(engine::Key::Escape);  // ends the show, not the screen beneath it
  EXPECT_EQ(Text("heroLevelLabel"), "<size=26>Lv </size>2");
  Press(engine::Key::Escape);
  EXPECT_FALSE(Lobby().Top());
}

TEST_F(LobbyTest, TheHelpDemoEndsWithItsPopup) {
  SignIn();
  for (int i = 0; i < 2; ++i) {
    Lobby().ShowSpeedModeDetail();
    EXPECT_TRUE(Until([&] { return app.Find<Run::View::IngameView>() != nullptr; }));
    Tap("closeButton");
    EXPECT_FALSE(app.Find<Run::View::IngameView>());
  }
}

}  // namespace Veltharn
