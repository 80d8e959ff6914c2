/*
 * Declares the one place where the race gets its views. Templates come in through the register's
 * overrides and fill a pool set per kind, from which the Make calls draw; spawned views, missiles
 * and items are left to managers. SetInstance publishes one view as the current one, and
 * ClearInstance withdraws it.
 */
#pragma once
#include "race/setup/IngameSetting.h"
#include "race/view/FieldView.h"
#include "race/view/HeroView.h"
#include "race/view/ItemViewMngr.h"
#include "race/view/MissileViewMngr.h"
#include "race/view/MobView.h"
#include "race/view/SpawnedViewMngr.h"

namespace Veltharn::Run::View {

// All views of a race: makes them from their templates, moves them, and takes them back.
class IngameView : public engine::Component, public Setting::ITemplateRegister {
 public:
  Ref<FieldView> _fieldView;
  FIELDS(Component, _fieldView)

  ~IngameView() override;

  static const Ref<IngameView>& instance() { return _instance; }
  static void SetInstance(IngameView* view);
  static void ClearInstance() { SetInstance(nullptr); }

  void Init(Setting::IngameSetting* ingameSetting);
  void ResetView();
  void UpdateView(float elapsedTime, Vec2 fieldPos, bool heroOnJump, bool heroOnEscape,
                  float camDampingSmoothTime);
  void CheckCollide();
  void DestroyOutField();

  void RegisterHeroView(Node* templateNode) override;
  void RegisterVillainView(Node* templateNode) override;
  void RegisterMobView(Node* templateNode) override;
  void RegisterMissileView(Node* templateNode) override;
  void RegisterSpawnedView(Node* tr);  // the effects that rigs below leave behind

  // Null for a template that was never registered.
  HeroView* MakeHeroView(Node* templateNode);
  HeroView* MakeVillainView(Node* templateNode);
  MobView* MakeMobView(Node* templateNode);
  // Null before Init, too.
  ItemView* MakeItemView(int itemIndex);
  // Needs the index the view was made with, because the index alone picks the pool it returns to.
  void DestroyItemView(int itemIndex, ItemView* view);
  void MakeMissileView(Node* startPosTr, Node* endPosTr, const Setting::TargetingData& targetingData,
                       HeroId* makerId, HeroId* targetId, StatusBoardMissileType statusBoardType);
  Node* GetFieldViewTr() const { return _fieldView ? _fieldView->GetTr() : nullptr; }

 private:
  // Null until the first template of its kind is registered.
  template <class View>
  using PoolSet = std::unique_ptr<ScenePoolSet<View>>;
  // Pooled views hang below the field and so move with it; without a field they hang below this
  // node. The parent is read when a pool set or manager is made, so `_fieldView` has to be set
  // before the first registration.
  Node* GetPoolParent() const { return _fieldView ? GetFieldViewTr() : &node(); }
  template <class View>
  void Register(PoolSet<View>& pools, Node* templateNode);
  template <class View>
  View* Make(const PoolSet<View>& pools, Node* templateNode);
  // These two create on demand. The frame steps test the members instead, so that they never make
  // a manager just to update nothing.
  SpawnedViewMngr& GetSpawnedViewMngr();
  MissileViewMngr& GetMissileViewMngr();

  static inline Ref<IngameView> _instance;

  PoolSet<HeroView> _heroPool, _villainPool;
  PoolSet<MobView> _mobPool;
  std::unique_ptr<SpawnedViewMngr> _spawnedViewMngr;
  std::unique_ptr<MissileViewMngr> _missileViewMngr;
  // Made by Init alone, as it needs the item data set from the settings.
  std::unique_ptr<ItemViewMngr> _itemViewMngr;
};

}  // namespace Veltharn::Run::View
