/*
 * Gathers the widgets of the race screen in one component, so that the rest of the race can reach
 * them through a few calls. Init is meant to come first, ResetHud before each race and UpdateView
 * while it runs. The scene fills in the widgets through FIELDS.
 */
#pragma once
#include "core/ui/UiTweenAlpha.h"
#include "race/hud/AttackLog.h"
#include "race/hud/DashButton.h"
#include "race/hud/EquippedItem.h"
#include "race/hud/HpBar.h"
#include "race/hud/IngameStartFx.h"
#include "race/hud/InvenItemImgButton.h"
#include "race/hud/Leaderboard.h"
#include "race/hud/PausePopup.h"
#include "race/hud/PlayTime.h"
#include "race/hud/ScoreLabel.h"
#include "race/hud/StatusBoard.h"
#include "race/setup/HudType.h"

namespace Veltharn::Run {
// Only a pointer to it is needed here, for Init.
class ActionInput;
}

namespace Veltharn::Run::UI {

// The widgets on the screen during a race.
class IngameHud : public engine::Component {
 public:
  Ref<ClickButton> _jumpButton;
  Ref<DashButton> _dashButton;
  Ref<InvenItemImgButton> _itemButton1, _itemButton2;
  Ref<ScoreLabel> _score, _coin, _material;
  Ref<Node> _scoreDeco, _coinDeco, _materialDeco;  // shown with their counters
  Ref<HpBar> _myHpBar;
  // The index is the one that MakeRunnerHpBar takes. The player's own bar is not in the list.
  std::vector<Ref<HpBar>> _runnerHpBars;  // by opponent
  // MakeRunnerHpBar takes its sprite as an argument, so the choice of sprite lies with its caller.
  SpriteRef _enemyHpSprite = nullptr, _friendHpSprite = nullptr;
  Ref<Node> _canvasRect;  // where the bars find their places
  Ref<EquippedItemSet> _equippedItems;
  Ref<AttackLogMngr> _attackLogMngr;
  Ref<Leaderboard> _leaderboard;
  Ref<View::StatusBoard> _statusBoard;
  Ref<PlayTime> _playTime;
  Ref<Node> _playTimeDeco;
  Ref<UiTweenAlpha> _cannotDashWarning;
  // In seconds of the race clock.
  float _cannotDashWarningTime = 2;
  Ref<ClickButton> _pauseButton;
  // What ShowPauseButton switches. GetHudTr gives the node of _pauseButton instead, as that is the
  // place to point at.
  Ref<Node> _pauseObject;
  Ref<PausePopup> _pausePopup;
  Ref<IngameStartFx> _startFx;
  FIELDS(Component, _jumpButton, _dashButton, _itemButton1, _itemButton2, _score, _scoreDeco, _coin,
         _coinDeco, _material, _materialDeco, _myHpBar, _runnerHpBars, _enemyHpSprite, _friendHpSprite,
         _canvasRect, _equippedItems, _attackLogMngr, _leaderboard, _statusBoard, _playTime, _playTimeDeco,
         _cannotDashWarning, _cannotDashWarningTime, _pauseButton, _pauseObject, _pausePopup, _startFx)

  // All three may be null.
  void Init(ActionInput* actInput, std::function<void()> exitClicked,
            const Setting::RandomBoxData* randomBoxData);
  void ResetHud();
  // Has to be called regularly during the race: the time, the status board and the end of the dash
  // warning depend on it.
  void UpdateView();

  void ShowHud(HudType type, bool onOff);
  // Covers the pause button as well, so showing all brings it back too.
  void ShowHudsAll(bool onOff);
  Node* GetHudTr(HudType type) const;  // null for what the scene lacks

  void ShowPauseButton(bool onOff) { _pauseObject->SetActive(onOff); }
  // A null icon is passed on to its button as it is.
  void SetItemIcons(SpriteRef icon1, bool isNew1, SpriteRef icon2, bool isNew2);
  void ShowCannotDashWarning(bool onOff);
  HpBar* MakeMyHpBar();
  HpBar* MakeRunnerHpBar(int runnerIndex, SpriteRef hpSprite);  // null where there is none

  // Keeps the popup away from the start, even before the first ResetHud.
  void OnCreate() override { _pausePopup->Show(false); }

 private:
  // Has a meaning only while the warning is shown; ShowCannotDashWarning sets it each time.
  float _cannotDashWarningEndTime = 0;
};

}  // namespace Veltharn::Run::UI
