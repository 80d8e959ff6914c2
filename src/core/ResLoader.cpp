#include "core/ResLoader.h"

#include "core/DbEncoder.h"
#include "core/DbLocal.h"
#include "engine/App.h"
#include "engine/Machine.h"

namespace Veltharn {

COMPONENT(TemplateStore)

ResLoader& ResLoader::instance() { return engine::App::Get().System<ResLoader>(); }

bool ResLoader::ReadText(const std::string& path, std::string& bytes) {
  return engine::TheMachine().ReadFile(path + ".txt", bytes);
}

void ResLoader::Load(IDbTable& table) {
  const std::string path = table.GetIconFilePath();
  std::string bytes;
  if (!ReadText(path, bytes)) return;
  // The texts are kept plain.
  const bool plain = path.ends_with("/db - local");
  table.Read(plain ? bytes : DbEncoder::Decode(std::move(bytes)), true);
}

IDbTable& ResLoader::GetLocalDbTable() { return DbLocal::instance(); }

void ResLoader::LoadLocalDb(const Callback& callback) {
  if (!std::exchange(_localDbLoaded, true)) Load(GetLocalDbTable());
  if (callback) callback();
}

void ResLoader::LoadAll(const TemplateStore*, const Callback& perItemCallback, const Callback& callback) {
  if (!_clientDbLoaded) {
    // Asked for by one of the callbacks below.
    if (std::exchange(_clientDbLoading, true)) return _waiting.push_back(callback);
    LoadLocalDb(perItemCallback);
    for (IDbTable* table : GetClientDbTables()) {
      Load(*table);
      if (perItemCallback) perItemCallback();
    }
    _clientDbLoaded = true;
    _waiting.insert(_waiting.begin(), callback);
    for (const Callback& done : std::exchange(_waiting, {}))
      if (done) done();
  } else if (callback) {
    callback();
  }
}

int ResLoader::GetLoadingAllSteps(const TemplateStore* store) const {
  const size_t further = store ? store->unitFileNames.size() + store->themeSettingFileNames.size() : 0;
  return static_cast<int>(GetClientDbTables().size() + 1 + further);
}

const engine::Sprite* ResLoader::GetSprite(std::string_view name) const {
  engine::Machine& machine = engine::TheMachine();
  return !name.empty() && machine.HasSprite(name) ? machine.FindSprite(name) : nullptr;
}

void ResLoader::RequestSprite(
    const std::string& spriteName,
    const std::function<void(std::shared_ptr<ManagedSprite>)>& onSpriteLoaded) const {
  const engine::Sprite* sprite = spriteName.empty() ? nullptr : GetSprite("UI\\Sprites\\" + spriteName);
  if (!sprite || !onSpriteLoaded) return;
  auto managed = std::make_shared<ManagedSprite>();
  managed->sprite = sprite;
  onSpriteLoaded(std::move(managed));
}

void ResLoader::UnloadSprite(const std::shared_ptr<ManagedSprite>& ms) const {
  if (!ms) return;
  if (const auto stop = std::exchange(ms->onStopReferencingSprite, nullptr)) stop();
  ms->sprite = nullptr;
}

}  // namespace Veltharn
namespace Veltharn {
std::span<IDbTable* const> ResLoader::GetClientDbTables() { return {}; }
}  // namespace Veltharn
