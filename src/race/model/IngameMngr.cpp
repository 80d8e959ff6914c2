/*
 * Runs a race from loading to leaving. Init or ReInit fills the setting and the global handlers,
 * ResetIngame empties everything and spawns the runners, and StartIngame opens two parallel waits,
 * one for the opening effect and one for the server. Whichever ends last calls StartMove. From
 * then on UpdateIngame steps the race and derives the engine's time scale from the hero's speed,
 * unless a pause, an exit click or a tutorial script overrides it.
 */
#include "race/model/IngameMngr.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/ui/UIHelper.h"
#include "net/DataMngr.h"
#include "race/hud/IngameStartFx.h"
#include "race/hud/IngameUI.h"
#include "race/model/UserDataReader.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/course/TutoHandler.h"
#include "race/model/course/ZoneCtrl.h"
#include "race/model/shape/Field.h"
#include "race/record/VillainLimitData.h"
#include "race/setup/IngameBtnType.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;
using UI::IngameUI;
using View::IngameView;

// Several managers receive the addresses of siblings here, so those siblings must be declared
// earlier in the class.
IngameMngr::IngameMngr(Setting::IngameSetting* ingameSetting)
    : _ingameSetting(ingameSetting),
      _mobMngr(ingameSetting),
      _heroMngr(ingameSetting, &_fieldPhy, &_itemPool),
      _villainMngr(ingameSetting, &_itemPool),
      _waveMngr(ingameSetting),
      _targetingMngr(&_heroMngr, &_villainMngr),
      _rankMngr(&_heroMngr, &_villainMngr),
      _pocketMngr(ingameSetting) {
  InitTimer();
  RegisterHandlers();
}

// What is on the course may still need any of the managers.
IngameMngr::~IngameMngr() {
  _heroMngr.DestroyHero();
  _villainMngr.DestroyAll();
  _mobMngr.DestroyAll();
  GlobalHandler::instance().Withdraw(this);
}

void IngameMngr::RegisterHandlers() {
  GlobalHandler& hub = GlobalHandler::instance();
  ModelArgs& modelArgs = ModelArgs::instance();
  hub.SetIngameMngr(this);
  hub.SetZoneHandlerMaker(this);
  hub.SetZoneHitHeroChecker(this);
  hub.SetTimeMngr(&_timeMngr);
  // The lambda holds a bare pointer to this object, and the second argument names the owner under
  // which the handler can be removed again.
  modelArgs.spawnMob.SetHandler([this](SpawnMobArgs* args) { _mobMngr.Spawn(args); }, &_mobMngr);
  hub.SetMobMngr(&_mobMngr);
  modelArgs.spawnHero.SetHandler([this](SpawnHeroArgs* args) { _heroMngr.Spawn(args); }, &_heroMngr);
  hub.SetHeroMngr(&_heroMngr);
  hub.SetMobDropHandler(&_heroMngr);
  modelArgs.spawnVillain.SetHandler([this](SpawnHeroArgs* args) { _villainMngr.Spawn(args); }, &_villainMngr);
  hub.SetVillainMngr(&_villainMngr);
  hub.SetTargetingMngr(&_targetingMngr);
  hub.SetPocketMngr(&_pocketMngr);
}

void IngameMngr::InitTimer() {
  _timeMngr.Set(_ingameSetting ? _ingameSetting->GetMaxPlayTime() : 1,
                TutoHandler::instance().DoesIgnoreTimeOver());
}

void IngameMngr::Init() {
  if (const auto& views = IngameView::instance()) views->Init(_ingameSetting);
  const auto& ui = IngameUI::instance();
  // The HUD may keep this callback longer than the manager lives, so the Ref is tested before use.
  ui->Init(_ingameSetting, [self = engine::Ref(this)] {
    if (self) self.get()->OnExitClicked();
  });
  Tool::VillainLimitData::instance.Init(_ingameSetting);
  Tool::UserDataReader::ReadData(_ingameSetting, ui->MakeAttackLogData(), ui->GetLeaderboard(),
                                 ui->GetResultLeaderboard());
  ReadWaveDataAndTemplates();
  TutoHandler::instance().ReadTemplates();
}

// Another manager may have taken over the global handlers since, so they are claimed again. The
// HUD, the villain limits and the user data are not set up a second time.
void IngameMngr::ReInit() {
  RegisterHandlers();
  ReadWaveDataAndTemplates();
}

void IngameMngr::ReadWaveDataAndTemplates() {
  if (!_ingameSetting) return;
  _ingameSetting->InitItemDataTypes();
  _ingameSetting->ReadWaveData(TutoHandler::instance().GetTutoData());
  _ingameSetting->ReadTemplates();
}

