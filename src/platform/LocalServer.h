// The game server that comes with the game, as a program of its own beside it.
#pragma once
#include <sys/types.h>

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

namespace Veltharn::platform {

class LocalServer {
 public:
  // `folder` keeps the players; empty: nothing is kept, and `richPlayers` own everything.
  LocalServer(const std::filesystem::path& program, const std::filesystem::path& folder,
              bool richPlayers = false);
  LocalServer(const LocalServer&) = delete;
  ~LocalServer();

  const std::string& Address();  // waits until it can be reached; empty: it did not start
  // Starts it again should it have ended. True once it can be reached, at a new address.
  bool Revive();
  // Why it did not start, told once; empty: it did, or is about to.
  std::string TakeError() { return std::exchange(error_, {}); }
  pid_t process() const { return process_; }

 private:
  void Start();
  void Stop();

  std::vector<std::string> arguments_;
  std::string address_, error_;
  pid_t process_ = 0;
  int input_ = -1;  // the server ends when this is closed, so also when the game crashes
  int output_ = -1;
};

}  // namespace Veltharn::platform
