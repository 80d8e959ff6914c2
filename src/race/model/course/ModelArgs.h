#pragma once
#include "race/model/course/SpawnArgs.h"

namespace Veltharn::Run::Model {

class Buff;
class BuffSet;
class VhRect;
class VhRectSet;

// The spawn queues of the race, and the pools that all its objects share.
class ModelArgs {
 public:
  static ModelArgs& instance();

  SpawnMobArgsHandler spawnMob;
  SpawnHeroArgsHandler spawnHero;
  SpawnVillainArgsHandler spawnVillain;
  ClassPool<VhRect> rectPool;
  ClassPool<VhRectSet> rectSetPool;
  ClassPool<Buff> buffPool;
  ClassPool<BuffSet> buffSetPool;

  // Creates what was asked for: mobs, then the user's runner, then opponents.
  void HandleQ();
  void ClearQ();
};

}  // namespace Veltharn::Run::Model
