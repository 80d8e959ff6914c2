/*
 * Sets a value on every buff of one type in a list, and supplies the address that identifies an
 * applied buff.
 */
#include "race/setup/BuffData.h"

#include <map>

namespace Veltharn::Run::Setting {
namespace {
// Only the address of the char matters: it differs between groups and stays the same while the map
// grows.
std::map<int, std::unique_ptr<char>> groupKeys;
}

void BuffData::SetMulVal(std::vector<BuffData>& buffs, BuffType type, float value) {
  for (BuffData& buff : buffs)
    if (buff.buffType == type) buff.multiply = value;
}

void BuffData::SetAddVal(std::vector<BuffData>& buffs, BuffType type, float value) {
  for (BuffData& buff : buffs)
    if (buff.buffType == type) buff.add = value;
}

const void* BuffData::GetKey() const { return groupId < 1 ? this : GetGroupKey(groupId); }

const void* BuffData::GetGroupKey(int groupId) {
  auto& key = groupKeys[groupId];
  if (!key) key = std::make_unique<char>();
  return key.get();
}

void BuffData::ClearGroupKeys() { groupKeys.clear(); }

}  // namespace Veltharn::Run::Setting
