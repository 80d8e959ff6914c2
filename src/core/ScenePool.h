// Scene objects for reuse, made from templates. What is given back comes out again from the next frame on.
#pragma once
#include <deque>
#include <memory>
#include <unordered_map>
#include <vector>

#include "core/RoutineTimer.h"
#include "engine/App.h"

namespace Veltharn {

// The way back from a pooled object to its pool.
class IScenePooler {
 public:
  virtual ~IScenePooler() = default;
  virtual engine::Component* GetTemplate() const = 0;
  virtual void Pooling() = 0;
};

// Base of the component through which a pooled object is used.
class IScenePooled {
 public:
  virtual ~IScenePooled() = default;
  std::shared_ptr<IScenePooler> pooler;  // none until it is first handed out by a ScenePooler
  bool isPooled = false;                 // lies in its pool
};

template <class T>
class ScenePool : public engine::Object {
 public:
  // With `makeRoot` the objects get a node of their own below the parent.
  explicit ScenePool(T* original, engine::Node* parentTr = nullptr, bool makeRoot = false)
      : _template(original), _parentTr(parentTr) {
    if (makeRoot) _parentTr = engine::Node::Make(original ? original->node().name : "---", parentTr);
  }

  T* GetTemplate() const { return _template.get(); }

  // Inactive; null without a template.
  T* MakeItem() {
    UpdateRecycler();
    if (!_pool.empty()) {
      T* item = _pool.front().get();
      _pool.pop_front();
      if (item) {
        item->isPooled = false;
        return item;
      }
    }
    return InstantiateTemplate();
  }
  void DestroyItem(T* item) {
    if (!item || item->isPooled) return;
    item->node().SetActive(false);
    item->isPooled = true;
    UpdateRecycler();
    _recyclingStartFrame = engine::App::Get().time.frame;
    _recycler.push_back(item);
  }
  static void DestroyItem(T* item, ScenePool* pool) {
    if (!item) return;
    if (pool) return pool->DestroyItem(item);
    item->node().SetActive(false);
    item->node().Destroy();
  }

  void SetPooledCount(int count) {
    for (int missing = count - static_cast<int>(_pool.size() + _recycler.size()); missing > 0; --missing) {
      T* item = InstantiateTemplate();
      if (!item) return;
      DestroyItem(item);
    }
  }
  // Objects in use stay, and may still be given back.
  void Clear() {
    for (auto* queue : {&_recycler, &_pool})
      for (const auto& item : std::exchange(*queue, {}))
        if (T* alive = item.get()) alive->node().Destroy();
    _recyclingStartFrame = 0;
  }

 private:
  void UpdateRecycler() {
    if (_recycler.empty() || engine::App::Get().time.frame == _recyclingStartFrame) return;
    _pool.insert(_pool.end(), _recycler.begin(), _recycler.end());
    _recycler.clear();
  }
  T* InstantiateTemplate() {
    if (!_template) return nullptr;
    engine::Node& made = _template.get()->node().Instantiate(_parentTr.get());
    made.SetActive(false);
    return made.Get<T>();
  }

  engine::Ref<T> _template;
  engine::Ref<engine::Node> _parentTr;
  std::deque<engine::Ref<T>> _pool, _recycler;
  uint64_t _recyclingStartFrame = 0;
};

// One pool for each template.
template <class T>
class ScenePoolSet {
 public:
  explicit ScenePoolSet(engine::Node* parentTr = nullptr, bool makeIndividualParent = false)
      : _parentTr(parentTr), _makeIndividualParent(makeIndividualParent) {}

  ScenePool<T>* GetPool(T* original, bool makeIfEmpty) {
    if (!original) return nullptr;
    const auto found = _poolDic.find(original);
    // Another template may have come to lie where a destroyed one was.
    if (found != _poolDic.end() && found->second->GetTemplate() == original) return found->second;
    if (!makeIfEmpty) return nullptr;
    _pools.push_back(std::make_unique<ScenePool<T>>(original, _parentTr.get(), _makeIndividualParent));
    return _poolDic[original] = _pools.back().get();
  }

  void SetPooledCount(int count) {
    if (count < 1) return;
    for (const auto& pool : _pools) pool->SetPooledCount(count);
  }
  // Fills pool after pool and lets a frame pass whenever the time slice is over. To be started on a component
  // that does not outlive this set.
  engine::Routine SetPooledCountAsync(int count, RoutineTimer* timer = nullptr) {
    RoutineTimer own;
    if (!timer) timer = &own;
    if (count <= 0) co_return;
    timer->Start();
    for (size_t i = 0, end = _pools.size(); i < end; ++i) {
      if (timer->IsTimeOver()) {
        timer->Stop();
        co_await engine::NextFrame{};
        timer->Start();
      }
      _pools[i]->SetPooledCount(count);
    }
  }
  void Clear() {
    for (const auto& pool : _pools) pool->Clear();
  }

 private:
  engine::Ref<engine::Node> _parentTr;
  bool _makeIndividualParent;
  std::vector<std::unique_ptr<ScenePool<T>>> _pools;
  std::unordered_map<const T*, ScenePool<T>*> _poolDic;
};

template <class T>
class ScenePooler final : public IScenePooler {
 public:
  ScenePooler(T* item, ScenePool<T>* pool) : _t(item), _pool(pool) {}

  // Linked to its pool for life.
  static T* MakeItem(ScenePool<T>* pool) {
    T* item = pool ? pool->MakeItem() : nullptr;
    if (item && !item->pooler) item->pooler = std::make_shared<ScenePooler>(item, pool);
    return item;
  }
  // Gives it back to where it came from, or destroys it.
  static void Pooling(T* item) {
    if (!item) return;
    if (const auto pooler = item->pooler)
      pooler->Pooling();
    else
      ScenePool<T>::DestroyItem(item, nullptr);
  }

  engine::Component* GetTemplate() const override {
    const auto* pool = _pool.get();
    return pool ? pool->GetTemplate() : nullptr;
  }
  void Pooling() override { ScenePool<T>::DestroyItem(_t, _pool.get()); }

 private:
  T* _t;
  engine::Ref<ScenePool<T>> _pool;  // objects may outlive it
};

}  // namespace Veltharn
