#pragma once
#include <deque>
#include <memory>

#include "core/ui/UiLabel.h"
#include "engine/ui/Image.h"
#include "race/setup/AttackLogData.h"
#include "race/setup/HeroId.h"
#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::UI {

using engine::Image;
using engine::SpriteRef;

// One line: who hit whom with what.
class AttackLog : public engine::Component {
 public:
  Ref<Image> _attackerIcon, _attackerFrameBg;
  Ref<UiLabel> _attackerName;
  Ref<Image> _victimIcon, _victimFrameBg;
  Ref<UiLabel> _victimName;
  Ref<Image> _itemIcon;
  FIELDS(Component, _attackerIcon, _attackerFrameBg, _attackerName, _victimIcon, _victimFrameBg, _victimName,
         _itemIcon)

  using Player = Setting::AttackLogData::Player;
  // The runners may be null.
  void Set(const Player* attacker, SpriteRef attackerFrame, const Player* victim, SpriteRef victimFrame,
           SpriteRef itemIcon);
  void Show(bool onOff) { node().SetActive(onOff); }

  float _endTime = 0;  // on the match clock
};

// The latest hits between runners, the oldest on top.
class AttackLogMngr : public engine::Component {
 public:
  float _logDuration = 3;
  std::vector<Ref<AttackLog>> _logs;  // as many as there can be at once
  SpriteRef _myFrameBg = nullptr, _enemyFrameBg = nullptr, _teamFrameBg = nullptr;
  FIELDS(Component, _logDuration, _logs, _myFrameBg, _enemyFrameBg, _teamFrameBg)

  Setting::AttackLogData* MakeData();
  void Init(const Setting::RandomBoxData* randomBoxData);
  void ShowLog(HeroId* attacker, HeroId* victim, Setting::ItemType itemType);
  void ResetMngr();

  void OnFrame() override;

 private:
  using Player = AttackLog::Player;
  const Player* Find(const HeroId& id) const;
  SpriteRef FrameOf(const Player* player) const;
  AttackLog* TakeLog();
  void PlaceLogs();

  std::unique_ptr<Setting::AttackLogData> _data;
  Ref<const Setting::RandomBoxData> _randomBoxData;
  std::deque<AttackLog*> _aliveLogs, _logPool;  // the lines live as long as the HUD
  bool _poolInitd = false;
};

}  // namespace Veltharn::Run::UI
