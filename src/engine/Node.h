// The tree of things: nodes with a place in space, and the components that give them behaviour.
#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/Fields.h"
#include "engine/Routine.h"

namespace Veltharn::engine {

class Node;
class Painter;
class Scene;
struct ClassInfo;

// Base of everything that hangs on a node. Hooks are called by the engine only, and only those that a class
// overrides cost anything. They are public so that the class list can see them.
class Component : public Object {
 public:
  ~Component() override;

  virtual void OnCreate() {}      // once, at the first effective activation
  virtual void OnEnable() {}      // each time it becomes active
  virtual void OnStart() {}       // once, before its first frame
  virtual void OnFrame() {}       // every frame
  virtual void OnTween() {}       // every frame after all routines: widget animations
  virtual void OnAnimate() {}     // every frame after all tweens: animators
  virtual void OnAfterFrame() {}  // every frame after all animators
  virtual void OnLayout() {}      // while layouts settle, possibly several times in a frame
  virtual void OnPreDraw() {}     // right before the picture is drawn; never without one
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  virtual void OnAppPause(bool) {}
  virtual void OnAppQuit() {}
  virtual void OnSizeChanged() {}
  virtual void OnParentChanged() {}

  // The node it hangs on; a neutral one for a component that has none.
  Node& node() const;
  bool active() const { return active_; }  // node effectively active and component switched on
  bool enabled() const { return enabled_; }
  void SetEnabled(bool on);
  const ClassInfo& info() const { return *info_; }

  template <class T>
  T* Get() const;

  RoutineHandle StartRoutine(Routine routine);  // does nothing while inactive
  void StopRoutines();

  template <class Visitor>
  void VisitFields(Visitor&& v) {
    v("enabled", enabled_);
  }

 private:
  friend class Node;
  friend class App;
  void Create();
  void UpdateActive();
  Node* node_ = nullptr;
  const ClassInfo* info_ = nullptr;
  Vec2 size_;  // as told last
  bool enabled_ = true, created_ = false, active_ = false, started_ = false, listed_ = false;
};

// Which hooks a class overrides.
enum Hook : uint32_t {
  HookFrame = 1,
  HookTween = 2,
  HookAnimate = 4,
  HookAfterFrame = 8,
  HookLayout = 16,
  HookPreDraw = 32,
  HookSize = 64,
  HookPause = 128,
  HookQuit = 256,
  HookStart = 512
};

struct ClassInfo {
  std::string name;
  uint32_t hooks = 0;
  bool ownNode = false;  // as a scene element it stands for a node of its own
  bool graphic = false;  // derived from Graphic
  std::unique_ptr<Component> (*create)() = nullptr;
  const FieldTable& (*fields)() = nullptr;
  // Gives a new node what the widget needs beside it, such as the picture of a button.
  void (*prepare)(Node&) = nullptr;
  // What animation clips may call by name.
  std::vector<std::pair<std::string_view, void (*)(Component&)>> operations;

