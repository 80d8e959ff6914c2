// The phases of a race that its step loop calls, and its end.
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "engine/Input.h"
#include "race/hud/ActionInput.h"
#include "race/hud/IngameUI.h"
#include "race/model/IngameMngr.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/course/TutoHandler.h"
#include "race/model/shape/Field.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Model {

using UI::IngameUI;
using View::IngameView;

// Dividing by the time scale turns race time back into real time: 0.02 s at scale 0.5 give 0.04 s.
// At a scale of engine::Tolerance or less the result is 0, which avoids a division by zero while
// time stands still.
static float Unscaled(float time) {
  const float timeScale = engine::App::Get().time.scale;
  return timeScale > engine::Tolerance ? time / timeScale : 0;
}

// Development buttons that the first opponent feels too.
static bool IsAlsoForVillain(int btnType) {
  // The range test rests on the order of the enumerators: a type inserted between Airborne and
  // Slow would reach the opponent too.
  return (btnType >= IngameBtnType::Airborne && btnType <= IngameBtnType::Slow) ||
         btnType == IngameBtnType::BigDamage;
}

void IngameMngr::ReadInput() {
  if (ActionInput* input = IngameUI::instance()->GetActInput()) {
    TutoHandler& tuto = TutoHandler::instance();
    for (int btnType = 0; btnType < IngameBtnType::None; ++btnType) {
      // PopInput stands first so that it is called for each button even while the tutorial ignores
      // input. With the operands swapped, presses would not be popped during that time.
      if (!input->PopInput(btnType) || tuto.DoesIgnoreUserInput()) continue;
      AddButtonInput(btnType);
      tuto.SetBtnClicked(btnType);
      Hero* villain = IsAlsoForVillain(btnType) ? _villainMngr.GetVillain(0) : nullptr;
      if (villain) villain->AddButtonInput(btnType);
    }
    if (tuto.IsTutorialOn()) UpdateTimeScale();  // or the rival would leap ahead when slow motion ends
  }
  // Enter counts only while the race is paused, so it can resume a race but not halt one.
  const bool goOn = IsPaused() && engine::Input::Get().WentDown(engine::Key::Enter);
  // The exchange stands first so that it also clears the request when Enter resumes. Otherwise the
  // leftover request would pause the race again in the next frame.
  const bool pause = std::exchange(_resvPause, false) || goOn;
  // A restart wins over a pause asked for in the same frame, and that pause is dropped because its
  // flag is already cleared.
  if (std::exchange(_resvRestart, false)) {
    ResetIngame();
    StartIngame();
  } else if (pause) {
    // During play this toggles the pause. After the end the argument is always false.
    Pause(!_playEnd && !IsPaused());
  }
}

void IngameMngr::CountTimer(int, float elapsedTime) {
  const float unscaledElapsedTime = Unscaled(elapsedTime);
  Hero* hero = GetHero();
  _mobMngr.CountTimer(elapsedTime);

  // Both sides update their colliders before either side checks. A check placed between the two
  // updates could meet colliders from the previous step.
  if (hero) hero->UpdateCollider();
  _villainMngr.UpdateCollider();
  if (hero) hero->CheckCollide();
  _villainMngr.CheckCollide();
  IngameView::instance()->CheckCollide();

  _villainMngr.CountTimer(elapsedTime, unscaledElapsedTime);
  if (hero) hero->CountTimer(elapsedTime, unscaledElapsedTime, &_fieldPhy);

  // The centre is read after the hero's CountTimer, which is handed _fieldPhy, so a change made
  // there is already included.
  Field::instance().SetCenter(_fieldPhy.GetPos());
  _mobMngr.DestroyOutField();
  _waveMngr.UpdateWave();
  _mobMngr.UpdateTriggers(hero);
  ModelArgs::instance().HandleQ();
  // The end is judged last, so a death caused by this step's collisions or timers ends the race in
  // this same step.
  CheckEnd();
}

void IngameMngr::UpdateAI() {
  if (Hero* hero = GetHero()) hero->UpdateAI();
  _villainMngr.UpdateAI();
}

void IngameMngr::UpdatePhy(float interval) {
  if (Hero* hero = GetHero()) hero->UpdatePhy(interval, &_fieldPhy);
  _villainMngr.UpdatePhy(interval);
  _mobMngr.UpdatePhy(interval);
}

void IngameMngr::UpdateView(float elapsedTime, float timeAfterLastPhyUpdate) {
  const float unscaledElapsedTime = Unscaled(elapsedTime);
  const float unscaledTimeAfter = Unscaled(timeAfterLastPhyUpdate);
  Hero* hero = GetHero();
  if (hero) hero->UpdateView(elapsedTime, unscaledElapsedTime, timeAfterLastPhyUpdate, unscaledTimeAfter);
  _villainMngr.UpdateView(elapsedTime, unscaledElapsedTime, timeAfterLastPhyUpdate, unscaledTimeAfter);
  _mobMngr.UpdateView(timeAfterLastPhyUpdate);
  UpdateFieldView(elapsedTime, timeAfterLastPhyUpdate);
  // Anchors follow once the runners' views and the field view have both been updated for this
  // frame.
  if (hero) hero->UpdateAnchors();
  _villainMngr.UpdateAnchors();
  IngameView::instance()->DestroyOutField();
  _mobMngr.UpdateViewWithField(elapsedTime, _ingameSetting ? _ingameSetting->absorbSpeedScale : 1);

  // Live ranks compare the x of the views, so this has to come after the runners' UpdateView. Once
  // play has ended, the order goes by after-race scores instead.
  if (_playEnd)
    _rankMngr.UpdateAfterRaceRanking(_timeOver);
  else
    _rankMngr.UpdateRanking();
  IngameUI::instance()->UpdateView();
  TutoHandler::instance().UpdateView(hero != nullptr, hero ? hero->GetViewPos_x() : 0,
                                     hero ? hero->GetViewTr() : nullptr);
}

