/*
 * Checks how the updater cuts frame time into physics steps and catches up after a halt. The fake
 * match notes its calls as letters, and the tests compare their order.
 */
#include "engine/App.h"
#include "race/model/FakeIngameMngr.h"
#include "race/model/IngameUpdater.h"

namespace Veltharn::Run::Model {
namespace {

class IngameUpdaterTest : public testing::Test {
 protected:
  engine::App app;
  FakeIngameMngr race;
  IngameUpdater updater{&race};

  std::string Frame(double scaled, double unscaled) {
    app.Frame(scaled, unscaled);
    updater.Update();
    return race.TakePhases();
  }
  std::string Frame(double time) { return Frame(time, time); }
};

TEST_F(IngameUpdaterTest, StepsAtTheStartOfEachSlice) {
  EXPECT_EQ(Frame(0), "IAPV");  // no timers before the first step
  EXPECT_EQ(Frame(1.0 / 60), "IV");
  EXPECT_NEAR(race.timeAfterLastPhyUpdate, 1.0 / 60, 1e-6);
  // The extra 1e-4 carries the sum safely past one thirtieth of a second, where the next step
  // starts.
  EXPECT_EQ(Frame(1.0 / 60 + 1e-4), "ITAPV");
  EXPECT_EQ(Frame(2.0 / 30), "ITAPTAPV");
  EXPECT_LT(race.timeAfterLastPhyUpdate, IngameUpdater::PhyUpdateInterval);

  race.timeOver = true;
  EXPECT_EQ(Frame(1), "IV");
  EXPECT_EQ(race.timeAfterLastPhyUpdate, 0);
  race.timeOver = false;
  updater.ResetUpdater();
  EXPECT_EQ(Frame(0), "IAPV");
}

TEST_F(IngameUpdaterTest, CatchesUpWithTheRealClockWithoutReadingButtons) {
  Frame(0);
  Frame(0.05, 5);  // the app was away
  // A frame that catches up covers ten times its scaled 0.05 seconds, and input isn't read until
  // real time is reached.
  EXPECT_NEAR(race.elapsedTime, 0.5, 1e-6);
  double raced = race.elapsedTime;
  int frames = 1;
  while (Frame(0.05)[0] != 'I' && frames < 100) {
    EXPECT_NEAR(race.elapsedTime, 0.5, 1e-6);
    raced += race.elapsedTime;
    ++frames;
  }
  EXPECT_NEAR(race.elapsedTime, 0.05, 1e-6);
  EXPECT_GT(raced, 5 + frames * 0.05 - 1.2);
  EXPECT_LT(raced, 5 + frames * 0.05);
  EXPECT_EQ(Frame(0.01)[0], 'I');

  Frame(0.2, 1.5);  // ten such frames would go beyond now
  // Ten times 0.2 would be 2 seconds, so the step ends at the 1.5 that really passed.
  EXPECT_NEAR(race.elapsedTime, 1.5, 1e-6);
  EXPECT_EQ(Frame(0.01)[0], 'I');
}

TEST_F(IngameUpdaterTest, PracticeLosesTheTimeOfAHalt) {
  race.practice = true;
  Frame(0);
  EXPECT_EQ(Frame(0.01, 5)[0], 'I');
  EXPECT_NEAR(race.elapsedTime, 0.01, 1e-6);
}

}  // namespace
}  // namespace Veltharn::Run::Model
