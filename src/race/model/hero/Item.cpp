/*
 * Runs one item through waiting, activity and cool-down. StartItem turns on its buffs, missile,
 * shield, mobs and zones, and StopItem ends what lasts. CountTimer moves the active time or the
 * cool-down, whichever applies, while UpdateView and CountZoneTimer hand the shown state on to the
 * view. Starting again after a cool-down is left to the caller, who can ask IsCoolEnd.
 */
#include "race/model/hero/Item.h"

#include "race/hud/EquippedItem.h"
#include "race/model/UserDataReader.h"
#include "race/setup/GlobalHandler.h"
#include "race/setup/IHero.h"
#include "race/view/IngameView.h"
#include "race/view/ItemView.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;

void Item::Set(int itemIndex, HeroId* ownerId, const Setting::HeroLevelData* levelData, BuffCtrl* buffCtrl) {
  // Must come first: it gives the old view back under the old index.
  Clear();
  _itemIndex = itemIndex;
  _ownerId = ownerId;
  _buffCtrl = buffCtrl;

  Setting::ItemData* data = nullptr;
  _view = View::IngameView::instance()->MakeItemView(itemIndex);
  if (_view) {
    _view->SetOwner(ownerId);
    data = _view->GetData();
  }
  // Equipped items get their values for this runner's level here, so this has to precede
  // UpdateParameter, which copies them.
  if (data && data->IsEquippedItem()) Tool::UserDataReader::InitEquippedItemData(data, levelData);
  _data = data;
  UpdateParameter();
  _shieldCharger.Set(data ? &data->shieldChargingData : nullptr);
  _speedChanger.Set(data ? &data->speedChangeData : nullptr);
  _mobSpawner.Set(data ? &data->mobSpawningData : nullptr);
}

void Item::UpdateParameter() {
  _hasCool = _data && _data->hasCool;
  _coolMax = _data ? _data->cool : 0;
  // Without data the item counts as having a duration of 0, so it ends at the first timer step
  // after its start.
  _hasDuration = !_data || !_data->noDuration;
  _duration = _data ? _data->duration : 0;
}

void Item::Clear() {
  if (_view) {
    _view->SetOwner(nullptr);
    // Needs the index and the view, so it runs before the reset below.
    View::IngameView::instance()->DestroyItemView(_itemIndex, _view);
  }
  *this = {};
}

void Item::StartItem(IHero* hero) {
  // The user's items wait for their first cool-down; a recording says itself when an item starts.
  if (IsUsers() && TryStartCool()) return;
  if (_data) {
    GlobalHandler::instance().LaunchMissile(_ownerId, _data->targetingData);
    // The hero is tested before the exchange, so a start without a hero does not use up the bonus.
    // After that it is given once until Clear.
    if (_data->hpUpData.hasHpUp && hero && !std::exchange(_maxHpUpDone, true))
      hero->AddMaxHp(_data->hpUpData.hpUpValue);
  }
  _shieldCharger.StartCharging(hero);
  if (_view) {  // the steps up to the next frame lay things where the runner is
    _view->ShowItemZone(true, _ownerId);
    _view->UpdateAnchors();
  }
  _mobSpawner.StartSpawner(IsUsers());
  if (_data) {
    if (_buffCtrl) _buffCtrl->AddBuffs(_data->buffs);
    GlobalHandler::instance().AddTeamBuff(_data->teamBuffData, _ownerId);
  }
  _onItem = true;
  _hidden = _rests = false;
  _restTime = _duration;
}

void Item::StopItem() {
  // Reads _onItem before it is cleared. Stopping an idle item therefore does not restart its
  // cool-down.
  if (_onItem && _coolerOn) StartCool();
  _onItem = false;
  _shieldCharger.StopCharging();
  _mobSpawner.StopSpawner();
  if (!_data) return;
  if (_buffCtrl) _buffCtrl->RemoveBuffs(_data->buffs);
  GlobalHandler::instance().RemoveTeamBuff(_data->teamBuffData, _ownerId);
}

void Item::StartCool() {
  if (_hasCool) _coolTimer.Start(_coolMax);
}

bool Item::TryStartCool() {
  // True on the first call alone: a user's item with a cool-down begins it at the first StartItem
  // and becomes active at the second.
  if (_coolerOn || !_hasCool) return false;
  _coolerOn = true;
  StartCool();
  return true;
}

void Item::CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero) {
  _shieldCharger.CountTimer(elapsedTime, unscaledElapsedTime, hero);
  _mobSpawner.CountTimer(elapsedTime, _onItem, _ownerId);
  if (_onItem) {
    if (!_hasDuration) return;
    _restTime -= elapsedTime;
    if (_restTime <= 0) StopItem();
  } else if (OnCoolCycle()) {
    // The cool-down counts just while the item is inactive, so activity and cool-down never
    // overlap.
    _coolTimer.CountTimer(elapsedTime, unscaledElapsedTime);
  }
}

void Item::CountZoneTimer() {
  if (_rests || !_view) return;
  _view->CountZoneTimer();
  // Once UpdateView has hidden the item, the zones get one more step here and then rest until the
  // next start.
  _rests = _hidden;
}

void Item::UpdateView(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate) {
  if (_view && !_rests) _view->ShowItemZone(_onItem, _ownerId);
  _hidden = !_onItem;
  if (_hud && (OnCoolCycle() || _shieldCharger.IsOnCharging()))
    _hud->SetCool(GetCoolRatio(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate),
                  GetCoolRestTime(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate));
}

void Item::UpdateAnchors() {
  if (_view && !_rests) _view->UpdateAnchors();
}

void Item::SetHud(UI::EquippedItem* hud) { _hud = hud; }

void Item::GetSpeedChangeValue(float& multiply, float& add) const {
  if (_onItem) _speedChanger.GetSpeedChangeValue(multiply, add);
}

float Item::GetCoolRatio(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate) {
  // The cool-down has priority over the shield's charging. A timer ratio of 0.25 gives 0.75 left,
  // and a finished timer gives 0.
  if (OnCoolCycle())
    return _coolTimer.IsOnCount()
               ? 1 - _coolTimer.GetRatio(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate)
               : 0;
  return 1 - _shieldCharger.GetChargingRatio(timeAfterLastPhyUpdate);
}

float Item::GetCoolRestTime(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate) {
  if (OnCoolCycle()) return _coolTimer.GetRestTime(timeAfterLastPhyUpdate, unscaledTimeAfterLastPhyUpdate);
  return _shieldCharger.GetChargingRestTime(timeAfterLastPhyUpdate);
}

}  // namespace Veltharn::Run::Model
