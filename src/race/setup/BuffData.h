#pragma once
#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Setting {

struct BuffData {
  enum class BuffType { None, Speed, Damage, ObstacleScore, TreasureScore, Coin };
  friend constexpr std::string_view EnumNames(BuffType) {
    return "None,Speed,Damage,ObstacleScore,TreasureScore,Coin";
  }
  static constexpr int BuffTypeSize = 5;  // without None

  BuffType buffType = BuffType::None;
  float multiply = 0, add = 0, duration = 0;
  int groupId = 0;  // from 1 on, a runner holds one buff of a group at a time
  FIELDS(engine::NoBase, buffType, multiply, add, duration, groupId)

  static constexpr int BuffTypeToArrIndex(int type) { return type > 0 ? type - 1 : 0; }
  static constexpr int BuffTypeToArrIndex(BuffType type) {
    return BuffTypeToArrIndex(static_cast<int>(type));
  }
  static void SetMulVal(std::vector<BuffData>& buffs, BuffType type, float value);
  static void SetAddVal(std::vector<BuffData>& buffs, BuffType type, float value);

  // Under which an applied buff is stored: itself, or one object shared by its group.
  const void* GetKey() const;
  static const void* GetGroupKey(int groupId);
  static void ClearGroupKeys();
};
using BuffType = BuffData::BuffType;

}  // namespace Veltharn::Run::Setting
