#pragma once
#include "core/user/Hero.h"
#include "race/setup/IIngameMngr.h"

namespace Veltharn {
class IngameDataTool;
}

namespace Veltharn::Run::Setting {

// What a race asks of the game around it: the player's decks, the server, the lobby's dialogs. A match scene
// that runs alone has no host; then the scene's own hero races alone. The player's own record: LiveUser().
class IRaceHost {
 public:
  using RequestingKey = IIngameMngr::RequestingKey;
  using Callback = std::function<void(bool success)>;

  static IRaceHost* instance() { return _instance; }
  static void SetInstance(IRaceHost* host) { _instance = host; }

  // --- asks the server for leave to race
  virtual void StartStage(int stageType, int mapTier, int mapType, int hero_id, bool practice,
                          Callback callback) = 0;
  virtual void StartRizUde(int stageType, int mapType, int hero_id, Callback callback) = 0;
  virtual void SetStartPlayTime(int serverUnixtime) = 0;

  // --- who races with what; null or -1 when there is none
  virtual std::shared_ptr<Hero> GetDeckHero(bool rizUde) = 0;
  virtual int GetDeckHeroId(bool rizUde) = 0;
  virtual std::shared_ptr<Item> GetDeckItem(bool rizUde, int slot) = 0;
  virtual int GetEmojiId(int slot) = 0;  // 0: empty
  virtual engine::Node* GetHeroTemplate(int hero_id) = 0;

  // --- the lobby
  virtual IngameDataTool* GetIngameDataTool() = 0;
  virtual RequestingKey ShowRequesting(bool withDelay) = 0;
  virtual void ShowMsgDialog(const std::string& title, const std::string& desc,
                             std::function<void()> confirm) = 0;

 protected:
  ~IRaceHost() {
    if (_instance == this) _instance = nullptr;
  }

 private:
  static inline IRaceHost* _instance = nullptr;
};

}  // namespace Veltharn::Run::Setting
