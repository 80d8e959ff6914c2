/*
 * Serves as both register and maker of spawned views: the same pools that RegisterSpawnedView
 * fills are the ones MakeSpawnedView draws from.
 */
#pragma once
#include "race/setup/GlobalHandler.h"
#include "race/setup/TemplateRegister.h"
#include "race/view/SpawnedView.h"
#include "race/view/ViewList.h"

namespace Veltharn::Run::View {

// The free-standing effects of a race.
class SpawnedViewMngr : public Setting::ISpawnedViewTemplateRegister, public Setting::ISpawnedViewMaker {
 public:
  explicit SpawnedViewMngr(Node* parentTr) : _parentTr(parentTr), _pool(parentTr, true) {}
  ~SpawnedViewMngr() override;

  void RegisterSpawnedView(Node* templateNode) override;
  bool HasScreenCenterAnchor(Node* templateNode) override;
  void MakeSpawnedView(Node* templateNode, Node* posTr, HeroId* ownerId) override;

  void UpdateView();
  void CountZoneTimer();
  void DestroyAll() { _viewList.DestroyAll(); }
  void DestroyOutField();
  void ResetMngr() { DestroyAll(); }

 private:
  // Frame in which MakeSpawnedView places new views; may be null.
  Ref<Node> _parentTr;
  ScenePoolSet<SpawnedView> _pool;
  // Declared last, so it is destructed before the pools.
  ViewList<SpawnedView> _viewList;
};

}  // namespace Veltharn::Run::View
