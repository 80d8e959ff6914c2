/*
 * Ties the widgets of the race screen together. Init connects the buttons, ResetHud brings
 * everything to its state before a race, and UpdateView moves on the parts that depend on time.
 * The rest shows, hides or finds single widgets by their type, or hands out health bars that are
 * ready to fill.
 */
#include "race/hud/IngameHud.h"

#include "race/hud/ActionInput.h"
#include "race/hud/HudTools.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

COMPONENT(IngameHud)

void IngameHud::Init(ActionInput* actInput, std::function<void()> exitClicked,
                     const Setting::RandomBoxData* randomBoxData) {
  // In a race a press counts, not the release.
  const auto connect = [actInput](ClickButton& button, void (ActionInput::*press)()) {
    // Cleared first, so that a second Init replaces the old handler and does not add another. With
    // a null actInput the button is left without one.
    button.onPressed.Clear();
    if (actInput) button.onPressed.Add(actInput, press);
  };
  connect(*_jumpButton, &ActionInput::SetJumpClicked);
  connect(*_dashButton, &ActionInput::SetDashClicked);
  connect(*_itemButton1, &ActionInput::SetInven1Clicked);
  connect(*_itemButton2, &ActionInput::SetInven2Clicked);
  _pauseButton->onClicked.Set(this, [this] { _pausePopup->Show(true); });
  _pausePopup->SetOnExit(std::move(exitClicked));
  _attackLogMngr->Init(randomBoxData);
}

// Bars, pause button, popup and start effect end up hidden. Whoever starts the race has to show
// again what it needs, after this call.
void IngameHud::ResetHud() {
  _dashButton->Set(0, 0, false);
  // A count of 0 starts no effect, but it does not end one that is still running either.
  _dashButton->StopChargedFx();
  _itemButton1->ClearIcon();
  _itemButton2->ClearIcon();
  _score->Clear();
  _coin->Clear();
  _material->Clear();
  // The main camera is looked up once per reset and given to all bars, so they follow a new camera
  // only after the next reset.
  const auto resetBar = [this, camera = engine::Camera::Main()](HpBar& bar) {
    bar.Show(false);
    bar.SetView(camera, _canvasRect.get());
  };
  resetBar(*_myHpBar);
  for (const auto& bar : _runnerHpBars) resetBar(*bar);
  _equippedItems->ClearAllCool();
  _attackLogMngr->ResetMngr();
  _leaderboard->ResetLeaderboard();
  _statusBoard->ResetBoard();
  ShowHud(HudType::StatusBoard, true);  // hidden at the end of a race
  ShowCannotDashWarning(false);
  ShowPauseButton(false);
  _pausePopup->Show(false);
  _startFx->Show(false);
}

void IngameHud::UpdateView() {
  _playTime->UpdateView();
  _statusBoard->UpdateView();
  // The end is checked against the race clock, so a pause does not use up the warning's time.
  if (_cannotDashWarning && _cannotDashWarning->node().activeSelf() &&
      _cannotDashWarningEndTime <= RaceTime())
    ShowCannotDashWarning(false);
}

void IngameHud::ShowCannotDashWarning(bool onOff) {
  _cannotDashWarning->node().SetActive(onOff);
  if (!onOff) return;
  // A second call while the warning is up starts its time afresh. With the default of 2, a warning
  // shown at 10 s goes with the first update at 12 s or later.
  _cannotDashWarningEndTime = RaceTime() + _cannotDashWarningTime;
  _cannotDashWarning->PlayForward();
  _cannotDashWarning->ResetToBeginning();
}

// --- elements by their type, for tutorials

void IngameHud::ShowHud(HudType type, bool onOff) {
  // Takes a Ref to any kind of widget, hence the generic parameter. Counters with a decoration
  // switch it separately, since it is a node of its own.
  const auto show = [onOff](const auto& widget) { widget->node().SetActive(onOff); };
  switch (type) {
    case HudType::StatusBoard:
      return show(_statusBoard);
    case HudType::Coin:
      _coinDeco->SetActive(onOff);
      return show(_coin);
    case HudType::Material:
      _materialDeco->SetActive(onOff);
      return show(_material);
    case HudType::Time:
      _playTimeDeco->SetActive(onOff);
      return show(_playTime);
    case HudType::Pause:
      // Goes by _pauseObject and not by the button's own node, so that this and ShowPauseButton
      // always switch the same thing.
      return ShowPauseButton(onOff);
    case HudType::Score:
      _scoreDeco->SetActive(onOff);
      return show(_score);
    case HudType::Jump:
      return show(_jumpButton);
    case HudType::Dash:
      return show(_dashButton);
    case HudType::Inven:
      show(_itemButton1);
      return show(_itemButton2);
    case HudType::Inven1:
      return show(_itemButton1);
    case HudType::Inven2:
      return show(_itemButton2);
    case HudType::EquippedItem:
      return _equippedItems->ShowAllItems(onOff);
  }
}

void IngameHud::ShowHudsAll(bool onOff) {
  // The test lowers type before the body runs, so the loop goes from HudTypeSize - 1 down to 0.
  // The item buttons are set twice, once by Inven and once by their own types, with the same
  // value.
  for (int type = HudTypeSize; type-- > 0;) ShowHud(static_cast<HudType>(type), onOff);
}

Node* IngameHud::GetHudTr(HudType type) const {
  switch (type) {
    case HudType::StatusBoard:
      return NodeOf(_statusBoard);
    case HudType::Coin:
      return NodeOf(_coin);
    case HudType::Material:
      return NodeOf(_material);
    case HudType::Time:
      return NodeOf(_playTime);
    case HudType::Pause:
      return NodeOf(_pauseButton);
    case HudType::Score:
      return NodeOf(_score);
    case HudType::Jump:
      return NodeOf(_jumpButton);
    case HudType::Dash:
      return NodeOf(_dashButton);
    // Only one node can be returned, so the first button stands for the pair. ShowHud switches
    // both.
    case HudType::Inven:
    case HudType::Inven1:
      return NodeOf(_itemButton1);
    case HudType::Inven2:
      return NodeOf(_itemButton2);
    case HudType::EquippedItem:
      // The first slot stands for the whole row; with no slots the result is null.
      return _equippedItems->GetFirstItemTr();
  }
  return nullptr;
}

// --- items and bars

void IngameHud::SetItemIcons(SpriteRef icon1, bool isNew1, SpriteRef icon2, bool isNew2) {
  _itemButton1->SetIcon(icon1, isNew1);
  _itemButton2->SetIcon(icon2, isNew2);
}

// The bar comes back cleared but not shown, and its flag is still that of the last race until
// SetCountry is called.
HpBar* IngameHud::MakeMyHpBar() {
  _myHpBar->Clear();
  return _myHpBar.get();
}

HpBar* IngameHud::MakeRunnerHpBar(int runnerIndex, SpriteRef hpSprite) {
  const Ref<HpBar>* bar = At(_runnerHpBars, runnerIndex);
  // Covers both an index outside the list and an empty place in it.
  if (!bar || !*bar) return nullptr;
  (*bar)->Clear();
  (*bar)->SetHpSprite(hpSprite);
  return bar->get();
}

}  // namespace Veltharn::Run::UI
