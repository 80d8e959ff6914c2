/*
 * Applies a zone's effects while its collider can be read. ColliderHit works out from _data what
 * the zone acts on, refreshes the collider and passes it to GlobalHandler for obstacles, treasure
 * and runners. _wasZoneOn links one call to the next, so a zone that has just come on starts with
 * a fresh hit history. Without data from Set, ColliderHit does nothing.
 */
#include "race/model/course/Zone.h"

#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;

void Zone::Set(const Setting::ZoneData* data, Node* zoneTr) {
  Clear();
  _data = data;
  if (data) _collider.Set(zoneTr, &data->rects, Field::instance().tr(), &ModelArgs::instance().rectPool);
}

void Zone::Clear() {
  _data = nullptr;
  _collider.Clear(&ModelArgs::instance().rectPool);
  _heroHitHistory.Clear();
  _changeFromSet.clear();
  _hasChangeFromSet = _wasZoneOn = false;
}

void Zone::ColliderHit(HeroId* ownerId) {
  // Turned off up front, so a return before the collider update leaves the zone marked as off and
  // its next active call starts afresh.
  const bool wasZoneOn = std::exchange(_wasZoneOn, false);
  if (!_data || !_collider.CanReadPivotPos()) return;  // not shown
  const bool splits = _data->splitType != Setting::MobSplitData::SplitType::None && _data->splitTemplate;
  const bool hitsObstacles = _data->destroyObstacles || _data->hitFlyObstacles || splits;
  const bool hitsTreasure = _data->eatTreasure || _data->absorb || _data->changeTreasure;
  const bool hitsHeroes = _data->hitEnemyData.hasHitEnemy;
  if (!hitsObstacles && !hitsTreasure && !hitsHeroes) return;

  _collider.UpdateRects(!wasZoneOn);
  if (!wasZoneOn) _heroHitHistory.Init(ownerId ? ownerId->teamId() : HeroId::NullTeamId);
  _wasZoneOn = true;

  HeroId* user = HeroId::userControlled();
  if (!user || !user->alive()) return;
  GlobalHandler& hub = GlobalHandler::instance();
  // A zone owned by another runner skips obstacles and treasure and can hit runners only.
  if (!ownerId || ownerId->onUserControl()) {  // the course belongs to the user's race
    if (hitsObstacles)
      hub.HitObstacle(&_collider, _data->hitFlyObstacles, _data->splitType, _data->splitTemplate.get());
    if (hitsTreasure) {
      // The set is built once, when first needed, and then kept until Clear.
      if (_data->changeTreasure && !std::exchange(_hasChangeFromSet, true))
        _data->GetChangeFromSet(_changeFromSet);
      hub.HitTreasure(&_collider, *_data, user->viewTr(), _changeFromSet);
    }
  }
  if (hitsHeroes) hub.CheckZoneHitHero(_data->hitEnemyData, ownerId, &_collider, _heroHitHistory);
}

}  // namespace Veltharn::Run::Model
