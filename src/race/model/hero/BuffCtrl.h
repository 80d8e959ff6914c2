#pragma once
#include <array>

#include "race/model/hero/BuffSet.h"

namespace Veltharn::Run::Model {

// A runner's buffs. Each is held under a key; adding one whose key is held already only restarts that one.
class BuffCtrl {
 public:
  ~BuffCtrl() { Clear(); }

  void AddBuff(const void* key, const Setting::BuffData& buffData);
  void AddBuff(const Setting::BuffData& buffData) { AddBuff(buffData.GetKey(), buffData); }
  void AddBuffs(const std::vector<Setting::BuffData>& buffDatas);
  // Ends buffs without a duration; others run out by themselves.
  void RemoveBuff(const void* key);
  void RemoveBuff(const Setting::BuffData& buffData) { RemoveBuff(buffData.GetKey()); }
  void RemoveBuffs(const std::vector<Setting::BuffData>& buffDatas);

  BuffSet* GetBuffSet(Setting::BuffType buffType, bool makeIfNull);
  float GetMultiply(Setting::BuffType buffType);
  float GetAdd(Setting::BuffType buffType);
  float GetBuffedVal(Setting::BuffType buffType, float baseValue);
  void UpdateBuffVal(bool forced);
  void CountTimer(float elapsedTime, float unscaledElapsedTime);
  void Clear();

 private:
  Buff* Find(const void* key) const;

  std::array<BuffSet*, Setting::BuffData::BuffTypeSize> _buffSets{};  // made when a buff of the kind comes
};

}  // namespace Veltharn::Run::Model
