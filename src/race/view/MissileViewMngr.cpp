#include "race/view/MissileViewMngr.h"

namespace Veltharn::Run::View {

void MissileViewMngr::RegisterTemplate(Node* templateNode) {
  if (templateNode) _pool.GetPool(templateNode->Get<MissileView>(), true);
}

void MissileViewMngr::MakeView(Node* startPosTr, Node* endPosTr, const Setting::TargetingData& targetingData,
                               HeroId* makerId, HeroId* targetId, StatusBoardMissileType statusBoardType) {
  const Node* missile = targetingData.missileTemplate.get();
  if (!startPosTr || !missile) return;
  MissileView* view = ScenePooler<MissileView>::MakeItem(_pool.GetPool(missile->Get<MissileView>(), false));
  if (!view) return;
  view->Set(targetingData, makerId, targetId, startPosTr, endPosTr, statusBoardType);
  _viewList.push_back(view);
}

void MissileViewMngr::UpdateView() {
  for (size_t i = 0, end = _viewList.size(); i < end; ++i)
    if (MissileView* view = _viewList[i].get()) view->UpdateView();
}

// A hit may set off further missiles.
void MissileViewMngr::CheckHit() {
  for (size_t i = 0, end = _viewList.size(); i < end; ++i)
    if (MissileView* view = _viewList[i].get()) view->CheckHit();
}

void MissileViewMngr::DestroyAll() {
  while (!_viewList.empty()) {
    if (MissileView* view = _viewList.back().get()) view->DestroyView();
    _viewList.pop_back();
  }
}

void MissileViewMngr::DestroyOutField() {
  for (size_t i = _viewList.size(); i-- > 0;) {
    MissileView* view = _viewList[i].get();
    if (view && view->phase() != MissileView::Phase::None) continue;
    if (view) view->DestroyView();
    _viewList.erase(_viewList.begin() + i);
  }
}

}  // namespace Veltharn::Run::View
