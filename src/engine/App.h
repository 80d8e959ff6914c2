// The frame loop. A frame is a function of the time it is given: nothing here reads a clock or sleeps.
#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Node.h"
#include "engine/Random.h"
#include "engine/Tween.h"

namespace Veltharn::engine {

struct Time {
  uint64_t frame = 0;  // 1 in the first frame
  double scaled = 0;   // sum of the scaled frame times
  double unscaled = 0;
  float delta = 0;  // scaled time of this frame
  float unscaledDelta = 0;
  float scale = 1;  // reads back at once, counts from the next frame
  static constexpr float Cap = 1.0f / 3;
};

// A tree of nodes that is loaded and unloaded as a whole. Its root is always active.
class Scene {
 public:
  std::string name;
  Node& root() { return *root_; }

 private:
  friend class App;
  std::unique_ptr<Node> root_ = std::make_unique<Node>();
  bool unloading_ = false;
};

// Moments of a frame at which systems that are no components take part.
enum class Phase { Results, Input, Routines, Tweens, Animators, AfterFrame, Layout, Draw, End, Count };

class App {
 public:
  App();
  ~App();
  App(const App&) = delete;
  // The running one; a neutral one when there is none.
  static App& Get();

  // One whole frame. `scaled` has the time scale in it already.
  void Frame(double scaled, double unscaled);
  // What the window loop passes for a measured frame time.
  double Scale(double unscaled) const { return std::min<double>(unscaled, Time::Cap) * time.scale; }
  void SetTimeScale(float scale);  // negative and NaN values are refused
  void Pause(bool paused);
  void Quit();  // delivers the quit callbacks once and ends the window loop
  bool quitting() const { return quitting_; }

  Time time;
  Random random;
  int frameRate = 60;    // wish to the window loop
  std::string language;  // asked for at the start of the program; empty: the game chooses
  RoutineRunner routines;
  TweenRunner tweens;
  class Machine* machine = nullptr;  // null: headless

  void AddSystem(Phase phase, std::function<void()> run) {
    systems_[static_cast<int>(phase)].push_back(std::move(run));
  }
  // The app's one T, made from the app at first use and gone with it. Its constructor adds its phases.
  template <class T>
  T& System() {
    static const char key = 0;
    for (const auto& [k, object] : objects_)
      if (k == &key) return *static_cast<T*>(object.get());
    auto made = std::make_shared<T>(*this);
    objects_.emplace_back(&key, made);
    return *made;
  }

  // Faults of asset files. Each is told once, on standard error unless `report` is set.
  void Report(const std::string& fault);
  std::function<void(const std::string& fault)> report;

  // --- scenes. Scene 0 is never unloaded.
  // Builds a scene's nodes under the given root; false when there is no such scene. The scene reader, unless
  // set.
  std::function<bool(const std::string& name, Node& root)> buildScene;
  // Beside those that are there. Its nodes have had their hooks when this returns; null when it fails.
  Scene* LoadSceneNow(const std::string& name);
  void UnloadScene(Scene* scene);  // at the end of the frame
  const std::vector<std::unique_ptr<Scene>>& scenes() const { return scenes_; }
  Scene& activeScene();
  void SetActiveScene(Scene* scene) { active_ = scene; }
  Node& surviving() { return *surviving_; }  // root of what outlives scenes
  void Survive(Node& node) { node.SetParent(surviving_.get()); }

  // First one among active nodes of all scenes and the surviving ones, whether its hooks have run or not.
  template <class T>
  T* Find() {
    T* found = nullptr;
    ForEachRoot([&](Node& root) {
      if (!found) found = FindIn<T>(root);
    });
    return found;
  }
  template <class F>
  void ForEachRoot(F&& f) {
    f(*surviving_);
    for (size_t i = 0; i < scenes_.size(); ++i) f(scenes_[i]->root());
  }

 private:
  friend class Node;
  friend class Component;
  using HookList = std::vector<Component*>;  // holes where one was taken off

  template <class T>
  static T* FindIn(Node& node) {
    if (!node.active()) return nullptr;
    if (T* t = node.Get<T>()) return t;
    for (Node* child : node.children())
      if (T* t = FindIn<T>(*child)) return t;
    return nullptr;
  }
  void Enlist(Component& c);
  void Delist(Component& c);
  HookList& ListOf(uint32_t hook);  // of the lowest bit
  void RunStarts();
  // Calls `call` for the active components with a hook, those included that are added meanwhile.
  template <class F>
  void Each(Hook hook, F&& call);
  template <auto Call>  // a hook of Component
  void Run(Hook hook);
  void Run(Phase phase);
  void Settle();
  void UnloadScenes();
  void FreeDestroyed();
  void Bury(std::unique_ptr<Node> node) { graves_.push_back(std::move(node)); }

  std::vector<std::pair<const void*, std::shared_ptr<void>>> objects_;
  std::deque<std::function<void()>> systems_[static_cast<int>(Phase::Count)];  // grow while they run
  std::array<HookList, 10> hooks_;
  std::vector<std::unique_ptr<Scene>> scenes_;
  std::unique_ptr<Node> surviving_;
  Scene* active_ = nullptr;
  std::vector<std::unique_ptr<Node>> graves_;
  std::vector<bool> pauses_;  // to be told of
  uint64_t layoutChanges_ = 0;
  std::set<std::string> reported_;
  App* previous_ = nullptr;
  bool quitting_ = false;
};

}  // namespace Veltharn::engine
