#pragma once
#include "engine/App.h"

namespace Veltharn {

// A manager of which one copy lives, across all scenes. A second copy destroys itself before it does
// anything.
//
//   class SoundMngr : public Mngr<SoundMngr> {};
//   SoundMngr::instance()->PlaySound(SoundType::Button);   // does nothing when there is none
template <class T>
class Mngr : public engine::Component {
 public:
  Mngr() { ++_made; }
  ~Mngr() override { --_made; }

  // Finds, but never makes one.
  static engine::Ref<T> instance() {
    if (!_instance && !_destroyed && _made > 0) _instance = engine::App::Get().Find<T>();
    return _instance;
  }

  void OnCreate() final {
    if (const auto kept = instance(); kept && kept.get() != this) {
      node().Destroy();
      return;
    }
    _instance = static_cast<T*>(this);
    _destroyed = false;
    // One below another node belongs to that one.
    if (node().parent() == &node().root()) engine::App::Get().Survive(node());
    InitMngr();
  }
  void OnDestroy() override {
    if (_instance.get() == this) _destroyed = true;
  }

 protected:
  virtual void InitMngr() {}

 private:
  static inline engine::Ref<T> _instance;
  static inline bool _destroyed = false;  // none is looked for until the next is created
  static inline int _made = 0;            // spares the search when there can be none
};

}  // namespace Veltharn
