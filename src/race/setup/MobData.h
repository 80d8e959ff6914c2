/*
 * Holds the settings of one mob on the course as plain data. Spawning, hitting and splitting sit
 * in nested structs; ReadTemplates asks the spawning and hit parts for their templates, and
 * SetItemType passes the item type on to the hit part.
 */
#pragma once
#include "race/setup/HitEnemyData.h"
#include "race/setup/MobSpawningData.h"

namespace Veltharn::Run::Setting {

// Where the pieces of a broken obstacle fly from.
struct MobSplitData {
  enum class SplitType { None, Jelly1, Jelly3, Coin };
  friend constexpr std::string_view EnumNames(SplitType) { return "None,Jelly1,Jelly3,Coin"; }
  // None has no slot of its own, so this is one less than the number of enumerators; mobSplitDatas
  // takes its length from it.
  static constexpr int SplitTypeSize = 3;
  std::vector<Vec3> localPosArr;
  FIELDS(engine::NoBase, localPosArr)
  static constexpr int GetDataArrIndex(int type) { return type > 0 ? type - 1 : 0; }
  // Jelly1 gives 0, Jelly3 gives 1 and Coin gives 2. None also gives 0, so the index alone cannot
  // tell it from Jelly1.
  static constexpr int GetDataArrIndex(SplitType type) { return GetDataArrIndex(static_cast<int>(type)); }
};

// Everything on the course that is no runner: ground, obstacles, treasure.
struct MobData {
  enum class TreasureType {
    None,
    Item,
    HpPortion,
    CurePortion,
    Booster,
    Supersizing,
    Wing,
    Siren,
    RandomBox,
    Pocket
  };
  friend constexpr std::string_view EnumNames(TreasureType) {
    return "None,Item,HpPortion,CurePortion,Booster,Supersizing,Wing,Siren,RandomBox,Pocket";
  }
  bool ground = false, foothold = false, obstacle = false, treasure = false, immortal = false;
  int score = 0, coin = 0;
  TreasureType treasureType = TreasureType::None;
  int treasureValue = 0;
  RectSetData triggerArea;
  bool triggerByFalling = false;
  RectSetData rectColliders;
  Vec2 moveSpeed;
  bool followGround = false;
  bool hasLifeTime = false;
  float lifeTime = 0;
  MobSpawningData mobSpawningData;
  HitEnemyData hitEnemyData;
  std::array<MobSplitData, MobSplitData::SplitTypeSize> mobSplitDatas;  // by kind of piece
  // Taken as start speed and constant acceleration, these rise for 500 / 1000 = 0.5 s, to a height
  // of 125.
  Vec2 _hitFlyInitSpeed{1000, 500}, _hitFlyAcc{0, -1000};
  FIELDS(engine::NoBase, ground, foothold, obstacle, treasure, immortal, score, coin, treasureType,
         treasureValue, triggerArea, triggerByFalling, rectColliders, moveSpeed, followGround, hasLifeTime,
         lifeTime, mobSpawningData, hitEnemyData, mobSplitDatas, _hitFlyInitSpeed, _hitFlyAcc)

  void SetItemType(ItemType type) { hitEnemyData.SetItemType(type); }
  void ReadTemplates() const;
};

}  // namespace Veltharn::Run::Setting
