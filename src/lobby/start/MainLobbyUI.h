/*
 * Declares the hub's presenter, which ties together the strip, the marks, the guide quest and the
 * slide panel.
 */
#pragma once
#include "core/ui/SlidePanel.h"
#include "lobby/quests/GuideQuestUI.h"
#include "lobby/start/LayeredUI.h"
#include "lobby/start/MainLobbyRedDotUI.h"

namespace Veltharn::Outgame {

// The hub: the player at home, with a way to everything.
class MainLobbyUI : public ListedPresenter {
 public:
  Ref<LayeredUI> _layeredUI;
  Ref<MainLobbyRedDotUI> _mainLobbyRedDotUI;
  Ref<GuideQuestUI> _guideQuestUI;
  // Public because the view's slide button and OutgameController::HideSlideFrame() both move it
  // directly.
  Ref<SlidePanel> settingPanel;
  FIELDS(Presenter, _layeredUI, _mainLobbyRedDotUI, _guideQuestUI, settingPanel)

  void Exit(bool) override { Close(); }
  void UpdateUI() override;
  void OnPressBackButton() override;

  void StartMatch();
  void OnRizUdeLeagueEnter();
  void OnRecordUIEnter();
  void CheckSeasonPassInfo();
  void CheckRizUdeInfo(bool background);

 protected:
  void Activated() override;
  void Release() override;

 private:
  // Const because it writes to the local preferences and not to the screen.
  void RecordTierChange() const;
};

}  // namespace Veltharn::Outgame
