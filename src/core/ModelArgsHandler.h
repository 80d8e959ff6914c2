#pragma once
#include <functional>
#include <vector>

#include "core/ClassPool.h"

namespace Veltharn {

// Requests that wait for a fixed moment. T has a `Clear`, run when a request goes back to its pool.
template <class T>
class ModelArgsHandler {
 public:
  using Handler = std::function<void(T*)>;  // owns what it gets, until DestroyArgs

  T* MakeArgs() { return _pool.MakeItem(); }
  void DestroyArgs(T* args) {
    if (!args) return;
    args->Clear();
    _pool.DestroyItem(args);
  }
  void Enqueue(T* args) {
    if (args) _q.push_back(args);
  }
  void Enqueue() { Enqueue(MakeArgs()); }

  void SetHandler(Handler handler, const void* owner = nullptr) {
    _handler = std::move(handler);
    _owner = owner;
  }
  // For an owner that goes away; a later one's handler stays.
  void RemoveHandler(const void* owner) {
    if (_owner == owner) SetHandler({});
  }

  // Delivers in order, with what the handler queues meanwhile.
  void HandleQ() {
    Drain([this](T* args) { _handler ? _handler(args) : DestroyArgs(args); });
  }
  void ClearQ() {
    Drain([this](T* args) { DestroyArgs(args); });
  }

 private:
  template <class F>
  void Drain(F take) {
    while (_next < _q.size()) take(_q[_next++]);
    _q.clear();
    _next = 0;
  }

  std::vector<T*> _q;
  size_t _next = 0;
  ClassPool<T> _pool;
  Handler _handler;
  const void* _owner = nullptr;
};

}  // namespace Veltharn
