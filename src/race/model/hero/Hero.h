#pragma once
#include "race/model/course/SpawnArgs.h"
#include "race/model/hero/Airborne.h"
#include "race/model/hero/DashSimulator.h"
#include "race/model/hero/EmojiCtrl.h"
#include "race/model/hero/HeroEventType.h"
#include "race/model/hero/HeroPhy.h"
#include "race/model/hero/HeroStat.h"
#include "race/model/hero/Inven.h"
#include "race/model/hero/Invincibility.h"
#include "race/model/hero/ItemCtrl.h"
#include "race/model/hero/JumpDashQ.h"
#include "race/model/hero/JumpSimulator.h"
#include "race/model/hero/PlaySummary.h"
#include "race/model/hero/Reposition.h"
#include "race/model/hero/Shield.h"
#include "race/model/hero/Skill.h"
#include "race/model/hero/SpeedLevel.h"
#include "race/model/hero/TimedEffects.h"
#include "race/model/shape/FreefallSimulator.h"
#include "race/record/PlayDataReader.h"
#include "race/record/PlayDataWriter.h"
#include "race/setup/IHero.h"

namespace Veltharn::Run::View {
class HeroView;
class StatusBoardPiece;
}  // namespace Veltharn::Run::View

namespace Veltharn::Run::Model {

// A runner: the user's hero, who is steered by buttons and records his run, or an opponent, who replays one.
// Both take the same steps and the same hits. Pooled: `Set` prepares one for a race, `Clear` gives it back.
//
// Each fixed step: `UpdateCollider`, `CheckCollide`, `CountTimer` (which end the movement of the step
// before), `UpdateAI`, `UpdatePhy`. Each frame: `UpdateView`.
class Hero : public Setting::IHero {
 public:
  using BuffSummary = Setting::OutgameBuffData::BuffSummary;
  using EventQ = std::vector<int>;

  Hero();
  Hero(const Hero&) = delete;
  ~Hero() override { Clear(); }

  // `fieldPhy`: for the user's hero. `playData`: the run to record or to replay; without one an opponent runs
  // by himself. The level data, bonuses and runs must outlive the race.
  void Set(SpawnHeroArgs* args, Setting::IngameSetting* ingameSetting,
           const Setting::HeroLevelData& levelData, const BuffSummary* outgameBuff, FieldPhy* fieldPhy,
           ClassPool<Item>* itemPool, Tool::PlayData* playData, Tool::PlayData* botData);
  void Clear();
  void UpdateSpeedParameter();

  // --- steps (Hero.cpp)
  void UpdateAI();
  void UpdatePhy(float interval, FieldPhy* fieldPhy);
  void CountTimer(float elapsedTime, float unscaledElapsedTime, FieldPhy* fieldPhy);

  float CalcSpeed();  // 1: the base speed
  float GetSpeed();   // what the game's speed follows

  HeroId* GetId() override { return &_id; }
  bool IsOnUserControl() const { return _id.onUserControl(); }
  int GetNonUserControlIndex() const { return _id.nonUserControlIndex(); }
  const std::string& GetCountry() const { return _country; }
  const Setting::HeroData* GetData() const { return _data; }
  VhRectSet* GetCollider() override { return _phy.GetCollider(); }
  Vec2 GetPos() const { return _phy.GetPos(); }
  bool IsDead() const { return _stat.IsDead(); }
  float GetHpRatio() const { return _stat.GetHpRatio(); }
  bool TryGetHpRatioOverDamaged(float& ratio) const { return _stat.TryGetHpRatioOverDamaged(ratio); }
  int GetScore() const { return _stat.GetScore(); }
  int GetCoin() const { return _stat.GetCoin(); }

  bool IsOnFalling() override { return _phy.IsOnFalling(); }
  bool IsOnRepositioning() const { return _reposition.IsOnRepositioning(); }
  bool IsOnShield() const { return _shield.IsOnShield(); }
  bool IsInvincible() const {
    return _invincibility.IsInvincible() || IsOnDash() || IsOnBooster() || IsOnSupersizing();
  }
  bool IsOnDash() const { return _dash.IsOnDash(); }
  bool IsOnBooster() const { return _booster.IsOn(); }
  bool IsOnSupersizing() const { return _supersizing.IsOn(); }
  bool IsOnWing() const { return _wing.IsOn(); }
  bool IsOnSiren() const { return _siren.IsOn(); }
  bool IsOnAirborne() const { return _airborne.IsOnAirborne(); }
  bool IsOnShock() const { return _shock.IsOn(); }
  bool IsOnFreeze() const { return _freeze.IsOn(); }
  bool IsOnSlow() const { return _slow.IsOn(); }
  bool IsOnSkill() const { return _skill.IsOnSkill(); }
  bool IsOnFreefall() const { return _freefall.IsOnFreefall(); }
  bool IsOnJump() const { return _jump.IsOnJump(); }
  bool IsOnJump2() const { return _jump.GetJumpStack() > 1; }
  bool IsOnJumpDown() const { return IsOnJump() && _phy.GetMoveSpeed().y < engine::Tolerance; }
  bool IsOnAir() override { return IsOnFreefall() || IsOnJump(); }
  bool IsStuck() const { return IsOnShock() || IsOnFreeze(); }
  bool IsOnChange() const { return _onChange || _skill.IsOnChange(); }
  bool IsOnEscape() const { return _onEscape; }
  bool IsOnNoDeathfall() const { return _noDeathfallTimer.IsOnCount() || IsOnWing(); }
  bool DoesSkillWithDash() const { return GetSkillData() && GetSkillData()->withDash; }
  bool CanJumpCancelDash() const { return _ingameSetting && _ingameSetting->jumpCancelDash; }

