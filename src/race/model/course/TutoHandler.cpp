/*
 * Plays a tutorial script against the runner's position. UpdateView hands the x position to
 * UpdateEvent, which runs the events reached so far through HandleEvent; that changes texts,
 * highlights, time scale and HUD elements or sends inputs to GlobalHandler. SetHit, SetRankUp and
 * SetBtnClicked report what happens in the race, which can release a waiting text or end a
 * highlight or time scale. Progress lives in _run, which Reset empties for a new race. The private
 * methods read _tutoData unchecked and rely on their callers to have asked IsTutorialOn.
 */
#include "race/model/course/TutoHandler.h"

#include "race/hud/IngameHud.h"
#include "race/hud/IngameUI.h"
#include "race/setup/GlobalHandler.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;
using OpCode = Setting::TutoData::OpCode;

static UI::IngameHud* GetHud() { return UI::IngameUI::instance()->GetIngameHud(); }

namespace {

using Highlight = UI::TutorialHud::HighlightType;

// What a script can wait for or point at.
struct HudTarget {
  HudType hudType;
  int btnType = IngameBtnType::None;
  Highlight highlight = Highlight::None;
};
constexpr HudTarget HudTargets[] = {
    {HudType::Pause, IngameBtnType::Pause},
    {HudType::Score, IngameBtnType::None, Highlight::Score},
    {HudType::Jump, IngameBtnType::Jump, Highlight::Jump},
    {HudType::Dash, IngameBtnType::Dash, Highlight::Dash},
    {HudType::Inven1, IngameBtnType::Inven1, Highlight::Inven1},
    {HudType::Inven2, IngameBtnType::Inven2, Highlight::Inven2},
};
HudTarget GetTarget(HudType hudType) {
  const auto* target = std::ranges::find(HudTargets, hudType, &HudTarget::hudType);
  // An element missing from the table gets None for both, so it can neither end anything by a
  // press nor be highlighted.
  return target == std::end(HudTargets) ? HudTarget{hudType} : *target;
}

// Elements without a button leave it as it is.
void SetButtonOf(HudType hudType, std::optional<int>& btnType) {
  const int found = GetTarget(hudType).btnType;
  if (found != IngameBtnType::None) btnType = found;
}

}  // namespace

TutoHandler& TutoHandler::instance() {
  static TutoHandler handler;
  return handler;
}

void TutoHandler::SetTutoData(Setting::TutoData* tutoData, UI::IngameUI* ingameUI, UI::TutorialHud* tutoHud) {
  _tutoHud = tutoHud;
  _tutoData = tutoData;
  if (IsTutorialOn()) Reset(ingameUI ? ingameUI->GetIngameHud() : nullptr);
}

void TutoHandler::ResetHandler() {
  if (IsTutorialOn()) Reset(GetHud());
}

void TutoHandler::Reset(UI::IngameHud* hud) {
  if (_tutoHud) _tutoHud->ResetHud();
  ClearHighlight();
  // Sends nextEventIndex back to 0, so the script plays again from its first event.
  _run = {};
  if (!hud) return;
  // Hides everything first, so that just the elements in onUis are left showing.
  hud->ShowHudsAll(false);
  for (const HudType type : _tutoData->onUis) hud->ShowHud(type, true);
}

void TutoHandler::ReadTemplates() {
  if (IsTutorialOn()) _tutoData->ReadTemplates();
}

void TutoHandler::UpdateView(bool hasPos, float heroPos_x, engine::Node* heroTr) {
  if (!IsTutorialOn()) return;
  // Events go first, so an obstacle highlight set by one is already followed in this call.
  if (hasPos) UpdateEvent(heroPos_x);
  if (_tutoHud) _tutoHud->UpdateTalkPos(heroTr);
  if (_run.highlight != HighlightType::Obstacle) return;
  engine::Node* obstacleTr = GlobalHandler::instance().GetTutoHighlightedObstacleTr();
  // The obstacle can vanish while it is highlighted; the highlight then goes with it.
  if (!obstacleTr)
    ClearHighlight();
  else if (_tutoHud)
    _tutoHud->UpdateObstacleHighlight(obstacleTr);
}

void TutoHandler::SetHit() {
  if (!IsTutorialOn()) return;
  _run.hit = true;
  // Shows a text that HitText left waiting; without one, _run.hit makes a later HitText show at
  // once.
  ShowText(_run.hitText);
}

void TutoHandler::SetRankUp() {
  if (!IsTutorialOn()) return;
  _run.rankUp = true;
  ShowText(_run.rankUpText);
}

void TutoHandler::SetBtnClicked(int btnType) {
  if (!IsTutorialOn()) return;
  // An empty highlightOffBtn equals no button, so without a HighlightOffByClick event no press
  // ends the highlight.
  if (_run.highlight != HighlightType::None && _run.highlightOffBtn == btnType) ClearHighlight();
  if (_run.timeScale && _run.timeScaleOffBtn == btnType) {
    _run.timeScale.reset();
    _run.timeScaleOffBtn.reset();
  }
}

void TutoHandler::UpdateEvent(float heroPos_x) {
  const auto& events = _tutoData->events;
  // Catches up on the events passed since the last call: with events at 10, 20 and 30, a runner
  // going from 5 to 25 triggers the first two now. The list must be in ascending pos_x, since an
  // event further on holds back those listed after it.
  while (_run.nextEventIndex < events.size() && events[_run.nextEventIndex].pos_x <= heroPos_x)
    HandleEvent(events[_run.nextEventIndex++]);
}

