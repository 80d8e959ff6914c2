#include "race/view/SpawnedViewMngr.h"

#include "race/model/Field.h"

namespace Veltharn::Run::View {

using Setting::TemplateRegister;

SpawnedViewMngr::~SpawnedViewMngr() {
  Setting::GlobalHandler::instance().Withdraw(this);
  if (TemplateRegister::instance().spawnedViewHandler() == this)
    TemplateRegister::instance().SetSpawnedViewHandler(nullptr);
}

void SpawnedViewMngr::RegisterSpawnedView(Node* templateNode) {
  SpawnedView* view = templateNode ? templateNode->Get<SpawnedView>() : nullptr;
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
  view->Set(ownerId, _parentTr ? Model::Field::ReadPose(*posTr, *_parentTr).position : posTr->position());
  _viewList.push_back(view);
}

void SpawnedViewMngr::UpdateView() {
  for (size_t i = 0, end = _viewList.size(); i < end; ++i)
    if (SpawnedView* view = _viewList[i].get()) view->UpdateView();
}

// A hit may add effects to the list.
void SpawnedViewMngr::CountZoneTimer() {
  for (size_t i = 0, end = _viewList.size(); i < end; ++i)
    if (SpawnedView* view = _viewList[i].get()) view->CountZoneTimer();
}

void SpawnedViewMngr::DestroyAll() {
  while (!_viewList.empty()) {
    if (SpawnedView* view = _viewList.back().get()) view->DestroyView();
    _viewList.pop_back();
  }
}

void SpawnedViewMngr::DestroyOutField() {
  const float min_x = Model::Field::instance().min_x();
  for (size_t i = _viewList.size(); i-- > 0;) {
    SpawnedView* view = _viewList[i].get();
    if (view && view->GetPos().x > min_x) continue;
    if (view) view->DestroyView();
    _viewList.erase(_viewList.begin() + i);
  }
}

}  // namespace Veltharn::Run::View
