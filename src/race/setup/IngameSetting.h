/*
 * Gathers what a match scene needs to know: tuning constants, references to its data components,
 * and the race that was asked for. Values come from the scene's fields, from a RaceRequest copied
 * once through currentRequest, and from wave data chosen by the map type. Getters that concern the
 * race go through Stage(), which takes the request if that has not happened yet. Hence they are
 * not const, and currentRequest must be set before the first of them is called.
 */
#pragma once
#include <functional>

#include "race/setup/HeroLevelData.h"
#include "race/setup/ItemData.h"
#include "race/setup/MoveData.h"
#include "race/setup/OutgameBuffData.h"
#include "race/setup/PocketData.h"
#include "race/setup/TutoData.h"
#include "race/setup/WaveDataSet.h"

namespace Veltharn::Run::Setting {

// What whoever loads a match scene says of the race.
struct RaceRequest {
  // These defaults also describe a scene started alone, since no request is copied over them then.
  bool practice = false, teamBattle = false;
  int stageType = 0, mapTier = 0, mapType = 0;
  bool rizUde = false;
  int tutoIndex = 0;
  std::function<void()> onFinished;  // leaves the race and its scene
};

// The settings of a match scene: constants, references to its parts, and the race that was asked for.
class IngameSetting : public engine::Component {
 public:
  Ref<Node> heroStartPos;
  Template heroTemplate;
  HeroLevelData levelData;
  Ref<SpeedBattleData> speedBattleData;
  // When it has an entry for the map type, ReadWaveData overwrites the three wave fields below
  // with it.
  Ref<WaveDataSet> waveDataSet;
  std::vector<WaveDataOffset> waves;
  bool waveLoop = false;
  int waveLoopDist_x = 0;
  Ref<ItemDataSet> itemDataSet;
  Ref<EquippedItemData> equippedItemData;
  Ref<RandomBoxData> randomBoxData;
  Ref<PocketData> pocketData;
  Ref<MoveData> moveData;

  float camDampingSmoothTime = 0.3f, camDampingSmoothTime_dash = 0.225f;
  bool camFollowOnFreefall = false;
  float fieldMinSpeedScale = 0.7f;
  // The first three are lengths of time, the last a height. The two protection times leave out
  // repositionTime, which their getters add on demand.
  float repositionTime = 2, invincibleTime = 3, noDeathfallTime = 3, noDeathfallMinPos_y = -279.5f;
  bool jumpCancelDash = false;
  float absorbSpeedScale = 3;
  float distancePerX = 1, scorePerX = 1;
  float moveSpeed = 650;
  static constexpr int MaxPlayTime = 180;
  FIELDS(Component, heroStartPos, heroTemplate, levelData, speedBattleData, waveDataSet, waves, waveLoop,
         waveLoopDist_x, itemDataSet, equippedItemData, randomBoxData, pocketData, moveData,
         camDampingSmoothTime, camDampingSmoothTime_dash, camFollowOnFreefall, fieldMinSpeedScale,
         repositionTime, invincibleTime, noDeathfallTime, noDeathfallMinPos_y, jumpCancelDash,
         absorbSpeedScale, distancePerX, scorePerX, moveSpeed)

  // The request under way, set by the lobby. None: a scene started alone.
  static std::function<const RaceRequest*()> currentRequest;

  // --- the race, taken at the first question and never again
  void InitStageData();
  // Replaces the request with a practice race on this map type; a later InitStageData does
  // nothing.
  void InitStageDataToHelpMode(int mapType);
  bool IsPracticeMode() { return Stage().practice; }
  bool IsTeamBattle() { return Stage().teamBattle; }
  int GetStageType() { return Stage().stageType; }
  int GetMapTier() { return Stage().mapTier; }
  int GetMapType() { return Stage().mapType; }
  bool IsRizUdeLeague() { return Stage().rizUde; }
  int GetTutoIndex() { return Stage().tutoIndex; }
  // Returns a reference into this component, and the function may be empty, so test it before
  // calling and copy it if the call can destroy the scene.
  const std::function<void()>& GetOnIngameEnd() { return Stage().onFinished; }

  bool IsSpeedBattle();
  // Passing true gives 1 even in a speed battle.
  float HowTimesFast(bool ignoreSpeedBattle);
  float GetDamagePerSecondUp();
  int GetObstacleDamageUp();
  int GetScreenOutDamageUp();

  int GetMaxPlayTime() const { return MaxPlayTime; }
  int GetHeroId() const { return levelData.GetHeroId(); }
  void SetHeroTemplate(Node* t) {
    // Null keeps the scene's own template. Call this before ReadTemplates, which registers the
    // template held at that moment.
    if (t) heroTemplate = t;
  }
  float GetInvincibleTime(bool withRepositionTime) const {
    // With the defaults this gives 3, or 3 + 2 = 5 when the repositioning time is included.
    return invincibleTime + (withRepositionTime ? repositionTime : 0);
  }
  float GetNoDeathfallTime(bool withRepositionTime) const {
    return noDeathfallTime + (withRepositionTime ? repositionTime : 0);
  }
  // Static with a pointer, so that callers without settings get 0 instead of having to check.
  static int GetDistanceScore(const IngameSetting* setting, float totalDistDelta_x);
  static int ConvertDistForUi(const IngameSetting* setting, float totalDistDelta_x);
  bool TryGetJumpAcc_y(float& acc_y, float& upTime) const;

  OutgameBuffData* GetOutgameBuffData() { return _outgameBuffData.get(); }
  // Creates the data at the first call and returns the same object afterwards; GetOutgameBuffData
  // just looks and may return null.
  OutgameBuffData& MakeOutgameBuffData();
  OutgameBuffData::BuffSummary* GetOutgameBuffSum() {
    // Points into the buff data owned here, so it must not outlive this component.
    return _outgameBuffData ? &_outgameBuffData->GetSum() : nullptr;
  }

  // --- set-up, in this order, after the user's data have been read
  void InitItemDataTypes();
  // A null tutoData is allowed; the waves are still read.
  void ReadWaveData(TutoData* tutoData);
  void ReadTemplates();

  // One-way: nothing here sets the flag back.
  void StartIngame() { _startIngame = true; }
  bool IsStartIngame() const { return _startIngame; }

 private:
  // The way to the request for every getter, so that none of them sees _stage before it is filled.
  const RaceRequest& Stage() {
    InitStageData();
    return _stage;
  }
  // Null outside a speed battle and also when the scene has no such data, so callers treat both
  // alike.
  SpeedBattleData* ActiveSpeedBattle() { return IsSpeedBattle() ? speedBattleData.get() : nullptr; }

  RaceRequest _stage;
  // Not among FIELDS, like the request itself: this is state of the running race, not a setting.
  bool _initStageData = false, _speedBattleHelp = false, _startIngame = false;
  std::unique_ptr<OutgameBuffData> _outgameBuffData;
};

}  // namespace Veltharn::Run::Setting
