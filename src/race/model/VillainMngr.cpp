/*
 * Brings opponents onto the course in two stages and then drives them. AddVillainData files each
 * opponent's data by record index; Spawn puts a request for each into a queue, and the queue's
 * handler later builds the hero from a pool. It follows that the data must be filed before the
 * requests are handled. The remaining steps pass through ForEach to the heroes in the list.
 * DestroyAll gives the heroes back but keeps the filed data, so the same opponents can be spawned
 * again.
 */
#include "race/model/VillainMngr.h"

#include "race/model/HeroDic.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/course/TutoHandler.h"

namespace Veltharn::Run::Model {

// Heroes go back first, while the pool still exists. Removing the handler keeps the spawn queue
// from calling a manager that is gone.
VillainMngr::~VillainMngr() {
  DestroyAll();
  ModelArgs::instance().spawnVillain.RemoveHandler(this);
  Setting::GlobalHandler::instance().Withdraw(this);
}

void VillainMngr::AddVillainData(std::unique_ptr<Tool::VillainData> villainData) {
  if (!villainData || !villainData->GetTemplate() || villainData->GetPlayDataIndex() < 0) return;
  const auto index = static_cast<size_t>(villainData->GetPlayDataIndex());
  // Index 2 arriving first makes three entries with 0 and 1 null, which is why readers of this
  // list test for null. A second record with the same index replaces the first.
  if (index >= _villainDatas.size()) _villainDatas.resize(index + 1);
  _villainDatas[index] = std::move(villainData);
}

void VillainMngr::Spawn() {
  if (!_ingameSetting || !_ingameSetting->heroStartPos) return;
  const Vec3 start = _ingameSetting->heroStartPos->localPosition();
  for (size_t i = 0; i < _villainDatas.size(); ++i) {
    const Tool::VillainData* data = _villainDatas[i].get();
    if (!data || !data->GetTemplate()) continue;
    // Places go by record index, so a skipped record leaves its place open. Index 0 starts at (-5,
    // 0, 20) from the hero's start, index 2 at (-15, 0, 60).
    const auto place = static_cast<float>(i + 1);
    ModelArgs::instance().spawnVillain.Enqueue(static_cast<int>(i), data->GetTeamId(),
                                               data->GetTemplate().get(),
                                               start + Vec3(-5 * place, 0, 20 * place));
  }
}

void VillainMngr::Spawn(SpawnHeroArgs* args) {
  if (!args) return;
  const TutoHandler& tuto = TutoHandler::instance();
  if (tuto.IsTutorialOn()) {
    _tutoLevelData.Set(tuto.GetEnemyHeroId(), 1, 0, {});
    // A lesson's enemy has no record, so it takes its coming position in the list as its index.
    args->playDataIndex = static_cast<int>(_heroList.size());
    Hero* hero = _heroPool.MakeItem();
    hero->Set(args, _ingameSetting, _tutoLevelData, nullptr, nullptr, _itemPool, nullptr, nullptr);
    Add(hero);
    // This enemy sets off at once, while replayed opponents wait for the manager's StartMove.
    hero->StartMove();
    return;
  }
  // A negative index turns into a huge unsigned number and so fails the same range check as one
  // that is too large.
  const auto index = static_cast<size_t>(args->playDataIndex);
  Tool::VillainData* data = index < _villainDatas.size() ? _villainDatas[index].get() : nullptr;
  // No hero takes the arguments over here, so they are given back to the queue.
  if (!data) return ModelArgs::instance().spawnVillain.DestroyArgs(args);
  Hero* hero = _heroPool.MakeItem();
  // The hero is handed addresses inside the data. They stay valid when the list grows, since only
  // the owning pointers move.
  hero->Set(args, _ingameSetting, data->GetLevelData(), &data->GetOutgameBuffData(), nullptr, _itemPool,
            &data->GetPlayData(), data->GetBotData());
  Add(hero);
}

void VillainMngr::Add(Hero* hero) {
  // List and HeroDic have to hold the same heroes; DestroyAll removes from both.
  _heroList.push_back(hero);
  if (_heroDic) _heroDic->Add(hero);
}

void VillainMngr::SpawnInTutorial() {
  const TutoHandler& tuto = TutoHandler::instance();
  if (!tuto.IsTutorialOn() || !_ingameSetting || !_ingameSetting->heroStartPos) return;
  const Setting::TutoData& data = *tuto.GetTutoData();
  if (data.ignoreSpawnEnemy || !data.enemyTemplate) return;
  // The distance counts from where the user's hero is now: at x 100 with a distance of 30 the
  // enemy appears at 130.
  const float hero_x = Setting::GlobalHandler::instance().GetHeroPos().x;
  const Vec3 pos{hero_x + data.enemyDist_x, data.enemyPos_y,
                 _ingameSetting->heroStartPos->localPosition().z + 20};
  ModelArgs::instance().spawnVillain.Enqueue(0, 2, data.enemyTemplate.get(), pos);
}

void VillainMngr::DestroyAll() {
  while (!_heroList.empty()) {
    Hero* hero = _heroList.back();
    // The hero leaves the list and HeroDic before it is cleared, so neither holds one that is back
    // in the pool.
    _heroList.pop_back();
    if (_heroDic) _heroDic->Remove(hero);
    hero->Clear();
    _heroPool.DestroyItem(hero);
  }
}

Hero* VillainMngr::GetVillain(int index) const {
  // The index is a position in the list, not a record index. If record 0 was skipped, the hero of
  // record 1 can stand at 0.
  return index >= 0 && index < static_cast<int>(_heroList.size()) ? _heroList[index] : nullptr;
}

template <class F>
void VillainMngr::ForEach(F f) const {
  // The test comes before the decrement takes effect, so an unsigned index ends at 0 without
  // wrapping: three heroes give 2, 1, 0.
  for (size_t i = _heroList.size(); i-- > 0;) f(*_heroList[i]);
}

void VillainMngr::StartMove() {
  ForEach([](Hero& hero) { hero.StartMove(); });
}

void VillainMngr::StopSkillAndItem() {
  ForEach([](Hero& hero) { hero.StopSkillAndItem(); });
}

void VillainMngr::UpdateAI() {
  ForEach([](Hero& hero) { hero.UpdateAI(); });
}

void VillainMngr::UpdatePhy(float interval) {
  ForEach([=](Hero& hero) { hero.UpdatePhy(interval, nullptr); });
}

void VillainMngr::UpdateCollider() {
  ForEach([](Hero& hero) { hero.UpdateCollider(); });
}

void VillainMngr::CheckCollide() {
  ForEach([](Hero& hero) { hero.CheckCollide(); });
}

void VillainMngr::CheckZoneHit(const Setting::HitEnemyData& hitEnemyData, HeroId* makerId,
                               VhRectSet* zoneCollider, HeroHitHistory& zoneHitHistory) {
  ForEach([&](Hero& hero) { hero.CheckZoneHit(hitEnemyData, makerId, zoneCollider, zoneHitHistory); });
}

void VillainMngr::CountTimer(float elapsedTime, float unscaledElapsedTime) {
  ForEach([=](Hero& hero) { hero.CountTimer(elapsedTime, unscaledElapsedTime, nullptr); });
}

void VillainMngr::UpdateView(float elapsedTime, float unscaledElapsedTime, float timeAfterLastPhyUpdate,
                             float unscaledTimeAfterLastPhyUpdate) {
  ForEach([=](Hero& hero) {
    hero.UpdateView(elapsedTime, unscaledElapsedTime, timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate);
  });
}

void VillainMngr::UpdateAnchors() {
  ForEach([](Hero& hero) { hero.UpdateAnchors(); });
}

bool VillainMngr::TryGetHpRatioOverDamaged(float& maxRatio) const {
  maxRatio = 0;
  for (const Hero* hero : _heroList) {
    float ratio;
    // One hero without a ratio voids the whole result, and maxRatio goes back to 0 so that no
    // partial maximum is left. Without opponents the result is 0 and true.
    if (!hero->TryGetHpRatioOverDamaged(ratio)) return maxRatio = 0, false;
    maxRatio = std::max(maxRatio, ratio);
  }
  return true;
}

}  // namespace Veltharn::Run::Model
