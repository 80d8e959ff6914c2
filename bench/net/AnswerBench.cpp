// The longest frame while an answer of 1 MB arrives from a server on this machine, is read and merged.
#include <benchmark/benchmark.h>
#include <httplib.h>

#include <thread>

#include "LargeUser.h"
#include "core/DbEncoder.h"
#include "net/DataMngr.h"
#include "platform/Services.h"

using namespace Veltharn;
using Clock = std::chrono::steady_clock;

namespace {

// What the frame itself takes, whatever else the machine is doing.
double WorkedMs() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

std::string MakeAnswer() {
  User user = LargeUser();
  user.tag = "T1";
  user.cert = "key";
  user.version = "1.0.0";
  user.serverTime = 1'700'000'000;
  return DbEncoder::Encode(engine::ToJson(user));
}

void MergeLargeAnswer(benchmark::State& state) {
  const std::string text = MakeAnswer();
  httplib::Server server;
  server.Post(".*",
              [&](const httplib::Request&, httplib::Response& out) { out.set_content(text, "text/plain"); });
  const int port = server.bind_to_any_port("127.0.0.1");
  std::thread thread([&] { server.listen_after_bind(); });

  engine::App app;
  platform::Services& services = platform::Services::Get();
  services.settings.server = "http://127.0.0.1:" + std::to_string(port);
  services.http = platform::MakeHttp();
  DataMngr& data = engine::Node::Make("DataMngr").Add<DataMngr>();
  app.Frame(0, 0);

  std::chrono::duration<double, std::milli> longest{};
  double mostWork = 0;
  for (auto _ : state) {
    bool ended = false;
    data.GetStageReward("race", 1, 1, false, [&](bool success) {
      ended = true;
      if (!success) state.SkipWithError("refused");
    });
    while (!ended) {
      const auto begin = Clock::now();
      const double worked = WorkedMs();
      app.Frame(0, 0);
      longest = std::max<decltype(longest)>(longest, Clock::now() - begin);
      mostWork = std::max(mostWork, WorkedMs() - worked);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  state.counters["longest_frame_ms"] = longest.count();
  state.counters["most_work_ms"] = mostWork;
  server.stop();
  thread.join();
}
BENCHMARK(MergeLargeAnswer)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
