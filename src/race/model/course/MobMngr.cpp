/*
 * Carries each mob from the spawn queue until it leaves the field, and answers questions about
 * hits and ground. An Entry caches a mob's type, position and x range, so most loops can pass over
 * a mob without touching it. CountTimer refreshes the entries and puts quiet ones to rest;
 * ForEachHit wakes those that are hit. UpdateView has to run before UpdateViewWithField, which
 * relies on the flag it leaves. A changed treasure gets its successor through the spawn queue, so
 * _mobs does not grow during that walk.
 */
#include "race/model/course/MobMngr.h"

#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;

namespace {
constexpr int Obstacle = Mob::MobTypeFlag_Obstacle, ToEnemy = Mob::MobTypeFlag_ToEnemy,
              Treasure = Mob::MobTypeFlag_Treasure,
              Ground = Mob::MobTypeFlag_Ground | Mob::MobTypeFlag_Foothold;
}  // namespace

// -------------------------------------------------------------------------------------------------- mobs

void MobMngr::Entry::Update() {
  pos_x = mob->GetPos().x;
  mob->GetCollider()->GetSweptRange_x(min_x, max_x);
}

MobMngr::~MobMngr() {
  DestroyAll();
  // The queue lives in ModelArgs, which is never destroyed, so it must forget this handler before
  // the manager is gone.
  ModelArgs::instance().spawnMob.RemoveHandler(this);
  GlobalHandler::instance().Withdraw(this);
}

void MobMngr::ResetMngr() {
  DestroyAll();
  const bool speedBattle = _ingameSetting && _ingameSetting->IsSpeedBattle();
  _speedBattleData = speedBattle ? _ingameSetting->speedBattleData.get() : nullptr;
}

void MobMngr::Spawn(SpawnMobArgs* args) {
  if (!args) return;
  if (_speedBattleData) args->viewTemplate = _speedBattleData->GetTemplate(args->viewTemplate.get());
  Mob* mob = _mobPool.MakeItem();
  mob->Set(args, _ingameSetting);
  _mobs.push_back({mob, mob->GetMobType(), mob->CanMove(), mob->HasTriggerArea()});
  _mobs.back().Update();
  _first_x = std::min(_first_x, _mobs.back().pos_x);
  // Type, moves and waits stay the same for the entry's whole life, so DestroyMob can take back
  // exactly what is counted here.
  if (_mobs.back().type & ToEnemy) ++_toEnemyCount;
  if (_mobs.back().waits) ++_waitingCount;
  if (_mobs.back().moves) ++_movingCount;
}

void MobMngr::DestroyMob(size_t index) {
  Mob* mob = _mobs[index].mob;
  if (_mobs[index].type & ToEnemy) --_toEnemyCount;
  if (_mobs[index].waits) --_waitingCount;
  if (_mobs[index].moves) --_movingCount;
  _mobs.erase(_mobs.begin() + static_cast<std::ptrdiff_t>(index));
  // Mobs come from a pool, so a kept pointer could later stand for another mob.
  if (_tutoHighlighted == mob) _tutoHighlighted = nullptr;
  mob->Clear();
  _mobPool.DestroyItem(mob);
}

void MobMngr::DestroyAll() {
  while (!_mobs.empty()) DestroyMob(_mobs.size() - 1);
}

void MobMngr::DestroyAllObstacles() {
  // Backwards, because an erase shifts just the entries behind it, which have been seen already.
  for (size_t i = _mobs.size(); i-- > 0;)
    if (_mobs[i].type & (Obstacle | ToEnemy)) DestroyMob(i);
}

void MobMngr::DestroyOutField() {
  const float min_x = Field::instance().min_x();
  // _first_x may be too low but not too high, so no mob that has left is missed, and the scan
  // makes it exact again. With min_x 10 and mobs at 9 and 12, the first goes, the bound becomes
  // 12, and calls return at once until min_x gets there.
  if (_first_x > min_x) return;
  _first_x = std::numeric_limits<float>::max();
  for (size_t i = _mobs.size(); i-- > 0;)
    if (_mobs[i].pos_x <= min_x)
      DestroyMob(i);
    else
      _first_x = std::min(_first_x, _mobs[i].pos_x);
}

void MobMngr::CountTimer(float elapsedTime) {
  for (Entry& entry : _mobs) {
    if (entry.rests) continue;  // most do
    // A mob that cannot move, has no trigger to wait for and whose collider rests needs no time
    // counted. If its view is not done yet, it is skipped here but stays awake for UpdateView.
    const bool stands = !entry.moves && !entry.waits && entry.mob->GetCollider()->Rests();
    entry.rests = stands && entry.mob->HasRestingView();
    if (stands) continue;
    // The mob's timer has to be asked first: with the operands swapped, moving mobs would
    // short-circuit past the call and their time would stand still.
    if (!entry.mob->CountTimer(elapsedTime) && !entry.moves) continue;
    entry.Update();
    _first_x = std::min(_first_x, entry.pos_x);
  }
}

