// Frames of a race as players see it, drawn by the processor, and what of them goes where.
#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>

#include "bot/Bot.h"
#include "bot/WholeRace.h"
#include "core/user/StageRecord.h"
#include "engine/Screen.h"
#include "platform/SdlMachine.h"

namespace Veltharn::Run {
namespace {

using Clock = std::chrono::steady_clock;

double Milliseconds(Clock::duration time) { return std::chrono::duration<double, std::milli>(time).count(); }

struct Mean {
  double sum = 0, longest = 0;
  int count = 0;
  void Add(double value) {
    sum += value;
    longest = std::max(longest, value);
    ++count;
  }
  double Get() const { return count ? sum / count : 0; }
};

void race_Frame(benchmark::State& state) {
  platform::SdlMachine machine(platform::SdlMachine::Show::Picture, {1280, 720},
                               VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets");
  WholeRace race("race/world1", {.hero_id = 16, .level = 10, .skillLevel = 1, .items = {1, 2, 6}},
                 {.stageType = 3, .mapTier = 1, .mapType = 1}, 1, &machine);
  race.app.System<engine::Screen>();
  std::ifstream file(VELTHARN_SOURCE_DIR "/assets/runs/world1.json");
  std::vector<StageUserRecord> runs;
  engine::FromJson(std::string(std::istreambuf_iterator(file), {}), runs);
  for (int i = 0; i < 5 && i < static_cast<int>(runs.size()); ++i)
    race.AddOpponent(3 + 4 * i, runs[i].play_data);
  race.Start();
  Bot bot(race.match(), race.setting());

  Clock::time_point placed;
  race.app.AddSystem(engine::Phase::Layout, [&] { placed = Clock::now(); });
  // Every other frame is one without a step of the race: what the others take longer is the race itself.
  Mean withStep, withoutStep, drawing, all;
  for (auto _ : state) {
    state.PauseTiming();
    if (race.IsOver()) return state.SkipWithError("the race is too short");
    bot.Play();
    const engine::Vec2 before = race.hero().GetPos();
    state.ResumeTiming();
    const auto start = Clock::now();
    machine.BeginPicture();
    race.app.Frame(race.app.Scale(1.0 / 60), 1.0 / 60);
    machine.EndPicture();
    const auto end = Clock::now();
    (race.hero().GetPos() == before ? withoutStep : withStep).Add(Milliseconds(placed - start));
    drawing.Add(Milliseconds(end - placed));
    all.Add(Milliseconds(end - start));
  }
  state.counters["step_ms"] = withStep.Get() - withoutStep.Get();
  state.counters["views_ms"] = withoutStep.Get();
  state.counters["drawing_ms"] = drawing.Get();
  state.counters["longest_ms"] = all.longest;
}
BENCHMARK(race_Frame)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3600);

}  // namespace
}  // namespace Veltharn::Run
