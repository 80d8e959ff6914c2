#pragma once
#include "core/ClassPool.h"
#include "race/model/hero/Buff.h"

namespace Veltharn::Run::Model {

// All buffs of one kind that a runner has, folded into one factor and one addend. Pooled.
class BuffSet {
 public:
  void Set(ClassPool<Buff>* buffPool);
  void AddBuff(const void* key, const Setting::BuffData& data);
  Buff* Find(const void* key) const;
  void UpdateBuffVal(bool forced);
  void CountTimer(float elapsedTime, float unscaledElapsedTime);
  float GetMultiply() const { return _multiply; }
  float GetAdd() const { return _add; }
  void Clear();

 private:
  void DestroyBuff(Buff* buff);

  Buff* _head = nullptr;  // the newest
  float _multiply = 1, _add = 0;
  bool _dirty = false;
  ClassPool<Buff>* _buffPool = nullptr;
};

}  // namespace Veltharn::Run::Model
