// Reads the game's files as the game does, and tells each fault with its place.
//   check_assets ASSETS_FOLDER [BUILT_ASSETS_FOLDER]
#include <cstdio>
#include <filesystem>

#include "CheckTables.h"
#include "engine/AnimController.h"
#include "engine/App.h"
#include "engine/Machine.h"
#include "engine/SceneReader.h"
#include "platform/Assets.h"

using namespace Veltharn;
namespace fs = std::filesystem;

namespace {

// Knows which sprites and sounds there are without loading them.
class Names : public engine::Machine {
 public:
  Names(const fs::path& root, const fs::path& built) : assets_(root, built) {}
  bool strict() const override { return true; }
  bool HasSprite(std::string_view name) override { return !assets_.Find("sprites", name).empty(); }
  // One shared sprite answers for each name that has a file, and null for the others. It is
  // static, so the pointer stays good after the call.
  const engine::Sprite* FindSprite(std::string_view name) override {
    static const engine::Sprite any{"any", nullptr, {}, {64, 64}};
    return HasSprite(name) ? &any : nullptr;
  }
  const engine::SoundClip* FindSound(std::string_view name) override {
    static const engine::SoundClip any;
    return assets_.Find("sounds", name).empty() ? nullptr : &any;
  }
  bool ReadFile(std::string_view path, std::string& bytes) override { return assets_.Read(path, bytes); }

 private:
  platform::Assets assets_;
};

// Paths come back relative to the folder, since scenes and controllers are named that way. A
// folder that cannot be opened gives an empty list and no exception.
std::vector<fs::path> FilesIn(const fs::path& folder, const char* extension) {
  std::vector<fs::path> files;
  std::error_code none;
  for (fs::recursive_directory_iterator i(folder, none), end; i != end; i.increment(none))
    if (i->path().extension() == extension) files.push_back(i->path().lexically_relative(folder));
  // The order in which a directory is walked is not defined; sorting keeps the reports in the same
  // order on each run.
  std::sort(files.begin(), files.end());
  return files;
}

void CheckScenes(const fs::path& assets) {
  // A copy, because replace_extension changes it: "race/hero_store.xml" is built as
  // "race/hero_store".
  for (fs::path file : FilesIn(assets / "scenes", ".xml")) {
    engine::Node root;
    engine::BuildScene(file.replace_extension().generic_string(), root);
  }
}

// The components that a controller names are looked for once a scene uses it.
void CheckAnimations(const fs::path& assets) {
  for (fs::path file : FilesIn(assets / "anims", ".xml")) {
    std::string xml, fault;
    // The file is read under its full name first; the next statement cuts the extension off.
    engine::TheMachine().ReadFile(("anims" / file).generic_string(), xml);
    if (!engine::AnimController::Read(file.replace_extension().generic_string(), xml, fault))
      engine::App::Get().Report(fault);
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2 && count != 3)
    return std::fprintf(stderr, "check_assets ASSETS_FOLDER [BUILT_ASSETS_FOLDER]\n"), 2;
  const fs::path assets = arguments[1];
  Names machine(assets, count == 3 ? arguments[2] : "");
  engine::App app;
  app.machine = &machine;
  int faults = 0;
  // Has to be set before the first check, as the checks report through the app. Faults come with a
  // path that starts at the assets folder, so its parent goes in front: "assets/a.xml" for
  // "game/assets" prints "game/assets/a.xml".
  app.report = [&](const std::string& fault) {
    ++faults;
    std::fprintf(stderr, "%s\n", (assets.parent_path() / fault).c_str());
  };
  CheckAnimations(assets);
  CheckScenes(assets);
  // Table faults are given the folder's name first, to fit what app.report expects.
  CheckTables(
      assets, [&](std::string_view name) { return machine.HasSprite(name); },
      [&](const std::string& fault) { app.report((assets.filename() / fault).string()); });
  // 1 tells a caller that there were faults, while 2 is kept for a wrong call.
  return faults ? 1 : 0;
}
