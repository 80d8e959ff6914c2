// Connects races to the data manager, beside which it stands in the lobby's scene.
#include "net/DataMngr.h"
#include "race/setup/IRaceHost.h"

namespace Veltharn::Run::Setting {

// Keeps no state of its own: each request is passed on to the data manager, so the answers are as
// current as its data.
class RaceHost final : public engine::Component, public IRaceHost {
 public:
  // Hands this object to the interface, so this has to run before a race asks for its host.
  void OnCreate() override { SetInstance(this); }

  void StartStage(int stageType, int mapTier, int mapType, int hero_id, bool practice,
                  Callback callback) override {
    Data()->StartStage(stageType, mapTier, mapType, hero_id, practice, std::move(callback), true);
  }
  void StartRizUde(int stageType, int mapType, int hero_id, Callback callback) override {
    Data()->StartRizUde(stageType, mapType, hero_id, std::move(callback), true);
  }
  void SetStartPlayTime(int serverUnixtime) override { Data()->StartPlayTime = serverUnixtime; }

  std::shared_ptr<Hero> GetDeckHero(bool rizUde) override {
    // With rizUde the hero comes from a separate deck. GetDeckHeroId and GetDeckItem choose the
    // same way, so all three need the same flag to describe one deck.
    return rizUde ? Data()->GetUserRizUdeDeckHero() : Data()->GetUserDeckHero(0);
  }
  int GetDeckHeroId(bool rizUde) override {
    return rizUde ? Data()->GetUserRizUdeHeroId() : Data()->GetUserDeckHeroId(0);
  }
  std::shared_ptr<Item> GetDeckItem(bool rizUde, int slot) override {
    return rizUde ? Data()->GetUserRizUdeDeckItem(slot) : Data()->GetUserDeckItem(slot);
  }
  int GetEmojiId(int slot) override {
    const auto& slots = Data()->EmojiList();
    // A slot outside the list gives 0: with three entries, both -1 and 3 do.
    return slot >= 0 && slot < static_cast<int>(slots.size()) ? slots[slot].emojiId : 0;
  }
  engine::Node* GetHeroTemplate(int hero_id) override {
    return Data()->heroTemplateStore->GetTemplate(hero_id);
  }

  IngameDataTool* GetIngameDataTool() override {
    // The UI can be missing, so it is tested here and in the two methods below; the caller then
    // gets null.
    DataMngr::IDataMngrUI* ui = Data()->ui();
    return ui ? ui->ingameDataTool() : nullptr;
  }
  RequestingKey ShowRequesting(bool withDelay) override {
    DataMngr::IDataMngrUI* ui = Data()->ui();
    return ui ? ui->ShowRequesting(withDelay) : nullptr;
  }
  void ShowMsgDialog(const std::string& title, const std::string& desc,
                     std::function<void()> confirm) override {
    // Without a UI the dialog is dropped and confirm is not called from here, so a race must not
    // depend on it.
    if (DataMngr::IDataMngrUI* ui = Data()->ui()) ui->ShowMsgDialog(title, desc, std::move(confirm), true);
  }

 private:
  // Fetches the instance each time instead of keeping it. Most callers use the result untested, so
  // the manager has to exist before a request comes in.
  static engine::Ref<DataMngr> Data() { return DataMngr::instance(); }
};

COMPONENT(RaceHost)

}  // namespace Veltharn::Run::Setting