void MobMngr::UpdateTriggers(IHero* hero) {
  if (_waitingCount == 0 || !hero || !hero->GetCollider()) return;
  for (size_t i = _mobs.size(); i-- > 0;)
    if (_mobs[i].waits) _mobs[i].mob->UpdateTrigger(hero);
}

void MobMngr::UpdatePhy(float interval) {
  if (_movingCount == 0) return;
  for (const Entry& entry : _mobs)
    if (entry.moves) entry.mob->UpdatePhy(interval);
}

void MobMngr::UpdateView(float timeAfterLastPhyUpdate) {
  _carriesOff = false;
  for (const Entry& entry : _mobs) {
    if (entry.rests || entry.mob->HasRestingView()) continue;
    entry.mob->UpdateView(timeAfterLastPhyUpdate);
    _carriesOff |= entry.mob->IsCarriedOff();
  }
}

void MobMngr::UpdateViewWithField(float elapsedTime, float absorbSpeedScale) {
  if (!_carriesOff) return;
  for (const Entry& entry : _mobs)
    if (!entry.rests && entry.mob->IsCarriedOff())
      entry.mob->UpdateViewWithField(elapsedTime, absorbSpeedScale);
}

// -------------------------------------------------------------------------------------------------- hits

// The newest first. `hit` is asked for those whose shape may be touched, and says which to test exactly.
template <class Wanted, class Hit>
void MobMngr::ForEachHit(int mask, const VhRectSet* collider, Wanted wanted, Hit hit) {
  if (!collider) return;
  float min_x, max_x;
  collider->GetSweptRange_x(min_x, max_x);
  for (size_t i = _mobs.size(); i-- > 0;) {
    Entry& entry = _mobs[i];
    // The cached values sort out most mobs before the exact test. Ranges that just touch still go
    // on to it, such as 2 to 3 and 3 to 5.
    if (!(entry.type & mask) || entry.max_x < min_x || entry.min_x > max_x) continue;
    Mob& mob = *entry.mob;
    if (!wanted(mob) || !collider->DoesHit(mob.GetCollider())) continue;
    // The hit may change shape or view, so the entry wakes; otherwise CountTimer and UpdateView
    // would go on skipping it.
    entry.rests = false;
    if (!hit(mob)) return;
  }
}

namespace {
bool IsWhole(const Mob& mob) { return !mob.IsDead() && !mob.IsOnImmortal(); }
}  // namespace

bool MobMngr::DoesHitObstacle(VhRectSet* collider) {
  bool hit = false;
  ForEachHit(Obstacle, collider, IsWhole, [&](Mob&) {
    hit = true;
    return false;
  });
  return hit;
}

bool MobMngr::DoesHitObstacleEnemy(IHero* hero) {
  bool hit = false;
  if (!hero || _toEnemyCount == 0) return hit;
  const auto canDamage = [&](Mob& mob) { return IsWhole(mob) && mob.CanDamageToEnemy(hero); };
  ForEachHit(ToEnemy, hero->GetCollider(), canDamage, [&](Mob& mob) {
    mob.DamageToEnemy(hero);
    // The result is true, so the walk goes on and each mob that can damage the hero does so, where
    // DoesHitObstacle stops at the first.
    return hit = true;
  });
  return hit;
}

void MobMngr::HitObstacle(VhRectSet* collider, bool hitFly, SplitType splitType, Node* splitTemplate) {
  const bool split = splitType != SplitType::None && splitTemplate;
  ForEachHit(Obstacle | ToEnemy, collider, IsWhole, [&](Mob& mob) {
    // A survivor drops nothing and neither flies nor breaks; IsWhole keeps it out of later hits.
    if (mob.SetOnImmortal()) return true;
    GlobalHandler::instance().AddMobDrop(*mob.GetData(), mob.GetMakerId());
    if (split) mob.Split(splitType, splitTemplate);
    if (hitFly && !split)
      mob.SetHitFly();
    else
      mob.SetDestroyed();
    return true;
  });
}

void MobMngr::HitObstacleEnemy(IHero* hero, bool hitFly) {
  if (!hero || _toEnemyCount == 0) return;
  ForEachHit(ToEnemy, hero->GetCollider(), IsWhole, [&](Mob& mob) {
    if (mob.SetOnImmortal()) return true;
    hero->AddMobDrop(*mob.GetData(), mob.GetMakerId());
    if (hitFly)
      mob.SetHitFly();
    else
      mob.SetDestroyed();
    return true;
  });
}

void MobMngr::HitTreasure(VhRectSet* collider) {
  // What is being absorbed is eaten when it arrives.
  const auto isThere = [](const Mob& mob) { return !mob.IsDestroyedOrHitFly(); };
  ForEachHit(Treasure, collider, isThere, [](Mob& mob) {
    const Setting::MobData& data = *mob.GetData();
    GlobalHandler::instance().HandleTreasure(data.treasureType, data.treasureValue);
    GlobalHandler::instance().AddMobDrop(data, mob.GetMakerId());
    mob.SetDestroyed();
    return true;
  });
}

