#include "race/hud/AttackLog.h"

#include "race/hud/HudTools.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

COMPONENT(AttackLog)
COMPONENT(AttackLogMngr)

void AttackLog::Set(const Player* attacker, SpriteRef attackerFrame, const Player* victim,
                    SpriteRef victimFrame, SpriteRef itemIcon) {
  const auto show = [](const Player* player, Image& icon, UiLabel& name) {
    icon.SetSprite(player ? player->icon : nullptr);
    name.SetText(player ? engine::WithoutTags(player->name) : "");
  };
  show(attacker, *_attackerIcon, *_attackerName);
  show(victim, *_victimIcon, *_victimName);
  _attackerFrameBg->SetSprite(attackerFrame);
  _victimFrameBg->SetSprite(victimFrame);
  _itemIcon->SetSprite(itemIcon);
}

Setting::AttackLogData* AttackLogMngr::MakeData() {
  if (!_data) _data = std::make_unique<Setting::AttackLogData>();
  return _data.get();
}

void AttackLogMngr::Init(const Setting::RandomBoxData* randomBoxData) {
  _randomBoxData = randomBoxData;
  for (const auto& log : _logs) log->Show(false);
}

const AttackLogMngr::Player* AttackLogMngr::Find(const HeroId& id) const {
  return id.onUserControl() ? &_data->GetMyData() : _data->GetPlayerData(id.nonUserControlIndex());
}

SpriteRef AttackLogMngr::FrameOf(const Player* player) const {
  if (!player) return _enemyFrameBg;
  return player->isUser ? _myFrameBg : player->teamMember ? _teamFrameBg : _enemyFrameBg;
}

// A free line, else the oldest one that is shown.
AttackLog* AttackLogMngr::TakeLog() {
  if (!std::exchange(_poolInitd, true))
    for (const auto& log : _logs)
      if (log) _logPool.push_back(log.get());
  std::deque<AttackLog*>& from = _logPool.empty() ? _aliveLogs : _logPool;
  if (from.empty()) return nullptr;
  AttackLog* log = from.front();
  from.pop_front();
  return log;
}

void AttackLogMngr::PlaceLogs() {
  for (int i = 0; i < static_cast<int>(_aliveLogs.size()); ++i) _aliveLogs[i]->node().SetIndex(i);
}

void AttackLogMngr::ShowLog(HeroId* attacker, HeroId* victim, Setting::ItemType itemType) {
  if (!attacker || !victim || itemType == Setting::ItemType::None || !_data) return;
  AttackLog* log = TakeLog();
  if (!log) return;
  _aliveLogs.push_back(log);
  PlaceLogs();
  const Player *from = Find(*attacker), *to = Find(*victim);
  log->Set(from, FrameOf(from), to, FrameOf(to),
           _randomBoxData ? _randomBoxData->GetButtonIcon(itemType) : nullptr);
  log->_endTime = RaceTime() + _logDuration;
  log->Show(true);
}

void AttackLogMngr::OnFrame() {
  if (_aliveLogs.empty()) return;
  const float now = RaceTime();
  const size_t before = _aliveLogs.size();
  std::erase_if(_aliveLogs, [&](AttackLog* log) {
    if (log->_endTime > now) return false;
    log->Show(false);
    _logPool.push_front(log);
    return true;
  });
  if (_aliveLogs.size() != before) PlaceLogs();
}

void AttackLogMngr::ResetMngr() {
  for (AttackLog* log : _aliveLogs) log->Show(false);
  _logPool.insert(_logPool.begin(), _aliveLogs.begin(), _aliveLogs.end());
  _aliveLogs.clear();
}

}  // namespace Veltharn::Run::UI
