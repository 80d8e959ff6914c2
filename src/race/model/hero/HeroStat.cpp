/*
 * Keeps a runner's HP, score and coins and decides when he is dead. Gains and damage pass through
 * the buffs from outside the race first and then those of the race; an opponent's maximum HP and
 * score gains are also scaled by VillainLimitData. AddHp changes HP and may use the one revival,
 * but death is settled only by UpdateDead or SetDead, so a caller must follow damage with one of
 * them. After death HP, score and coins no longer change through the Add methods for them.
 */
#include "race/model/hero/HeroStat.h"

#include "race/record/VillainLimitData.h"

namespace Veltharn::Run::Model {

using Setting::BuffType;
using Tool::VillainLimitData;

void HeroStat::Set(HeroId* id, Setting::IngameSetting* ingameSetting, const Setting::HeroData* data,
                   const BuffSummary* outgameBuff, BuffCtrl* buffCtrl, bool undead) {
  Clear();
  _id = id;
  _ingameSetting = ingameSetting;
  _data = data;
  _outgameBuff = outgameBuff;
  _buffCtrl = buffCtrl;
  _undead = undead;
  // Needs the fields set above, and must come before the HP is filled to the new maximum.
  UpdateParameter();
  _curHp = static_cast<float>(_maxHp);
}

void HeroStat::Clear() {
  _id = nullptr;
  _ingameSetting = nullptr;
  _data = nullptr;
  _outgameBuff = nullptr;
  _buffCtrl = nullptr;
  _curHp = _score = _coin = 0;
  _treasureScoreUp = _obstacleScoreUp = 0;
  _undead = _dead = _revived = _hasAfterRaceScore = false;
  _afterRaceScore = 0;
}

void HeroStat::UpdateParameter() {
  int maxHp = 0;
  if (_data) maxHp = _data->maxHp + (_outgameBuff ? _outgameBuff->GetHp() : 0);
  if (IsOpponent()) maxHp = engine::ToInt(maxHp * VillainLimitData::instance.GetHpRatio());
  SetMaxHp(maxHp);
  UpdateDamageParameter();
}

void HeroStat::UpdateDamageParameter() {
  if (!_data) return;
  // Each call starts again from the hero data, so the increases below do not pile up when it is
  // repeated.
  _damagePerSecond = static_cast<float>(_data->damagePerSecond);
  _obstacleDamage = _data->obstacleDamage;
  _screenOutDamage = _data->screenOutDamage;
  if (!_ingameSetting) return;
  _damagePerSecond += _ingameSetting->GetDamagePerSecondUp();
  _obstacleDamage += _ingameSetting->GetObstacleDamageUp();
  _screenOutDamage += _ingameSetting->GetScreenOutDamageUp();
}

void HeroStat::SetMaxHp(int maxHp) {
  _maxHp = maxHp;
  // A maximum below 1 gives 0 instead of a division by zero.
  _maxHpInv = maxHp < 1 ? 0 : 1.0f / static_cast<float>(maxHp);
}

// Current HP rises by the same amount, so the damage already taken stays the same; a runner
// without HP gets the new maximum alone.
void HeroStat::AddMaxHp(int value) {
  if (IsOpponent()) value = engine::ToInt(value * VillainLimitData::instance.GetHpRatio());
  SetMaxHp(_maxHp + value);
  if (!HasHp()) return;
  _curHp += static_cast<float>(value);
  UpdateHp();
}

void HeroStat::AddHp(float value) {
  if (_dead) return;
  if (value < 0) {
    // The buffs work on a positive amount, so the sign is turned before and after.
    float damage = -value;
    if (_outgameBuff) damage = _outgameBuff->GetBuffedDamage(damage);
    if (_buffCtrl) damage = _buffCtrl->GetBuffedVal(BuffType::Damage, damage);
    value = -damage;
  }
  _curHp += value;
  UpdateHp();
}

// The revival happens once, at or below the threshold. With 50 revival HP, a fall to -5 leaves 45,
// but a fall to -80 leaves -30 and UpdateDead still ends the run.
void HeroStat::UpdateHp() {
  const float maxHp = static_cast<float>(_maxHp);
  if (!_revived && GetRevivalHp() > 0 && _curHp <= maxHp * HpRatioToRevive) {
    _revived = true;
    _curHp += static_cast<float>(GetRevivalHp());
  }
  _curHp = std::min(_curHp, maxHp);
}

// A revival not yet used counts as HP that is left.
float HeroStat::GetRestHp() const {
  if (!HasHp()) return 0;
  return _revived ? _curHp : _curHp + static_cast<float>(GetRevivalHp());
}

// With maximum 100, HP 40 and 20 unused revival HP, the ratio is 60 / 60 = 1. Once revived at the
// same HP it is 40 / 80 = 0.5. It returns false for damage below 1, where the ratio would grow
// without bound, and true with 0 for a runner without HP.
bool HeroStat::TryGetHpRatioOverDamaged(float& ratio) const {
  ratio = 0;
  if (!HasHp()) return true;
  float damaged = static_cast<float>(_maxHp) - _curHp;
  if (_revived) damaged += static_cast<float>(GetRevivalHp());
  if (damaged < 1) return false;
  ratio = GetRestHp() / damaged;
  return true;
}

void HeroStat::UpdateDead() {
  if (_curHp <= 0) SetDead();
}

void HeroStat::SetDead() {
  // An undead runner keeps his HP as it is, even at or below 0.
  if (_dead || _undead) return;
  _dead = true;
  _curHp = 0;
  if (_id) _id->SetDead();
}

void HeroStat::AddScore(int score, BuffType buffType) {
  if (_dead) return;
  float gain = static_cast<float>(score);
  if (score > 0) {
    if (_outgameBuff) gain = _outgameBuff->GetBuffedScore(gain);
    // Once an after-race score is set, the buffs of the race no longer apply and the total is
    // capped at that score below. BuffType::None also skips them.
    if (!_hasAfterRaceScore && buffType != BuffType::None && _buffCtrl)
      gain = _buffCtrl->GetBuffedVal(buffType, gain);
    if (IsOpponent()) gain *= VillainLimitData::instance.GetScoreRatio();
  }
  _score += gain;
  if (_hasAfterRaceScore) _score = std::min(_score, static_cast<float>(_afterRaceScore));
}

void HeroStat::AddTreasureScore(int score) {
  if (_dead) return;
  AddScore(score, BuffType::TreasureScore);
  // The plain score is kept, without buffs, for WritePosScoreData to record.
  _treasureScoreUp += score;
}

void HeroStat::AddObstacleScore(int score) {
  if (_dead) return;
  AddScore(score, BuffType::ObstacleScore);
  _obstacleScoreUp += score;
}

void HeroStat::AddMobDrop(const Setting::MobData& mobData) {
  mobData.obstacle ? AddObstacleScore(mobData.score) : AddTreasureScore(mobData.score);
  AddCoin(mobData.coin);
}

void HeroStat::AddCoin(int coin) {
  if (_dead) return;
  float gain = static_cast<float>(coin);
  if (coin > 0) {
    if (_outgameBuff) gain = _outgameBuff->GetBuffedCoin(gain);
    if (_buffCtrl) gain = _buffCtrl->GetBuffedVal(BuffType::Coin, gain);
  }
  _coin += gain;
}

void HeroStat::CountTimer(float, float unscaledElapsedTime) {
  // Hits on enemies are collected in the id and booked here, without the buffs of the race.
  if (const int score = _id ? _id->PopHitEnemyScore() : 0; score > 0) AddScore(score, BuffType::None);
  // The steady loss runs on unscaled time, and through AddHp it is subject to the damage buffs and
  // can set off the revival.
  if (_data) AddHp(-(_damagePerSecond * unscaledElapsedTime));
}

}  // namespace Veltharn::Run::Model
