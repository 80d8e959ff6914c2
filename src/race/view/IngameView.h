#pragma once
#include "race/setup/IngameSetting.h"
#include "race/setup/TemplateRegister.h"
#include "race/view/ObjView.h"
#include "race/view/StatusBoardMissileType.h"

namespace Veltharn::Run::View {

class HeroView;
class ItemView;
class MobView;

// All views of a race: makes them from their templates, moves them, and takes them back.
class IngameView : public engine::Component, public Setting::ITemplateRegister {
 public:
  static IngameView* instance();  // null outside a race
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

  // Null for a template that was never registered.
  HeroView* MakeHeroView(Node* templateNode);
  HeroView* MakeVillainView(Node* templateNode);
  MobView* MakeMobView(Node* templateNode);
  ItemView* MakeItemView(int itemIndex);
  void DestroyItemView(int itemIndex, ItemView* view);
  void MakeMissileView(Node* startPosTr, Node* endPosTr, const Setting::TargetingData& targetingData,
                       HeroId* makerId, HeroId* targetId, StatusBoardMissileType statusBoardType);
  Node* GetFieldViewTr() const;
};

}  // namespace Veltharn::Run::View
