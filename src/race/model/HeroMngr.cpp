/*
 * Turns a spawn request into the one hero object, hands him his collaborators and lists him in the
 * HeroDic, if there is one. Spawn() only queues the request; the handler overload does the work
 * later.
 */
#include "race/model/HeroMngr.h"

#include "race/hud/IngameUI.h"
#include "race/model/HeroDic.h"
#include "race/model/IngameUpdater.h"
#include "race/model/UserDataReader.h"
#include "race/model/course/ModelArgs.h"

namespace Veltharn::Run::Model {

HeroMngr::~HeroMngr() {
  DestroyHero();
  ModelArgs::instance().spawnHero.RemoveHandler(this);
  Setting::GlobalHandler::instance().Withdraw(this);
}

void HeroMngr::DestroyHero() {
  // Cleared first, so GetHero() already gives null while the hero is being taken down; a second
  // call then does nothing.
  Hero* hero = std::exchange(_hero, nullptr);
  if (!hero) return;
  if (_heroDic) _heroDic->Remove(hero);
  hero->Clear();
}

void HeroMngr::Spawn() {
  if (!_ingameSetting || !_ingameSetting->heroTemplate) return;
  ModelArgs::instance().spawnHero.Enqueue(_ingameSetting->heroTemplate.get(),
                                          _ingameSetting->heroStartPos->localPosition());
}

void HeroMngr::Spawn(SpawnHeroArgs* args) {
  if (!args) return;
  // The same object is reused for each spawn, so the previous run must be cleared and unlisted
  // before Set fills it again.
  DestroyHero();
  _hero = &_heroPool;
  static const Setting::HeroLevelData noLevels;
  const Setting::HeroLevelData& levelData = _ingameSetting ? _ingameSetting->levelData : noLevels;
  _hero->Set(args, _ingameSetting, levelData, _ingameSetting ? _ingameSetting->GetOutgameBuffSum() : nullptr,
             _fieldPhy, _itemPool, &_playData, nullptr);
  if (_heroDic) _heroDic->Add(_hero);
  Tool::UserDataReader::SetEquippedItemIcons(UI::IngameUI::instance()->GetEquippedItems(), &levelData);
}

std::string HeroMngr::GetPlayData() {
  if (!_ingameSetting || !_ingameSetting->IsRizUdeLeague()) return _playData.GetStr(false);
  // Both stay 0 if the setting has no jump to report.
  float acc_y = 0, upTime = 0;
  _ingameSetting->TryGetJumpAcc_y(acc_y, upTime);  // 0 without a jump
  return _playData.GetStr(true, IngameUpdater::PhyUpdateInterval, acc_y);
}

}  // namespace Veltharn::Run::Model
