// One race after another, until there is a lobby: signs in, shows the hero and the last result, and starts
// the next race. Answers for the lobby to all that the game asks of it.
#pragma once
#include <optional>

#include "core/ui/ClickButton.h"
#include "core/ui/IOutgameMessages.h"
#include "engine/Animator.h"
#include "lobby/framework/IngameSceneMngr.h"
#include "lobby/framework/SharedObjOnOff.h"
#include "net/DataMngr.h"

namespace Veltharn {

// A race to begin with. 0: as the player has it.
struct ChosenRace {
  int tier = 0, map = 0, type = 0, hero = 0;
};

// A lobby screen to look at.
struct ChosenScreen {
  std::string name;  // of its class
  int id = 0;        // what it shows, where there are many
};

class StartScreen : public engine::Component, public DataMngr::IDataMngrUI, public IOutgameMessages {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  Ref<IngameSceneMngr> scenes;
  Ref<SharedObjOnOff> busy;
  Ref<engine::Node> screen, ready, result;
  Ref<ClickButton> race;
  Ref<engine::Animator> hero;
  Ref<engine::Label> waiting, player, points, score;
  Ref<engine::Image> rank;
  Ref<engine::Node> dialog;
  Ref<engine::Label> title, message;
  Ref<ClickButton> ok;
  FIELDS(Component, scenes, busy, screen, ready, result, race, hero, waiting, player, points, score, rank,
         dialog, title, message, ok)

  // Begins as soon as the player is signed in.
  std::optional<ChosenRace> chosen;
  std::optional<ChosenScreen> chosenScreen;

  void OnStart() override;
  void OnFrame() override;

  // --- asked by the data manager
  void Restart() override;
  void ShowInternetNotReachable() override { ShowError(3220); }
  void ShowNetworkError() override { ShowError(3219); }
  void ShowHttpError() override { ShowError(3219); }
  void ShowLoginError() override { ShowError(3224); }
  void ShowVersionError() override;
  void ShowServerMaintenance(int start, int end) override;
  void ShowMsgDialog(const std::string& titleText, const std::string& text, std::function<void()> confirm,
                     bool isConfirmedAfterExit) override;
  RequestingKey ShowRequesting(bool withDelay) override { return busy->Show(withDelay); }
  IngameDataTool* ingameDataTool() override { return &_races; }
  void UpdateLobby() override { Refresh(); }
  void UpdateRecordManage() override {}
  void CreatePointParticle(engine::Node&, int) override {}

  // --- asked by widgets and races
  void ShowMsg(const std::string& text, bool lock) override;
  void ShowWarningMessage(int messageLocalId, int titleLocalId) override;

 private:
  void ShowError(int localId);
  void SignIn();
  void SignedIn(bool success);
  void Wait(int localId);  // for what this text says
  void ShowReady();
  void ShowChosenScreen();
  void Refresh();
  void ClaimResults();
  void StartRace(ChosenRace race);

  IngameDataTool _races;
  bool _signedIn = false;
  std::function<void()> _confirm;
  bool _closeFirst = true;
};

}  // namespace Veltharn
