#include "platform/LocalServer.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

extern char** environ;

namespace Veltharn::platform {

LocalServer::LocalServer(const std::filesystem::path& program, const std::filesystem::path& folder,
                         bool richPlayers) {
  // Other programs that the game starts must not hold the pipes open.
  int input[2], output[2];
  if (pipe2(input, O_CLOEXEC) != 0) return;
  if (pipe2(output, O_CLOEXEC) != 0) {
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
  std::string name = program.string(), option = richPlayers ? "--rich" : folder.string();
  char* arguments[] = {name.data(), option.empty() ? nullptr : option.data(), nullptr};
  if (posix_spawn(&process_, name.c_str(), &files, nullptr, arguments, environ) != 0) process_ = 0;
  posix_spawn_file_actions_destroy(&files);
  close(input[0]);
  close(output[1]);
}

const std::string& LocalServer::Address() {
  if (output_ < 0) return address_;
  for (char c; read(output_, &c, 1) == 1 && c != '\n';) address_ += c;
  close(std::exchange(output_, -1));
  return address_;
}

LocalServer::~LocalServer() {
  if (input_ >= 0) close(input_);
  if (output_ >= 0) close(output_);
  if (process_ > 0) waitpid(process_, nullptr, 0);
}

}  // namespace Veltharn::platform
