// What the start of the game and each answer of the server cost.
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <random>

#include "core/DbEncoder.h"
#include "core/ResLoader.h"
#include "core/user/User.h"
#include "engine/App.h"
#include "engine/Json.h"
#include "platform/FileMachine.h"

using namespace Veltharn;

namespace {

void ReadTables(benchmark::State& state) {
  for (auto _ : state) {
    platform::FileMachine files{VELTHARN_BINARY_DIR "/assets"};
    engine::App app;
    app.machine = &files;
    ResLoader::instance().LoadAll(nullptr, {}, {});
  }
}
BENCHMARK(ReadTables)->Unit(benchmark::kMillisecond);

// A player who owns everything, with recorded runs of opponents: 1 MB.
const std::string& UserText() {
  static const std::string text = [] {
    User user;
    std::mt19937 random(1);
    const auto fill = [&]<class T>(std::vector<std::shared_ptr<T>>& list, int count) {
      for (int i = 0; i < count; ++i) list.push_back(std::make_shared<T>());
    };
    fill(user.heros, 24);
    fill(user.items, 24);
    fill(user.elements, 40);
    fill(user.records, 20);
    fill(user.best_records, 400);
    fill(user.quests, 30);
    for (int i = 0; i < 5; ++i) {
      auto player = std::make_shared<StagePlayerRecord>();
      for (int n = 0; n < 180'000; ++n) player->play_data += "ABCDEFGHabcdefgh0123456789+/"[random() % 28];
      user.record.players.push_back(player);
    }
    return engine::ToJson(user);
  }();
  return text;
}

void ReadUser(benchmark::State& state) {
  const std::string& text = UserText();
  for (auto _ : state) {
    User user;
    if (!engine::FromJson(text, user)) state.SkipWithError("unreadable");
    benchmark::DoNotOptimize(user);
  }
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(ReadUser)->Unit(benchmark::kMillisecond);

// The parser alone, for comparison.
void ParseUser(benchmark::State& state) {
  const std::string& text = UserText();
  for (auto _ : state) {
    simdjson::dom::parser parser;
    benchmark::DoNotOptimize(parser.parse(text).error());
  }
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(ParseUser)->Unit(benchmark::kMillisecond);

void WriteUser(benchmark::State& state) {
  User user;
  engine::FromJson(UserText(), user);
  for (auto _ : state) benchmark::DoNotOptimize(engine::ToJson(user));
}
BENCHMARK(WriteUser)->Unit(benchmark::kMillisecond);

// What the server sends and the data files are: unscrambled.
void Decode(benchmark::State& state) {
  const std::string text = DbEncoder::Encode(UserText());
  for (auto _ : state) benchmark::DoNotOptimize(DbEncoder::Decode(text));
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(Decode)->Unit(benchmark::kMillisecond);

}  // namespace
