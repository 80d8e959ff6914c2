/*
 * Turns elapsed time into spawn requests. Set chooses the data, StartSpawner arms the countdown,
 * and CountTimer runs it down and queues the mobs, once or at intervals, until an end time or
 * StopSpawner. Without a start nothing is spawned.
 */
#include "race/model/course/MobSpawner.h"

#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/HeroId.h"

namespace Veltharn::Run::Model {

void MobSpawner::Set(const MobSpawningData* data) {
  *this = {};
  _data = data;
  // An interval near zero means a single spawn; taken as a real interval, zero would keep the loop
  // in CountTimer from ending.
  if (!CanSpawn() || data->interval < engine::Tolerance) return;
  _hasInterval = true;
  _interval = data->interval;
}

void MobSpawner::StartSpawner(bool onUserControl) {
  if (_data && (onUserControl || _data->spawnEvenIfNotMine)) StartSpawner();
}

void MobSpawner::StartSpawner() {
  if (!CanSpawn()) return;
  _totalTime = 0;
  _hasRestTime = true;
  _restTime = _data->startTime;
}

void MobSpawner::CountTimer(float elapsedTime, bool canSpawn, HeroId* ownerId) {
  if (!canSpawn || !_hasRestTime || !_data) return;
  _totalTime += elapsedTime;
  const bool ends = _data->hasEndTime && _data->endTime <= _totalTime;
  if (ends) {
    // With an end at 5, a step of 0.5 that brings the total to 5.2 is cut to 0.3, so nothing due
    // after the end appears.
    elapsedTime += _data->endTime - _totalTime;  // the part of this step before the end
    if (elapsedTime <= 0) return StopSpawner();
  }
  _restTime -= elapsedTime;
  // A long step catches up: with 0.1 left, an interval of 0.25 and a step of 0.7, three spawns
  // follow and 0.15 remains.
  while (_hasRestTime && _restTime <= 0) {
    Spawn(ownerId);
    _restTime += _interval;
    _hasRestTime = _hasInterval;
  }
  if (ends) StopSpawner();
}

void MobSpawner::Spawn(HeroId* ownerId) const {
  const Node* fieldTr = Field::instance().tr();
  if (!fieldTr) return;
  const Node* anchor = nullptr;
  if (_data->spawnAtSnowAnchor) {
    const HeroId* hero = ownerId ? ownerId : HeroId::userControlled();
    if (!hero) return;
    anchor = hero->snowLaunchAnchor() ? hero->snowLaunchAnchor() : hero->viewTr();
    if (!anchor) return;
  }
  for (const MobSpawningData::TemplatePos& entry : _data->templatePosArr) {
    const Node* at = anchor ? anchor : entry.spawnPos.get();
    if (!entry.mobTemplate || !at) continue;
    ModelArgs::instance().spawnMob.Enqueue(entry.mobTemplate.get(), Field::ReadPose(*at, *fieldTr).position,
                                           ownerId, _data->GetItemType());
  }
}

}  // namespace Veltharn::Run::Model
