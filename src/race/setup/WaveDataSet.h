/*
 * Describes courses in layers: a set holds entries by map type, an entry lists waves with their
 * offsets, and each offset refers to a container with the mobs. Since containers are referenced
 * and not held, several offsets can share one wave. GetData picks the entry for a map type.
 */
#pragma once
#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::Setting {

struct WaveNoteData {  // one mob, relative to its wave's offset
  Template mobTemplate;
  Vec3 pos;
  FIELDS(engine::NoBase, mobTemplate, pos)
  void ReadTemplate() const;
};

// A group is itself a note, with its own template and position, plus a list of indices.
struct WaveNoteGroupData : WaveNoteData {
  std::vector<int> noteIndices;
  FIELDS(WaveNoteData, noteIndices)
};

struct WaveData {
  std::vector<WaveNoteData> notes;  // sorted by x: they spawn in this order
  std::vector<WaveNoteGroupData> groups;
  FIELDS(engine::NoBase, notes, groups)
  void ReadTemplates() const;
};

class WaveDataContainer : public engine::Component {
 public:
  WaveData data;
  FIELDS(Component, data)
};

struct WaveDataOffset {
  // Added to a note's x: offset 2000 and pos.x 150 put the mob at 2150.
  int offset_x = 0;
  Ref<WaveDataContainer> data;
  FIELDS(engine::NoBase, offset_x, data)
};

// The course of each map type.
class WaveDataSet : public engine::Component {
 public:
  struct Data {
    int mapType = 0;
    std::vector<WaveDataOffset> waves;
    bool waveLoop = false;
    int waveLoopDist_x = 0;
    bool itemHelp = false;
    ItemType itemHelpType = ItemType::None;
    bool speedBattleHelp = false;
    bool ignoreTutoSpawnEnemy = false, changeTutoEnemy = false;
    float tutoEnemyDist_x = 0, tutoEnemyPos_y = 0;
    bool ignoreTutoEnemyUseItem = false;
    FIELDS(engine::NoBase, mapType, waves, waveLoop, waveLoopDist_x, itemHelp, itemHelpType, speedBattleHelp,
           ignoreTutoSpawnEnemy, changeTutoEnemy, tutoEnemyDist_x, tutoEnemyPos_y, ignoreTutoEnemyUseItem)
  };
  // Each entry needs its own mapType, as GetData does not get past the first match.
  std::vector<Data> _dataArr;
  FIELDS(Component, _dataArr)
  const Data* GetData(int mapType) const;
};

}  // namespace Veltharn::Run::Setting
