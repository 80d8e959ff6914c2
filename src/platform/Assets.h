// The folder with the game's files, and the names by which the game asks for them.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

namespace Veltharn::platform {

class Assets {
 public:
  // `built`: files that the build has made from others.
  explicit Assets(std::filesystem::path root, std::filesystem::path built = {})
      : root_(std::move(root)), built_(std::move(built)) {}

  // `name` is a path below `folder` or just a file's own name; both slashes do, and no extension is given.
  // Empty when there is none.
  std::filesystem::path Find(std::string_view folder, std::string_view name);
  bool Read(std::string_view path, std::string& bytes) const;
  // One line on standard error, once for each thing.
  void ReportMissing(std::string_view kind, std::string_view name);

 private:
  using Index = std::unordered_map<std::string, std::filesystem::path>;
  const Index& IndexOf(const std::string& folder);

  std::filesystem::path root_, built_;
  std::unordered_map<std::string, Index> folders_;
  std::unordered_set<std::string> reported_;
};

}  // namespace Veltharn::platform
