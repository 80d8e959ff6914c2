/*
 * Gives the race one place to reach everything on screen. Most methods are thin forwards to a part
 * of the HUD, while the result screen, the inputs, the dead popup and the item buttons in the
 * world are held here directly. A scene registers its UI through the static instance, and the race
 * then calls Init, resets before each race and feeds values in as they change. The pointers handed
 * out belong to the UI, so callers must not delete them.
 */
#pragma once
#include "race/hud/Gauge.h"
#include "race/hud/IngameHud.h"
#include "race/hud/IngameResult.h"
#include "race/hud/InvenItemButton.h"

namespace Veltharn::Run {

// Declared only, which is enough for the references and getters here. Code that calls into the
// inputs must include their headers itself.
class ActionInput;
class DirectionInput;

namespace UI {

// The HUD as the race sees it. What a scene lacks is not shown.
class IngameUI : public engine::Component {
 public:
  using StatusBoardPiece = View::StatusBoardPiece;

  Ref<IngameHud> _hud;
  Ref<IngameResult> _result;
  // Held here and not in _result: ShowResult passes it along, and the result screen decides
  // whether to attach it.
  Ref<ResultLeaderboard> _resultLeaderboard;
  Ref<Gauge> _hpGauge;
  // Init passes it to the HUD, and ResetUI registers the colliders of both item buttons with it.
  Ref<ActionInput> _actInput;
  Ref<DirectionInput> _dirInput;
  Ref<Node> _deadPopup;                             // shown when the race ends
  Ref<InvenItemButton> _itemButton1, _itemButton2;  // in the world
  FIELDS(Component, _hud, _result, _resultLeaderboard, _hpGauge, _actInput, _dirInput, _deadPopup,
         _itemButton1, _itemButton2)

  static const Ref<IngameUI>& instance() { return _instance; }
  // The last one set wins; an earlier UI is replaced without being told.
  static void SetInstance(IngameUI* ui) { _instance = ui; }
  // Clears whichever UI is set, not just the caller's own. When scenes overlap, clear the old one
  // before setting the new one.
  static void ClearInstance() { _instance = nullptr; }

  // --- the race
  void Init(Setting::IngameSetting* ingameSetting, std::function<void()> exitClicked);
  void ResetUI();  // before each race
  void UpdateView() { _hud->UpdateView(); }
  void ShowPauseButton() { _hud->ShowPauseButton(true); }
  void ShowPausePopup(bool onOff) { _hud->_pausePopup->Show(onOff); }
  // Can be asked at any time: a scene without a HUD or a pause popup counts as not paused.
  bool IsPausePopupOn() const { return _hud && _hud->_pausePopup && _hud->_pausePopup->IsOn(); }
  // Stays up until ResetUI hides it before the next race.
  void ShowDeadPopup() { _deadPopup->SetActive(true); }
  // `actionCount`: null without a hero.
  void ShowResult(Setting::IngameSetting* ingameSetting, int rank, bool win, int dist, int bonusScore,
                  const IngameActionCount* actionCount, const std::string& playData,
                  bool hasRestTimeOverElapsed, float restTimeOverElapsed, bool tutorialMode);
  void HideStatusBoard() { _hud->ShowHud(HudType::StatusBoard, false); }

  // --- parts; null where the scene has none
  IngameHud* GetIngameHud() const { return _hud.get(); }
  IngameResult* GetResult() const { return _result.get(); }
  IngameStartFx* GetIngameStartFx() const { return _hud->_startFx.get(); }
  Leaderboard* GetLeaderboard() const { return _hud->_leaderboard.get(); }
  ResultLeaderboard* GetResultLeaderboard() const { return _resultLeaderboard.get(); }
  EquippedItemSet* GetEquippedItems() const { return _hud->_equippedItems.get(); }
  ActionInput* GetActInput() const { return _actInput.get(); }
  DirectionInput* GetDirInput() const { return _dirInput.get(); }
  Setting::AttackLogData* MakeAttackLogData();

  // --- slots of runners; null where the HUD has none
  HpBar* MakeMyHpBar() { return _hud->MakeMyHpBar(); }
  // Friends and enemies get their bars from the same HUD call and differ just in the sprite. A
  // status board piece, by contrast, has a separate call for each side.
  HpBar* MakeFriendHpBar(int runnerIndex) {
    return _hud->MakeRunnerHpBar(runnerIndex, _hud->_friendHpSprite);
  }
  HpBar* MakeEnemyHpBar(int runnerIndex) { return _hud->MakeRunnerHpBar(runnerIndex, _hud->_enemyHpSprite); }
  // Hides the bar and leaves the object in place; null is allowed.
  void DestroyHpBar(HpBar* hpBar);
  StatusBoardPiece* MakeMyStatusBoardPiece(int heroId) { return _hud->_statusBoard->MakeMyPiece(heroId); }
  StatusBoardPiece* MakeFriendStatusBoardPiece(int index, int heroId) {
    return _hud->_statusBoard->MakeFriendPiece(index, heroId);
  }
  StatusBoardPiece* MakeEnemyStatusBoardPiece(int index, int heroId) {
    return _hud->_statusBoard->MakeEnemyPiece(index, heroId);
  }
  View::StatusBoardObj* MakeStatusBoardMissile(View::StatusBoardMissileType type) {
    return _hud->_statusBoard->MakeMissile(type);
  }

  // --- the user's hero
  void SetDash(int chargedCount, float chargedRatio, bool fullCharged) {
    _hud->_dashButton->Set(chargedCount, chargedRatio, fullCharged);
  }
  void SetScore(int score) { _hud->_score->SetValue(score); }
  void SetCoin(int coin) { _hud->_coin->SetValue(coin); }
  void SetMaterial(int count) { _hud->_material->SetValue(count); }
  // Distance and speed go to the status board, unlike score, coin and material, which have labels
  // of their own.
  void SetDistance(int dist) { _hud->_statusBoard->SetDistance(dist); }
  void SetSpeed(float speed) { _hud->_statusBoard->SetSpeed(speed); }
  // Looks up both sprites by item type and ends in the overload below, so a change to how icons
  // are shown belongs there.
  void SetItemIcons(const Setting::RandomBoxData* iconData, int itemType1, bool isNew1, int itemType2,
                    bool isNew2);
  // A null sprite empties that slot. The isNew flags matter to the HUD alone; the buttons in the
  // world take just the sprite.
  void SetItemIcons(SpriteRef icon1, bool isNew1, SpriteRef icon2, bool isNew2);
  void ShowCannotDashWarning(bool onOff) { _hud->ShowCannotDashWarning(onOff); }
  void ShowAttackLog(HeroId* attacker, HeroId* victim, Setting::ItemType itemType) {
    _hud->_attackLogMngr->ShowLog(attacker, victim, itemType);
  }

 private:
  static inline Ref<IngameUI> _instance;
};

}  // namespace UI
}  // namespace Veltharn::Run
