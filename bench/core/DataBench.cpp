// What the start of the game and each answer of the server cost.
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include "LargeUser.h"
#include "core/DbEncoder.h"
#include "core/ResLoader.h"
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

const std::string& UserText() {
  static const std::string text = engine::ToJson(LargeUser());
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