  static const ClassInfo* Find(std::string_view name);
  static std::vector<const ClassInfo*> All();
  static bool Add(ClassInfo& info);
};

template <class T>
ClassInfo& InfoOf() {
  static ClassInfo info = [] {
    ClassInfo i;
#define VH_HOOK(flag, hook, ...) \
  if (!std::is_same_v<decltype(&T::hook), void (Component::*)(__VA_ARGS__)>) i.hooks |= flag;
    VH_HOOK(HookFrame, OnFrame)
    VH_HOOK(HookTween, OnTween)
    VH_HOOK(HookAnimate, OnAnimate)
    VH_HOOK(HookAfterFrame, OnAfterFrame)
    VH_HOOK(HookLayout, OnLayout)
    VH_HOOK(HookPreDraw, OnPreDraw)
    VH_HOOK(HookSize, OnSizeChanged)
    VH_HOOK(HookPause, OnAppPause, bool)
    VH_HOOK(HookQuit, OnAppQuit)
    VH_HOOK(HookStart, OnStart)
#undef VH_HOOK
    i.create = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    i.fields = &FieldsOf<T>;
    i.graphic = requires(T & t, Painter & p) { t.DrawEnd(p); };
    if constexpr (requires(Node & n) { T::Prepare(n); }) i.prepare = &T::Prepare;
    return i;
  }();
  return info;
}

template <class T>
bool RegisterClass(const char* name, bool ownNode) {
  ClassInfo& info = InfoOf<T>();
  info.name = name;
  if (const size_t colon = info.name.rfind(':'); colon != std::string::npos) info.name.erase(0, colon + 1);
  info.ownNode = ownNode;
  return ClassInfo::Add(info);
}

// In the class's source file, at namespace scope. A component sits on the node whose element holds it; a
// widget makes a node of its own.
#define VH_JOIN2(a, b) a##b
#define VH_JOIN(a, b) VH_JOIN2(a, b)
#define COMPONENT(Class)                                              \
  [[maybe_unused]] static const bool VH_JOIN(registered_, __LINE__) = \
      ::Veltharn::engine::RegisterClass<Class>(#Class, false);
#define WIDGET(Class)                                                 \
  [[maybe_unused]] static const bool VH_JOIN(registered_, __LINE__) = \
      ::Veltharn::engine::RegisterClass<Class>(#Class, true);

// Beside COMPONENT or WIDGET: lets animation clips call a parameterless operation by its name.
#define OPERATION(Class, Name)                                                              \
  [[maybe_unused]] static const bool VH_JOIN(operation_, __LINE__) =                        \
      (::Veltharn::engine::InfoOf<Class>().operations.emplace_back(                         \
           #Name, [](::Veltharn::engine::Component& c) { static_cast<Class&>(c).Name(); }), \
       true);

struct Pose {
  Vec3 position;
  Quat rotation;
  Vec3 scale{1, 1, 1};
  Vec3 Apply(Vec3 p) const { return position + rotation.Rotate(p * scale); }
  Vec3 Undo(Vec3 p) const;  // a scale of 0 gives 0
  friend Pose operator*(const Pose& outer, const Pose& inner) {
    return {outer.Apply(inner.position), outer.rotation * inner.rotation, outer.scale * inner.scale};
  }
  friend bool operator==(const Pose&, const Pose&) = default;
};

// Place and size of a user-interface node. Anchors are shares of the parent's size; the size given here is
// added to the distance between the anchors.
struct UiRect {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}, position, size{100, 100};
  // Without a size of its own a layout sizes it by its content.
  bool fitWidth = true, fitHeight = true;
  friend bool operator==(const UiRect&, const UiRect&) = default;
};

class Node final : public Object {
 public:
  Node() = default;  // outside any scene
  ~Node() override;

  // Makes an empty node as last child; a null parent means the active scene.
  static Node& Make(std::string name, Node* parent = nullptr);
  // Deep copy with the scene-set fields of all components. References inside the copied tree point into the
  // copy, others stay.
  Node& Instantiate(Node* parent) const;
  // The same, asking the copy for one component. Without it: none, and the copy stays.
  template <class T>
  T* Instantiate(Node* parent) const {
    return Instantiate(parent).template Get<T>();
  }
  // Hooks run and references turn missing before this returns.
  void Destroy();

  std::string name;

  // --- tree
  Node* parent() const { return parent_; }
  const std::vector<Node*>& children() const { return children_; }
  void SetParent(Node* parent);  // keeps the local pose; becomes the last child
  int index() const;
  void SetIndex(int i);  // clamped
  void SetLast() { SetIndex(1 << 30); }
  Node* Find(std::string_view name) const;  // first below this one, depth first
  bool IsUnder(const Node* ancestor) const;
  Node& root();
  Scene* scene() const;

  // --- activation
  bool activeSelf() const { return activeSelf_; }
  bool active() const { return active_; }
  void SetActive(bool on);
  uint32_t activations() const { return activations_; }  // counts how often it became active

  // --- components
  const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
  template <class T>
  T* Get() const {
    for (const auto& c : components_)
      if (T* t = dynamic_cast<T*>(c.get())) return t;
    return nullptr;
  }
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(InfoOf<T>()));
  }
  Component& Add(const ClassInfo& info);
  template <class T>
  T& GetOrAdd() {
    T* t = Get<T>();
    return t ? *t : Add<T>();
  }
  // All of a type here and below, in hierarchy order.
  template <class T>
  std::vector<T*> Collect(bool withInactive = false) const {
    std::vector<T*> found;
    Walk(withInactive, [&](Node& n) {
      for (const auto& c : n.components_)
        if (T* t = dynamic_cast<T*>(c.get())) found.push_back(t);
    });
    return found;
  }
  template <class F>
  void Walk(bool withInactive, F&& f) const {
    if (!withInactive && !active_) return;
    f(const_cast<Node&>(*this));
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->Walk(withInactive, f);
  }

  // --- place
  Vec3 localPosition() const { return rect_ ? RectPosition() : local_.position; }
  Quat localRotation() const { return local_.rotation; }
  Vec3 localScale() const { return local_.scale; }
  void SetLocalPosition(Vec3 p);
  void SetLocalPosition(Vec2 p) { SetLocalPosition(Vec3(p, localPosition().z)); }
  void SetLocalRotation(Quat q);
  void SetLocalScale(Vec3 s);
  void SetLocalScale(float s) { SetLocalScale(Vec3(s, s, s)); }

  const Pose& world() const { return PoseIn(nullptr); }
  // Relative to a node above this one, or to the world. Cached until something between the two moves.
  const Pose& PoseIn(const Node* ancestor) const;
  Vec3 position() const { return world().position; }
  void SetPosition(Vec3 p);
  void SetPosition(Vec2 p) { SetPosition(Vec3(p, position().z)); }
  Vec3 ToWorld(Vec3 local) const { return world().Apply(local); }
  Vec3 ToLocal(Vec3 world) const { return this->world().Undo(world); }
  // Grows with every change of this node or of one above it (below `upTo`).
  uint64_t Stamp(const Node* upTo = nullptr) const {
    uint64_t stamp = 0;
    for (const Node* n = this; n && n != upTo; n = n->parent_) stamp = std::max(stamp, n->stamp_);
    return stamp;
  }

  // --- user interface
  bool hasRect() const { return rect_ != nullptr; }
  const UiRect& rect() const;  // a neutral one when it has none
  void SetRect(const UiRect& rect);
  Vec2 anchored() const { return rect().position; }
  void SetAnchored(Vec2 p);
  Vec2 size() const;  // as laid out
  void SetSize(Vec2 size);
  Box box() const;                      // in its own frame, around the pivot
  std::array<Vec3, 4> corners() const;  // world: bottom left, top left, top right, bottom right

  // What this node wants to be has changed: the rows, columns and size fitters around it run again.
  void LayoutChanged();
  // For layouts, which are not told of these changes: the box in the parent's frame; the size around the
  // pivot.
  void Arrange(Box inParent);
  void Fit(Vec2 size);
  uint32_t layoutStamp() const { return layoutStamp_; }
  bool arranging() const { return arranging_; }
  void SetArranging() { arranging_ = true; }  // its own size depends on its content

 private:
  friend class App;
  friend class Component;
  Vec3 RectPosition() const;
  void SetArranged(const UiRect& rect);
  void Touch();
  void Attach(Node* parent);
  void Detach();
  void UpdateActive();  // after a change of the flags here or above
  void Activate(bool on);
  void MarkActive(bool on, std::vector<Component*>& found);
  Node* Copy(std::vector<std::pair<const Object*, Object*>>& twins) const;

  Node* parent_ = nullptr;
  std::vector<Node*> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Pose local_;
  std::unique_ptr<UiRect> rect_;
  uint64_t stamp_ = 0;
  uint32_t layoutStamp_ = 0, activations_ = 0;
  struct Cached {
    const Node* frame = nullptr;
    uint64_t stamp = ~0ull;
    Pose pose;
  };
  mutable Cached cached_[2];  // world, and the frame asked for last
  bool activeSelf_ = true, active_ = false, gone_ = false, arranging_ = false;
};

template <class T>
T* Component::Get() const {
  return node().template Get<T>();
}

template <class T>
T* TargetAs(Object* target) {
  if (T* t = dynamic_cast<T*>(target)) return t;
  if constexpr (!std::is_same_v<std::remove_const_t<T>, Node>) {
    if (Node* node = dynamic_cast<Node*>(target)) return node->Get<T>();
  } else {
    if (Component* c = dynamic_cast<Component*>(target)) return &c->node();
  }
  return nullptr;
}

}  // namespace Veltharn::engine
