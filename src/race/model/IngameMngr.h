/*
 * Gathers the managers of a race as plain members, so they live and die with it, and offers them
 * to the rest of the game through three interfaces. The expected order of calls is Init once, then
 * ResetIngame, StartIngame and an UpdateIngame per frame, each followed by FrameEndUpdateIngame. A
 * restart goes back to ResetIngame and keeps the managers.
 */
#pragma once
#include "race/model/IngameUpdater.h"
#include "race/model/NetworkChecker.h"
#include "race/model/RankMngr.h"
#include "race/model/TargetingMngr.h"
#include "race/model/TimeMngr.h"
#include "race/model/course/MobMngr.h"
#include "race/model/course/PocketMngr.h"
#include "race/model/course/WaveMngr.h"

namespace Veltharn::Run::Model {

// One race: builds its managers, starts it when effect and server allow, steps it, and ends it once.
class IngameMngr : public Setting::IIngameMngr,
                   public Setting::IZoneHandlerMaker,
                   public Setting::IZoneHitHeroChecker,
                   public engine::Object {
 public:
  explicit IngameMngr(Setting::IngameSetting* ingameSetting);
  ~IngameMngr() override;

  void Init();
  void ReInit();  // for other settings of the same scene
  void ResetIngame();
  void StartIngame();
  void UpdateIngame();
  void FrameEndUpdateIngame() { _timeMngr.ClearUpdated(); }
  // Only notes the click; until the next reset it also holds an unpaused race at time scale 1.
  void OnExitClicked() { _exitClicked = true; }

  bool IsPracticeMode() override { return _ingameSetting && _ingameSetting->IsPracticeMode(); }
  bool IsPaused() override;
  void Pause() override { Pause(true); }
  void Pause(bool onOff);
  bool IsMoveStarted() override { return _moveStarted; }
  bool IsPlayEnd() override { return _playEnd; }
  bool IsTimeOver() override { return _timeOver; }
  void AddUseRandomBoxItem(Setting::ItemType type) override;
  void AddUseRandomBoxItemToVillain(int villainIndex, Setting::ItemType type) override;
  void AddButtonInput(int btnType) override;
  void ForceQuit() override;
  void ShowNetworkFail() override;
  RequestingKey ShowRequesting(bool withDelay) override;

  // --- steps (IngameMngrSteps.cpp)
  void ReadInput() override;
  void UpdateAI() override;
  void UpdatePhy(float interval) override;
  void CountTimer(int phyUpdateCount, float elapsedTime) override;
  void UpdateView(float elapsedTime, float timeAfterLastPhyUpdate) override;

  std::unique_ptr<Setting::IZoneHandler> MakeZoneHandler(const Setting::ZoneDataSet* zoneDataSet) override;
  void CheckZoneHitHero(const Setting::HitEnemyData& hitEnemyData, HeroId* makerId, VhRectSet* zoneCollider,
                        HeroHitHistory& zoneHitHistory) override;

  // Null until the queued spawn is handled, and again after the hero is destroyed.
  Hero* GetHero() const { return _heroMngr.GetHero(); }
  HeroMngr& GetHeroMngr() { return _heroMngr; }
  VillainMngr& GetVillainMngr() { return _villainMngr; }
  const MobMngr& GetMobMngr() const { return _mobMngr; }

 private:
  void RegisterHandlers();
  void InitTimer();
  void ReadWaveDataAndTemplates();
  void SendStart();
  void StartResponse(bool success);
  void OnStartFxEnded();
  void StartMove();
  void UpdateTimeScale();
  float GetTimeScale();

  void CheckEnd();
  bool EndPlay(bool byDeath);
  void ShowResult(bool byDeath);
  void UpdateFieldView(float elapsedTime, float timeAfterLastPhyUpdate);

  Setting::IngameSetting* _ingameSetting;  // may be missing, as the HUD and the views
  TimeMngr _timeMngr;
  IngameUpdater _updater{this};
  // The order of these members matters: _fieldPhy and _itemPool are lent to the runners' managers,
  // which are lent to targeting and ranking. Members are destroyed in reverse, so a borrower goes
  // before what it borrows.
  FieldPhy _fieldPhy;
  MobMngr _mobMngr;
  ClassPool<Item> _itemPool;  // shared by all runners
  HeroMngr _heroMngr;
  VillainMngr _villainMngr;
  WaveMngr _waveMngr;
  TargetingMngr _targetingMngr;
  RankMngr _rankMngr;
  PocketMngr _pocketMngr;
  NetworkChecker _netChecker;

  // ResetIngame clears all of these. _playEnd also keeps a late server answer from starting a race
  // that has already ended.
  bool _moveStarted = false, _playEnd = false, _timeOver = false, _exitClicked = false;
  bool _resvRestart = false, _resvPause = false;  // taken at the next reading of buttons
  bool _startFxEnded = false;
  bool _startMsgSent = false;  // once, whatever restarts follow
  // True from sending until the answer or a forced quit. ResetIngame leaves it alone, as the
  // answer may still be on its way.
  bool _startMsgWaited = false;
  // Set when the opening ends before the answer comes, and dropped by the answer, a reset or a
  // forced quit.
  RequestingKey _startRequestingKey;
};

}  // namespace Veltharn::Run::Model
