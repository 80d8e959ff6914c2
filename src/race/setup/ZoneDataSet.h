#pragma once
#include <optional>
#include <unordered_set>

#include "race/setup/MobData.h"

namespace Veltharn::Run::Setting {

// A hit area carried by a skill, an item or an effect.
struct ZoneData {
  RectSetData rects;
  bool destroyObstacles = false, hitFlyObstacles = false;
  bool eatTreasure = false, absorb = false;
  Ref<Node> absorberTr;
  bool changeTreasure = false;
  std::vector<Template> changeFroms;
  Template changeTo;
  MobSplitData::SplitType splitType = MobSplitData::SplitType::None;
  Template splitTemplate;
  HitEnemyData hitEnemyData;
  FIELDS(engine::NoBase, rects, destroyObstacles, hitFlyObstacles, eatTreasure, absorb, absorberTr,
         changeTreasure, changeFroms, changeTo, splitType, splitTemplate, hitEnemyData)

  void GetChangeFromSet(std::unordered_set<const Node*>& set) const;
  void ReadTemplates() const;
};

// One zone of a set; its node switched on means the zone is on.
class ZoneDataContainer : public engine::Component {
 public:
  ZoneData data;
  FIELDS(Component, data)

  void RestoreSceneValues();  // of the hit

 private:
  std::optional<HitEnemyData> _sceneHit;
};

class ZoneDataSet : public engine::Component {
 public:
  std::vector<Ref<ZoneDataContainer>> zones;
  bool hideIfNotMine = false;  // shown and acting for the user's own runner only
  FIELDS(Component, zones, hideIfNotMine)

  void SetItemType(ItemType type);
  void SetHitEnemyBuffMul(BuffType type, float value);
  void SetHitEnemyBuffAdd(BuffType type, float value);
  void SetHitEnemyScore(int score);
  void RestoreSceneValues();
  void ReadTemplates() const;
};

}  // namespace Veltharn::Run::Setting
