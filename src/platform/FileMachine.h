#pragma once
#include "engine/Machine.h"
#include "platform/Assets.h"

namespace Veltharn::platform {

// For programs without picture and sound: reads the game's files.
class FileMachine : public engine::Machine {
 public:
  explicit FileMachine(std::filesystem::path root, std::filesystem::path built = {})
      : assets_(std::move(root), std::move(built)) {}
  bool ReadFile(std::string_view path, std::string& bytes) override { return assets_.Read(path, bytes); }

 private:
  Assets assets_;
};

}  // namespace Veltharn::platform