void IngameMngr::ResetIngame() {
  // Spawn requests left from the last race would otherwise be carried out in the new one.
  ModelArgs::instance().ClearQ();
  HeroId::ClearUserControlled();
  Field::instance().Clear();
  InitTimer();
  _timeMngr.ResetMngr();
  _heroMngr.DestroyHero();
  _villainMngr.ResetMngr();
  _mobMngr.ResetMngr();
  _waveMngr.ResetMngr();
  _pocketMngr.ResetMngr();
  _netChecker.Clear();
  _fieldPhy.Clear();
  IngameView::instance()->ResetView();
  IngameUI::instance()->ResetUI();
  TutoHandler::instance().ResetHandler();
  _updater.ResetUpdater();
  Setting::BuffData::ClearGroupKeys();

  // What ended the last race must not end this one.
  _resvRestart = _resvPause = _moveStarted = _playEnd = _timeOver = _exitClicked = _startFxEnded = false;

  // Both calls only prepare the runners; the hero, for one, sits in a queue until CountTimer
  // handles it below.
  _heroMngr.Spawn();
  _villainMngr.Spawn();
  CountTimer(0, 0);  // the course up to here, then the runners
  // Comes after CountTimer, since there are no runners to rank before that.
  _rankMngr.InitRanking();
  engine::App::Get().SetTimeScale(1);
  _startRequestingKey.reset();
}

// --- start: the opening on the screen and the server's leave run side by side

void IngameMngr::StartIngame() {
  _startFxEnded = false;
  // Must precede the effect: with no effect or in a tutorial, OnStartFxEnded runs right below and
  // needs to know whether an answer is awaited.
  SendStart();
  UI::IngameStartFx* startFx = IngameUI::instance()->GetIngameStartFx();
  if (!startFx || TutoHandler::instance().IsTutorialOn()) return OnStartFxEnded();
  const auto ended = [self = engine::Ref(this)] {
    if (self) self.get()->OnStartFxEnded();
  };
  if (_ingameSetting)
    startFx->Show(_ingameSetting->GetMapTier(), _ingameSetting->GetMapType(),
                  _ingameSetting->IsRizUdeLeague(), ended);
  else
    startFx->Show(0, 0, false, ended);
}

void IngameMngr::SendStart() {
  // After a restart the message is not sent again. If its answer is still due, _startMsgWaited
  // stays set and the new start waits for it too; if it has come, the race moves once the opening
  // ends.
  if (_startMsgSent) return;
  const auto dataMngr = DataMngr::instance();
  // Without a data manager or a setting, or in a tutorial, there is no server to wait for and the
  // opening alone decides.
  _startMsgWaited = dataMngr && _ingameSetting && !TutoHandler::instance().IsTutorialOn();
  if (!_startMsgWaited) return;
  _startMsgSent = true;
  Setting::IngameSetting& setting = *_ingameSetting;
  const auto response = [self = engine::Ref(this)](bool success) {
    if (self) self.get()->StartResponse(success);
  };
  if (setting.IsRizUdeLeague())
    dataMngr->StartRizUde(setting.GetStageType(), setting.GetMapType(), setting.GetHeroId(), response, true);
  else
    dataMngr->StartStage(setting.GetStageType(), setting.GetMapTier(), setting.GetMapType(),
                         setting.GetHeroId(), setting.IsPracticeMode(), response, true);
}

void IngameMngr::OnStartFxEnded() {
  // Lets only the first call after a start through. If the answer is already in, the runners go;
  // if not, a waiting display comes up and StartResponse starts them.
  if (std::exchange(_startFxEnded, true)) return;
  if (!_startMsgWaited)
    StartMove();
  else if (!_startRequestingKey)
    _startRequestingKey = ShowRequesting(false);
}

void IngameMngr::StartResponse(bool success) {
  _startMsgWaited = false;
  _startRequestingKey.reset();
  if (!success) {
    // The wait is over but the race must not begin. Marking the opening as ended makes
    // OnStartFxEnded return early when the effect really finishes, so it cannot call StartMove.
    _startFxEnded = true;
    return ShowNetworkFail();
  }
  // The lobby finds the mark when the app never comes to the result.
  constexpr int FirstCountedStep = 3;
  const auto dataMngr = DataMngr::instance();
  // A league race leaves its mark whatever the tutorial step. Other races need a step of at least
  // 3: a user at step 2 gets none, one at step 3 does. Practice leaves none.
  if (_ingameSetting->IsRizUdeLeague())
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::isUserRizUdeForceQuitKey, 1);
  else if (!IsPracticeMode() && dataMngr && dataMngr->user()->tutorial >= FirstCountedStep)
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::isUserForceQuitKey, 1);
  // If the opening is still running, its end will call StartMove instead.
  if (_startFxEnded) StartMove();
}

void IngameMngr::StartMove() {
  if (_playEnd) return;  // left before the start
  if (const auto dataMngr = DataMngr::instance())
    dataMngr->StartPlayTime = ServerTimeUtil::instance().GetServerUnixtime();
  _timeMngr.StartPlayTimer();
  if (Hero* hero = GetHero()) hero->StartMove();
  _villainMngr.StartMove();
  // From here on UpdateIngame checks the network in races that are neither practice nor tutorial.
  _moveStarted = true;
  if (IsPracticeMode()) IngameUI::instance()->ShowPauseButton();
}