  // --- events and actions (HeroEvents.cpp). An event is tested when it is raised and again in the next AI
  // step, where it starts.
  void StartMove() { AddEvent(HeroEventType::Start); }
  void AddButtonInput(int btnType);
  void AddUseRandomBoxItem(Setting::ItemType type);
  void HandleTreasure(Setting::MobData::TreasureType type, int value);
  void AddRandomItem();
  void AddShield(int count) override;
  void StopSkillAndItem();

  // --- contacts and hits (HeroHits.cpp)
  void UpdateCollider();
  void CheckCollide();
  void ApplyTargetingData(const Setting::TargetingData& targetingData, HeroId* makerId);
  void ApplyHitEnemyData(const Setting::HitEnemyData& hitEnemyData, HeroId* makerId) override;
  void CheckZoneHit(const Setting::HitEnemyData& hitEnemyData, HeroId* makerId, VhRectSet* zoneCollider,
                    HeroHitHistory& zoneHitHistory);
  void AddMobDrop(const Setting::MobData& mobData, HeroId* makerId) override;
  void AddHp(int value) override;
  void AddMaxHp(int value) override { _stat.AddMaxHp(value); }
  void AddBuffs(const std::vector<Setting::BuffData>& buffs);
  void AddTeamBuff(const Setting::TeamBuffData& teamBuffData, HeroId* makerId,
                   Setting::TeamBuffData::RandomType randomType);
  void RemoveTeamBuff(const Setting::TeamBuffData& teamBuffData, HeroId* makerId);

  // --- view, HUD and results (HeroViewPush.cpp)
  void UpdateView(float elapsedTime, float unscaledElapsedTime, float timeAfterLastPhyUpdate,
                  float unscaledTimeAfterLastPhyUpdate);
  void UpdateAnchors();
  float GetViewPos_x() const;
  Node* GetViewTr() const;
  Node* GetMissileStartPosTr(const Setting::TargetingData& targetingData) const;
  Node* GetMissileEndPosTr(const Setting::TargetingData& targetingData, bool setAsTargeted) const;

  void StopRecording();  // at the end of the race
  void SetRank(int rank, bool isNullRank);
  int GetRank() override { return _playSummary.GetRank(); }
  void UpdateFinalScore(bool timeOver);
  void UpdateAfterRaceScore(bool timeOver);
  bool HasFinalScore() const { return _playSummary.HasFinalScore(); }
  int GetFinalScore() const { return _playSummary.GetFinalScore(); }
  int GetBonusScore() const { return _playSummary.GetBonusScore(); }
  int GetFinalTotalDistForUi() const { return _playSummary.GetFinalTotalDistForUi(); }
  bool IsAfterRaceEnd() const { return _playSummary.IsAfterRaceEnd(); }
  int GetAfterRaceScore() const { return _playSummary.GetAfterRaceScore(); }
  int GetAfterRaceDistForUi() const { return _playSummary.GetAfterRaceDistForUi(); }
  int GetAtkSuccessCount() const { return _id.GetAtkSuccessCount(); }
  int GetDefSuccessCount() const { return _playSummary.GetDefSuccessCount(); }
  int GetJumpCount() const { return _playSummary.GetJumpCount(); }
  int GetDashCount() const { return _playSummary.GetDashCount(); }
  int GetDestroyCount() const { return _playSummary.GetDestroyCount(); }
  int GetRandomBoxUseCount() const { return _playSummary.GetRandomBoxUseCount(); }

 private:
  using OnOffType = Tool::PlayData::OnOffType;

  const Setting::SkillData* GetSkillData() const { return _data ? _data->GetSkillData() : nullptr; }
  // A recording starts and stops the skill of its runner, unless the skill waits for enemies of this race.
  bool IsSkillRecorded() const { return _hasRecordedData && !_phy.HasSkillTriggerArea(); }
  bool IsAlive() const { return _moveStarted && !IsDead(); }
  void DestroySpawnArgs();

