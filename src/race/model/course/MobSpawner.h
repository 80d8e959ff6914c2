#pragma once
#include "race/setup/MobSpawningData.h"

namespace Veltharn::Run {
class HeroId;
}

namespace Veltharn::Run::Model {

// Drops mobs on the course while a mob, an item or a skill runs.
class MobSpawner {
 public:
  using MobSpawningData = Setting::MobSpawningData;

  void Set(const MobSpawningData* data);
  void Clear() { Set(nullptr); }
  // For items and skills: some spawn for the user's own runner only.
  void StartSpawner(bool onUserControl);
  void StartSpawner();
  void StopSpawner() { _hasRestTime = false; }
  bool IsOn() const { return _hasRestTime; }
  void CountTimer(float elapsedTime, bool canSpawn, HeroId* ownerId);

 private:
  bool CanSpawn() const { return _data && _data->hasSpawner && !_data->templatePosArr.empty(); }
  void Spawn(HeroId* ownerId) const;

  const MobSpawningData* _data = nullptr;
  float _totalTime = 0, _interval = 0, _restTime = 0;
  bool _hasInterval = false, _hasRestTime = false;
};

}  // namespace Veltharn::Run::Model
