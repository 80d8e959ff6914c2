/*
 * Loads the data tables from text resources, once each, and looks up sprites by name. LoadAll
 * takes the local table first and then the client tables; Load reads each file, decodes it where
 * needed and passes the text to the table. Flags remember what has been done, so later calls go
 * straight to their callback, while calls made in the middle of loading are queued until the end.
 * All of it happens within the call, with progress told through the callback per table.
 */
#include "core/ResLoader.h"

#include "core/DbEncoder.h"
#include "core/DbLocal.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbBox.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbCircleShop.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"
#include "core/tables/DbMapType.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbQuestType.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/tables/DbRizUdeTier.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbSeasonPass.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbStageSolo.h"
#include "core/tables/DbStageTeam.h"
#include "core/tables/DbStageType.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTimeReward.h"
#include "core/tables/DbTutorial.h"
#include "core/tables/DbUserLv.h"
#include "engine/App.h"
#include "engine/Machine.h"

namespace Veltharn {

COMPONENT(TemplateStore)

ResLoader& ResLoader::instance() { return engine::App::Get().System<ResLoader>(); }

// Callers give the path without its extension, which is added here.
bool ResLoader::ReadText(const std::string& path, std::string& bytes) {
  return engine::TheMachine().ReadFile(path + ".txt", bytes);
}

void ResLoader::Load(IDbTable& table) {
  const std::string path = table.GetIconFilePath();
  std::string bytes;
  // A table whose file cannot be read stays as it was; LoadAll still counts its step and goes on.
  if (!ReadText(path, bytes)) return;
  // The texts are kept plain.
  const bool plain = path.ends_with("/db - local");
  table.Read(plain ? bytes : DbEncoder::Decode(std::move(bytes)), true);
}

std::span<IDbTable* const> ResLoader::GetClientDbTables() {
  // Built on the first call and kept, so the span stays valid. The local table is not in it and
  // has to be loaded and counted separately.
  static IDbTable* const tables[] = {
      &DbAd::instance(),        &DbBestRecord::instance(),  &DbBox::instance(),
      &DbCircleLv::instance(),  &DbCircleShop::instance(),  &DbElement::instance(),
      &DbEmoji::instance(),     &DbGrade::instance(),       &DbHero::instance(),
      &DbHeroLv::instance(),    &DbHeroSkillLv::instance(), &DbItem::instance(),
      &DbItemLv::instance(),    &DbMapType::instance(),     &DbRizUdeReward::instance(),
      &DbQuest::instance(),     &DbQuestType::instance(),   &DbRoom::instance(),
      &DbRoomItem::instance(),  &DbSeasonPass::instance(),  &DbShop::instance(),
      &DbStage::instance(),     &DbStageSolo::instance(),   &DbStageTeam::instance(),
      &DbStageType::instance(), &DbTier::instance(),        &DbTimeReward::instance(),
      &DbTutorial::instance(),  &DbUserLv::instance(),      &DbRizUdeTier::instance()};
  return tables;
}
IDbTable& ResLoader::GetLocalDbTable() { return DbLocal::instance(); }

void ResLoader::LoadLocalDb(const Callback& callback) {
  // The flag is set before loading, so a nested call does not load again. The callback runs even
  // when there was nothing left to load, which keeps the number of steps in LoadAll the same.
  if (!std::exchange(_localDbLoaded, true)) Load(GetLocalDbTable());
  if (callback) callback();
}

void ResLoader::LoadAll(const TemplateStore*, const Callback& perItemCallback, const Callback& callback) {
  // Loading runs callbacks, and one of them may call LoadAll again. Such a call only leaves its
  // final callback in the queue; its callback per table is not used.
  if (!_clientDbLoaded) {
    // Asked for by one of the callbacks below.
    if (std::exchange(_clientDbLoading, true)) return _waiting.push_back(callback);
    LoadLocalDb(perItemCallback);
    for (IDbTable* table : GetClientDbTables()) {
      Load(*table);
      if (perItemCallback) perItemCallback();
    }
    // Set before the final callbacks, so that they see IsDbLoaded() as true and may call LoadAll
    // without being queued.
    _clientDbLoaded = true;
  }
  if (callback) callback();
  // The queue is emptied before it is run, so each waiting callback runs once even if one of them
  // calls LoadAll again.
  for (const Callback& waiting : std::exchange(_waiting, {}))
    if (waiting) waiting();
}

int ResLoader::GetLoadingAllSteps(const TemplateStore* store) const {
  // The store's files are counted but not loaded by LoadAll. With 30 client tables, the local one,
  // 2 unit files and 3 theme files this gives 36 steps, of which LoadAll reports 31.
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
  // The empty name is tested before the folder is put in front, since the joined path is never
  // empty.
  const engine::Sprite* sprite = spriteName.empty() ? nullptr : GetSprite("UI\\Sprites\\" + spriteName);
  if (!sprite || !onSpriteLoaded) return;
  // Each request gets a holder of its own, which points to the sprite without owning it.
  auto managed = std::make_shared<ManagedSprite>();
  managed->sprite = sprite;
  onSpriteLoaded(std::move(managed));
}

void ResLoader::UnloadSprite(const std::shared_ptr<ManagedSprite>& ms) const {
  if (!ms) return;
  // The hook is taken out before it runs, so unloading twice calls it once. It still finds the
  // sprite set; the pointer is cleared afterwards.
  if (const auto stop = std::exchange(ms->onStopReferencingSprite, nullptr)) stop();
  ms->sprite = nullptr;
}

}  // namespace Veltharn
