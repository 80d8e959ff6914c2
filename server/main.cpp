// The game starts this program by itself: veltharn-server [FOLDER]
//
// Without a folder nothing is kept. Once it can be reached it writes its address, and it ends with its
// standard input.
#include <httplib.h>
#include <sys/stat.h>

#include <cstdio>
#include <thread>

#include "GameServer.h"
#include "core/ResLoader.h"
#include "engine/App.h"
#include "engine/Machine.h"
#include "platform/Assets.h"
#include "platform/Services.h"

using namespace Veltharn;

namespace {

class Files : public engine::Machine {
 public:
  bool ReadFile(std::string_view path, std::string& bytes) override { return assets_.Read(path, bytes); }

 private:
  platform::Assets assets_{VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets"};
};

int Run(const std::filesystem::path& folder) {
  umask(077);  // players' accounts are nobody else's business
  if (!folder.empty()) std::filesystem::create_directories(folder);

  Files files;
  engine::App app;
  app.machine = &files;
  platform::Services& services = app.System<platform::Services>();
  services.settings = platform::Settings::FromEnvironment();
  services.device = std::make_unique<platform::SystemDevice>();
  ResLoader::instance().LoadAll(nullptr, {}, {});
  server::GameServer game(folder.empty() ? ":memory:" : folder / "server.db",
                          VELTHARN_SOURCE_DIR "/assets/runs");

  httplib::Server http;
  http.set_tcp_nodelay(true);
  http.set_payload_max_length(8 << 20);  // ample for a recorded run
  http.Post(".*", [&](const httplib::Request& request, httplib::Response& response) {
    if (const auto answer = game.Answer(request.path, request.body))
      response.set_content(*answer, "text/plain");
    else
      response.status = 401;
  });
  const int port = http.bind_to_any_port("127.0.0.1");
  if (port < 0) throw std::runtime_error("no free port");
  std::printf("http://127.0.0.1:%d\n", port);
  std::fflush(stdout);

  std::thread parent([&] {
    while (std::getchar() != EOF) {
    }
    while (!http.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    http.stop();
  });
  const bool ended = http.listen_after_bind();
  parent.join();
  return ended ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
  if (count > 2) return std::fprintf(stderr, "usage: veltharn-server [FOLDER]\n"), 2;
  try {
    return Run(count == 2 ? arguments[1] : "");
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "veltharn-server: %s\n", fault.what());
    return 1;
  }
}
