#include "engine/App.h"

#include <bit>
#include <cmath>

#include "engine/Log.h"
#include "engine/SceneReader.h"

namespace Veltharn::engine {
namespace {
App* current;
}

App& App::Get() {
  if (!current) {
    static App neutral;
    current = &neutral;
  }
  return *current;
}

App::App() : buildScene(&BuildScene), surviving_(std::make_unique<Node>()), previous_(current) {
  current = this;
  surviving_->name = "Surviving";
  surviving_->Activate(true);
}

App::~App() {
  Quit();
  while (!scenes_.empty()) {
    Node& root = scenes_.back()->root();
    while (!root.children_.empty()) root.children_.back()->Destroy();
    scenes_.pop_back();
  }
  while (!surviving_->children_.empty()) surviving_->children_.back()->Destroy();
  FreeDestroyed();
  surviving_.reset();
  if (current == this) current = previous_;
}

void App::SetTimeScale(float scale) {
  if (scale >= 0 && std::isfinite(scale)) time.scale = scale;
}

void App::Report(const std::string& fault) {
  if (!reported_.insert(fault).second) return;
  if (report)
    report(fault);
  else
    Log(fault);
}

void App::Pause(bool paused) { pauses_.push_back(paused); }

void App::Quit() {
  if (quitting_) return;
  quitting_ = true;
  Each(HookQuit, [](Component& c) { c.OnAppQuit(); });
}

App::HookList& App::ListOf(uint32_t hook) { return hooks_[std::countr_zero(hook)]; }

// Components stay listed until they are destroyed: a hook list is walked far more often than things die.
void App::Enlist(Component& c) {
  const uint32_t hooks = c.info_->hooks;
  if (!c.started_) {
    if (hooks & HookStart)
      ListOf(HookStart).push_back(&c);
    else
      c.started_ = true;
  }
  if (std::exchange(c.listed_, true)) return;
  for (uint32_t left = hooks & ~HookStart; left; left &= left - 1) ListOf(left).push_back(&c);
  if (hooks & HookSize) c.size_ = c.node_->size();
}

void App::Delist(Component& c) {
  for (uint32_t left = c.info_->hooks; left; left &= left - 1)
    std::replace(ListOf(left).begin(), ListOf(left).end(), &c, static_cast<Component*>(nullptr));
}

void App::RunStarts() {
  HookList& list = ListOf(HookStart);
  for (size_t i = 0; i < list.size(); ++i) {
    Component* c = list[i];
    if (!c || !c->active_ || c->started_) continue;
    c->started_ = true;
    c->OnStart();
  }
  list.clear();
}

template <class F>
void App::Each(Hook hook, F&& call) {
  HookList& list = ListOf(hook);
  bool holes = false;
  for (size_t i = 0; i < list.size(); ++i) {
    Component* c = list[i];
    if (!c)
      holes = true;
    else if (c->active_)
      call(*c);
  }
  if (holes) std::erase(list, nullptr);
}

template <auto Call>
void App::Run(Hook hook) {
  Each(hook, [](Component& c) {
    if (c.started_) (c.*Call)();
  });
}

void App::Run(Phase phase) {
  auto& systems = systems_[static_cast<int>(phase)];
  for (size_t i = 0; i < systems.size(); ++i) systems[i]();
}

// Layouts change sizes, and handlers of changed sizes write sizes again: until nothing moves, within a limit.
void App::Settle() {
  for (int pass = 0; pass < 8; ++pass) {
    const uint64_t before = layoutChanges_;
    Run<&Component::OnLayout>(HookLayout);
    bool changed = layoutChanges_ != before;
    Each(HookSize, [&](Component& c) {
      const Vec2 size = c.node_->size();
      if (c.size_ == size) return;
      c.size_ = size;
      changed = true;
      c.OnSizeChanged();
    });
    if (!changed) break;
  }
}

void App::Frame(double scaled, double unscaled) {
  ++time.frame;
  time.delta = static_cast<float>(scaled);
  time.unscaledDelta = static_cast<float>(unscaled);
  time.scaled += scaled;
  time.unscaled += unscaled;

  for (const bool paused : std::exchange(pauses_, {}))
    Each(HookPause, [&](Component& c) { c.OnAppPause(paused); });
  Run(Phase::Results);
  Run(Phase::Input);
  RunStarts();
  Run<&Component::OnFrame>(HookFrame);
  Run(Phase::Routines);
  routines.Resume(false);
  tweens.Advance(scaled);
  Run(Phase::Tweens);
  Run<&Component::OnTween>(HookTween);
  Run(Phase::Animators);
  Run<&Component::OnAnimate>(HookAnimate);
  RunStarts();
  Run<&Component::OnAfterFrame>(HookAfterFrame);
  Run(Phase::AfterFrame);
  Run(Phase::Layout);
  Settle();
  if (!systems_[static_cast<int>(Phase::Draw)].empty()) Run<&Component::OnPreDraw>(HookPreDraw);
  Run(Phase::Draw);
  routines.Resume(true);
  Run(Phase::End);
  FreeDestroyed();
  UnloadScenes();
}

// ------------------------------------------------------------------------------------------------ scenes

Scene& App::activeScene() {
  if (active_) return *active_;
  if (scenes_.empty()) {
    auto scene = std::make_unique<Scene>();
    scene->root_->Activate(true);
    scenes_.push_back(std::move(scene));
  }
  return *scenes_.front();
}

Scene* App::LoadSceneNow(const std::string& name) {
  auto scene = std::make_unique<Scene>();
  scene->name = name;
  // Built while inactive: every hook finds the whole scene.
  if (!buildScene || !buildScene(name, scene->root())) return nullptr;
  scenes_.push_back(std::move(scene));
  Scene* loaded = scenes_.back().get();
  loaded->root_->Activate(true);
  return loaded;
}

void App::UnloadScene(Scene* scene) {
  if (scene && scene != scenes_.front().get()) scene->unloading_ = true;
}

void App::UnloadScenes() {
  for (size_t i = 1; i < scenes_.size();) {
    Scene* scene = scenes_[i].get();
    if (!scene->unloading_) {
      ++i;
      continue;
    }
    if (active_ == scene) active_ = nullptr;
    Node& root = scene->root();
    while (!root.children_.empty()) root.children_.back()->Destroy();
    scenes_.erase(scenes_.begin() + i);
    FreeDestroyed();
  }
}

// Destructors may destroy further nodes.
void App::FreeDestroyed() {
  while (!graves_.empty()) std::exchange(graves_, {}).clear();
}

}  // namespace Veltharn::engine
