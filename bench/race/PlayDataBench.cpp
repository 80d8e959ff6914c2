// Text of a whole race of 180 s. The result screen and the race's start do this within one frame.
#include <benchmark/benchmark.h>

#include "race/record/PlayDataReader.h"
#include "race/record/PlayDataWriter.h"

namespace Veltharn::Run::Tool {
namespace {

constexpr float Interval = 1.0f / 30;
constexpr int Steps = 180 * 30;

void Record(PlayData& run) {
  PlayDataWriter writer;
  run.Clear();
  writer.SetData(&run);
  writer.Rewind();
  writer.WriteStartPos_y(0);
  for (int t = 1; t <= Steps; ++t) {
    writer.IncTimeIndex();
    const int jump = t % 50;  // 30 steps in the air, 20 on the ground
    for (int type = 0; type < PlayData::Size; ++type)
      writer.WriteOnOff(type, type == PlayData::Jump && jump < 30);
    writer.WriteHit(t % 300 == 0);
    writer.WritePos_y(jump < 30 ? static_cast<float>(jump * (30 - jump)) : 0);
    writer.WriteTreasureScore(10 + t % 7, t % 5 == 0);
    writer.WriteObstacleScore(50, t % 90 == 0);
  }
}

void race_Record(benchmark::State& state) {
  PlayData run;
  for (auto _ : state) Record(run);
}
BENCHMARK(race_Record);

// Argument 1: league race, heights as key points.
void race_Encode(benchmark::State& state) {
  PlayData run;
  Record(run);
  for (auto _ : state) benchmark::DoNotOptimize(run.GetStr(state.range(0), Interval, -1800));
}
BENCHMARK(race_Encode)->Arg(0)->Arg(1);

void race_Decode(benchmark::State& state) {
  PlayData run;
  Record(run);
  const std::string text = run.GetStr(state.range(0), Interval, -1800);
  for (auto _ : state) benchmark::DoNotOptimize(run.SetStr(text));
  state.counters["characters"] = static_cast<double>(text.size());
}
BENCHMARK(race_Decode)->Arg(0)->Arg(1);

void race_MergeBotRun(benchmark::State& state) {
  PlayData bot;
  Record(bot);
  PlayData run = bot;
  run.pos_y.resize(Steps / 2);
  PlayDataReader reader, botReader;
  botReader.SetData(&bot);
  for (auto _ : state) {
    PlayData extended = run;
    reader.SetData(&extended);
    reader.Merge(botReader);
  }
}
BENCHMARK(race_MergeBotRun);

}  // namespace
}  // namespace Veltharn::Run::Tool
