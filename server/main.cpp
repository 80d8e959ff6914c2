// The game starts this program by itself: veltharn-server [--rich] [FOLDER]
//
// Without a folder nothing is kept. New players own everything with --rich. Once it can be reached it writes
// its address, otherwise why it can't be. It ends with its standard input.
#include <sys/stat.h>

#include <cstdio>

#include "GameServer.h"
#include "HttpServer.h"
#include "core/ResLoader.h"
#include "engine/App.h"
#include "engine/Log.h"
#include "platform/FileMachine.h"
#include "platform/Http.h"
#include "platform/Services.h"

using namespace Veltharn;

namespace {

// Once unpacked; a small packed body may hold a huge one.
bool ReadBody(const httplib::ContentReader& read, std::string& body) {
  constexpr size_t Most = 8 << 20;  // ample for a recorded run
  return read([&](const char* bytes, size_t count) {
    if (count > Most - body.size()) return false;
    body.append(bytes, count);
    return true;
  });
}

int Run(const std::filesystem::path& folder, bool richPlayers) {
  umask(077);  // players' accounts are nobody else's business
  std::error_code error;
  if (!folder.empty() && (std::filesystem::create_directories(folder, error), error))
    throw std::runtime_error(folder.string() + ": " + error.message());

  platform::FileMachine files{VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets"};
  engine::App app;
  app.machine = &files;
  platform::Services& services = app.System<platform::Services>();
  services.settings = platform::Settings::FromEnvironment();
  services.device = std::make_unique<platform::SystemDevice>();
  ResLoader::instance().LoadAll(nullptr, {}, {});
  server::GameServer game(folder.empty() ? ":memory:" : folder / "server.db",
                          VELTHARN_SOURCE_DIR "/assets/runs");
  game.richPlayers = richPlayers;

  server::HttpServer http;
  http.set_tcp_nodelay(true);
  http.Post(".*", [&](const httplib::Request& request, httplib::Response& response,
                      const httplib::ContentReader& read) {
    std::string body;
    if (!ReadBody(read, body)) {
      response.status = 413;
      return;
    }
    try {
      if (const auto answer = game.Answer(request.path, body))
        response.set_content(*answer, "text/plain");
      else
        response.status = 401;
    } catch (const server::DiskFull& fault) {
      engine::Log("veltharn-server: " + request.path + ": " + fault.what());
      response.status = platform::HttpAnswer::StorageFull;
    } catch (const std::exception& fault) {
      engine::Log("veltharn-server: " + request.path + ": " + fault.what());
      response.status = 500;
    }
  });
  const int port = http.Bind();
  if (port < 0) throw std::runtime_error("no free port");
  std::printf("http://127.0.0.1:%d\n", port);
  std::fflush(stdout);

  // At once, whoever is still connected: what was answered is on the disk.
  std::thread([] {
    while (std::getchar() != EOF) {
    }
    std::_Exit(0);
  }).detach();
  http.listen_after_bind();
  return 1;
}

}  // namespace

int main(int count, char** arguments) {
  const bool rich = count > 1 && std::string_view(arguments[1]) == "--rich";
  if (rich) ++arguments, --count;
  if (count > 2) return std::fprintf(stderr, "usage: veltharn-server [--rich] [FOLDER]\n"), 2;
  try {
    return Run(count == 2 ? arguments[1] : "", rich);
  } catch (const std::exception& fault) {
    std::printf("%s\n", fault.what());  // to the game, which tells the player
    return 1;
  }
}
