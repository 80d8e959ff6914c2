/*
 * Launches missiles from pools kept per template and steps the live ones as one list.
 * RegisterTemplate has to create a template's pool first, since MakeView only looks one up.
 * Destroying is a separate pass over the list.
 */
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
  _viewList.Add(view);
}

void MissileViewMngr::UpdateView() {
  _viewList.ForEach([](MissileView& view) { view.UpdateView(); });
}

void MissileViewMngr::CheckHit() {
  _viewList.ForEach([](MissileView& view) { view.CheckHit(); });
}

void MissileViewMngr::DestroyOutField() {
  // A missile in phase None stays listed, and is still updated, until this call takes it out.
  _viewList.DestroyIf([](const MissileView& view) { return view.phase() == MissileView::Phase::None; });
}

}  // namespace Veltharn::Run::View
