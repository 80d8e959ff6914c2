/*
 * Records short runs step by step, replays them at chosen times and joins a player's run to a
 * bot's, comparing the PlayData lists directly. Recorder and Replay attach to a run and rewind
 * before use. Toggle lists hold the steps at which a state switches on, off, on and so on; scores
 * and items hold a step followed by its value. Time is counted in steps.
 */
#include <gtest/gtest.h>

#include "race/record/PlayDataReader.h"
#include "race/record/PlayDataWriter.h"

namespace Veltharn::Run::Tool {
namespace {

// The constructor writes the height of step 0, so StepTo(n) leaves n + 1 heights in the run.
struct Recorder : PlayDataWriter {
  PlayData run;
  Recorder() {
    SetData(&run);
    Rewind();
    WriteStartPos_y(0);
  }
  void StepTo(int timeIndex) {
    while (GetTimeIndex() < timeIndex) {
      IncTimeIndex();
      WritePos_y(static_cast<float>(GetTimeIndex()));
    }
  }
};

// Sums up the time itself so that ReadAt can take a moment instead of a difference.
// SetPosTimeIndex and Rewind don't touch this sum, so ReadAt would start from a stale time after
// them.
struct Replay : PlayDataReader {
  explicit Replay(PlayData& run) {
    SetData(&run);
    Rewind();
  }
  void ReadAt(float time) {
    AddTime(time - GetPosTime());
    ReadOnOff();
  }
  float GetPosTime() const { return _time; }
  void AddTime(float time) {
    _time += time;
    PlayDataReader::AddTime(time);
  }