  // Hero.cpp
  void PrepareRecording(const Setting::HeroLevelData& levelData, const BuffSummary* outgameBuff,
                        Tool::PlayData* playData);
  void StartPlay();
  void StartEquippedItems();
  void StartReposition();
  void StartNoDeathfallTimer(bool withRepositionTime);
  bool CheckScreenOut();
  void UpdateDead(bool screenOut);
  void MoveBody(float interval);
  bool TryGetSteering(Vec2& dir) const;

  // HeroEvents.cpp
  bool CanStartNewEvent() const { return IsAlive(); }
  bool CanStartBadEvent() const { return IsAlive() && !IsOnAirborne() && !IsOnRepositioning(); }
  bool CanStartGoodEvent() const { return CanStartBadEvent() && !IsStuck(); }
  bool AddEvent(EventQ& q, int eventType, bool tryUseShield);
  bool AddEvent(int eventType) { return AddEvent(_eventQ, eventType, false); }
  static int GetItemEventType(int itemIndex) { return itemIndex + HeroEventType::ItemMin; }
  int GetRandomBoxItemEventType(int randomBoxItemType) const;
  void StartEvents();
  void StartEvents(EventQ& q);
  bool StartEvent(int eventType, bool fromUseInvenItem);
  bool StartJump();
  bool StartDash();
  void StopDash();
  bool StartSkill();
  bool StartAirborne();
  bool StartBadEffect(TimedEffect& effect);
  void StartItem(int itemIndex);
  void UseInvenItem(int slotNumber);
  void TakeBigDamage();
  void ShowCannotDashWarning(bool onOff);
  void CheckCool();

  // HeroHits.cpp
  void SetBackByHit();
  bool DamageByObstacle();
  bool TakeMissile(const Setting::TargetingData& targetingData, HeroId* makerId);
  void ShowAttackLog(HeroId* makerId, Setting::ItemType itemType);

  // HeroReplay.cpp
  void IncDataWriterTimer();
  void WriteOnOffData();
  void WritePosScoreData();
  void IncDataReaderTimer();
  void ReadOffData();
  void ReadOnData();
  void ReadEvents();

  // HeroViewPush.cpp
  void MakeView(const Setting::HeroLevelData& levelData);
  void DestroyView();
  void PlaceView(View::HeroView& view, float timeAfterLastPhyUpdate);
  void PushView(View::HeroView& view, float timeAfterLastPhyUpdate);
  void PushHpBar(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate);
  void PushBoardPiece();
  void PushHud();
  void ShowHit();
  void ShowSkill();
  void ShowHeal();
  void ShowHitInBoardPiece();

  HeroId _id;
  Setting::IngameSetting* _ingameSetting = nullptr;
  const BuffSummary* _outgameBuff = nullptr;  // none in a tutorial
  SpawnHeroArgs* _spawnArgs = nullptr;
  Setting::HeroData* _data = nullptr;  // the view's
  const Setting::MoveData* _moveData = nullptr;

  HeroStat _stat;
  HeroPhy _phy;
  Scaler _scaler;
  Reposition _reposition;
  BuffCtrl _buffCtrl;
  Shield _shield;
  Invincibility _invincibility;
  Timer _noDeathfallTimer;  // real time
  SpeedLevel _speedLevel;
  EventQ _eventQ, _btnInputQ;
  JumpDashQ _jumpDashQ;
  FreefallSimulator _freefall;
  JumpSimulator _jump;
  DashSimulator _dash;
  Booster _booster;
  Supersizing _supersizing;
  Wing _wing;
  Siren _siren;
  // In the order of their events and of their recorded states.
  const std::array<TimedEffect*, 4> _goodEffects{&_booster, &_supersizing, &_wing, &_siren};
  Airborne _airborne;
  Shock _shock;
  Freeze _freeze;
  Slow _slow;
  Skill _skill;
  ItemCtrl _itemCtrl;
  Inven _inven;
  PlaySummary _playSummary;

  bool _moveStarted = false;
  bool _onChange = false;  // form changed by the button
  bool _onEscape = false;  // the field waits for him
  bool _onHit = false;     // touches an obstacle; only the first step of a contact hurts
  Vec2 _lastGroundPos;
  int _lastGroundTimeIndex = 0;
  float _speedScaleRatio = 1;

  Tool::PlayDataWriter _dataWriter;
  bool _dataWriterOn = false;
  bool _dataWriterPaused = false;     // this step is not recorded
  bool _needWriteReposition = false;  // he fell to his death: the run ends with a fall
  Tool::PlayDataReader _dataReader, _botDataReader;
  bool _dataReaderOn = false;
  float _dataReaderTimeScale = 0;  // speed relative to the user's hero; 0: the replay stands still
  bool _hasRecordedData = false;

  Ref<View::HeroView> _view;
  Ref<UI::HpBar> _hpBar;
  Ref<View::StatusBoardPiece> _boardPiece;
  bool _initView = false;
  Vec2 _lastViewPos;
  bool _showChanged = false;
  EmojiCtrl _emojiCtrl;
  std::string _country;
};

}  // namespace Veltharn::Run::Model
