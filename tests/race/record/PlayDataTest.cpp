/*
 * Pins the text form of a run: what PlayData writes, and what it reads back from present, older
 * and damaged texts. Blob builds the expected bytes by hand, and FullRun and JumpyRun supply runs
 * to encode. A text is Base64 over whole numbers and lists that open with their count, in a fixed
 * order. Heights travel either as tenths with flat stretches cut out or, for league runs, as key
 * points from which the reader works out the rest.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/Base64.h"
#include "race/record/PlayData.h"
#include "race/record/PlayDataReader.h"

namespace Veltharn::Run::Tool {
namespace {

constexpr float Interval = 1.0f / 30;

std::vector<float> Heights(std::string_view text) {
  PlayData run;
  EXPECT_TRUE(run.SetStr(text));
  return run.pos_y;
}

// A text written value by value, as another device would.
class Blob {
 public:
  // Lowest byte first, negatives in two's complement: -1000 becomes 18 FC FF FF. Shifting keeps
  // the bytes independent of the machine's own order.
  Blob& Int(int value) {
    for (int shift = 0; shift < 32; shift += 8) _bytes.push_back(static_cast<uint8_t>(value >> shift));
    return *this;
  }
  Blob& Ints(std::initializer_list<int> values) {
    for (const int value : values) Int(value);
    return *this;
  }
  Blob& List(std::initializer_list<int> values) { return Int(static_cast<int>(values.size())).Ints(values); }
  Blob& Shorts(std::initializer_list<int> values) {
    Int(static_cast<int>(values.size()));
    for (const int value : values) {
      _bytes.push_back(static_cast<uint8_t>(value));
      _bytes.push_back(static_cast<uint8_t>(value >> 8));
    }
    return *this;
  }
  Blob& Empty(int lists) {
    while (lists-- > 0) Int(0);
    return *this;
  }
  std::string Text() const { return engine::ToBase64(_bytes); }

 private:
  std::vector<uint8_t> _bytes;
};

PlayData FullRun() {
  PlayData run;
  run.pos_y = {5, 5, 5, 5, 6.25f};
  run.hit = {3};
  run.shield = {4};
  for (int type = 0; type < PlayData::Size; ++type) run.onOffs[type] = {type + 1, type + 20};
  run.items = {2, 7};
  run.treasureScore = {3, 50, 9, 50, 12, 20};
  run.obstacleScore = {4, 10};
  run.heroLevel = 12;
  run.heroSkillLevel = 3;
  run.itemIdLevels = {101, 4};
  run.outgameBuff_speed = 0.05f;
  run.outgameBuff_damage = -0.1f;
  run.outgameBuff_score = 0.2f;
  run.outgameBuff_hp = 15;
  run.emojis = {1, 2, 3};
  return run;
}

TEST(PlayData, TextIsTheSharedByteLayout) {
  Blob blob;
  blob.Empty(1).List({0, 3}).List({3}).List({4});
  for (int type = 0; type < PlayData::Size; ++type) blob.List({type + 1, type + 20});
  // The two empty lists are where older texts keep scores. Bonuses are stored times 10000, so 0.05
  // becomes 500, but hp stays a plain 15.
  blob.List({2, 7}).Empty(2).Ints({12, 3}).List({101, 4}).Ints({500, -1000, 2000, 15}).List({1, 2, 3});
  // Heights in tenths: 5 is 50 and 6.25 rounds to 63, hence the 6.3 read back. Scores split into
  // distinct values, steps and places among the values: 50, 50, 20 at 3, 9, 12 become {50, 20},
  // {3, 9, 12}, {0, 0, 1}.
  blob.Shorts({50, 63}).List({50, 20}).List({3, 9, 12}).Shorts({0, 0, 1}).List({10}).List({4}).Shorts({0});

  PlayData run = FullRun();
  EXPECT_EQ(run.GetStr(false), blob.Text());
  EXPECT_EQ(run.GetStr(false), blob.Text());  // the run is in cut form now

  PlayData read;
  ASSERT_TRUE(read.SetStr(blob.Text()));
  EXPECT_EQ(read.pos_y, (std::vector<float>{5, 5, 5, 5, 6.3f}));
  EXPECT_EQ(read.treasureScore, run.treasureScore);
  EXPECT_EQ(read.onOffs, run.onOffs);
  EXPECT_FLOAT_EQ(read.outgameBuff_damage, -0.1f);
  EXPECT_EQ(read.GetStr(false), blob.Text());
}

TEST(PlayData, LeagueTextCarriesKeyPoints) {
  PlayData run = FullRun();
  run.pos_y = {0, 0, 0, 0};
  for (auto& toggles : run.onOffs) toggles.clear();
  Blob blob;
  blob.Empty(2).List({3}).List({4}).Empty(10).List({2, 7}).Empty(2).Ints({12, 3}).List({101, 4});
  blob.Ints({500, -1000, 2000, 15}).List({1, 2, 3}).Empty(1);
  blob.List({50, 20}).List({3, 9, 12}).Shorts({0, 0, 1}).List({10}).List({4}).Shorts({0});
  // The acceleration per step is -900 / (30 * 30) = -1, stored times 10000 like the key points,
  // which are pairs of step and height: (0, 0) and (3, 0).
  blob.Int(-10000).List({0, 0, 30000, 0});
  EXPECT_EQ(run.GetStr(true, Interval, -900), blob.Text());
  EXPECT_EQ(Heights(blob.Text()), run.pos_y);
}

TEST(PlayData, RunWithoutHeightsHasNoText) {
  PlayData run = FullRun();
  run.pos_y.clear();
  EXPECT_EQ(run.GetStr(false), "");
  EXPECT_EQ(run.GetStr(true), "");
  EXPECT_EQ(run.Encode(false).GetDataSize() % 4, 0);
  run.Clear();
  // With nothing set, 32 numbers of four bytes remain: counts, levels and bonuses.
  EXPECT_EQ(run.Encode(false).GetDataSize(), 128);
}

TEST(PlayData, ReadsTheLayoutsOfOlderDevices) {
  // The older layout stores heights in ten-thousandths as four-byte numbers. Texts may end after
  // the treasure scores, the bonuses or the emojis; fields not reached keep their defaults, such
  // as level 1.
  const auto old = [] { return Blob().List({12345, 20000}).Empty(14); };
  struct Case {
    Blob blob;
    std::vector<int> treasure, emojis;
    int level;
  } cases[] = {
      {old().List({5, 30}), {5, 30}, {}, 1},
      {old().List({5, 30}).Empty(1).Ints({9, 1}).Empty(1).Ints({0, 0, 0, 0}), {5, 30}, {}, 9},
      {old().List({5, 30}).Empty(1).Ints({9, 1}).Empty(1).Ints({0, 0, 0, 0}).List({8}), {5, 30}, {8}, 9},
  };
  for (const Case& c : cases) {
    PlayData run;
    ASSERT_TRUE(run.SetStr(c.blob.Text()));
    EXPECT_EQ(run.pos_y, (std::vector<float>{12345 * 0.0001f, 2}));
    EXPECT_EQ(run.treasureScore, c.treasure);
    EXPECT_EQ(run.emojis, c.emojis);
    EXPECT_EQ(run.heroLevel, c.level);
  }
  // The present layout replaces the old heights and scores, even with none.
  PlayData run;
  ASSERT_TRUE(run.SetStr(
      old().List({5, 30}).Empty(1).Ints({9, 1}).Empty(1).Ints({0, 0, 0, 0}).Empty(1).Empty(7).Text()));
  EXPECT_TRUE(run.pos_y.empty());
  EXPECT_TRUE(run.treasureScore.empty());
}

TEST(PlayData, CutsFlatRuns) {
  struct Case {
    std::vector<float> heights, cut;
    std::vector<int> ranges;
  } cases[] = {
      {{5, 5, 5, 5, 6}, {5, 6}, {0, 3}},
      {{5, 5, 5, 6}, {5, 5, 5, 6}, {}},
      {{1, 2, 2, 2, 2}, {1, 2}, {1, 4}},
      {{2, 2, 2, 2, 3, 4, 4, 4, 4, 4}, {2, 3, 4}, {5, 9, 0, 3}},
      {{0, 0.009f, 0.018f, 0.027f, 0.036f}, {0}, {0, 4}},  // a slow drift
  };
  for (const Case& c : cases) {
    PlayData run;
    run.pos_y = c.heights;
    // Stretches of four or more equal or nearly equal heights shrink to one, with first and last
    // step noted. Steps count in the uncut run and the last stretch comes first: in {2, 3, 4}
    // there is no step 5 until {0, 3} is put back. Only the size is compared afterwards, since the
    // drift's own values are gone.
    run.MakePosRange_y();
    EXPECT_EQ(run.pos_y, c.cut);
    EXPECT_EQ(run.posRange_y, c.ranges);
    EXPECT_TRUE(run.ApplyPosRange_y());
    EXPECT_EQ(run.pos_y.size(), c.heights.size());
    EXPECT_TRUE(run.posRange_y.empty());
  }
}

// Jumps, second jumps, falls and landings between flat stretches, moved as the race does.
PlayData JumpyRun(int steps, uint32_t seed, float acc) {
  std::mt19937 random(seed);
  PlayData run;
  float height = 0, speed = 0;
  int phase = 0, left = 30;  // 0 ground, 1 jump, 2 second jump
  for (int t = 0; t < steps; ++t) {
    if (t > 0 && --left <= 0) {
      const int before = phase;
      phase = phase == 0 ? 1 : phase == 1 && random() % 2 ? 2 : 0;
      // Phases 1 and 2 use toggle lists 0 and 1; a change from one to the other closes the first
      // and opens the second at the same step.
      if (before > 0) run.onOffs[before - 1].push_back(t);
      if (phase > 0) run.onOffs[phase - 1].push_back(t);
      speed = phase > 0 ? 14 : 0;
      if (phase == 0) height = static_cast<float>(random() % 5) * 40;
      left = 10 + static_cast<int>(random() % 30);
    } else if (phase > 0) {
      speed += acc * Interval * Interval;
      height += speed;
    }
    run.pos_y.push_back(height);
    if (random() % 40 == 0)
      run.treasureScore.insert(run.treasureScore.end(), {t, 10 * int(1 + random() % 5)});
    if (random() % 200 == 0) run.hit.push_back(t);
  }
  return run;
}

TEST(PlayData, RebuildsLeagueHeightsFromFewKeyPoints) {
  constexpr float Acc = -900;
  for (uint32_t seed = 0; seed < 20; ++seed) {
    PlayData run = JumpyRun(5400, seed, Acc);
    const std::vector<float> recorded = run.pos_y;
    const std::vector<float> read = Heights(run.GetStr(true, Interval, Acc));
    // Unlike the plain form, the league text leaves the heights whole. Key points take two numbers
    // each, so under a third of 5400 means fewer than 900 points.
    EXPECT_EQ(run.pos_y, recorded);
    EXPECT_LT(run.timePos_y.size(), recorded.size() / 3);
    ASSERT_EQ(read.size(), recorded.size());
    for (size_t t = 0; t < read.size(); ++t) ASSERT_NEAR(read[t], recorded[t], 1) << seed << " " << t;
  }
}

TEST(PlayData, KeyPointsMarkJumpAndLanding) {
  PlayData run;
  run.pos_y = {0, 0, 10, 18, 24, 28, 0, 0, 0};
  run.onOffs[PlayData::Jump] = {2, 6};
  // In the air the change per step falls by 2. From 10 at step 2 to 28 at step 5 are 18 in three
  // steps: 8 + 6 + 4, which brings back 18 and 24. Step 1 stays at 0, not half way to 10, as the
  // ground is flat before take-off.
  run.MakeTimePos_y(1, -2);
  EXPECT_EQ(run.accDelta_y, -2);
  // Start, take-off, last step in the air, landing, end.
  EXPECT_EQ(run.timePos_y, (std::vector<float>{0, 0, 2, 10, 5, 28, 6, 0, 8, 0}));
  std::vector<float> rebuilt;
  EXPECT_TRUE(run.ConvertTimePos_y(rebuilt));
  EXPECT_EQ(rebuilt, run.pos_y);
}

TEST(PlayData, MalformedRunIsEmpty) {
  const auto head = [](std::initializer_list<int> ranges) {
    return Blob().List({10000}).List(ranges).Empty(14);
  };
  const auto full = [](std::initializer_list<int> times, std::initializer_list<int> places) {
    return Blob()
        .Empty(17)
        .Ints({5, 0, 0, 0, 0, 0, 0})
        .Empty(1)
        .Shorts({10})
        .List({50})
        .List(times)
        .Shorts(places);
  };
  // Both builders must give good texts first, or the broken ones below would prove nothing.
  ASSERT_TRUE(PlayData().SetStr(head({0, 9}).Text()));
  ASSERT_TRUE(PlayData().SetStr(full({1}, {0}).Empty(3).Text()));
  const std::string texts[] = {
      "not Base64",
      head({0, 2'000'000'000}).Text(),
      head({0, 200'000}).Text(),
      head({-1, 5}).Text(),
      head({0, 0}).Text(),
      head({3, 8, 0, 5}).Text(),                                             // overlapping
      Blob().Int(1'000'000).Empty(20).Text(),                                // count past the end
      full({1}, {0, 0}).Empty(3).Text(),                                     // more scores than times
      full({1}, {0}).Empty(2).Text(),                                        // cut short
      full({1}, {0}).Empty(3).Int(0).List({0, 0, 2'100'000'000, 0}).Text(),  // 210,000 heights
  };
  for (const std::string& text : texts) {
    PlayData run = FullRun();
    EXPECT_FALSE(run.SetStr(text)) << text;
    EXPECT_TRUE(run.pos_y.empty() && run.hit.empty() && run.treasureScore.empty());
    EXPECT_EQ(run.heroLevel, 1);
  }
  PlayData run = FullRun();
  EXPECT_TRUE(run.SetStr(""));
  EXPECT_TRUE(run.emojis.empty());
}

// Runs come from other players' devices: whatever they send, decoding and replaying them ends soon.
TEST(PlayData, SurvivesDamagedTexts) {
  std::vector<std::vector<uint8_t>> originals;
  for (const bool league : {false, true}) {
    PlayData run = JumpyRun(150, 1, -900), full = FullRun();
    originals.push_back(*engine::FromBase64(run.GetStr(league, Interval, -900)));
    originals.push_back(*engine::FromBase64(full.GetStr(league, Interval, -900)));
  }
  std::mt19937 random(5);
  PlayData bot = JumpyRun(300, 1, -900);
  int accepted = 0;
  for (int i = 0; i < 100'000; ++i) {
    std::vector<uint8_t> bytes = originals[random() % originals.size()];
    for (int changes = 1 + random() % 3; changes > 0; --changes) {
      // Aligned to four bytes, so that cases 1 and 2 can turn a list's count into another small
      // one, -1 or a huge one.
      const size_t at = random() % (bytes.size() / 4) * 4;
      switch (random() % 4) {
        case 0:
          bytes[random() % bytes.size()] ^= 1 << random() % 8;
          break;
        case 1:
          bytes[at] = static_cast<uint8_t>(random() % 12);
          break;
        case 2:
          std::fill_n(bytes.begin() + at, 4, static_cast<uint8_t>(random()));
          break;
        case 3:
          // Keeps at least 8 bytes; otherwise the subtraction could wrap and the modulo above
          // divide by zero.
          bytes.resize(std::max<size_t>(bytes.size() - random() % 8, 8));
          break;
      }
    }
    std::string text = engine::ToBase64(bytes);
    if (random() % 50 == 0) text[random() % text.size()] = static_cast<char>(random());

    PlayData run;
    const bool good = run.SetStr(text);
    ASSERT_LE(run.pos_y.size(), size_t{PlayData::MaxHeights});
    accepted += good;
    PlayDataReader reader, botReader;
    reader.SetData(&run);
    botReader.SetData(&bot);
    reader.Merge(botReader);
    reader.Rewind();
    ASSERT_GE(reader.GetPosDataSize(), 300);
    // Five times 70 steps pass the end of the bot's 300 heights, and each loop ends only if a read
    // moves on to the next event.
    for (int step = 0; step < 5; ++step) {
      reader.AddTime(70);
      reader.ReadOnOff();
      int value;
      while (reader.ReadHit()) {
      }
      while (reader.ReadItem(value)) {
      }
      while (reader.ReadTreasureScore(value)) {
      }
    }
    const int now = reader.GetPosTimeIndex();
    // The end can't lie before the present step, unless the reader has run past the last height.
    ASSERT_GE(reader.ExpectEndTimeIndex(50, 60, 1, 10, 20, Interval),
              std::min(now, reader.GetPosDataSize() - 1));
    reader.SetPosTimeIndex(3);
  }
  // Keeps the damage useful: with nearly all texts refused, or nearly none, one side of the
  // decoding would go untested.
  EXPECT_GT(accepted, 10'000);
  EXPECT_LT(accepted, 90'000);
}

}  // namespace
}  // namespace Veltharn::Run::Tool
