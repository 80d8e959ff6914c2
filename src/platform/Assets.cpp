/*
 * Finds and reads the game's files. Find looks a name up in an index of its folder, which IndexOf
 * builds at the first request and then keeps, so files added later are not found. Read bypasses
 * the index and takes a path with its extension.
 */
#include "platform/Assets.h"

#include <algorithm>
#include <fstream>
#include <iterator>
#include <vector>

#include "engine/Log.h"

namespace Veltharn::platform {
namespace fs = std::filesystem;
namespace {
std::string WithSlashes(std::string_view name) {
  std::string path(name);
  std::replace(path.begin(), path.end(), '\\', '/');
  return path;
}
}  // namespace

const Assets::Index& Assets::IndexOf(const std::string& folder) {
  const auto [it, first] = folders_.try_emplace(folder);
  Index& index = it->second;
  if (!first) return index;
  std::error_code none;
  std::vector<fs::path> files;
  // With the error code a missing folder does not throw but gives an empty index.
  for (fs::recursive_directory_iterator i(root_ / folder, none), end; i != end; i.increment(none))
    if (i->is_regular_file(none) && i->path().extension() != ".md") files.push_back(i->path());
  std::sort(files.begin(), files.end());  // the same file wins on every machine
  for (const fs::path& file : files) {
    fs::path name = file.lexically_relative(root_ / folder);
    name.replace_extension();
    // A full path beats a bare file name: with a/x.png and x.png, "x" first leads to a/x.png and
    // is then reassigned to x.png. Among files sharing only a bare name, the first in order keeps
    // it.
    index.insert_or_assign(name.generic_string(), file);
    index.try_emplace(name.filename().string(), file);
  }
  return index;
}

fs::path Assets::Find(std::string_view folder, std::string_view name) {
  const Index& index = IndexOf(std::string(folder));
  const std::string path = WithSlashes(name);
  auto it = index.find(path);
  // Falls back to the part after the last slash, so "old/icon" can still find "icon" elsewhere in
  // the folder.
  if (it == index.end()) it = index.find(path.substr(path.rfind('/') + 1));
  return it == index.end() ? fs::path() : it->second;
}

bool Assets::Read(std::string_view name, std::string& bytes) const {
  const fs::path path = fs::path(WithSlashes(name)).lexically_normal();
  // Normalizing comes first, so "a/../../b" shows up as "../b" and is refused.
  if (path.empty() || path.is_absolute() || *path.begin() == "..") return false;
  std::error_code none;
  fs::path found = root_ / path;
  if (!fs::is_regular_file(found, none)) found = built_ / path;
  if (!fs::is_regular_file(found, none)) return false;
  std::ifstream file(found, std::ios::binary);
  if (!file) return false;
  bytes.assign(std::istreambuf_iterator<char>(file), {});
  return !file.bad();
}

void Assets::ReportMissing(std::string_view kind, std::string_view name) {
  const std::string line = "missing " + std::string(kind) + ": " + std::string(name);
  if (reported_.insert(line).second) engine::Log(line);
}

}  // namespace Veltharn::platform
