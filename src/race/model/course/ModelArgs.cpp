#include "race/model/course/ModelArgs.h"

namespace Veltharn::Run::Model {

ModelArgs& ModelArgs::instance() {
  // Never destroyed: whatever ends late may still give something back.
  static ModelArgs& args = *new ModelArgs;
  return args;
}

void ModelArgs::HandleQ() {
  spawnMob.HandleQ();
  spawnHero.HandleQ();
  spawnVillain.HandleQ();
}

void ModelArgs::ClearQ() {
  spawnMob.ClearQ();
  spawnHero.ClearQ();
  spawnVillain.ClearQ();
}

}  // namespace Veltharn::Run::Model
