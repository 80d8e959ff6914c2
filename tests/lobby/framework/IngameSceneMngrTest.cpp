#include "engine/App.h"
#include "lobby/framework/IngameSceneMngr.h"

namespace Veltharn {
namespace {

using Run::Setting::IngameSetting;

class IngameSceneMngrTest : public testing::Test {
 protected:
  IngameSceneMngrTest() {
    app.buildScene = [this](const std::string& name, engine::Node& root) {
      log += "+" + name + " ";
      engine::Node::Make("Setting", &root).Add<IngameSetting>();
      return name != "missing";
    };
    // A help demo in the lobby has settings of its own.
    demo = &engine::Node::Make("Demo").Add<IngameSetting>();
    loader = &engine::Node::Make("Loader").Add<IngameSceneMngr>();
    loader->_sceneNames = {{1, "meadow"}, {2, "city"}, {9, "missing"}};
    loader->_tutoSceneNames = {{"school", 7}};
    loader->SetHandlers(Note("shown"), Note("gone"));
  }
  std::function<void()> Note(std::string what) {
    return [this, what] { log += what + " "; };
  }
  void Frames(int count = 5) {
    while (count--) app.Frame(0.1, 0.1);
  }
  // What happened since it was asked last.
  std::string Log() { return std::exchange(log, {}); }
  IngameSetting* Race() { return app.activeScene().root().children()[0]->Get<IngameSetting>(); }

  engine::App app;
  std::string log;
  IngameSetting* demo;
  IngameSceneMngr* loader;
};

TEST_F(IngameSceneMngrTest, ARaceWaitsForTheMatchingAndLeavesByItself) {
  EXPECT_FALSE(loader->LoadStage(false, false, 3, 5, 1, Note("matched")));
  EXPECT_TRUE(loader->LoadStage(false, true, 4, 2, 3, Note("matched")));
  Frames();
  EXPECT_EQ(Log(), "+city ");
  loader->SetMatchingFinished(true);
  Frames(1);
  EXPECT_EQ(Log(), "matched shown ");
  EXPECT_EQ(app.activeScene().name, "city");
  EXPECT_FALSE(demo->IsStartIngame());

  IngameSetting& race = *Race();
  EXPECT_TRUE(race.IsStartIngame() && race.IsTeamBattle() && !race.IsPracticeMode());
  EXPECT_EQ(race.GetStageType() * 100 + race.GetMapTier() * 10 + race.GetMapType(), 423);
  race.GetOnIngameEnd()();
  Frames();
  EXPECT_EQ(Log(), "gone ");
  EXPECT_EQ(app.scenes().size(), 1u);
  EXPECT_EQ(loader->GetCurSceneData()->mapTier, 2);
}

TEST_F(IngameSceneMngrTest, TheLastRequestCounts) {
  loader->LoadStage(false, false, 1, 1, 1, Note("first"));
  Frames();
  loader->UnloadStage(Note("cancelled"));  // while it waits for the matching
  Frames();
  EXPECT_EQ(Log(), "+meadow gone cancelled ");

  loader->LoadStage(false, false, 1, 1, 1, Note("first"));
  loader->LoadStage(false, false, 1, 2, 1, Note("second"));
  loader->SetMatchingFinished(true);
  Frames(10);
  EXPECT_EQ(Log(), "+city second shown ");

  loader->SetMatchingFinished(false);
  loader->LoadTutorialStage(0, Note("lesson"));  // in place of the race; needs no matching
  Frames(10);
  EXPECT_EQ(Log(), "+school lesson shown ");
  EXPECT_TRUE(Race()->IsPracticeMode());
  EXPECT_EQ(Race()->GetMapType(), 7);
}

TEST_F(IngameSceneMngrTest, WithoutItsFileTheLobbyComesBack) {
  loader->SetMatchingFinished(true);
  loader->LoadStage(false, false, 1, 9, 1, Note("matched"));
  Frames(10);
  EXPECT_EQ(Log(), "+missing gone matched ");
}

}  // namespace
}  // namespace Veltharn
