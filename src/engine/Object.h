// Weak references to things that may be destroyed: nodes and components.
#pragma once
#include <cstddef>
#include <new>
#include <type_traits>
#include <utility>

namespace Veltharn::engine {

class Object;

// Shared by an object and all references to it; outlives the object while a reference is left.
struct Life {
  Object* object;
  int refs;
};

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() { EndLife(); }

  Life* life() const {
    if (!life_) life_ = new Life{const_cast<Object*>(this), 1};
    return life_;
  }

 protected:
  // From here on every reference reads "missing".
  void EndLife() {
    if (!life_) return;
    life_->object = nullptr;
    if (--life_->refs == 0) delete life_;
    life_ = nullptr;
  }

 private:
  mutable Life* life_ = nullptr;
};

// A reference that turns missing when its target is destroyed. Calls through a missing reference reach a
// fresh neutral object: setters do nothing that lasts, getters give the constructed value. Code that has a
// real decision to make asks `if (ref)`.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) { Bind(target); }
  Ref(T& target) { Bind(&target); }
  Ref(const Ref& other) : life_(other.life_), target_(other.target_) { Hold(); }
  Ref(Ref&& other) noexcept : life_(other.life_), target_(other.target_) {
    other.life_ = nullptr;
    other.target_ = nullptr;
  }
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other) {
    Bind(other.get());
  }
  ~Ref() { Drop(); }
  Ref& operator=(const Ref& other) {
    if (this != &other) {
      Drop();
      life_ = other.life_;
      target_ = other.target_;
      Hold();
    }
    return *this;
  }
  Ref& operator=(Ref&& other) noexcept {
    std::swap(life_, other.life_);
    std::swap(target_, other.target_);
    return *this;
  }

  T* get() const { return life_ && life_->object ? target_ : nullptr; }
  explicit operator bool() const { return get() != nullptr; }
  T* operator->() const {
    T* target = get();
    return target ? target : &Neutral();
  }
  T& operator*() const { return *operator->(); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

 private:
  void Bind(T* target) {
    if (!target) return;
    const Object* object;
    if constexpr (std::is_base_of_v<Object, T>) {
      object = target;
    } else {
      object = dynamic_cast<const Object*>(target);  // an interface of a component
    }
    if (!object) return;
    life_ = object->life();
    target_ = target;
    Hold();
  }
  void Hold() {
    if (life_) ++life_->refs;
  }
  void Drop() {
    if (life_ && --life_->refs == 0) delete life_;
    life_ = nullptr;
    target_ = nullptr;
  }

  // A few in turn, since a call through one may reach another of the same type.
  static T& Neutral() {
    static_assert(!std::is_abstract_v<T>, "ask `if (ref)` before calling through an interface");
    struct Slot {
      alignas(T) std::byte bytes[sizeof(T)];
      bool used;
    };
    static Slot slots[4];
    static unsigned next;
    Slot& slot = slots[next++ % 4];
    if (slot.used) reinterpret_cast<T*>(slot.bytes)->~T();
    slot.used = true;
    return *new (slot.bytes) T;
  }

  Life* life_ = nullptr;
  T* target_ = nullptr;
};

}  // namespace Veltharn::engine
