/*
 * Pairs templates with the nodes they spawn at and holds the timing of the spawner. ReadTemplates
 * goes over the same list to register the templates before they are needed.
 */
#pragma once
#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::Setting {

// What mobs, items and skills spawn.
struct MobSpawningData {
  struct TemplatePos {
    Template mobTemplate;
    Ref<Node> spawnPos;
    FIELDS(engine::NoBase, mobTemplate, spawnPos)
  };
  bool hasSpawner = false;
  bool spawnEvenIfNotMine = false;
  bool spawnAtSnowAnchor = false;
  std::vector<TemplatePos> templatePosArr;
  float startTime = 0;
  bool hasInterval = false;
  float interval = 0;
  bool hasEndTime = false;
  float endTime = 0;
  FIELDS(engine::NoBase, hasSpawner, spawnEvenIfNotMine, spawnAtSnowAnchor, templatePosArr, startTime,
         hasInterval, interval, hasEndTime, endTime)

  ItemType GetItemType() const { return _itemType; }
  void SetItemType(ItemType type) { _itemType = type; }
  void ReadTemplates() const;

 private:
  // Not in FIELDS: it stays None until code calls SetItemType.
  ItemType _itemType = ItemType::None;
};

}  // namespace Veltharn::Run::Setting
