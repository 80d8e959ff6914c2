#pragma once
#include "race/model/course/MobSpawner.h"
#include "race/model/hero/BuffCtrl.h"
#include "race/model/hero/ShieldCharger.h"
#include "race/model/hero/SpeedChanger.h"
#include "race/model/shape/Timer.h"
#include "race/setup/HeroId.h"
#include "race/setup/HeroLevelData.h"

namespace Veltharn::Run::View {
class ItemView;
}
namespace Veltharn::Run::UI {
class EquippedItem;
}

namespace Veltharn::Run::Model {

// One in-race item of a runner: its cool-down, its active time and what it does meanwhile. Pooled.
class Item {
 public:
  void Set(int itemIndex, HeroId* ownerId, const Setting::HeroLevelData* levelData, BuffCtrl* buffCtrl);
  void UpdateParameter();
  void Clear();

  void StartItem(IHero* hero);
  void StopItem();
  void StartCool();
  bool TryStartCool();  // switches to cycles of cool-down and activity; false: it has none, or does already
  bool IsOnItem() const { return _onItem; }
  bool IsCoolEnd() const { return _coolerOn && _hasCool && !_coolTimer.IsOnCount(); }

  int GetItemIndex() const { return _itemIndex; }
  void CountTimer(float elapsedTime, float unscaledElapsedTime, IHero* hero);
  void CountZoneTimer();
  void UpdateView(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate);
  void UpdateAnchors();
  void SetHud(UI::EquippedItem* hud);

  // Adds its share to both.
  void GetSpeedChangeValue(float& multiply, float& add) const;
  // What is left of the cool-down or of the charging of a shield.
  float GetCoolRatio(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate);
  float GetCoolRestTime(float timeAfterLastPhyUpdate, float unscaledTimeAfterLastPhyUpdate);

 private:
  bool IsUsers() const { return !_ownerId || _ownerId->onUserControl(); }
  bool OnCoolCycle() const { return _coolerOn && _hasCool; }

  HeroId* _ownerId = nullptr;
  int _itemIndex = 0;
  const Setting::ItemData* _data = nullptr;
  bool _hasCool = false;
  float _coolMax = 0;
  Timer _coolTimer;  // match time
  bool _coolerOn = false;
  bool _hasDuration = true;
  float _duration = 0, _restTime = 0;  // match time
  bool _onItem = false;
  bool _hidden = false, _rests = false;  // shows nothing; its zones have taken note of that, too
  bool _maxHpUpDone = false;
  ShieldCharger _shieldCharger;
  SpeedChanger _speedChanger;
  MobSpawner _mobSpawner;
  BuffCtrl* _buffCtrl = nullptr;
  View::ItemView* _view = nullptr;
  engine::Ref<UI::EquippedItem> _hud;
};

}  // namespace Veltharn::Run::Model
