#pragma once
#include "race/model/HeroId.h"
#include "race/setup/IngameSetting.h"
#include "race/view/EquippedItem.h"
#include "race/view/HpBar.h"
#include "race/view/StatusBoardMissileType.h"
#include "race/view/StatusBoardObj.h"

namespace Veltharn::Run {

class DirectionInput;

namespace UI {

// The HUD as the race sees it. What a scene lacks is not shown.
class IngameUI : public engine::Component {
 public:
  using StatusBoardPiece = View::StatusBoardPiece;

  static IngameUI* instance();  // null without a HUD
  static void SetInstance(IngameUI* ui);

  // --- slots of runners; null where the HUD has none
  HpBar* MakeMyHpBar();
  HpBar* MakeFriendHpBar(int runnerIndex);
  HpBar* MakeEnemyHpBar(int runnerIndex);
  void DestroyHpBar(HpBar* hpBar);
  StatusBoardPiece* MakeMyStatusBoardPiece(int heroId);
  StatusBoardPiece* MakeFriendStatusBoardPiece(int index, int heroId);
  StatusBoardPiece* MakeEnemyStatusBoardPiece(int index, int heroId);
  View::StatusBoardObj* MakeStatusBoardMissile(View::StatusBoardMissileType type);

  // --- the user's hero
  void SetDash(int chargedCount, float chargedRatio, bool fullCharged);
  void SetScore(int score);
  void SetCoin(int coin);
  void SetMaterial(int count);
  void SetDistance(int dist);
  void SetSpeed(float speed);
  void SetItemIcons(const Setting::RandomBoxData* iconData, int itemType1, bool isNew1, int itemType2,
                    bool isNew2);
  EquippedItemSet* GetEquippedItems() const;
  void ShowCannotDashWarning(bool onOff);
  void ShowAttackLog(HeroId* attacker, HeroId* victim, Setting::ItemType itemType);

  DirectionInput* GetDirInput() const;
};

}  // namespace UI
}  // namespace Veltharn::Run
