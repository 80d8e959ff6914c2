// The real game's race, from the start to the end of its time.
#include <benchmark/benchmark.h>

#include "bot/WholeRace.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {
namespace {

constexpr int Steps = 180 * 30;

std::string Record() {
  WholeRace race("race/world1", {}, {.practice = true, .mapTier = 1, .mapType = 1});
  race.Start();
  for (int i = 0; i < Steps && !race.IsOver(); ++i) {
    if (i % 45 == 0) race.match().AddButtonInput(IngameBtnType::Jump);
    race.Frame();
  }
  return race.GetPlayData();
}

// Six runners. The time is that of one step with its frame.
void race_Whole(benchmark::State& state) {
  static const std::string run = Record();
  const auto make = [] {
    auto race = std::make_unique<WholeRace>(
        "race/world1", Racer{}, Setting::RaceRequest{.practice = true, .mapTier = 1, .mapType = 1});
    for (int hero_id = 2; hero_id <= 6; ++hero_id) race->AddOpponent(hero_id, run);
    race->Start();
    return race;
  };
  auto race = make();
  int step = 0;
  for (auto _ : state) {
    if (step % 45 == 0) race->match().AddButtonInput(IngameBtnType::Jump);
    race->Frame();
    if (++step < Steps && !race->IsOver()) continue;
    state.PauseTiming();
    race.reset();
    race = make();
    step = 0;
    state.ResumeTiming();
  }
  state.counters["mobs"] = static_cast<double>(race->match().GetMobMngr().GetMobCount());
  state.counters["times real time"] =
      benchmark::Counter(1.0 / 30, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(race_Whole);

}  // namespace
}  // namespace Veltharn::Run