// --- frames

void IngameMngr::UpdateIngame() {
  // The order matters, because CheckNetwork is called only when all the earlier tests fail: a
  // moving, unfinished race that is neither practice nor tutorial. When it returns false, the
  // whole frame is skipped and the last time scale stays.
  const bool run = IsPracticeMode() || TutoHandler::instance().IsTutorialOn() || !_moveStarted || _playEnd ||
                   _netChecker.CheckNetwork();
  if (!run) return;
  _updater.Update();
  _timeMngr.UpdateTimer();
  UpdateTimeScale();
}

void IngameMngr::UpdateTimeScale() { engine::App::Get().SetTimeScale(GetTimeScale()); }

// Tests go from strongest to weakest: pause gives 0, an exit click gives 1, no hero or a finished
// race gives 1, then a scripted scale, then the hero's speed. A speed of 0 gives 0.01 and a speed
// of 1.5 gives 1.5. The lower bound does not apply to a scripted value.
float IngameMngr::GetTimeScale() {
  // A race that stands still would never end what slows it down.
  constexpr float MinTimeScale = 0.01f;
  if (IsPaused()) return 0;
  if (_exitClicked) return 1;  // a lesson that waits has no step in which to end
  Hero* hero = _playEnd ? nullptr : GetHero();
  if (!hero) return 1;
  float scripted;
  return TutoHandler::instance().TryGetTimeScale(scripted) ? scripted
                                                           : std::max(hero->GetSpeed(), MinTimeScale);
}

bool IngameMngr::IsPaused() { return IngameUI::instance()->IsPausePopupOn(); }

void IngameMngr::Pause(bool onOff) {
  // Only practice may open the popup, but closing it is allowed in any mode.
  if (!onOff || IsPracticeMode()) IngameUI::instance()->ShowPausePopup(onOff);
}

// --- buttons and items

void IngameMngr::AddButtonInput(int btnType) {
  // Pause and restart are merely noted here and need no hero; any other button is dropped while
  // there is none.
  if (btnType == IngameBtnType::Pause)
    _resvPause = true;
  else if (btnType == IngameBtnType::Restart)
    _resvRestart = true;
  else if (Hero* hero = GetHero())
    hero->AddButtonInput(btnType);
}

void IngameMngr::AddUseRandomBoxItem(Setting::ItemType type) {
  if (Hero* hero = GetHero()) hero->AddUseRandomBoxItem(type);
}

void IngameMngr::AddUseRandomBoxItemToVillain(int villainIndex, Setting::ItemType type) {
  if (Hero* villain = _villainMngr.GetVillain(villainIndex)) villain->AddUseRandomBoxItem(type);
}

std::unique_ptr<Setting::IZoneHandler> IngameMngr::MakeZoneHandler(const Setting::ZoneDataSet* zoneDataSet) {
  return zoneDataSet ? std::make_unique<ZoneCtrl>(zoneDataSet) : nullptr;
}

void IngameMngr::CheckZoneHitHero(const Setting::HitEnemyData& hitEnemyData, HeroId* makerId,
                                  VhRectSet* zoneCollider, HeroHitHistory& zoneHitHistory) {
  // The hero and the villains share one hit history, and the hero is checked first.
  if (Hero* hero = GetHero()) hero->CheckZoneHit(hitEnemyData, makerId, zoneCollider, zoneHitHistory);
  _villainMngr.CheckZoneHit(hitEnemyData, makerId, zoneCollider, zoneHitHistory);
}

// --- the lobby

static DataMngr::IDataMngrUI* GetLobby() {
  const auto dataMngr = DataMngr::instance();
  return dataMngr ? dataMngr->ui() : nullptr;
}

void IngameMngr::ForceQuit() {
  // This is a copy, so it stays valid even if running it destroys the setting. Without a callback
  // nothing is changed at all.
  const std::function<void()> end = _ingameSetting ? _ingameSetting->GetOnIngameEnd() : nullptr;
  if (!end) return;
  _startMsgWaited = false;
  _startRequestingKey.reset();
  // The global state is put back before the callback, which comes last because it may take the
  // race down.
  engine::App::Get().SetTimeScale(1);
  GlobalHandler::instance().DisableAudioListener();
  end();
}

void IngameMngr::ShowNetworkFail() {
  constexpr int FailText = 3220;
  auto* lobby = GetLobby();
  // Without a lobby there is no dialog, and so no quitting from here either.
  if (!lobby) return;
  const auto quit = [self = engine::Ref(this)] {
    if (self) self.get()->ForceQuit();
  };
  lobby->ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(FailText), quit, true);
}

IngameMngr::RequestingKey IngameMngr::ShowRequesting(bool withDelay) {
  auto* lobby = GetLobby();
  // A null key is a normal result, and resetting it later does no harm.
  return lobby ? lobby->ShowRequesting(withDelay) : nullptr;
}

}  // namespace Veltharn::Run::Model