void IngameMngr::UpdateFieldView(float elapsedTime, float timeAfterLastPhyUpdate) {
  Hero* hero = GetHero();
  const bool followFreefall = _ingameSetting && _ingameSetting->camFollowOnFreefall;
  const bool onJump = hero && (hero->IsOnJump() || (followFreefall && hero->IsOnFreefall()));
  // This value stays when there is no setting or no moveData. With both, the dash damping applies
  // only to a hero who is dashing, and a missing hero gets the plain one.
  float smoothTime = 0.2f;
  if (_ingameSetting && _ingameSetting->moveData) {
    smoothTime = hero && hero->IsOnDash() ? _ingameSetting->camDampingSmoothTime_dash
                                          : _ingameSetting->camDampingSmoothTime;
  }
  IngameView::instance()->UpdateView(elapsedTime, _fieldPhy.GetPos(timeAfterLastPhyUpdate), onJump,
                                     hero && hero->IsOnEscape(), smoothTime);
}

// --- the end

void IngameMngr::CheckEnd() {
  // Keeping the previous value lets the last line of this method see the change from false to
  // true, so the opponents are stopped once and not again at each later step.
  const bool wasTimeOver = std::exchange(_timeOver, _timeMngr.IsTimeOver());
  if (!_playEnd) {
    const bool ended = _timeOver || _exitClicked || TutoHandler::instance().IsTutoEnd();
    const Hero* hero = GetHero();
    // The argument is true only for a pure death: a hero who dies in the step in which time runs
    // out counts as ended by time. On false nothing more may be touched here, since the scene is
    // gone.
    if ((ended || (hero && hero->IsDead())) && !EndPlay(!ended)) return;
  }
  // This is also reached when the hero died earlier and the opponents ran on until time was up.
  if (_timeOver && !wasTimeOver) _villainMngr.StopSkillAndItem();
}

// False when the race has left its scene.
bool IngameMngr::EndPlay(bool byDeath) {
  // CheckEnd tests this flag, so the race ends once. It also switches UpdateView to the after-race
  // ranking.
  _playEnd = true;
  engine::App::Get().SetTimeScale(1);
  if (IsPaused()) Pause(false);
  if (TutoHandler::instance().IsTutorialOn()) {
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::userTutorialRecordKey, 1);
    const std::function<void()> end = _ingameSetting ? _ingameSetting->GetOnIngameEnd() : nullptr;
    // Only a tutorial with an end callback leaves here. Without one it goes on to the result like
    // other races, with its record already stored.
    if (end) {
      Setting::GlobalHandler::instance().DisableAudioListener();
      end();
      return false;
    }
  }
  // Without a result view the race starts over: ReadInput picks the request up in a later frame.
  if (IngameUI::instance()->GetResult())
    ShowResult(byDeath);
  else
    _resvRestart = true;
  _mobMngr.DestroyAllObstacles();
  if (Hero* hero = GetHero()) hero->StopSkillAndItem();
  return true;
}

void IngameMngr::ShowResult(bool byDeath) {
  IngameUI& ui = *IngameUI::instance();
  // This has to run before the hero is read below, because it updates the final scores and the
  // ranks.
  const bool win = _rankMngr.MakeResults(_timeOver, _ingameSetting);
  ui.ShowDeadPopup();

  // These values are shown when there is no hero. The action counts then go to the UI as a null
  // pointer.
  int rank = 6, dist = 0, bonusScore = 0;
  std::optional<IngameActionCount> actionCount;
  if (Hero* hero = GetHero()) {
    hero->StopRecording();
    // Stored ranks start at 0, shown ones at 1.
    rank = hero->GetRank() + 1;
    dist = hero->GetFinalTotalDistForUi();
    bonusScore = hero->GetBonusScore();
    actionCount = IngameActionCount{.playPoint = hero->GetFinalScore(),
                                    .gold = hero->GetCoin(),
                                    .elementIdCount = _pocketMngr.MakeResults(),
                                    .attack = hero->GetAtkSuccessCount(),
                                    .defense = hero->GetDefSuccessCount(),
                                    .jump = hero->GetJumpCount(),
                                    .dash = hero->GetDashCount(),
                                    .destroy = hero->GetDestroyCount(),
                                    .randomBoxUse = hero->GetRandomBoxUseCount()};
  }
  float restTimeOverElapsed = 0;
  // For an end without death the flag is true and the value stays 0. After a death the opponents'
  // manager decides on both.
  const bool hasRestTimeOverElapsed = !byDeath || _villainMngr.TryGetHpRatioOverDamaged(restTimeOverElapsed);
  ui.ShowResult(_ingameSetting, rank, win, dist, bonusScore, actionCount ? &*actionCount : nullptr,
                _heroMngr.GetPlayData(), hasRestTimeOverElapsed, restTimeOverElapsed,
                TutoHandler::instance().IsTutorialOn());
  ui.HideStatusBoard();
}

}  // namespace Veltharn::Run::Model