void MobMngr::HitTreasure(VhRectSet* collider, const Setting::ZoneData& zoneData, Node* absorberRootTr,
                          const std::unordered_set<const Node*>& changeFromSet) {
  if (zoneData.eatTreasure) return HitTreasure(collider);
  Node *absorberTr = zoneData.absorberTr.get(), *changeTo = zoneData.changeTo.get();
  const bool absorb = zoneData.absorb, change = zoneData.changeTreasure && changeTo;
  if (!absorb && !change) return;

  const auto canChange = [&](const Mob& mob) {
    const Node* mobTemplate = mob.GetTemplate();
    // A treasure that already has the target template is left alone, or repeated calls would keep
    // replacing it. An empty set lets every other template change.
    return change && mobTemplate != changeTo &&
           (changeFromSet.empty() || changeFromSet.contains(mobTemplate));
  };
  const auto wanted = [&](const Mob& mob) {
    // A treasure on its way to an absorber may still be changed, but it is not given a new
    // absorber.
    return !mob.IsDestroyedOrHitFly() && (canChange(mob) || (absorb && !mob.IsBeingAbsorbed()));
  };
  ForEachHit(Treasure, collider, wanted, [&](Mob& mob) {
    if (!canChange(mob)) {
      mob.SetBeingAbsorbed(absorberTr, absorberRootTr);
      return true;
    }
    mob.SetDestroyed();
    SpawnMobArgsHandler& spawn = ModelArgs::instance().spawnMob;
    // The new treasure starts where the old one was seen, even halfway to the absorber, and is
    // absorbed in its turn if the zone does that too.
    if (absorb)
      spawn.Enqueue(changeTo, mob.GetViewPos(), absorberTr, absorberRootTr);
    else
      spawn.Enqueue(changeTo, mob.GetViewPos());
    return true;
  });
}

// ------------------------------------------------------------------------------------------------- ground

void MobMngr::UpdateMobAltimeter(Altimeter* altimeter, VhRectSet* collider, float moveDelta_x) {
  if (!altimeter || !collider) return;
  altimeter->Clear();
  collider->DoClearRot();
  // The front edge is widened by the coming step: a collider from 2 to 3 with a delta of 0.5 looks
  // for ground between 2 and 3.5.
  const float min_x = collider->GetMin_x(), max_x = collider->GetMax_x() + moveDelta_x;
  for (const Entry& entry : _mobs) {
    if (!(entry.type & Ground) || entry.max_x < min_x || entry.min_x > max_x || entry.mob->IsDead()) continue;
    const VhRectSet* ground = entry.mob->GetCollider();
    // MobPhy keeps two colliders built from the same rects, so without the twin test a moving
    // ground mob could find itself as its own ground.
    if (!ground->IsTwinOf(*collider) && collider->IsOnNextMoveRange_x(ground, moveDelta_x))
      altimeter->AddCandidate(ground);
  }
}

bool MobMngr::TryGetGroundPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float moveDelta_x,
                              float& deltaToHit_y, Quat& rotAtHit) {
  deltaToHit_y = 0;
  rotAtHit = {};
  if (!nextMoveCollider || !altimeter) return false;
  UpdateMobAltimeter(altimeter, nextMoveCollider, moveDelta_x);
  return altimeter->TryGetGroundPos(nextMoveCollider, moveDelta_x, deltaToHit_y, rotAtHit);
}

bool MobMngr::TryGetLandingPos(VhRectSet* nextMoveCollider, Altimeter* altimeter, float& deltaToHit_y,
                               Quat& rotAtHit) {
  deltaToHit_y = 0;
  rotAtHit = {};
  if (!nextMoveCollider || !altimeter) return false;
  UpdateMobAltimeter(altimeter, nextMoveCollider, 0);
  return altimeter->TryGetLandingPos(nextMoveCollider, deltaToHit_y, rotAtHit);
}

// ------------------------------------------------------------------------------------------------ tutorial

void MobMngr::SetTutoHighlightedObstacle(float pos_x, float pos_y) {
  _tutoHighlighted = nullptr;
  for (const Entry& entry : _mobs) {
    const Node* view = entry.type & Obstacle && !entry.mob->IsDead() ? entry.mob->GetViewTr() : nullptr;
    // Positions are compared with a tolerance, since the view's floats need not equal the wanted
    // ones exactly. Of several matches the mob that appeared first is taken.
    if (!view || !engine::Near(view->localPosition().x, pos_x) ||
        !engine::Near(view->localPosition().y, pos_y))
      continue;
    _tutoHighlighted = entry.mob;
    return;
  }
}

Node* MobMngr::GetTutoHighlightedObstacleTr() {
  return _tutoHighlighted ? _tutoHighlighted->GetViewTr() : nullptr;
}

}  // namespace Veltharn::Run::Model
