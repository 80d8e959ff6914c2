// The lobby without a picture: how long it loads, what opening a screen for the first time costs, and what
// the hub costs while nobody touches it.
#include <benchmark/benchmark.h>

#include <ctime>

#include "engine/ui/Canvas.h"
#include "lobby/LobbyGame.h"

namespace Veltharn {
namespace {

class RichPlayer : public LobbyGame {
 public:
  void Frame() { app.Frame(1.0 / 60, 1.0 / 60); }
  void EnterHub() {
    SignIn();
    Outgame::Lobby().ShowLobby();
    Until([] { return false; });
  }
};

void LoadLobby(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    auto player = std::make_unique<RichPlayer>();
    state.ResumeTiming();
    player->app.LoadSceneNow("lobby");
    state.PauseTiming();
    player.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(LoadLobby)->Unit(benchmark::kMillisecond);

// Of this thread alone, so that a busy machine doesn't count.
double ThreadMs() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Each screen once: all of them together, and the slowest one.
void OpenScreens(benchmark::State& state) {
  double slowest = 0, opened = 0;
  std::string name;
  for (auto _ : state) {
    state.PauseTiming();
    auto player = std::make_unique<RichPlayer>();
    player->EnterHub();
    opened = 0;
    for (Outgame::Presenter* screen : player->app.scenes()[0]->root().Collect<Outgame::Presenter>(true)) {
      if (screen->IsOn() || !screen->Get<engine::Canvas>()) continue;
      state.ResumeTiming();
      const auto start = ThreadMs();
      opened += screen->Enter(1, false);
      player->Frame();
      const double ms = ThreadMs() - start;
      state.PauseTiming();
      if (ms > slowest) slowest = ms, name = screen->info().name;
      screen->onExit = {};
      screen->Close();
      player->services.http->Wait();
      player->Frame();
    }
    player.reset();
    state.ResumeTiming();
  }
  state.counters["screens"] = opened;
  state.counters["slowest_ms"] = slowest;
  state.SetLabel(name);
}
BENCHMARK(OpenScreens)->Unit(benchmark::kMillisecond)->Iterations(1);

void IdleHub(benchmark::State& state) {
  RichPlayer player;
  player.EnterHub();
  for (auto _ : state) player.Frame();
}
BENCHMARK(IdleHub)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltharn
