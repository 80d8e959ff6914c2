#pragma once
#include <unordered_set>

#include "race/setup/ZoneDataSet.h"

namespace Veltharn::Run::Model {
class VhRectSet;
class Altimeter;
}  // namespace Veltharn::Run::Model

namespace Veltharn::Run::Setting {

class IHero;

// What runners, zones and moving bodies ask of the things on the course. Shapes may be missing: then nothing
// is hit.
class IMobMngr {
 public:
  using VhRectSet = Model::VhRectSet;
  using Altimeter = Model::Altimeter;
  using SplitType = MobSplitData::SplitType;

  virtual ~IMobMngr() = default;
  virtual bool DoesHitObstacle(VhRectSet* collider) = 0;
  virtual bool DoesHitObstacleEnemy(IHero* hero) = 0;
  virtual void HitObstacle(VhRectSet* collider, bool hitFly, SplitType splitType, Node* splitTemplate) = 0;
  virtual void HitObstacleEnemy(IHero* hero, bool hitFly) = 0;
  virtual void HitTreasure(VhRectSet* collider, const ZoneData& zoneData, Node* absorberRootTr,
                           const std::unordered_set<const Node*>& changeFromSet) = 0;
  virtual void HitTreasure(VhRectSet* collider) = 0;
  // `deltaToHit_y`: how far the probe must rise (negative: drop) to rest on the ground that was found.
  virtual bool TryGetGroundPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float moveDelta_x,
                               float& deltaToHit_y, engine::Quat& rotAtHit) = 0;
  virtual bool TryGetLandingPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float& deltaToHit_y,
                                engine::Quat& rotAtHit) = 0;
  virtual void UpdateMobAltimeter(Altimeter* altimeter, VhRectSet* collider, float moveDelta_x) = 0;
  virtual void SetTutoHighlightedObstacle(float pos_x, float pos_y) = 0;
  virtual Node* GetTutoHighlightedObstacleTr() = 0;
};

}  // namespace Veltharn::Run::Setting
