/*
 * Holds the pools that missiles are drawn from and the list of live ones, which the updates walk
 * and the destroy calls thin out.
 */
#pragma once
#include "race/view/MissileView.h"
#include "race/view/ViewList.h"

namespace Veltharn::Run::View {

// The missiles of a race.
class MissileViewMngr {
 public:
  explicit MissileViewMngr(Node* parentTr) : _pool(parentTr, true) {}

  void RegisterTemplate(Node* templateNode);
  void MakeView(Node* startPosTr, Node* endPosTr, const Setting::TargetingData& targetingData,
                HeroId* makerId, HeroId* targetId, StatusBoardMissileType statusBoardType);

  void UpdateView();
  void CheckHit();
  void DestroyAll() { _viewList.DestroyAll(); }
  void DestroyOutField();
  void ResetMngr() { DestroyAll(); }

 private:
  ScenePoolSet<MissileView> _pool;
  // Declared after _pool, so it is destructed before the pools.
  ViewList<MissileView> _viewList;
};

}  // namespace Veltharn::Run::View
