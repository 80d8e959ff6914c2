// What a runner touches, and what hits it.
#include "engine/App.h"
#include "race/hud/IngameUI.h"
#include "race/model/course/TutoHandler.h"
#include "race/model/hero/Hero.h"
#include "race/setup/GlobalHandler.h"
#include "race/view/HeroView.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;
using Setting::HitEnemyData;
using Setting::TargetingData;
using Setting::TeamBuffData;

// A dead or otherwise not living runner keeps its shapes where they last were.
void Hero::UpdateCollider() {
  if (IsAlive()) _phy.UpdateCollider();
}

// Runs the contact tests of one step. The previous contact is taken out of _onHit first, even when
// the step then returns early, so an obstacle hurts the user's runner in the first step of a
// contact and not in the next ones. The zone timers stand above the second return because they
// must also run for a dead, airborne or repositioning runner.
void Hero::CheckCollide() {
  const bool touched = std::exchange(_onHit, false);
  if (!_moveStarted) return;
  if (!IsDead()) _siren.CheckHitEnemy(GetCollider());
  _skill.CountZoneTimer();
  _itemCtrl.CountZoneTimer();
  if (IsDead() || IsOnAirborne() || IsOnRepositioning()) return;

  GlobalHandler& hub = GlobalHandler::instance();
  // A booster or dash smashes obstacles with hitFly true; supersizing alone smashes them too, but
  // passes false.
  const bool hitFly = IsOnBooster() || IsOnDash();
  const bool smashes = hitFly || IsOnSupersizing();
  bool damaged = false;
  if (IsOnUserControl()) {
    if (smashes) hub.HitObstacle(GetCollider(), hitFly, Setting::MobSplitData::SplitType::None, nullptr);
    hub.HitTreasure(GetCollider());
    // While the runner is invincible _onHit stays false, so one who still touches the obstacle
    // when that ends is hurt as by a new contact.
    if (!IsInvincible() && hub.DoesHitObstacle(GetCollider())) {
      _onHit = true;
      // _onHit is set before the shield is asked, so a cancelled hit also uses up this contact.
      if (!touched) damaged = DamageByObstacle();
    }
  } else {
    if (smashes) hub.HitObstacleEnemy(this, hitFly);
    // Recorded hits that come while nothing can hurt are used up.
    while (_dataReaderOn && _dataReader.ReadHit()) {
      if (IsInvincible()) continue;
      _onHit = true;
      // One hit that gets through marks the whole step as damaged; a shielded one leaves the flag
      // as it was.
      if (DamageByObstacle()) damaged = true;
    }
  }
  // Asked anew, because damage taken above may have started the invincible time.
  if (!IsInvincible()) hub.DoesHitObstacleEnemy(this);
  // Written with false too when nothing hurt; steps that returned above write no hit.
  if (_dataWriterOn) _dataWriter.WriteHit(damaged);
}

void Hero::SetBackByHit() {
  ShowHit();
  _speedLevel.ResvReset();
  ShowHitInBoardPiece();
  if (_moveData) _invincibility.StartInvincible(_moveData->hitInvincibleTime);
}

// Returns true if the damage went through. A shield that cancels it leaves HP, speed level and
// invincible time as they were.
bool Hero::DamageByObstacle() {
  if (_shield.TryCancelDamage()) return false;
  _stat.HitObstacle();
  SetBackByHit();
  if (IsOnUserControl()) TutoHandler::instance().SetHit();
  return true;
}

// The maker sees a failure whether the runner was dead, out of reach or protected, since
// TakeMissile returns false for all of these.
void Hero::ApplyTargetingData(const TargetingData& targetingData, HeroId* makerId) {
  if (!TakeMissile(targetingData, makerId) && makerId) makerId->ShowAtkFailEmoji();
}

bool Hero::TakeMissile(const TargetingData& targetingData, HeroId* makerId) {
  using MissileType = TargetingData::MissileType;
  const MissileType type = targetingData.missileType;
  // Counted down before the first return, or a missile that reaches a dead runner would stay in
  // the view's count.
  if (type == MissileType::Missile) _view->DecMissileTargetCount();
  if (!IsAlive()) return false;
  ShowAttackLog(makerId, targetingData.GetItemType());
  // This comes before the shield test, so an attack that passes an airborne runner neither asks
  // the shield nor counts as a defence.
  if (IsOnAirborne() || IsOnRepositioning()) return false;
  // The order matters: while the runner is invincible the shield is not asked.
  if (IsInvincible() || _shield.TryCancelDamage()) {
    _playSummary.IncDefSuccessCount();
    _emojiCtrl.DefenseSucess();
    return false;
  }

  // A missile without damage goes on from here: it still brings its event and counts as a success
  // for its maker.
  if (targetingData.missileDamage > 0) {
    _stat.Damage(targetingData.missileDamage);
    ShowHit();
  }
  if (type == MissileType::UFO) AddEvent(HeroEventType::Slow);
  if (type == MissileType::Thunderbolt) AddEvent(HeroEventType::Shock);
  if (type == MissileType::Missile) AddEvent(HeroEventType::Airborne);
  _speedLevel.ResvReset();
  _emojiCtrl.TakeAttack();
  ShowHitInBoardPiece();
  if (makerId) {
    makerId->IncAtkSuccessCount();
    makerId->ShowAtkSuccessEmoji();
  }
  if (IsOnUserControl()) TutoHandler::instance().SetHit();
  return true;
}