void TutoHandler::HandleEvent(const TutoEvent& event) {
  GlobalHandler& hub = GlobalHandler::instance();
  UI::IngameHud* hud = GetHud();
  // A copy, because ShowText empties the optional it gets and the event must stay intact for a
  // restart.
  std::optional<int> text = event.intVal;
  switch (event.opCode) {
    case OpCode::Text:
      ShowText(text);
      break;
    case OpCode::TextOff:
      if (_tutoHud) _tutoHud->HideTalk(false);
      break;
    case OpCode::StartCheckHit:
      _run.hit = false;
      _run.hitText.reset();
      break;
    case OpCode::HitText:
      _run.hitText = text;
      if (_run.hit) ShowText(_run.hitText);
      break;
    case OpCode::NonHitText:
      if (_run.hit) break;
      // The waiting hit text is dropped as well, so a later hit will not bring it up.
      _run.hitText.reset();
      ShowText(text);
      break;
    case OpCode::StartCheckRankUp:
      _run.rankUp = false;
      _run.rankUpText.reset();
      break;
    case OpCode::RankUpText:
      _run.rankUpText = text;
      if (_run.rankUp) ShowText(_run.rankUpText);
      break;
    case OpCode::UiOn:
    case OpCode::UiOff:
      if (hud) hud->ShowHud(event.ui, event.opCode == OpCode::UiOn);
      break;
    case OpCode::UiHighlight:
      ShowHudHighlight(event.ui);
      break;
    case OpCode::ObstacleHighlight:
      ShowObstacleHighlight(event.floatVal, event.floatVal2);
      break;
    case OpCode::UiHighlightOff:
    case OpCode::ObstacleHighlightOff:
      ClearHighlight();
      break;
    case OpCode::HighlightOffByClick:
      // Has to follow the highlight event in the script, because ShowHighlight empties
      // highlightOffBtn.
      SetButtonOf(event.ui, _run.highlightOffBtn);
      break;
    case OpCode::TimeScale:
      _run.timeScale = event.floatVal;
      // Forgets the button of an earlier time scale; TimeScaleOffByClick must therefore come after
      // this event.
      _run.timeScaleOffBtn.reset();
      break;
    case OpCode::TimeScaleOff:
      _run.timeScale.reset();
      _run.timeScaleOffBtn.reset();
      break;
    case OpCode::TimeScaleOffByClick:
      SetButtonOf(event.ui, _run.timeScaleOffBtn);
      break;
    case OpCode::StopCameraFollow:
      _run.stopCameraFollow = true;
      break;
    case OpCode::SpawnEnemy:
      if (!_tutoData->ignoreSpawnEnemy) hub.SpawnTutorialVillain();
      break;
    case OpCode::StartBooster:
      hub.AddButtonInput(IngameBtnType::Booster);
      break;
    case OpCode::UseInven1:
      hub.AddButtonInput(IngameBtnType::Inven1);
      break;
    case OpCode::UseInven2:
      hub.AddButtonInput(IngameBtnType::Inven2);
      break;
    case OpCode::MyHeroUseItem:
      hub.AddUseRandomBoxItem(event.randomBoxItem);
      break;
    case OpCode::EnemyUseItem:
      if (!_tutoData->ignoreEnemyUseItem) hub.AddUseRandomBoxItemToVillain(0, event.randomBoxItem);
      break;
    case OpCode::CannotUseInven:
      _cannotUseInven = true;
      break;
    case OpCode::CanUseInven:
      _cannotUseInven = false;
      break;
    case OpCode::End:
      _run.tutoEnd = true;
      break;
  }
}

// Each text shows once.
void TutoHandler::ShowText(std::optional<int>& localId) {
  if (localId && _tutoHud) _tutoHud->ShowTalk(*localId);
  localId.reset();
}

void TutoHandler::ShowHudHighlight(HudType hudType) {
  const HighlightType type = GetTarget(hudType).highlight;
  // Without a highlight type the pivot stays null, and ShowHighlight then clears whatever was
  // highlighted before.
  const UI::IngameHud* hud = type == HighlightType::None ? nullptr : GetHud();
  ShowHighlight(type, hud ? hud->GetHudTr(hudType) : nullptr);
}

void TutoHandler::ShowObstacleHighlight(float pos_x, float pos_y) {
  if (!_tutoHud) return ClearHighlight();
  GlobalHandler& hub = GlobalHandler::instance();
  hub.SetTutoHighlightedObstacle(pos_x, pos_y);
  ShowHighlight(HighlightType::Obstacle, hub.GetTutoHighlightedObstacleTr());
}

void TutoHandler::ShowHighlight(HighlightType type, engine::Node* pivot) {
  if (!_tutoHud || !pivot) return ClearHighlight();
  _run.highlightOffBtn.reset();
  _run.highlight = type;
  _tutoHud->ShowHighlight(type, pivot, true);
}

void TutoHandler::ClearHighlight() {
  _run.highlightOffBtn.reset();
  _run.highlight = HighlightType::None;
  if (_tutoHud) _tutoHud->HideHighlight();
}

}  // namespace Veltharn::Run::Model
