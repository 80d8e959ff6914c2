/*
 * Keeps at most one BuffSet per buff type and routes calls to it. AddBuff puts a buff into its
 * set, CountTimer removes those that have ended, and UpdateBuffVal folds the rest into the numbers
 * that the getters return, so a change shows only after UpdateBuffVal. Sets and buffs come from
 * the pools in ModelArgs and go back there in Clear.
 */
#include "race/model/hero/BuffCtrl.h"

#include "race/model/course/ModelArgs.h"

namespace Veltharn::Run::Model {

using Setting::BuffData;
using Setting::BuffType;

void BuffCtrl::AddBuff(const void* key, const BuffData& buffData) {
  // The search covers all types, so a key held under one type also blocks adding it under another.
  if (Buff* held = Find(key)) {
    held->StartTimer();  // keeps the values that it came with
  } else if (BuffSet* buffSet = GetBuffSet(buffData.buffType, true)) {
    buffSet->AddBuff(key, buffData);
  }
}

void BuffCtrl::AddBuffs(const std::vector<BuffData>& buffDatas) {
  for (const BuffData& buffData : buffDatas) AddBuff(buffData);
}

void BuffCtrl::RemoveBuff(const void* key) {
  // Just switches the buff off; it leaves its set at the next CountTimer, and an AddBuff with the
  // same key before that turns it on again.
  if (Buff* held = Find(key)) held->StopIfNoDuration();
}

void BuffCtrl::RemoveBuffs(const std::vector<BuffData>& buffDatas) {
  for (const BuffData& buffData : buffDatas) RemoveBuff(buffData);
}

BuffSet* BuffCtrl::GetBuffSet(BuffType buffType, bool makeIfNull) {
  const size_t index = BuffData::BuffTypeToArrIndex(buffType);
  if (index >= _buffSets.size()) return nullptr;
  BuffSet*& buffSet = _buffSets[index];
  if (!buffSet && makeIfNull) {
    buffSet = ModelArgs::instance().buffSetPool.MakeItem();
    buffSet->Set(&ModelArgs::instance().buffPool);
  }
  return buffSet;
}

float BuffCtrl::GetMultiply(BuffType buffType) {
  const BuffSet* buffSet = GetBuffSet(buffType, false);
  return buffSet ? buffSet->GetMultiply() : 1;
}

float BuffCtrl::GetAdd(BuffType buffType) {
  const BuffSet* buffSet = GetBuffSet(buffType, false);
  return buffSet ? buffSet->GetAdd() : 0;
}

float BuffCtrl::GetBuffedVal(BuffType buffType, float baseValue) {
  const BuffSet* buffSet = GetBuffSet(buffType, false);
  // A base of 10 with a factor of 1.5 and an addend of 2 gives 17: the addend is not multiplied.
  return buffSet ? buffSet->GetAdd() + buffSet->GetMultiply() * baseValue : baseValue;
}

void BuffCtrl::UpdateBuffVal(bool forced) {
  for (BuffSet* buffSet : _buffSets)
    if (buffSet) buffSet->UpdateBuffVal(forced);
}

void BuffCtrl::CountTimer(float elapsedTime, float unscaledElapsedTime) {
  for (BuffSet* buffSet : _buffSets)
    if (buffSet) buffSet->CountTimer(elapsedTime, unscaledElapsedTime);
}

void BuffCtrl::Clear() {
  for (BuffSet*& buffSet : _buffSets) {
    if (!buffSet) continue;
    buffSet->Clear();
    ModelArgs::instance().buffSetPool.DestroyItem(buffSet);
    buffSet = nullptr;
  }
}

Buff* BuffCtrl::Find(const void* key) const {
  for (const BuffSet* buffSet : _buffSets)
    if (Buff* buff = buffSet ? buffSet->Find(key) : nullptr) return buff;
  return nullptr;
}

}  // namespace Veltharn::Run::Model
