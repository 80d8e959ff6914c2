#pragma once
#include "race/setup/HeroId.h"
#include "race/setup/RectSetData.h"
#include "race/view/AnimObj.h"

namespace Veltharn::Run::View {

// Leaves effects behind in the field: one each time an animation clip counts up.
class AnimObjWorld : public engine::Component {
 public:
  Setting::Template _template;  // a SpawnedView
  int _count = 0;               // raised by clips
  FIELDS(Component, _template, _count)

  void RegisterTemplate() const;
  bool HasCounted() const { return _count != _countCache; }
  void UpdateObj(bool stateChanged, HeroId* ownerId);

 private:
  bool IsHidden(const HeroId* ownerId);

  int _countCache = 0;
  bool _screenAnchor = false, _screenAnchorChecked = false;
};

// All of them below a rig.
class AnimObjWorldCtrl {
 public:
  explicit AnimObjWorldCtrl(const Node& root);
  static std::vector<AnimObjWorld*> FindObjs(const Node& root) { return root.Collect<AnimObjWorld>(true); }
  static void RegisterTemplates(const Node& root);

  void SetOwner(HeroId* ownerId) { _ownerId = ownerId; }
  bool IsEmpty() const { return _objs.empty(); }
  void UpdateCtrl(const engine::Animator* animator);

 private:
  Ref<HeroId> _ownerId;  // none: a mob's
  std::vector<Ref<AnimObjWorld>> _objs;
  AnimStateWatch _state;
};

}  // namespace Veltharn::Run::View
