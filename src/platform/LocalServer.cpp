#include "platform/LocalServer.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>

extern char** environ;

namespace Veltharn::platform {

LocalServer::LocalServer(const std::filesystem::path& program, const std::filesystem::path& folder,
                         bool richPlayers)
    : arguments_{program.string()} {
  if (richPlayers) arguments_.push_back("--rich");
  if (!folder.empty()) arguments_.push_back(folder.string());
  Start();
}

void LocalServer::Start() {
  // Other programs that the game starts must not hold the pipes open.
  int input[2], output[2];
  if (pipe2(input, O_CLOEXEC) != 0) {
    error_ = std::strerror(errno);
    return;
  }
  if (pipe2(output, O_CLOEXEC) != 0) {
    error_ = std::strerror(errno);
    close(input[0]);
    close(input[1]);
    return;
  }
  input_ = input[1];
  output_ = output[0];

  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, input[0], STDIN_FILENO);
  posix_spawn_file_actions_adddup2(&files, output[1], STDOUT_FILENO);
  std::vector<char*> arguments;
  for (std::string& argument : arguments_) arguments.push_back(argument.data());
  arguments.push_back(nullptr);
  if (posix_spawn(&process_, arguments[0], &files, nullptr, arguments.data(), environ) != 0) process_ = 0;
  posix_spawn_file_actions_destroy(&files);
  close(input[0]);
  close(output[1]);
}

const std::string& LocalServer::Address() {
  if (output_ < 0) return address_;
  for (char c; read(output_, &c, 1) == 1 && c != '\n';) address_ += c;
  close(std::exchange(output_, -1));
  if (!address_.starts_with("http")) {
    error_ = address_.empty() ? "It ended without a word." : address_;
    address_.clear();
  }
  return address_;
}

bool LocalServer::Revive() {
  if (process_ > 0 && waitpid(process_, nullptr, WNOHANG) == process_) {
    process_ = 0;
    Stop();
    // One that had not even come up would end again.
    if (address_.empty()) return false;
    address_.clear();
    Start();
  }
  pollfd answer{output_, POLLIN, 0};
  return output_ >= 0 && poll(&answer, 1, 0) > 0 && !Address().empty();
}

void LocalServer::Stop() {
  if (input_ >= 0) close(std::exchange(input_, -1));
  if (output_ >= 0) close(std::exchange(output_, -1));
  if (process_ > 0) waitpid(process_, nullptr, 0);
}

LocalServer::~LocalServer() { Stop(); }

}  // namespace Veltharn::platform