// Works like TakeMissile, but the effect is spawned before the protection tests, so it also shows
// on a runner who then takes no harm. One hit can bring damage, freeze, airborne and buffs
// together.
void Hero::ApplyHitEnemyData(const HitEnemyData& hit, HeroId* makerId) {
  if (!IsAlive() || !hit.hasHitEnemy) return;
  GlobalHandler& hub = GlobalHandler::instance();
  if (Node* fx = hit.GetVisibleHitFx(IsOnUserControl())) hub.MakeSpawnedView(fx, GetViewTr(), &_id);
  ShowAttackLog(makerId, hit.GetItemType());
  if (IsOnAirborne() || IsOnRepositioning()) return;
  if (IsInvincible() || _shield.TryCancelDamage()) {
    // Without a maker the block still holds, but it is not counted as a defence.
    if (makerId) {
      _playSummary.IncDefSuccessCount();
      _emojiCtrl.DefenseSucess();
    }
    return;
  }

  if (hit.damage > 0) {
    _stat.Damage(hit.damage);
    ShowHit();
  }
  if (hit.freeze) AddEvent(HeroEventType::Freeze);
  // The tolerance test keeps a probability of 0 from succeeding on a draw of exactly 0. With 0.3,
  // a draw of 0.25 throws the runner up and 0.31 does not.
  if (hit.airborne && hit.airborneProb > engine::Tolerance &&
      engine::App::Get().random.Unit() <= hit.airborneProb)
    AddEvent(HeroEventType::Airborne);
  _buffCtrl.AddBuffs(hit.buffs);
  _speedLevel.ResvReset();

  if (makerId) _emojiCtrl.TakeAttack();
  ShowHitInBoardPiece();
  if (makerId) {
    // These buffs go to the maker, who is known here by id, so they take the way through the hub.
    if (!hit.makerBuffs.empty()) hub.AddBuffs(makerId, hit.makerBuffs);
    if (hit.score > 0) makerId->AddHitEnemyScore(hit.score);
    makerId->IncAtkSuccessCount();
    makerId->ShowAtkSuccessEmoji();
  }
  if (IsOnUserControl()) TutoHandler::instance().SetHit();
}

void Hero::ShowAttackLog(HeroId* makerId, Setting::ItemType itemType) {
  if (makerId) UI::IngameUI::instance()->ShowAttackLog(makerId, &_id, itemType);
}

// The history is asked before the overlap test but written after it, so a runner who is merely
// near the zone does not use up his entry. It is written before the hit is applied, so a blocked
// hit uses it up as well.
void Hero::CheckZoneHit(const HitEnemyData& hitEnemyData, HeroId* makerId, VhRectSet* zoneCollider,
                        HeroHitHistory& zoneHitHistory) {
  if (!IsAlive() || !hitEnemyData.hasHitEnemy || !zoneCollider) return;
  if (hitEnemyData.ignoreAirUnit && IsOnAir()) return;
  if (!zoneHitHistory.CanAddHistory(_id.teamId(), _id.key())) return;
  if (!GetCollider()->DoesHit(zoneCollider)) return;
  zoneHitHistory.AddHistory(_id.key());
  ApplyHitEnemyData(hitEnemyData, makerId);
}

// Score and coins are booked for both kinds of mob; the summary counts obstacles alone, each as a
// defence or as a destruction, not both.
void Hero::AddMobDrop(const Setting::MobData& mobData, HeroId* makerId) {
  _stat.AddMobDrop(mobData);
  if (!mobData.obstacle) return;
  if (mobData.hitEnemyData.hasHitEnemy && makerId) {  // it was aimed at this runner
    _playSummary.IncDefSuccessCount();
    _emojiCtrl.DefenseSucess();
  } else {
    _playSummary.IncDestroyCount();
  }
}

// A negative value passes as damage and shows no heal.
void Hero::AddHp(int value) {
  if (IsDead()) return;
  _stat.AddHp(static_cast<float>(value));
  if (value > 0) ShowHeal();
}

void Hero::AddBuffs(const std::vector<Setting::BuffData>& buffs) {
  if (!IsDead()) _buffCtrl.AddBuffs(buffs);
}

// RandomType::None gives HP and buffs together but no shield; any other type gives its own part
// alone. With hpUp 20 and type Shield, the runner gets one shield and no HP.
void Hero::AddTeamBuff(const TeamBuffData& teamBuffData, HeroId* makerId,
                       TeamBuffData::RandomType randomType) {
  using RandomType = TeamBuffData::RandomType;
  if (!makerId || IsDead() || !teamBuffData.hasTeamBuff || makerId->teamId() != _id.teamId()) return;
  const bool all = randomType == RandomType::None;
  if ((all || randomType == RandomType::Hp) && teamBuffData.hpUp > 0) AddHp(teamBuffData.hpUp);
  if (all || randomType == RandomType::Buff) AddBuffs(teamBuffData.buffs);
  if (randomType == RandomType::Shield) AddShield(1);
  if (Node* fx = teamBuffData.GetVisibleHitFx(randomType, IsOnUserControl()))
    GlobalHandler::instance().MakeSpawnedView(fx, GetViewTr(), &_id);
}

// There is no test for death here, unlike in AddTeamBuff, so the buffs also leave a runner who has
// died since.
void Hero::RemoveTeamBuff(const TeamBuffData& teamBuffData, HeroId* makerId) {
  if (makerId && teamBuffData.hasTeamBuff && makerId->teamId() == _id.teamId())
    _buffCtrl.RemoveBuffs(teamBuffData.buffs);
}

}  // namespace Veltharn::Run::Model
