// A whole race from start to end, as fast as it goes: six runners, and 150 mobs around them.
#include <benchmark/benchmark.h>

#include "bot/Bot.h"
#include "bot/WholeRace.h"
#include "engine/SceneReader.h"

namespace Veltharn::Run {
namespace {

class Crowded : public WholeRace {
 public:
  explicit Crowded(const std::string& run)
      : WholeRace("race/world1", {.hero_id = 16, .level = 10, .skillLevel = 1, .items = {1, 2, 6}},
                  {.stageType = 3, .mapTier = 1, .mapType = 1}) {
    for (int i = 0; i < 5 && !run.empty(); ++i) AddOpponent(3 + 4 * i, run);
    Load();
    for (auto* wave : maker().node().root().Collect<Setting::WaveDataContainer>(true)) AddCoins(wave->data);
  }

  // Plays it, or takes the presses of an earlier one: the bot thinks longer than the race takes.
  double Finish(const std::vector<Bot::Press>& presses) {
    Start();
    const double start = app.time.unscaled;
    size_t next = 0;
    while (!IsOver()) {
      for (; next < presses.size() && presses[next].frame == app.time.frame; ++next)
        match().AddButtonInput(presses[next].button);
      Frame();
      mobs += match().GetMobMngr().GetMobCount();
      ++steps;
    }
    return app.time.unscaled - start;
  }
  std::vector<Bot::Press> Play() {
    Start();
    Bot bot(match(), setting());
    while (!IsOver()) {
      bot.Play();
      Frame();
    }
    return bot.presses;
  }
  size_t steps = 0, mobs = 0;

 private:
  // Too high for everybody, and enough for 150 mobs in the field.
  static void AddCoins(Setting::WaveData& wave) {
    Node* coin = engine::FindTemplate("race/mobs#coin");
    for (float x = 0, end = wave.notes.back().pos.x; x < end; x += 90) {
      wave.notes.emplace_back().mobTemplate = coin;
      wave.notes.back().pos = {x, 500, 130};
    }
    std::stable_sort(wave.notes.begin(), wave.notes.end(),
                     [](const auto& a, const auto& b) { return a.pos.x < b.pos.x; });
  }
};

void race_Whole(benchmark::State& state) {
  static const std::string run = [] {
    Crowded race("");
    race.Play();
    return race.GetPlayData();
  }();
  static const std::vector<Bot::Press> presses = Crowded(run).Play();
  double seconds = 0;
  size_t steps = 0, mobs = 0;
  for (auto _ : state) {
    state.PauseTiming();
    {
      Crowded race(run);
      state.ResumeTiming();
      seconds += race.Finish(presses);
      state.PauseTiming();
      steps += race.steps;
      mobs += race.mobs;
    }
    state.ResumeTiming();
  }
  state.counters["times_real_time"] = benchmark::Counter(seconds, benchmark::Counter::kIsRate);
  state.counters["steps"] =
      benchmark::Counter(static_cast<double>(steps), benchmark::Counter::kAvgIterations);
  state.counters["mobs"] = static_cast<double>(mobs) / static_cast<double>(steps);
}
BENCHMARK(race_Whole)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltharn::Run
