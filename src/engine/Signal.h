// Lists of handlers. Running one walks a snapshot, so a handler may add, remove or destroy whatever it likes.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Object.h"

namespace Veltharn::engine {

// Keeps a handler connected; dropping it disconnects.
class Connection {
 public:
  Connection() = default;
  explicit Connection(std::shared_ptr<bool> alive) : alive_(std::move(alive)) {}
  Connection(Connection&&) = default;
  Connection& operator=(Connection&& other) noexcept {
    Disconnect();
    alive_ = std::move(other.alive_);
    return *this;
  }
  ~Connection() { Disconnect(); }
  void Disconnect() {
    if (alive_) *alive_ = false;
    alive_.reset();
  }
  explicit operator bool() const { return alive_ && *alive_; }

 private:
  std::shared_ptr<bool> alive_;
};

template <class... Args>
class Signal {
 public:
  using Handler = std::function<void(Args...)>;

  // Until the connection is dropped.
  template <class F>
  [[nodiscard]] Connection Connect(F handler) {
    auto alive = std::make_shared<bool>(true);
    Append({Taking(std::move(handler)), {}, alive, {}});
    return Connection(std::move(alive));
  }
  // Until the owner is destroyed.
  template <class F>
  void Add(const Object* owner, F handler) {
    Append({Taking(std::move(handler)), Owned(owner), {}, {}});
  }
  // A member operation; `Remove` with the same two takes one such entry off again.
  template <class T, class R, class... A>
  void Add(T* target, R (T::*operation)(A...)) {
    Append({[target, operation](Args... args) { (target->*operation)(args...); },
            Owned(target),
            {},
            Key(target, operation)});
  }
  template <class T, class R, class... A>
  void Remove(T* target, R (T::*operation)(A...)) {
    if (!handlers_) return;
    const std::string key = Key(target, operation);
    for (size_t i = 0; i < handlers_->size(); ++i)
      if ((*handlers_)[i].key == key) {
        Own();
        handlers_->erase(handlers_->begin() + i);
        return;
      }
  }
  // Replaces all handlers by this one.
  template <class F>
  void Set(const Object* owner, F handler) {
    Clear();
    Add(owner, std::move(handler));
  }
  void Clear() { handlers_.reset(); }
  bool Empty() const { return !handlers_ || handlers_->empty(); }

  void operator()(Args... args) const {
    const auto snapshot = handlers_;  // stays whole: changes meanwhile go to a copy
    if (!snapshot) return;
    for (const Entry& entry : *snapshot)
      if (entry.Alive()) entry.handler(args...);
  }

 private:
  struct Entry {
    Handler handler;
    std::shared_ptr<Life> owner;
    std::shared_ptr<bool> connected;
    std::string key;
    bool Alive() const { return (!owner || owner->object) && (!connected || *connected); }
  };
  // A handler may take the arguments or none.
  template <class F>
  static Handler Taking(F handler) {
    if constexpr (std::is_invocable_v<F&, Args...>) {
      return handler;
    } else {
      if constexpr (std::is_constructible_v<bool, F&>)
        if (!handler) return {};
      return [handler = std::move(handler)](Args...) { handler(); };
    }
  }
  static std::shared_ptr<Life> Owned(const Object* owner) {
    if (!owner) return {};
    Life* life = owner->life();
    ++life->refs;
    return {life, [](Life* l) {
              if (--l->refs == 0) delete l;
            }};
  }
  template <class T, class Op>
  static std::string Key(T* target, Op operation) {
    std::string key(sizeof target + sizeof operation, '\0');
    __builtin_memcpy(key.data(), &target, sizeof target);
    __builtin_memcpy(key.data() + sizeof target, &operation, sizeof operation);
    return key;
  }
  void Own() {
    if (!handlers_)
      handlers_ = std::make_shared<std::vector<Entry>>();
    else if (handlers_.use_count() > 1)
      handlers_ = std::make_shared<std::vector<Entry>>(*handlers_);
  }
  void Append(Entry entry) {
    if (!entry.handler) return;
    Own();
    std::erase_if(*handlers_, [](const Entry& e) { return !e.Alive(); });
    handlers_->push_back(std::move(entry));
  }

  std::shared_ptr<std::vector<Entry>> handlers_;
};

// A callback that does nothing once its owner is destroyed. For answers of requests, ads and dialogs.
template <class F>
auto Guard(const Object* owner, F f) {
  return [owner = Ref<const Object>(owner), f = std::move(f)](auto&&... args) mutable {
    if (owner) f(std::forward<decltype(args)>(args)...);
  };
}

}  // namespace Veltharn::engine
