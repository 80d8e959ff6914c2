#pragma once
#include "engine/Animator.h"

namespace Veltharn::Run::View {

using engine::Node;
using engine::Ref;
using engine::Vec2;

// A part of a rig that animation clips switch on and off.
class AnimObj : public engine::Component {
 public:
  float _offDelay = 0;  // seconds that it stays after it was switched off
  bool _withUnscaledTime = false;
  int _mode = 0;  // set by clips. 0: off, 1: on, 2: on until the rig's state changes
  FIELDS(Component, _offDelay, _withUnscaledTime, _mode)

  void UpdateObj(bool stateChanged);

 private:
  void StartOnOff(bool onOff);
  void UpdateOnOff();
  float GetCurTime() const;

  int _modeCache = -1;
  bool _hasOffStartTime = false;
  float _offStartTime = 0;
};

// Notices when a rig's animation passes to another state.
class AnimStateWatch {
 public:
  bool Update(const engine::Animator* animator) {
    const int32_t hash = animator ? animator->stateHash() : 0;
    const bool first = !std::exchange(_hasHash, true);
    return std::exchange(_hash, hash) != hash || first;
  }

 private:
  bool _hasHash = false;
  int32_t _hash = 0;
};

// All of them below a rig.
class AnimObjCtrl {
 public:
  explicit AnimObjCtrl(const Node& root);
  bool IsEmpty() const { return _objs.empty(); }
  void UpdateCtrl(const engine::Animator* animator);

 private:
  std::vector<Ref<AnimObj>> _objs;
  AnimStateWatch _state;
};

}  // namespace Veltharn::Run::View
