// Reads the game's data at the start and hands out its sprites.
#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/IDbTable.h"
#include "engine/Machine.h"
#include "engine/Node.h"

namespace Veltharn {

struct UnitFileName {
  int uId = 0;
  std::string unitViewDataFileName;
  FIELDS(engine::NoBase, uId, unitViewDataFileName)
};

// Further files that the start of a scene counts among its loading steps.
class TemplateStore : public engine::Component {
 public:
  std::vector<UnitFileName> unitFileNames;
  std::vector<std::string> themeSettingFileNames;
  FIELDS(engine::Component, unitFileNames, themeSettingFileNames)
};

// A sprite that somebody holds for a while.
struct ManagedSprite {
  const engine::Sprite* sprite = nullptr;
  std::function<void()> onStopReferencingSprite;
};

class ResLoader {
 public:
  using Callback = std::function<void()>;
  explicit ResLoader(engine::App&) {}
  static ResLoader& instance();

  void LoadLocalDb(const Callback& callback);
  // `perItemCallback` runs after each table, the texts included.
  void LoadAll(const TemplateStore* store, const Callback& perItemCallback, const Callback& callback);
  int GetLoadingAllSteps(const TemplateStore* store) const;
  bool IsDbLoaded() const { return _clientDbLoaded; }
  static std::span<IDbTable* const> GetClientDbTables();  // in the order of loading
  static IDbTable& GetLocalDbTable();

  // Null when there is none of that name.
  const engine::Sprite* GetSprite(std::string_view name) const;
  // Without such a sprite there is no callback.
  void RequestSprite(const std::string& spriteName,
                     const std::function<void(std::shared_ptr<ManagedSprite>)>& onSpriteLoaded) const;
  void UnloadSprite(const std::shared_ptr<ManagedSprite>& ms) const;

  // The bytes of a text resource, such as "DB/db - hero".
  static bool ReadText(const std::string& path, std::string& bytes);

 private:
  static void Load(IDbTable& table);

  bool _localDbLoaded = false, _clientDbLoaded = false, _clientDbLoading = false;
  std::vector<Callback> _waiting;
};

}  // namespace Veltharn
