/*
 * Runs a hero's skill from start through its end to the cool-down. `StartSkill` applies the
 * effects and sets the remaining time, `CountTimer` advances them and decides on the end, and
 * `StopSkill` takes back the lasting ones and starts the cool-down. A skill without a duration
 * ends by its animation: `UpdateView` notices that in a frame and leaves a flag, on which the next
 * timer step acts. `Set` must come first, as it supplies the data and the helpers that the other
 * methods use.
 */
#include "race/model/hero/Skill.h"

#include "race/model/hero/Invincibility.h"
#include "race/setup/GlobalHandler.h"
#include "race/setup/IHero.h"
#include "race/view/HeroView.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;

void Skill::Set(HeroId* id, const Setting::SkillData* data, Invincibility* invincibility, BuffCtrl* buffCtrl,
                View::HeroView* view) {
  Clear();
  _id = id;
  _data = data;
  _hasTriggerArea = _data && _data->HasTriggerArea();
  _invincibility = invincibility;
  _buffCtrl = buffCtrl;
  _view = view;
  UpdateParameter();
  _shieldCharger.Set(_data ? &_data->shieldChargingData : nullptr);
  _mobSpawner.Set(_data ? &_data->mobSpawningData : nullptr);
}

// Reads the values from the data again without touching running timers, so a change counts from
// the next start of the skill or cool-down.
void Skill::UpdateParameter() {
  _hasCool = _data && _data->hasCool;
  _coolMax = _data ? _data->cool : 0;
  _hasDuration = _data && _data->hasDuration;
  _duration = _data ? _data->duration : 0;
}

void Skill::Clear() { *this = {}; }

void Skill::StartCool() {
  if (!_hasCool) return;
  _coolInitd = true;
  _coolTimer.Start(_coolMax);
}

void Skill::StartSkill(IHero* hero) {
  // A start while the skill runs renews its time and effects but keeps the last rank, so an
  // overtaking since the previous step is still noticed.
  if (!_onSkill) {
    _viewStarted = false;
    _lastRank = hero ? hero->GetRank() : 0;
  }
  if (_data && _data->hpUpData.hasHpUp && hero) hero->AddHp(_data->hpUpData.hpUpValue);
  _shieldCharger.StartCharging(hero);
  _mobSpawner.StartSpawner(IsUsers());
  if (_data) {
    if (_buffCtrl) _buffCtrl->AddBuffs(_data->buffs);
    GlobalHandler::instance().AddTeamBuff(_data->teamBuffData, _id);
  }
  _restTime = _duration;
  _onChange = _data && _data->change;
  if (_invincibility && _data) {
    // Invincibility for the whole skill rules out the timed one; the timed one is started only
    // when the former is off.
    _invincibility->SetUntilSkillEnd(_data->invincible);
    if (!_data->invincible && _data->hasInvincibleTime)
      _invincibility->StartInvincible(_data->invincibleTime);
  }
  _onSkill = true;
  _finalUpdate = false;
}

void Skill::StopSkill() {
  // Only a running skill earns the invincibility afterwards and the cool-down, so a second stop
  // doesn't start the cool-down over. The clean-up below runs in either case.
  if (_onSkill) {
    if (_invincibility) {
      _invincibility->SetUntilSkillEnd(false);
      if (_data && _data->hasPostInvincibleTime) _invincibility->StartInvincible(_data->postInvincibleTime);
    }
    StartCool();
  }
  _onChange = _onSkill = false;
  _shieldCharger.StopCharging();
  _mobSpawner.StopSpawner();
  if (!_data) return;
  if (_buffCtrl) _buffCtrl->RemoveBuffs(_data->buffs);
  GlobalHandler::instance().RemoveTeamBuff(_data->teamBuffData, _id);
}

void Skill::CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero) {
  // Shields and mobs are counted before the end is checked, so the last step still counts for
  // them. A shield that takes as long as the skill lasts is given just before the stop.
  _shieldCharger.CountTimer(elapsedTime, unscaledElapsedTime, hero);
  _mobSpawner.CountTimer(elapsedTime, _onSkill, _id);
  if (!_onSkill) {
    if (_hasCool) _coolTimer.CountTimer(elapsedTime, unscaledElapsedTime);
    return;
  }
  const int rank = hero ? hero->GetRank() : 0;
  // A smaller rank is a better one: going from 3 to 2 adds the buffs once, as the last rank is
  // updated right after.
  if (rank < _lastRank && _data && _buffCtrl) _buffCtrl->AddBuffs(_data->outpaceBuffs);
  _lastRank = rank;
  if (_finalUpdate) {
    StopSkill();
  } else if (_hasDuration && EndsByItself()) {
    _restTime -= elapsedTime;
    if (_restTime <= 0) StopSkill();
  }
}

float Skill::GetCoolRatio(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate) {
  if (!_hasCool) return 0;
  // With a trigger area, a finished cool-down reads as full until the skill starts. Before the
  // first cool-down the timer's own ratio is returned.
  const bool waitsForEnemy = _hasTriggerArea && _coolInitd && !_onSkill && IsCoolEnd();
  return waitsForEnemy ? 1 : _coolTimer.GetRatio(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate);
}

void Skill::CountZoneTimer() {
  if (_view) _view->CountZoneTimer();
}

void Skill::UpdateView() {
  if (!_view) return;
  _view->ShowSkillZone(_onSkill);
  if (!_onSkill || !EndsByItself()) return;
  // The first frame after a start is passed over, because the view may not report the animation
  // yet and the skill would end at once.
  if (!_viewStarted)
    _viewStarted = true;  // the view starts its animation in this frame only
  else if (!_hasDuration && !_view->IsOnSkill())
    _finalUpdate = true;
}

}  // namespace Veltharn::Run::Model
