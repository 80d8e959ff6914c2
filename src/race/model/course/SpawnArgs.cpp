/*
 * Packs the parameters of a spawn request into an args record and passes it to the queue, with
 * runners and opponents sharing one record type.
 */
#include "race/model/course/SpawnArgs.h"

#include "race/setup/HeroId.h"

namespace Veltharn::Run::Model {

void SpawnMobArgsHandler::Enqueue(Node* viewTemplate, Vec3 pos, Node* absorberTr, Node* absorberRootTr,
                                  HeroId* makerId, ItemType itemType, int pocketIndex) {
  // The record is assigned as a whole, so nothing it held before gets through.
  SpawnMobArgs* args = MakeArgs();
  *args = {viewTemplate, pos, absorberTr, absorberRootTr, makerId, itemType, pocketIndex};
  Enqueue(args);
}

void SpawnHeroArgsHandler::Enqueue(Node* viewTemplate, Vec3 pos) {
  SpawnHeroArgs* args = MakeArgs();
  *args = {HeroId::UserControlledTeamId, viewTemplate, pos, true, 0};
  Enqueue(args);
}

void SpawnVillainArgsHandler::Enqueue(int playDataIndex, int teamId, Node* viewTemplate, Vec3 pos) {
  SpawnHeroArgs* args = MakeArgs();
  *args = {teamId, viewTemplate, pos, false, playDataIndex};
  Enqueue(args);
}

}  // namespace Veltharn::Run::Model
