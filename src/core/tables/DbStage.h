#pragma once
#include "core/DbTable.h"
#include "engine/Fields.h"

namespace Veltharn {

INT_COLUMNS(DbStage, tier, map_type)
STR_COLUMNS(DbStage, scene, element_json, icon)
LOCAL_COLUMNS(DbStage, name)

class DbStage_Record : public DbRecord<DbStage_Int, DbStage_Str, DbStage_Local> {
 public:
  struct ElementFromJson {
    int grade = 0;
    float chance = 0;  // share of all draws
    int max = 0, min = 0;
    FIELDS(engine::NoBase, grade, chance, max, min)
  };
  // Draws what a pocket holds.
  bool TryGetElement(int& grade, int& count) const;
};

// The tracks. A world (map tier) has one for each map type.
class DbStage : public DbTable<DbStage, DbStage_Record> {
 public:
  static constexpr auto File = "stage";
  static constexpr int RIZUDE_MAP_TIER = 1001;  // the league's tracks

  bool TryGetElement(int mapTier, int mapType, int& grade, int& count) const;
  bool TryGetMapNameLocalStr(int mapTier, int mapType, std::string& text) const;
  bool TryGetMapIconStr(int mapTier, int mapType, std::string& icon) const;

 private:
  const DbStage_Record* Find(int mapTier, int mapType) const;
};

}  // namespace Veltharn
