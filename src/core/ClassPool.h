#pragma once

namespace Veltharn {

// Plain objects for reuse. One given back is free at once, and comes out again after those given back
// before it. The pool never clears objects; it owns all that it has made.
template <class T>
class ClassPool {
 public:
  ClassPool() = default;
  ClassPool(const ClassPool&) = delete;
  ClassPool& operator=(const ClassPool&) = delete;
  ~ClassPool() {
    if (_deleteAll) _deleteAll(*this);
  }

  T* MakeItem() {
    if (!_first) return Make();
    Slot* slot = _first;
    _first = slot->nextFree;
    slot->free = false;
    return slot;
  }
  // Only what this pool has made. An object that is free already stays where it is.
  void DestroyItem(T* item) {
    Slot* slot = static_cast<Slot*>(item);
    if (!slot || slot->free) return;
    slot->free = true;
    slot->nextFree = nullptr;
    (_first ? _last->nextFree : _first) = slot;
    _last = slot;
  }
  void Clear() {
    if (_first) Delete([](const Slot& slot) { return slot.free; });
    _first = _last = nullptr;
  }

 private:
  struct Slot : T {
    Slot *nextFree = nullptr, *nextMade = nullptr;
    bool free = false;
  };

  T* Make() {
    // Kept as a pointer, so that a pool can be a member where its type is only declared.
    _deleteAll = [](ClassPool& pool) { pool.Delete([](const Slot&) { return true; }); };
    Slot* slot = new Slot;
    slot->nextMade = _made;
    _made = slot;
    return slot;
  }
  template <class F>
  void Delete(F chosen) {
    for (Slot** link = &_made; *link;) {
      Slot* slot = *link;
      if (chosen(*slot)) {
        *link = slot->nextMade;
        delete slot;
      } else {
        link = &slot->nextMade;
      }
    }
  }

  Slot *_first = nullptr, *_last = nullptr, *_made = nullptr;
  void (*_deleteAll)(ClassPool&) = nullptr;
};

}  // namespace Veltharn
