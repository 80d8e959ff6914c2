/*
 * Checks the recorded opponents shipped with the game against its present courses. The first test
 * replays the recorded heights without a race and compares them with the tops of the grounds in
 * the course data, which is quick and points to the run that no longer fits. The second puts the
 * recordings into whole races and counts who survives. Both read the same JSON files, one for each
 * world, and the first also covers the league.
 */
#include <fstream>

#include "bot/WholeRace.h"
#include "core/user/StageRecord.h"
#include "engine/SceneReader.h"
#include "race/record/PlayDataReader.h"
#include "race/view/MobView.h"

namespace Veltharn::Run {
namespace {

struct Ground {
  float left, right, top;
};

std::vector<Ground> GroundsOf(const Setting::WaveDataSet::Data& course) {
  std::vector<Ground> grounds;
  const auto lay = [&](const Setting::WaveDataOffset& wave, int offset) {
    for (const Setting::WaveNoteData& note : wave.data->data.notes) {
      const Setting::MobData& mob = note.mobTemplate->Get<View::MobView>()->data;
      // Other mobs can't be stood on, so they say nothing about where a runner's feet may be.
      if (!mob.ground && !mob.foothold) continue;
      const engine::Vec2 half = mob.rectColliders.rects.at(0).size * 0.5f;
      const float x = note.pos.x + static_cast<float>(offset);
      // The position is the centre, so the top lies half a height above it.
      grounds.push_back({x - half.x, x + half.x, note.pos.y + half.y});
    }
  };
  for (const auto& wave : course.waves) lay(wave, wave.offset_x);
  // The last wave repeats after the course ends. Five more copies are laid: with an offset of 3000
  // and a distance of 1000 they start at 4000 to 8000.
  for (int i = 1; i < 6; ++i)
    lay(course.waves.back(), course.waves.back().offset_x + i * course.waveLoopDist_x);
  return grounds;
}

// Opponents run where the course is now. If they don't, record them anew: tools/make_runs assets/runs
TEST(RunsTest, FirstOpponentsKeepToTheCourses) {
  GameFiles files;
  engine::App app;
  app.machine = &files;
  for (const std::string name : {"world1", "world2", "world3", "world4", "world5", "league"}) {
    const auto* courses =
        engine::FindTemplate("race/courses/" + name + "#courses")->Get<Setting::WaveDataSet>();
    std::ifstream file(VELTHARN_SOURCE_DIR "/assets/runs/" + name + ".json");
    std::vector<StageUserRecord> runs;
    ASSERT_TRUE(engine::FromJson(std::string(std::istreambuf_iterator(file), {}), runs)) << name;
    EXPECT_EQ(runs.size(), 30u);
    for (const StageUserRecord& run : runs) {
      Tool::PlayData data;
      ASSERT_TRUE(data.SetStr(run.play_data));
      Tool::PlayDataReader reader;
      reader.SetData(&data);
      const std::vector<Ground> grounds = GroundsOf(*courses->GetData(run.map_type));
      int standing = 0, inTheAir = 0;
      // A runner covers 650 units a second, about 21.7 in each of 30 steps. The recordings hold
      // heights but no x, so x is reckoned from this pace.
      constexpr float Start = -500, Step = 650.0f / 30, HalfBody = 40;
      for (float x = Start + Step; reader.HasNextPosData(); x += Step) {
        // Time moves first and the states are read after it, so height and states belong to the
        // same step as x, which begins one step past Start.
        reader.AddTime(1);
        reader.ReadOnOff();
        if (reader.IsOn(Tool::PlayData::Reposition)) break;  // from here on he is elsewhere
        bool busy = false;
        for (const int state : {Tool::PlayData::Jump, Tool::PlayData::Jump2, Tool::PlayData::Freefall,
                                Tool::PlayData::Dash, Tool::PlayData::Wing})
          busy = busy || reader.IsOn(state);
        // In these states a runner may rightly be off the ground, so such steps prove nothing.
        if (busy) continue;
        ++standing;
        // Sideways a ground counts up to half a body and one step beyond its edges, 61.7 units in
        // all, because x is reckoned. The height must match within 1.
        inTheAir += std::none_of(grounds.begin(), grounds.end(), [&](const Ground& g) {
          return x + HalfBody + Step > g.left && x - HalfBody - Step < g.right &&
                 std::fabs(reader.GetPos_y() - g.top) < 1;
        });
      }
      // Allows 4 percent, rounded down: 1000 standing steps may have 40 in the air, fewer than 25
      // none.
      EXPECT_LE(inTheAir, standing / 25) << name << ' ' << run.map_type << ' ' << run.name;
    }
  }
}

// Nobody runs the finale alone.
TEST(RunsTest, SomeOpponentsReachTheEnd) {
  constexpr int ItemSolo = 3;
  for (int world = 1; world <= 5; ++world) {
    const std::string name = "world" + std::to_string(world);
    std::ifstream file(VELTHARN_SOURCE_DIR "/assets/runs/" + name + ".json");
    std::vector<StageUserRecord> runs;
    ASSERT_TRUE(engine::FromJson(std::string(std::istreambuf_iterator(file), {}), runs)) << name;
    WholeRace race("race/" + name, {.hero_id = 1, .level = 2 * world},
                   {.stageType = ItemSolo, .mapTier = world, .mapType = 1});
    // A file mixes kinds of races and maps; just those of this race may join, and there must be
    // five of them.
    for (const StageUserRecord& run : runs)
      if (run.stage_type == ItemSolo && run.map_type == 1) race.AddOpponent(run.hero_id, run.play_data);
    race.Start();
    // Keeps the user alive, so the race isn't cut short before the opponents can reach the finale.
    race.hero().AddMaxHp(10'000);
    race.hero().AddHp(10'000);
    while (!race.IsOver()) race.Frame();
    const auto& opponents = race.match().GetVillainMngr().GetVillains();
    ASSERT_EQ(opponents.size(), 5u);
    EXPECT_GE(std::ranges::count_if(opponents, [](const Model::Hero* o) { return !o->IsDead(); }), 2) << name;
  }
}

}  // namespace
}  // namespace Veltharn::Run
