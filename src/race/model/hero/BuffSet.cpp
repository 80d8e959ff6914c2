/*
 * Holds buffs in a linked list drawn from a pool and caches their combined factor and addend.
 * AddBuff and removals in CountTimer set _dirty, and UpdateBuffVal then recomputes the cache. Set
 * has to come first, also after Clear, which drops the pool pointer too.
 */
#include "race/model/hero/BuffSet.h"

namespace Veltharn::Run::Model {

void BuffSet::Set(ClassPool<Buff>* buffPool) {
  Clear();
  _buffPool = buffPool;
}

void BuffSet::AddBuff(const void* key, const Setting::BuffData& data) {
  Buff* buff = _buffPool->MakeItem();
  buff->Set(key, data);
  buff->SetNext(_head);
  _head = buff;
  _dirty = true;
}

Buff* BuffSet::Find(const void* key) const {
  Buff* buff = _head;
  while (buff && buff->GetKey() != key) buff = buff->GetNext();
  return buff;
}

void BuffSet::UpdateBuffVal(bool forced) {
  if (!forced && !_dirty) return;
  _dirty = false;
  _multiply = 1;
  _add = 0;
  for (const Buff* buff = _head; buff; buff = buff->GetNext()) {
    // Factors multiply: 0.5 and 0.2 give 1.5 * 1.2 = 1.8, not 1.7.
    _multiply *= 1 + buff->GetMultiply();
    _add += buff->GetAdd();
  }
}

void BuffSet::CountTimer(float elapsedTime, float unscaledElapsedTime) {
  Buff* last = nullptr;
  for (Buff* buff = _head; buff;) {
    // Read before DestroyBuff, which clears the buff and its link.
    Buff* next = buff->GetNext();
    buff->CountTimer(elapsedTime, unscaledElapsedTime);
    if (buff->IsOn()) {
      last = buff;
    } else {
      last ? last->SetNext(next) : void(_head = next);
      DestroyBuff(buff);
      _dirty = true;
    }
    buff = next;
  }
}

void BuffSet::Clear() {
  while (Buff* buff = _head) {
    _head = buff->GetNext();
    DestroyBuff(buff);
  }
  *this = {};
}

void BuffSet::DestroyBuff(Buff* buff) {
  buff->Clear();
  _buffPool->DestroyItem(buff);
}

}  // namespace Veltharn::Run::Model
