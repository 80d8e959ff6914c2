#pragma once
#include "race/model/course/MobSpawner.h"
#include "race/model/hero/BuffCtrl.h"
#include "race/model/hero/ShieldCharger.h"
#include "race/model/shape/Timer.h"
#include "race/setup/HeroData.h"
#include "race/setup/HeroId.h"

namespace Veltharn::Run::View {
class HeroView;
}

namespace Veltharn::Run::Model {

class Invincibility;

// The skill of a runner's hero. It ends by time, by its animation, with the dash or by the recording,
// whichever the hero and the kind of runner ask for.
class Skill {
 public:
  void Set(HeroId* id, const Setting::SkillData* data, Invincibility* invincibility, BuffCtrl* buffCtrl,
           View::HeroView* view);
  void UpdateParameter();
  void Clear();

  void StartCool();
  void StartSkill(IHero* hero);
  void StopSkill();
  bool IsOnSkill() const { return _onSkill; }
  bool IsOnChange() const { return _onChange; }
  bool IsCoolEnd() const { return _hasCool && !_coolTimer.IsOnCount(); }
  float GetCoolRatio(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate);

  void CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero);
  void CountZoneTimer();
  void UpdateView();

 private:
  // Only these end by themselves; a recording ends the skills of all others.
  bool EndsByItself() const { return _hasTriggerArea || IsUsers(); }
  bool IsUsers() const { return !_id || _id->onUserControl(); }

  HeroId* _id = nullptr;
  const Setting::SkillData* _data = nullptr;
  bool _hasTriggerArea = false;
  bool _hasCool = false;
  float _coolMax = 0;
  Timer _coolTimer;         // match time
  bool _coolInitd = false;  // a cool-down has been started
  bool _hasDuration = false;
  float _duration = 0, _restTime = 0;  // match time
  bool _onChange = false;
  Invincibility* _invincibility = nullptr;
  bool _onSkill = false;
  bool _finalUpdate = false;  // the next timer step ends it
  ShieldCharger _shieldCharger;
  MobSpawner _mobSpawner;
  BuffCtrl* _buffCtrl = nullptr;
  int _lastRank = 0;
  engine::Ref<View::HeroView> _view;
  bool _viewStarted = false;  // the view has had a frame since the start
};

}  // namespace Veltharn::Run::Model
