#pragma once
#include "core/user/IngameActionCount.h"
#include "race/model/HeroId.h"
#include "race/setup/AttackLogData.h"
#include "race/setup/IngameSetting.h"
#include "race/view/EquippedItem.h"
#include "race/view/HpBar.h"
#include "race/view/StatusBoardMissileType.h"
#include "race/view/StatusBoardObj.h"

namespace Veltharn::Run {

class ActionInput;
class DirectionInput;

namespace UI {

class IngameHud;
class IngameResult;
class IngameStartFx;
class Leaderboard;
class ResultLeaderboard;

// The HUD as the race sees it. What a scene lacks is not shown.
class IngameUI : public engine::Component {
 public:
  using StatusBoardPiece = View::StatusBoardPiece;

  static IngameUI* instance();  // null without a HUD
  static void SetInstance(IngameUI* ui);

  // --- the race
  void Init(Setting::IngameSetting* ingameSetting, std::function<void()> exitClicked);
  void ResetUI();  // before each race
  void UpdateView();
  void ShowPauseButton();
  void ShowPausePopup(bool onOff);
  bool IsPausePopupOn() const;
  void ShowDeadPopup();
  // `actionCount`: null without a hero.
  void ShowResult(Setting::IngameSetting* ingameSetting, int rank, bool win, int dist, int bonusScore,
                  const IngameActionCount* actionCount, const std::string& playData,
                  bool hasRestTimeOverElapsed, float restTimeOverElapsed, bool tutorialMode);
  void HideStatusBoard();

  // --- parts; null where the scene has none
  IngameHud* GetIngameHud() const;
  IngameResult* GetResult() const;
  IngameStartFx* GetIngameStartFx() const;
  Leaderboard* GetLeaderboard() const;
  ResultLeaderboard* GetResultLeaderboard() const;
  Setting::AttackLogData* MakeAttackLogData();
  ActionInput* GetActInput() const;
  DirectionInput* GetDirInput() const;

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
};

}  // namespace UI
}  // namespace Veltharn::Run
