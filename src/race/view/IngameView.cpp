/*
 * Makes and keeps the pools and managers behind a race's views and passes the steps of each frame
 * on to them. A template has to be registered before a view can be made from it. The managers for
 * spawned views and missiles come into being on first need, so the frame steps skip what does not
 * exist yet. SetInstance binds the global registers and the field model to the current view.
 */
#include "race/view/IngameView.h"

#include "race/model/shape/Field.h"

namespace Veltharn::Run::View {

COMPONENT(IngameView)

using Setting::GlobalHandler;
using Setting::TemplateRegister;

IngameView::~IngameView() {
  // Only if the register still points here: another view may have taken its place already, and
  // must not be unhooked.
  if (TemplateRegister::instance().handler() == this) TemplateRegister::instance().SetHandler(nullptr);
}

void IngameView::SetInstance(IngameView* view) {
  _instance = view;
  // May still be null here. GetSpawnedViewMngr then registers the manager itself once it is made,
  // so Init and SetInstance can come in either order.
  SpawnedViewMngr* spawnedViewMngr = view ? view->_spawnedViewMngr.get() : nullptr;
  TemplateRegister::instance().SetHandler(view);
  TemplateRegister::instance().SetSpawnedViewHandler(spawnedViewMngr);
  GlobalHandler::instance().SetSpawnedViewMaker(spawnedViewMngr);
  GlobalHandler::instance().SetBgmPlayer(view && view->_fieldView ? view->_fieldView->GetBgmPlayer()
                                                                  : nullptr);
  Model::Field::instance().SetTr(view ? view->GetFieldViewTr() : nullptr);
}

void IngameView::Init(Setting::IngameSetting* ingameSetting) {
  GetSpawnedViewMngr();
  GetMissileViewMngr();
  // A repeated Init keeps the item manager, and with it the settings of the first call.
  if (_itemViewMngr) return;
  _itemViewMngr = std::make_unique<ItemViewMngr>(ingameSetting ? ingameSetting->itemDataSet.get() : nullptr);
  _itemViewMngr->MakePools();
}

SpawnedViewMngr& IngameView::GetSpawnedViewMngr() {
  if (!_spawnedViewMngr) {
    _spawnedViewMngr = std::make_unique<SpawnedViewMngr>(GetPoolParent());
    // Registered at once, since templates can arrive before Init and SetInstance may already have
    // run without a manager.
    TemplateRegister::instance().SetSpawnedViewHandler(_spawnedViewMngr.get());
    GlobalHandler::instance().SetSpawnedViewMaker(_spawnedViewMngr.get());
  }
  return *_spawnedViewMngr;
}

MissileViewMngr& IngameView::GetMissileViewMngr() {
  if (!_missileViewMngr) _missileViewMngr = std::make_unique<MissileViewMngr>(GetPoolParent());
  return *_missileViewMngr;
}

// ----------------------------------------------------------------------------------------------- steps

void IngameView::ResetView() {
  // Views of heroes, mobs and items are not taken back here; they stay out until they are
  // destroyed one by one.
  if (_fieldView) _fieldView->ResetView();
  if (_spawnedViewMngr) _spawnedViewMngr->DestroyAll();
  if (_missileViewMngr) _missileViewMngr->DestroyAll();
}

void IngameView::UpdateView(float elapsedTime, Vec2 fieldPos, bool heroOnJump, bool heroOnEscape,
                            float camDampingSmoothTime) {
  // The field goes first: missiles place themselves by offsets within it, and its node is the one
  // that SetInstance gave to the field model.
  if (_fieldView)
    _fieldView->UpdateView(elapsedTime, fieldPos, heroOnJump, heroOnEscape, camDampingSmoothTime);
  if (_spawnedViewMngr) _spawnedViewMngr->UpdateView();
  if (_missileViewMngr) _missileViewMngr->UpdateView();
}

void IngameView::CheckCollide() {
  if (_spawnedViewMngr) _spawnedViewMngr->CountZoneTimer();
  // A missile that arrives during UpdateView only marks its hit. Reporting it in this separate
  // step keeps the consequences out of the loop that moves the views.
  if (_missileViewMngr) _missileViewMngr->CheckHit();
}

void IngameView::DestroyOutField() {
  if (_spawnedViewMngr) _spawnedViewMngr->DestroyOutField();
  if (_missileViewMngr) _missileViewMngr->DestroyOutField();
}

// ------------------------------------------------------------------------------------------- templates

template <class View>
void IngameView::Register(PoolSet<View>& pools, Node* templateNode) {
  // A node without the right view component is ignored, as is null.
  View* view = templateNode ? templateNode->Get<View>() : nullptr;
  if (!view) return;
  if (!pools) pools = std::make_unique<ScenePoolSet<View>>(GetPoolParent(), true);
  // The first call only looks, the second creates. A template registered twice therefore keeps its
  // pool, and its data is read once.
  if (pools->GetPool(view, false)) return;
  pools->GetPool(view, true);
  RegisterSpawnedView(templateNode);
  view->data.ReadTemplates();
}

void IngameView::RegisterHeroView(Node* templateNode) { Register(_heroPool, templateNode); }
// Villains use the same class as heroes but pools of their own, so a template registered for one
// kind is not found for the other.
void IngameView::RegisterVillainView(Node* templateNode) { Register(_villainPool, templateNode); }
void IngameView::RegisterMobView(Node* templateNode) { Register(_mobPool, templateNode); }
void IngameView::RegisterMissileView(Node* templateNode) {
  if (templateNode) GetMissileViewMngr().RegisterTemplate(templateNode);
}

void IngameView::RegisterSpawnedView(Node* tr) {
  // Called for its side effect: the spawned-view manager has to be known to the registers before
  // the rigs' templates are registered.
  GetSpawnedViewMngr();
  if (tr) AnimObjWorldCtrl::RegisterTemplates(*tr);
}

// ----------------------------------------------------------------------------------------------- views

template <class View>
View* IngameView::Make(const PoolSet<View>& pools, Node* templateNode) {
  if (!pools || !templateNode) return nullptr;
  // Looks up without creating, so asking for an unknown template does not leave an empty pool
  // behind.
  View* view = ScenePooler<View>::MakeItem(pools->GetPool(templateNode->Get<View>(), false));
  if (view) view->MakeAnimObjWorldCtrl();
  return view;
}

HeroView* IngameView::MakeHeroView(Node* templateNode) { return Make(_heroPool, templateNode); }
HeroView* IngameView::MakeVillainView(Node* templateNode) { return Make(_villainPool, templateNode); }
MobView* IngameView::MakeMobView(Node* templateNode) { return Make(_mobPool, templateNode); }

ItemView* IngameView::MakeItemView(int itemIndex) {
  return _itemViewMngr ? _itemViewMngr->MakeItemView(itemIndex) : nullptr;
}

void IngameView::DestroyItemView(int itemIndex, ItemView* view) {
  if (_itemViewMngr) _itemViewMngr->DestroyItemView(itemIndex, view);
}

void IngameView::MakeMissileView(Node* startPosTr, Node* endPosTr,
                                 const Setting::TargetingData& targetingData, HeroId* makerId,
                                 HeroId* targetId, StatusBoardMissileType statusBoardType) {
  // Does not create the manager, unlike registering does: before Init or a first missile template
  // the request is dropped.
  if (_missileViewMngr)
    _missileViewMngr->MakeView(startPosTr, endPosTr, targetingData, makerId, targetId, statusBoardType);
}

}  // namespace Veltharn::Run::View
