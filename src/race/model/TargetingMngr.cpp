/*
 * Chooses who is meant by what a runner sends out and passes the effect on. LaunchMissile picks
 * targets by team, life and x on the course and hands each missile to IngameView; MissileHit turns
 * the ids back into a runner and applies the data to him. The lookup goes through _heroDic, which
 * the hero and villain managers share by pointer for as long as this object lives. Single buffs go
 * to one matched runner, while team buffs are offered to all of them.
 */
#include "race/model/TargetingMngr.h"

#include "race/model/HeroMngr.h"
#include "race/model/VillainMngr.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Model {

using TargetingType = Setting::TargetingData::TargetingType;
using View::StatusBoardMissileType;

namespace {

StatusBoardMissileType ToStatusBoardType(Setting::ItemType type) {
  switch (type) {
    case Setting::ItemType::Missile1:
      return StatusBoardMissileType::Missile1;
    case Setting::ItemType::Missile2:
      return StatusBoardMissileType::Missile2;
    case Setting::ItemType::Thunderbolt:
      return StatusBoardMissileType::Thunderbolt;
    case Setting::ItemType::UFO:
      return StatusBoardMissileType::Ufo;
    default:
      return StatusBoardMissileType::Size;  // a snowball is marked by its mob
  }
}

// Without a maker: anyone who races.
bool CanTarget(Hero& candidate, const HeroId* makerId) {
  // With a maker, his whole team is excluded, himself included. Without one the team test is
  // skipped, but a candidate still needs an id, a view and life.
  const HeroId* id = candidate.GetId();
  return id && !(makerId && id->teamId() == makerId->teamId()) && candidate.GetViewTr() &&
         !candidate.IsDead();
}

Node* Activated(Node* node) {
  if (node) node->SetActive(true);
  return node;
}

// Which runner a missile prefers, by their places on the course: `better(candidate, target or null, maker)`.
bool IsBetterTarget_First(float candidate_x, const float* target_x, float) {
  // The strict comparison keeps the first one visited when two are level, so the user's hero wins
  // a tie.
  return !target_x || candidate_x > *target_x;
}
bool IsBetterTarget_Front(float candidate_x, const float* target_x, float maker_x) {
  // This finds the nearest runner ahead. With the maker at 10 and candidates at 12, 18 and 11, it
  // takes 12, refuses 18 and changes to 11. When two are level, the later visited one wins.
  return candidate_x > maker_x && (!target_x || candidate_x <= *target_x);
}
bool IsBetterTarget_Back(float candidate_x, const float* target_x, float maker_x) {
  // The mirror case finds the nearest runner behind. A candidate level with the maker is neither
  // in front nor behind.
  return candidate_x < maker_x && (!target_x || candidate_x >= *target_x);
}

}  // namespace

TargetingMngr::TargetingMngr(HeroMngr* heroMngr, VillainMngr* villainMngr)
    : _heroMngr(heroMngr), _villainMngr(villainMngr) {
  // Both managers keep the address of this member, so the object must stay where it is, and
  // copying is deleted.
  _heroMngr->SetHeroDic(&_heroDic);
  _villainMngr->SetHeroDic(&_heroDic);
}

// It is made after the two managers, and so ends before them.
TargetingMngr::~TargetingMngr() {
  // The map dies with this object, so the managers have to let go of it first.
  _heroMngr->SetHeroDic(nullptr);
  _villainMngr->SetHeroDic(nullptr);
  Setting::GlobalHandler::instance().Withdraw(this);
}

Hero* TargetingMngr::GetMatched(const HeroId* id) const {
  Hero* hero = nullptr;
  return id && _heroDic.TryGetValue(id, hero) ? hero : nullptr;
}

// The user's hero, then the opponents from the last to the first.
template <class F>
void TargetingMngr::ForEachTarget(const HeroId* makerId, F f) const {
  if (Hero* hero = _heroMngr->GetHero(); hero && CanTarget(*hero, makerId)) f(*hero);
  const std::vector<Hero*>& villains = _villainMngr->GetVillains();
  for (size_t i = villains.size(); i-- > 0;)
    if (CanTarget(*villains[i], makerId)) f(*villains[i]);
}

template <class F>
Hero* TargetingMngr::GetTarget(const HeroId& makerId, bool ignoreMakerTeam, F isBetterTarget) const {
  // Without a view the maker has no place to compare with, so nobody is chosen, not even for the
  // preference that ignores the maker's x.
  if (!makerId.viewTr()) return nullptr;
  const float maker_x = makerId.viewTr()->localPosition().x;
  Hero* target = nullptr;
  float target_x = 0;
  // A null id lets the maker and his team mates be candidates too, which LaunchMissile needs to
  // find the true leader.
  ForEachTarget(ignoreMakerTeam ? &makerId : nullptr, [&](Hero& candidate) {
    const float candidate_x = candidate.GetViewPos_x();
    if (!isBetterTarget(candidate_x, target ? &target_x : nullptr, maker_x)) return;
    target = &candidate;
    target_x = candidate_x;
  });
  return target;
}

// ---------------------------------------------------------------------------------------------- missiles

