/*
 * Spawns effects from a counter that clips raise. The controller visits an object when the
 * animator's state changed or its counter moved, and UpdateObj compares the counter with its
 * cached value to see how many effects are due. Templates are registered separately, by a walk
 * over the same kind of objects.
 */
#include "race/view/AnimObjWorld.h"

#include "race/setup/GlobalHandler.h"
#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::View {

COMPONENT(AnimObjWorld)

void AnimObjWorld::RegisterTemplate() const {
  Setting::TemplateRegister::instance().RegisterSpawnedView(_template.get());
}

// Effects in the middle of the screen are for the user's own runner.
bool AnimObjWorld::IsHidden(const HeroId* ownerId) {
  if (!ownerId || ownerId->onUserControl()) return false;
  // The template is searched once, and the answer is kept for later spawns.
  if (!std::exchange(_screenAnchorChecked, true))
    _screenAnchor = Setting::TemplateRegister::instance().HasScreenCenterAnchor(_template.get());
  return _screenAnchor;
}

void AnimObjWorld::UpdateObj(bool stateChanged, HeroId* ownerId) {
  if (_count == _countCache) {
    if (stateChanged) _count = 0;  // the next animation counts from 0 again
    return;
  }
  const int before = std::exchange(_countCache, _count);
  // A lowered count just moves the cache down. From 1 to 3 the loop runs for 1 and 2, so two
  // effects appear.
  if (_count <= before || !_template || IsHidden(ownerId)) return;
  for (int i = before; i < _countCache; ++i)
    Setting::GlobalHandler::instance().MakeSpawnedView(_template.get(), &node(), ownerId);
}

AnimObjWorldCtrl::AnimObjWorldCtrl(const Node& root) {
  for (AnimObjWorld* obj : FindObjs(root)) _objs.push_back(obj);
}

void AnimObjWorldCtrl::RegisterTemplates(const Node& root) {
  for (const AnimObjWorld* obj : FindObjs(root)) obj->RegisterTemplate();
}

void AnimObjWorldCtrl::UpdateCtrl(const engine::Animator* animator) {
  const bool stateChanged = _state.Update(animator);
  for (size_t i = _objs.size(); i-- > 0;)
    if (AnimObjWorld* obj = _objs[i].get(); obj && (stateChanged || obj->HasCounted()))
      obj->UpdateObj(stateChanged, _ownerId.get());
}

}  // namespace Veltharn::Run::View