 private:
  float _time = 0;
};

TEST(PlayDataWriter, RecordsChangesAndEvents) {
  Recorder recorder;
  for (int t = 1; t <= 10; ++t) {
    recorder.StepTo(t);
    // On for steps 3 to 6 and from 9: only the changes are stored, and an odd count means still
    // on.
    recorder.WriteOnOff(PlayData::Dash, (t >= 3 && t < 7) || t >= 9);
    recorder.WriteHit(t == 4 || t == 5);
    recorder.WriteTreasureScore(t, t == 6);
    recorder.WriteOnOff(PlayData::Size, true);
  }
  EXPECT_EQ(recorder.run.onOffs[PlayData::Dash], (std::vector{3, 7, 9}));
  EXPECT_EQ(recorder.run.hit, (std::vector{4, 5}));
  EXPECT_EQ(recorder.run.treasureScore, (std::vector{6, 6}));
  EXPECT_EQ(recorder.run.pos_y.size(), 11u);

  // Steps 11 to 13 pass without a height; the write at 13 fills the gap with its own value so that
  // index and step still agree.
  for (int skipped = 0; skipped < 3; ++skipped) recorder.IncTimeIndex();
  recorder.WritePos_y(-1);
  EXPECT_EQ(recorder.run.pos_y.size(), 14u);
  EXPECT_EQ(recorder.run.pos_y[11], -1);

  PlayDataWriter none;
  none.IncTimeIndex();
  none.WritePos_y(1);
  none.WriteHit(true);
  none.WriteOnOff(0, true);
  none.SetTimeIndex(0);
}

TEST(PlayDataWriter, GoesBackToTheLastGround) {
  Recorder recorder;
  recorder.StepTo(8);
  recorder.WriteOnOff(PlayData::Jump, true);
  recorder.WriteObstacleScore(5, true);
  recorder.StepTo(11);
  recorder.WriteOnOff(PlayData::Jump, false);
  recorder.WriteOnOff(PlayData::Dash, true);
  recorder.WriteHit(true);
  recorder.WriteObstacleScore(6, true);
  recorder.StepTo(12);
  recorder.WriteItem(3, true);

  // Drops toggles, hits and scores after step 10: Jump {8, 11} becomes {8}, obstacle scores {8, 5,
  // 11, 6} become {8, 5}. Items stay, so their steps may run backwards.
  recorder.SetTimeIndex(10);
  EXPECT_EQ(recorder.run.pos_y.size(), 11u);
  recorder.StepTo(11);
  recorder.WriteOnOff(PlayData::Jump, true);  // still on from step 8
  recorder.WriteOnOff(PlayData::Dash, false);
  recorder.WriteObstacleScore(7, true);
  recorder.WriteItem(4, true);
  EXPECT_EQ(recorder.run.onOffs[PlayData::Jump], std::vector{8});
  EXPECT_TRUE(recorder.run.onOffs[PlayData::Dash].empty());
  EXPECT_TRUE(recorder.run.hit.empty());
  EXPECT_EQ(recorder.run.obstacleScore, (std::vector{8, 5, 11, 7}));
  EXPECT_EQ(recorder.run.items, (std::vector{12, 3, 11, 4}));  // a used item stays used

  recorder.SetTimeIndex(-3);
  EXPECT_EQ(recorder.run.pos_y, std::vector<float>{0});
  EXPECT_TRUE(recorder.run.onOffs[PlayData::Jump].empty());
}

TEST(PlayDataWriter, DoesNotAllocateDuringARace) {
  Recorder recorder;
  // A vector that outgrows its capacity moves, so an unchanged address shows that room for 12,000
  // heights was reserved beforehand.
  const float* heights = recorder.run.pos_y.data();
  recorder.StepTo(11999);  // runners are faster than the base speed
  EXPECT_EQ(recorder.run.pos_y.data(), heights);
}

TEST(PlayDataReader, ReadsHeightsBetweenSteps) {
  PlayData run;
  Replay reader(run);
  EXPECT_EQ(reader.GetPos_y(), 0);
  EXPECT_FALSE(reader.HasNextPosData());
  run.pos_y = {0, 0, 1, 3};
  // A quarter of the way from step 2 to 3: 1 + 0.25 * (3 - 1) = 1.5.
  reader.AddTime(2.25f);
  EXPECT_EQ(reader.GetPos_y(), 1.5f);
  EXPECT_TRUE(reader.HasNextPosData());
  reader.AddTime(10);
  EXPECT_EQ(reader.GetPos_y(), 3);
  EXPECT_FALSE(reader.HasNextPosData());
}

TEST(PlayDataReader, EventsHappenOnce) {
  PlayData run;
  run.hit = {5, 5, 9};
  run.items = {9, 2, 12, 4};
  run.onOffs[PlayData::Jump] = {4, 11, 30, 31};
  Replay reader(run);
  reader.ReadAt(5.9f);
  EXPECT_TRUE(reader.ReadHit());
  EXPECT_TRUE(reader.ReadHit());
  EXPECT_FALSE(reader.ReadHit());
  reader.ReadAt(12);
  int item = -1;
  EXPECT_TRUE(reader.ReadHit());
  EXPECT_TRUE(reader.ReadItem(item));
  EXPECT_EQ(item, 2);
  EXPECT_TRUE(reader.ReadItem(item));
  EXPECT_EQ(item, 4);
  EXPECT_FALSE(reader.ReadItem(item));
  EXPECT_EQ(item, 0);
  EXPECT_FALSE(reader.IsOn(PlayData::Jump));

  // Toggles are judged anew at step 8, between 4 and 11, but hits and items already read don't
  // come back.
  reader.SetPosTimeIndex(8);  // a knock-up
  EXPECT_TRUE(reader.IsOn(PlayData::Jump));
  EXPECT_EQ(reader.GetPosTimeIndex(), 8);
  reader.AddTime(3);
  reader.ReadOnOff();
  EXPECT_FALSE(reader.ReadHit());
  EXPECT_FALSE(reader.ReadItem(item));
  EXPECT_FALSE(reader.IsOn(PlayData::Jump));
}

TEST(PlayDataReader, StatesFollowTheirToggles) {
  PlayData run;
  run.onOffs[PlayData::Dash] = {4, 9};
  run.onOffs[PlayData::Skill] = {20};
  Replay reader(run);
  struct {
    float time;
    // Both hold at step 4, where Dash switches on, so one is not the negation of the other. The
    // closing step 9 is already off.
    bool on, off;
  } steps[] = {{3, false, true}, {4, true, true}, {8.99f, true, false}, {9, false, true}, {10, false, true}};
  for (const auto& step : steps) {
    reader.ReadAt(step.time);
    EXPECT_EQ(reader.IsOn(PlayData::Dash), step.on) << step.time;
    EXPECT_EQ(reader.IsOff(PlayData::Dash), step.off) << step.time;
  }
  // A last toggle without a partner lasts for its own step only.
  reader.ReadAt(20);
  EXPECT_TRUE(reader.IsOn(PlayData::Skill));
  reader.ReadAt(21);
  EXPECT_FALSE(reader.IsOn(PlayData::Skill));
  EXPECT_FALSE(reader.IsOn(PlayData::Size) || reader.IsOff(-1));
}

TEST(PlayDataReader, ProjectsTheEndOfAnOpponent) {
  struct Case {
    std::vector<int> hits, repositions;
    float restHp, restTime;
    int end;
  } cases[] = {
      {{}, {}, 10, 30, 300},
      {{}, {}, 100, 5, 200},
      {{}, {}, 1000, 1000, 999},
      {{}, {}, 0, 30, 100},
      {{150}, {}, 10, 30, 150},
      {{150}, {}, 40, 100, 500},          // 20 hp lost at 150
      {{}, {200, 220}, 40, 100, 600},     // 15 hp lost at 200
      {{150}, {200, 220}, 45, 100, 300},  // the fall counts at the hit
      {{150}, {200, 220}, 35, 100, 150},
  };
  // At 0.05 s a step and 1 hp a second, 10 hp last 200 steps from step 100, to 300; the rest time
  // and the last step, 999, cap that. A hit costs 20 and a fall 15. With 35 hp, 2.5 are gone by
  // step 150, and the joint loss of 35 ends the run there.
  for (const Case& c : cases) {
    PlayData run;
    run.pos_y.resize(1000);
    run.hit = c.hits;
    run.onOffs[PlayData::Reposition] = c.repositions;
    Replay reader(run);
    reader.ReadAt(100);
    EXPECT_EQ(reader.ExpectEndTimeIndex(c.restHp, c.restTime, 1, 20, 15, 0.05f), c.end) << &c - cases;
  }
}

TEST(PlayDataReader, RunsOnAfterTheRace) {
  PlayData run;
  run.treasureScore = {10, 1, 20, 2, 30, 4, 40, 8};
  Replay reader(run);
  EXPECT_EQ(reader.GetTreasureScoreSum(20, 30), 6);
  EXPECT_EQ(reader.GetObstacleScoreSum(0, 100), 0);
  // From 100 to 160 the distance grows by 300, 5 a step: at 130 it is 500 + 30 * 5 = 650. Outside
  // that span it is held at the nearer end.
  reader.SetAfterRaceData(100, 160, 500, 800);
  for (const auto& [time, dist] : {std::pair{90.f, 500.f}, {130.f, 650.f}, {170.f, 800.f}}) {
    reader.AddTime(time - reader.GetPosTime());
    EXPECT_EQ(reader.GetAfterRaceDist(), dist);
    EXPECT_EQ(reader.IsAfterRaceEnd(), time > 160);
  }
  reader.Rewind();
  EXPECT_FALSE(reader.HasAfterRaceData());
}

void Merge(PlayData& run, PlayData& bot) {
  Replay reader(run), botReader(bot);
  reader.Merge(botReader);
}

TEST(BotData, ContinuesFromTheLastCommonGround) {
  PlayData run, bot;
  run.pos_y.assign(50, 10);
  bot.pos_y.assign(80, 10.00004f);
  for (int t = 30; t < 50; ++t) run.pos_y[t] = 10.0002f;
  run.onOffs[PlayData::Dash] = {25, 35};  // no place to join from 25 on
  run.hit = {5, 24, 28};
  bot.hit = {6, 24, 60};
  run.treasureScore = {5, 1, 26, 2};
  bot.treasureScore = {7, 3, 70, 4};
  run.items = {40, 1};
  bot.items = {60, 2};
  bot.onOffs[PlayData::Jump] = {60, 65};
  // Heights 0.00004 apart count as equal, 0.00016 apart don't, so the runs agree up to step 29;
  // Dash moves the join back to 24. The bot's heights and later events follow, and the hit both
  // have at 24 is kept once.
  Merge(run, bot);
  EXPECT_EQ(run.pos_y.size(), 80u);
  EXPECT_EQ(run.pos_y[23], 10);
  EXPECT_EQ(run.pos_y[24], 10.00004f);
  EXPECT_EQ(run.hit, (std::vector{5, 24, 60}));
  EXPECT_EQ(run.treasureScore, (std::vector{5, 1, 70, 4}));
  EXPECT_EQ(run.items, (std::vector{40, 1}));
  EXPECT_TRUE(run.onOffs[PlayData::Dash].empty());
  EXPECT_EQ(run.onOffs[PlayData::Jump], (std::vector{60, 65}));
}

TEST(BotData, AllowsForTheStepsThatAFallRepeats) {
  PlayData run, bot;
  // The player falls after step 10, is put back at 20 and repeats the steps since its last ground.
  for (int t = 0; t < 45; ++t) run.pos_y.push_back(static_cast<float>(t <= 10 ? t : t < 20 ? 500 : t - 9));
  run.onOffs[PlayData::Reposition] = {11, 20};
  for (int t = 0; t < 60; ++t) bot.pos_y.push_back(static_cast<float>(t < 36 ? t : 900 + t));
  // The fall shifts the player by 20 - 11 = 9 steps. The latest meeting, 44 with 35, keeps 45
  // heights and adds the bot's 36 to 59: 45 + 24 = 69.
  Merge(run, bot);
  // Step 29 of the player is as far along the course as step 20 of the bot, and so on up to 44 and 35.
  EXPECT_EQ(run.pos_y.size(), 69u);
  EXPECT_EQ(run.pos_y[15], 500);
  EXPECT_EQ(run.pos_y[44], 35);
  EXPECT_EQ(run.pos_y[45], 936);
}

TEST(BotData, ReplacesARunThatItNeverMeets) {
  PlayData run, empty, bot, shorter;
  run.pos_y.assign(50, 1);
  run.hit = {3};
  run.items = {4, 1};
  bot.pos_y.assign(80, 2);
  bot.hit = {9};
  shorter.pos_y.assign(50, 1);
  PlayData before = run;
  Merge(run, shorter);
  EXPECT_EQ(run.hit, before.hit);
  // With no common height the bot's heights and events replace the player's; items stay.
  for (PlayData* replaced : {&run, &empty}) {
    Merge(*replaced, bot);
    EXPECT_EQ(replaced->pos_y, bot.pos_y);
    EXPECT_EQ(replaced->hit, bot.hit);
  }
  EXPECT_EQ(run.items, (std::vector{4, 1}));
}

}  // namespace
}  // namespace Veltharn::Run::Tool
