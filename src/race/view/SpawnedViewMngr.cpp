/*
 * Creates free-standing effects from registered templates, steps them, and removes those that are
 * over or have fallen behind the field.
 */
#include "race/view/SpawnedViewMngr.h"

#include "race/model/shape/Field.h"

namespace Veltharn::Run::View {

using Setting::TemplateRegister;

SpawnedViewMngr::~SpawnedViewMngr() {
  Setting::GlobalHandler::instance().Withdraw(this);
  // Cleared only if it still points here, so a handler set since by another stays in place.
  if (TemplateRegister::instance().spawnedViewHandler() == this)
    TemplateRegister::instance().SetSpawnedViewHandler(nullptr);
}

void SpawnedViewMngr::RegisterSpawnedView(Node* templateNode) {
  SpawnedView* view = templateNode ? templateNode->Get<SpawnedView>() : nullptr;
  // A template with a pool is left alone, so ReadTemplates runs once for it.
  if (!view || _pool.GetPool(view, false)) return;
  _pool.GetPool(view, true);
  if (view->zoneDataSet) view->zoneDataSet->ReadTemplates();
}

bool SpawnedViewMngr::HasScreenCenterAnchor(Node* templateNode) {
  const Anchor* anchor = templateNode ? templateNode->Get<Anchor>() : nullptr;
  return anchor && anchor->GetAnchorType() == Anchor::AnchorType::SceneCenter;
}

void SpawnedViewMngr::MakeSpawnedView(Node* templateNode, Node* posTr, HeroId* ownerId) {
  if (!templateNode || !posTr) return;
  SpawnedView* view =
      ScenePooler<SpawnedView>::MakeItem(_pool.GetPool(templateNode->Get<SpawnedView>(), false));
  if (!view) return;
  // SetPos is local, so the place is first taken relative to the parent; without one the world
  // position is used.
  view->Set(ownerId, _parentTr ? Model::Field::ReadPose(*posTr, *_parentTr).position : posTr->position());
  _viewList.Add(view);
}

void SpawnedViewMngr::UpdateView() {
  _viewList.ForEach([](SpawnedView& view) { view.UpdateView(); });
}

void SpawnedViewMngr::CountZoneTimer() {
  _viewList.ForEach([](SpawnedView& view) { view.CountZoneTimer(); });
}

void SpawnedViewMngr::DestroyOutField() {
  const float min_x = Model::Field::instance().min_x();
  // The edge counts as out: at x equal to min_x the view goes too.
  _viewList.DestroyIf([min_x](const SpawnedView& view) { return view.IsOver() || view.GetPos().x <= min_x; });
}

}  // namespace Veltharn::Run::View
