#pragma once
#include "race/model/hero/BuffCtrl.h"
#include "race/setup/HeroData.h"
#include "race/setup/HeroId.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// Hit points, score and coins of one runner. Opponents are scaled to the user's rank.
class HeroStat {
 public:
  using BuffSummary = Setting::OutgameBuffData::BuffSummary;
  static constexpr float HpRatioToRevive = 0.2f;

  // All but `undead` may be missing.
  void Set(HeroId* id, Setting::IngameSetting* ingameSetting, const Setting::HeroData* data,
           const BuffSummary* outgameBuff, BuffCtrl* buffCtrl, bool undead);
  void Clear();

  // --- hit points
  void AddMaxHp(int value);
  void AddHp(float value);  // losses pass through bonuses and buffs
  void Damage(int damage) { AddHp(-static_cast<float>(damage)); }
  void HitObstacle() {
    if (_data) Damage(_obstacleDamage);
  }
  void ScreenOut() {
    if (_data) Damage(_screenOutDamage);
  }
  float GetHpRatio() const { return HasHp() ? _curHp * _maxHpInv : 0; }
  int GetMaxHp() const { return _maxHp; }
  float GetRestHp() const;  // with a revival still to come
  // What is left for each hit point lost so far. False: hardly any was lost.
  bool TryGetHpRatioOverDamaged(float& ratio) const;
  float GetDamagePerSecond() const { return _damagePerSecond; }
  int GetObstacleDamage() const { return _obstacleDamage; }
  int GetScreenOutDamage() const { return _screenOutDamage; }

  void UpdateDead();  // dead without hit points
  void SetDead();
  bool IsDead() const { return _dead; }
  bool IsRevived() const { return _revived; }

  // --- score and coins
  void AddScore(int score, Setting::BuffType buffType);
  void AddTreasureScore(int score);
  void AddObstacleScore(int score);
  void AddMobDrop(const Setting::MobData& mobData);
  void AddCoin(int coin);
  int GetScore() const { return engine::ToInt(_score); }
  int GetCoin() const { return engine::ToInt(_coin); }
  // Gains before all bonuses, for the recording: a replay applies the opponent's own.
  int PopTreasureScoreUp() { return std::exchange(_treasureScoreUp, 0); }
  int PopObstacleScoreUp() { return std::exchange(_obstacleScoreUp, 0); }
  void SetAfterRaceScore(int afterRaceScore) {  // from here on the score stops there
    _hasAfterRaceScore = true;
    _afterRaceScore = afterRaceScore;
  }

  void CountTimer(float elapsedTime, float unscaledElapsedTime);

 private:
  void UpdateParameter();
  void UpdateDamageParameter();
  void SetMaxHp(int maxHp);
  void UpdateHp();
  bool HasHp() const { return !_dead && _curHp > 0; }
  bool IsOpponent() const { return !_id || !_id->onUserControl(); }
  int GetRevivalHp() const { return _data && _data->hasRevival ? _data->revivalHp : 0; }

  HeroId* _id = nullptr;
  Setting::IngameSetting* _ingameSetting = nullptr;
  const Setting::HeroData* _data = nullptr;
  const BuffSummary* _outgameBuff = nullptr;
  BuffCtrl* _buffCtrl = nullptr;

  float _damagePerSecond = 0;  // real seconds
  int _obstacleDamage = 0, _screenOutDamage = 0;
  int _maxHp = 0;
  float _maxHpInv = 0, _curHp = 0;
  bool _undead = false, _dead = false, _revived = false;

  float _score = 0;
  int _treasureScoreUp = 0, _obstacleScoreUp = 0;
  float _coin = 0;
  bool _hasAfterRaceScore = false;
  int _afterRaceScore = 0;
};

}  // namespace Veltharn::Run::Model