void TargetingMngr::LaunchMissile(HeroId* makerId, const TargetingData& targetingData) {
  if (!makerId) return;
  switch (targetingData.targetingType) {
    case TargetingType::None:
      return;
    case TargetingType::First: {
      // At the leader of the race. When that is one of the own side, at nobody.
      Hero* leader = GetTarget(*makerId, false, IsBetterTarget_First);
      // The second test uses the maker's team. If a team mate leads at 50 and an enemy follows at
      // 40, the missile goes at nobody and not at the enemy. The same holds when the maker leads.
      return Missile(leader && CanTarget(*leader, makerId) ? leader : nullptr, makerId, targetingData);
    }
    case TargetingType::Front:
      return Missile(GetTarget(*makerId, true, IsBetterTarget_Front), makerId, targetingData);
    case TargetingType::Back:
      return Missile(GetTarget(*makerId, true, IsBetterTarget_Back), makerId, targetingData);
    case TargetingType::FrontAll:
      return Missiles(makerId, targetingData,
                      [](float candidate_x, float maker_x) { return candidate_x > maker_x; });
    case TargetingType::BackAll:
      return Missiles(makerId, targetingData,
                      [](float candidate_x, float maker_x) { return candidate_x < maker_x; });
    case TargetingType::All:
      return Missiles(makerId, targetingData, [](float, float) { return true; });
  }
}

template <class F>
void TargetingMngr::Missiles(HeroId* makerId, const TargetingData& targetingData, F isCandidate) {
  // A maker without a view launches nothing at all, unlike one who merely finds no target.
  if (!makerId->viewTr()) return;
  const float maker_x = makerId->viewTr()->localPosition().x;
  bool launched = false;
  ForEachTarget(makerId, [&](Hero& candidate) {
    if (!isCandidate(candidate.GetViewPos_x(), maker_x)) return;
    Missile(&candidate, makerId, targetingData);
    launched = true;
  });
  // If nobody qualifies, one missile still flies, at nobody, so the launch is seen.
  if (!launched) Missile(nullptr, makerId, targetingData);
}

void TargetingMngr::Missile(Hero* target, HeroId* makerId, const TargetingData& targetingData) {
  if (!targetingData.missileTemplate || targetingData.missileType == TargetingData::MissileType::None) return;
  Node* endPosTr = target ? Activated(target->GetMissileEndPosTr(targetingData, true)) : nullptr;
  Node* startPosTr = nullptr;
  // With missileNoMove, or when the maker is no longer in the map, there is no start node and the
  // missile is placed at its end position.
  if (const Hero* maker = targetingData.missileNoMove ? nullptr : GetMatched(makerId))
    startPosTr = Activated(maker->GetMissileStartPosTr(targetingData));
  View::IngameView::instance()->MakeMissileView(startPosTr ? startPosTr : endPosTr, endPosTr, targetingData,
                                                makerId, target ? target->GetId() : nullptr,
                                                ToStatusBoardType(targetingData.GetItemType()));
}

void TargetingMngr::MissileHit(const TargetingData& targetingData, HeroId* makerId, HeroId* targetId) {
  // If the target has left the map, the hit has no effect.
  if (Hero* target = GetMatched(targetId)) target->ApplyTargetingData(targetingData, makerId);
}

bool TargetingMngr::HasEnemyInRange(HeroId* makerId, VhRectSet* range) {
  bool found = false;
  if (!makerId || !range) return found;
  // Once one enemy is hit, the short circuit spares the others the collider test, though the walk
  // itself goes on.
  ForEachTarget(makerId, [&](Hero& enemy) { found = found || range->DoesHit(enemy.GetCollider()); });
  return found;
}

// ------------------------------------------------------------------------------------------------- buffs

void TargetingMngr::AddBuffs(HeroId* id, const std::vector<Setting::BuffData>& buffs) {
  Hero* hero = buffs.empty() ? nullptr : GetMatched(id);
  if (hero) hero->AddBuffs(buffs);
}

void TargetingMngr::AddTeamBuff(const Setting::TeamBuffData& teamBuffData, HeroId* makerId) {
  if (!makerId || !teamBuffData.hasTeamBuff) return;
  const auto randomType = teamBuffData.SelectRandomType();  // the same for the whole team
  if (Hero* hero = _heroMngr->GetHero()) hero->AddTeamBuff(teamBuffData, makerId, randomType);
  // No team is filtered out here: opponents of the maker get the call too, along with his id.
  for (Hero* villain : _villainMngr->GetVillains()) villain->AddTeamBuff(teamBuffData, makerId, randomType);
}

void TargetingMngr::RemoveTeamBuff(const Setting::TeamBuffData& teamBuffData, HeroId* makerId) {
  if (!makerId || !teamBuffData.hasTeamBuff) return;
  // Removal passes no random type, so a runner has only the data and the maker to identify the
  // buff by.
  if (Hero* hero = _heroMngr->GetHero()) hero->RemoveTeamBuff(teamBuffData, makerId);
  for (Hero* villain : _villainMngr->GetVillains()) villain->RemoveTeamBuff(teamBuffData, makerId);
}

}  // namespace Veltharn::Run::Model
