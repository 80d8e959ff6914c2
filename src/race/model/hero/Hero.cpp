/*
 * Prepares a pooled runner for a race, takes it through its fixed steps and gives back what it
 * borrowed. UpdateAI settles death, then starts the queued events; UpdatePhy turns the resulting
 * state into a velocity for _phy; CountTimer runs the timers down, remembers the last ground and
 * puts a repositioned runner back on it. A replayed opponent takes the same steps but gets its
 * heights from _dataReader, at the pace of _dataReaderTimeScale. UpdatePhy and CountTimer return
 * at once until the start event has set _moveStarted.
 */
#include "race/model/hero/Hero.h"

#include "race/hud/DirectionInput.h"
#include "race/hud/IngameUI.h"
#include "race/model/UserDataReader.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/course/TutoHandler.h"
#include "race/model/shape/Field.h"
#include "race/view/HeroView.h"

namespace Veltharn::Run::Model {

using Setting::BuffType;

Hero::Hero() { _noDeathfallTimer.SetUnscaled(true); }

// Clears first, which returns the last race's spawn args before the new ones are stored. Later
// steps lean on earlier ones: _data comes from the view, so the view is made before the parts that
// take _data, and PrepareRecording reads the start height from _phy, so _phy is placed before it.
void Hero::Set(SpawnHeroArgs* args, Setting::IngameSetting* ingameSetting,
               const Setting::HeroLevelData& levelData, const BuffSummary* outgameBuff, FieldPhy* fieldPhy,
               ClassPool<Item>* itemPool, Tool::PlayData* playData, Tool::PlayData* botData) {
  Clear();
  const bool userControl = args->onUserControl;
  const TutoHandler& tuto = TutoHandler::instance();
  const Setting::TutoData* tutoData = tuto.IsTutorialOn() ? tuto.GetTutoData() : nullptr;

  _ingameSetting = ingameSetting;
  _outgameBuff = tuto.IsTutorialOn() ? nullptr : outgameBuff;
  _spawnArgs = args;
  _moveData = ingameSetting ? ingameSetting->moveData.get() : nullptr;
  UpdateSpeedParameter();

  MakeView(levelData);
  View::HeroView* view = _view.get();
  // The two callbacks capture this runner and let its own emoticons answer when one of its attacks
  // succeeds or fails.
  _id.Set(
      userControl, args->playDataIndex, args->teamId, GetViewTr(),
      view ? view->snowLaunchAnchor.get() : nullptr, [this] { return _emojiCtrl.AttackSuccess(); },
      [this] { return _emojiCtrl.AttackFail(); });
  if (view) view->SetOwner(&_id);
  _data = view ? &view->data : nullptr;
  Tool::UserDataReader::InitHeroData(_data, &levelData, ingameSetting);
  if (tutoData && _data) _data->maxHp = tutoData->maxHp;

  // For an opponent playData is the source; without it both flags stay false, and jumps, falls and
  // the ground decide his heights. For the user it is the target, which PrepareRecording empties
  // below.
  if (!userControl) {
    _dataReader.SetData(playData);
    if (playData && botData) {
      _botDataReader.SetData(botData);
      _dataReader.Merge(_botDataReader);
    }
    _dataReader.Rewind();
    _hasRecordedData = _dataReaderOn = playData != nullptr;
  }
  _stat.Set(&_id, ingameSetting, _data, outgameBuff, &_buffCtrl, tutoData && tutoData->undead);

  Vec2 startPos = args->pos.xy();
  // A replay starts at its recorded height instead of the spawn point's, but keeps the spawn x. A
  // run without positions falls back to noDeathfallMinPos_y, or to 0 without settings.
  if (_dataReaderOn)
    startPos.y = _dataReader.GetPosDataSize() > 0 ? _dataReader.GetStartPos_y()
                 : ingameSetting                  ? ingameSetting->noDeathfallMinPos_y
                                                  : 0;
  _phy.Set(ingameSetting, _data, _moveData, GetViewTr(), startPos, _hasRecordedData, !userControl);
  if (fieldPhy) fieldPhy->Set({});

  _invincibility.Set(ingameSetting);
  _speedLevel.Set(_moveData);
  _freefall.UpdateParameter(ingameSetting);
  _jump.UpdateParameter(ingameSetting, _moveData);
  _dash.Set(_data, _moveData, &_invincibility);
  _booster.Set(_moveData, &_invincibility);
  _supersizing.Set(_moveData, &_scaler, &_invincibility);
  _wing.Set(_moveData, &_invincibility);
  _siren.Set(&_id, _moveData, &_invincibility);
  _airborne.Set(view);
  _shock.UpdateParameter(_moveData);
  _freeze.UpdateParameter(_moveData);
  _slow.UpdateParameter(_moveData);
  _skill.Set(&_id, GetSkillData(), &_invincibility, &_buffCtrl, view);
  _itemCtrl.Set(&_id, ingameSetting, &levelData, &_buffCtrl, itemPool);
  _inven.Set(userControl, ingameSetting ? ingameSetting->randomBoxData.get() : nullptr, _hpBar.get());

  if (userControl && playData) PrepareRecording(levelData, outgameBuff, playData);
  _lastGroundPos = _phy.GetPos();
  _lastGroundTimeIndex = 0;
  _emojiCtrl.Set(playData ? &playData->emojis : nullptr, _hpBar.get());
  _country = levelData.GetCountry();
}

void Hero::PrepareRecording(const Setting::HeroLevelData& levelData, const BuffSummary* outgameBuff,
                            Tool::PlayData* playData) {
  playData->Clear();
  playData->SetLevelData(levelData);
  playData->SetBuffData(outgameBuff ? *outgameBuff : BuffSummary());
  Tool::UserDataReader::ReadMyEmojis(playData->emojis);
  _dataWriter.SetData(playData);
  _dataWriter.Rewind();
  _dataWriter.WriteStartPos_y(_phy.GetPos().y);
  _dataWriterOn = true;
}

// Runs at the start of Set and in the destructor too, so it has to work on a runner that was never
// set or is already cleared.
void Hero::Clear() {
  _id.Clear();
  DestroyView();

  _freefall.Clear();
  _jump.Clear();
  _dash.Clear();
  for (TimedEffect* effect : _goodEffects) effect->Clear();
  _shock.Clear();
  _freeze.Clear();
  _slow.Clear();
  _airborne.Clear();
  _skill.Clear();
  _itemCtrl.Clear();
  _inven.Clear();
  _playSummary.Clear();
  _stat.Clear();
  _phy.Clear();
  _scaler.Clear();
  _reposition.Clear();
  _buffCtrl.Clear();
  _shield.Clear();
  _invincibility.Clear();
  _noDeathfallTimer.Clear();
  // Repeats the constructor's setting after the clear, so that the timer counts real time in the
  // next race as well.
  _noDeathfallTimer.SetUnscaled(true);
  _speedLevel.Clear();
  _eventQ.clear();
  _btnInputQ.clear();
  _jumpDashQ.Clear();

  _ingameSetting = nullptr;
  _outgameBuff = nullptr;
  // _data belongs to the view given up above, so the pointer must not outlive this call.
  _data = nullptr;
  _moveData = nullptr;
  DestroySpawnArgs();

  _moveStarted = _onChange = _onEscape = _onHit = false;
  _speedScaleRatio = 1;

  _dataWriter.SetData(nullptr);
  _dataWriter.Rewind();
  _needWriteReposition = _dataWriterOn = _dataWriterPaused = false;
  for (Tool::PlayDataReader* reader : {&_dataReader, &_botDataReader}) {
    reader->SetData(nullptr);
    reader->Rewind();
  }
  _dataReaderTimeScale = 0;
  _dataReaderOn = _hasRecordedData = false;

  _emojiCtrl.Clear();
  _country.clear();
}

void Hero::DestroySpawnArgs() {
  // The member is emptied before the args go back, so a second Clear finds null and does not
  // return them twice. The args' own flag chooses which of the two takes them.
  SpawnHeroArgs* args = std::exchange(_spawnArgs, nullptr);
  if (!args) return;
  ModelArgs& modelArgs = ModelArgs::instance();
  if (args->onUserControl)
    modelArgs.spawnHero.DestroyArgs(args);
  else
    modelArgs.spawnVillain.DestroyArgs(args);
}

void Hero::UpdateSpeedParameter() {
  if (_ingameSetting) _speedScaleRatio = _ingameSetting->HowTimesFast(false);
}

// --- speed

float Hero::CalcSpeed() {
  // The first match wins. Booster and dash replace the sum of bonuses, speed level and slowing
  // below instead of multiplying it, and with both on the booster's speed counts.
  if (IsDead()) return 1;
  if (IsOnBooster()) return _booster.GetSpeed();
  if (IsOnDash()) return _dash.GetSpeed();

  float multiply = 0, add = 0;
  _itemCtrl.GetSpeedChangeValue(multiply, add);
  if (_data) multiply += _data->GetSpeedBuff();
  if (_outgameBuff) multiply += _outgameBuff->GetSpeed();
  // Bonuses are summed before the level scales them, while wing, siren and slow multiply the
  // result. With 0.2 from the hero data, 0.1 from _outgameBuff, nothing from items and a level
  // scale of 1.5, the speed is 1.3 * 1.5 = 1.95; a slow of 0.5 makes it 0.975.
  float speed = (1 + multiply + add) * _speedLevel.GetSpeedScale();
  if (IsOnWing()) speed *= _wing.GetSpeed();
  if (IsOnSiren()) speed *= _siren.GetSpeed();
  if (IsOnSlow() && !HasFinalScore()) speed *= _slow.GetSpeed();

  const float buffed = _buffCtrl.GetBuffedVal(BuffType::Speed, speed);
  // After the race no buff slows a runner down.
  return HasFinalScore() ? std::max(buffed, speed) : buffed;
}

float Hero::GetSpeed() {
  float timeScale;
  // A tutorial's time scale replaces the whole product. Otherwise a calculated speed of 1.5 at a
  // ratio of 2 gives 3.
  return TutoHandler::instance().TryGetTimeScale(timeScale) ? timeScale : CalcSpeed() * _speedScaleRatio;
}

// --- AI step

void Hero::UpdateAI() {
  // UpdateDead comes later in this method, so a death found there ends the recording one AI step
  // later.
  if (_dataWriterOn) {
    if (IsDead())
      _dataWriterOn = _dataWriterPaused = false;
    else
      IncDataWriterTimer();
  }
  // A replayed runner skips the screen test; UpdateDead asks instead whether its recorded
  // positions have run out.
  if (_hasRecordedData) {
    UpdateDead(false);
  } else {
    const bool screenOut = CheckScreenOut();
    UpdateDead(screenOut);
    // A fatal fall starts no repositioning, because StartEvents drops the queues of a dead runner.
    // The flag keeps the fall for the recording.
    if (screenOut && IsDead()) _needWriteReposition = true;
  }
  StartEvents();
  // Stands after StartEvents, so the step in which StartPlay runs is no longer paused by this
  // line.
  if (_dataWriterOn && !_moveStarted) _dataWriterPaused = true;
  IncDataReaderTimer();
  CheckCool();
}

bool Hero::CheckScreenOut() {
  // A runner who is being repositioned may still be below the limit; without this test the same
  // fall would reach _stat again in each step.
  if (!IsAlive() || IsOnAirborne() || IsOnRepositioning()) return false;
  if (_phy.GetPos().y >= Field::instance().min_y()) return false;
  _stat.ScreenOut();
  AddEvent(HeroEventType::Reposition);
  return true;
}

// A runner dies on the ground only, or at once when it fell off the screen.
void Hero::UpdateDead(bool screenOut) {
  if (!IsAlive()) return;
  if (!screenOut && (IsOnFreefall() || IsOnDash() || IsOnJump() || IsOnAirborne())) return;
  // A replay dies when its recorded positions run out. Once it has a final score, it is left alive
  // until the reader has passed the race's end.
  if (_hasRecordedData) {
    if (HasFinalScore() && !_dataReader.IsAfterRaceEnd()) return;
    if (!_dataReader.HasNextPosData()) _stat.SetDead();
  }
  _stat.UpdateDead();
  if (!IsDead()) return;
  // Reached once per death, since the runner was alive on entry. An opponent's skill and items
  // stop here as well, the user's do not.
  _buffCtrl.Clear();
  _shield.Clear();
  _speedLevel.ResetLevel();
  _emojiCtrl.Dead();
  if (!IsOnUserControl()) StopSkillAndItem();
}

void Hero::StartPlay() {
  // Set first because IsAlive depends on it: StartEquippedItems below would otherwise return
  // without starting anything.
  _moveStarted = true;
  _invincibility.StartRespawnInvincible(false);
  StartNoDeathfallTimer(false);
  if (!IsSkillRecorded()) _skill.StartCool();
  StartEquippedItems();
  _emojiCtrl.GameStart();
}

void Hero::StartEquippedItems() {
  if (!IsOnUserControl() || !IsAlive() || TutoHandler::instance().IsTutorialOn()) return;
  const auto* itemIdToIndex = _ingameSetting ? _ingameSetting->equippedItemData.get() : nullptr;
  if (!itemIdToIndex) return;
  const auto* huds = UI::IngameUI::instance()->GetEquippedItems();
  const auto& items = _ingameSetting->levelData.GetItems();
  // The slot and the in-race index are different numbers: an item in slot 0 may have index 7, so
  // its cooldown runs under 7 while its HUD is taken from slot 0. An item that has no cooldown to
  // start begins at once.
  for (size_t slot = 0; slot < items.size(); ++slot) {
    int itemIndex;
    if (!itemIdToIndex->TryGetIngameIndex(items[slot].GetItemId(), itemIndex)) continue;
    if (!_itemCtrl.TryStartCool(itemIndex)) StartItem(itemIndex);
    _itemCtrl.SetHud(itemIndex, huds ? huds->GetItem(static_cast<int>(slot)) : nullptr);
  }
}

// Starts the wait but does not move the body; CountTimer does that when the wait is over. An
// airborne state is left on, because CountTimer reads it then to tell a knock-up from a fall.
void Hero::StartReposition() {
  _reposition.StartRepositionTimer(_ingameSetting);
  _invincibility.StartRespawnInvincible(true);
  StartNoDeathfallTimer(true);
  _skill.StopSkill();
  _freefall.StopFreefall();
  _jump.StopJump(true);
  StopDash();
  _wing.Stop();
  _shock.Stop();
  _freeze.Stop();
  _slow.Stop();
  _onEscape = _onHit = false;
  _shield.Clear();
  _speedLevel.ResetLevel();
}

void Hero::StartNoDeathfallTimer(bool withRepositionTime) {
  _noDeathfallTimer.Start(_ingameSetting ? _ingameSetting->GetNoDeathfallTime(withRepositionTime) : 0);
}

// --- physics step

void Hero::UpdatePhy(float interval, FieldPhy* fieldPhy) {
  if (!_moveStarted) return;
  _onEscape = false;
  if (!IsDead()) {
    _buffCtrl.UpdateBuffVal(false);
    _shield.UpdateShield();
  }

  Vec2 steering;
  // Steering replaces the rest of the step: no fall or jump is calculated, the field stands still
  // and a waiting jump or dash is dropped.
  if (TryGetSteering(steering)) {
    _phy.ApplyInput(interval, steering);
    if (fieldPhy) fieldPhy->ClearMoveSpeed();
    _jumpDashQ.Clear();
    return;
  }

  bool stuck = false;
  // A repositioning replay is let through to MoveBody, which gives it a zero velocity.
  if (IsDead() || IsOnAirborne() || (IsOnRepositioning() && !_hasRecordedData)) {
    _phy.UpdatePhy_NoMove(interval, true);
  } else if (IsStuck()) {
    _phy.UpdatePhy_NoMove(interval, false);
    stuck = true;
  } else {
    MoveBody(interval);
  }

  if (fieldPhy) {
    if (TutoHandler::instance().DoesStopCameraFollow())
      fieldPhy->ClearMoveSpeed();
    else
      fieldPhy->SetMoveSpeed(_phy.GetMoveSpeed().x, _phy.GetTotalDeltaDist().x, _ingameSetting, interval,
                             _onEscape);
  }
  if (_dataWriterOn) {
    // Has to be set before the write below, so that time spent in shock or freeze stays out of the
    // run.
    if (stuck) _dataWriterPaused = true;
    WriteOnOffData();
  }
}

bool Hero::TryGetSteering(Vec2& dir) const {
  // A dash or jump in progress takes precedence over steering and runs through the normal
  // movement.
  if (!IsOnUserControl() || IsOnDash() || IsOnJump()) return false;
  DirectionInput* input = UI::IngameUI::instance()->GetDirInput();
  return input && input->TryGetHeroMoveDir(dir);
}

// Chooses the velocity of this step. Heights come from the recording, or from jumps, falls and the ground.
void Hero::MoveBody(float interval) {
  Vec2 speed{_ingameSetting ? _ingameSetting->moveSpeed : 0, 0};
  float dt = interval;
  // An opponent's pace is relative to the user's hero. At a time scale of 1.5, a move speed of 10
  // becomes 15, and a step of 0.02 counts as 0.03 for his dash, jump and fall.
  if (!IsOnUserControl()) {
    dt = _dataReaderTimeScale * interval;
    if (!IsOnRepositioning() && _dataReaderTimeScale > engine::Tolerance) {
      speed.x *= _dataReaderTimeScale;
      // Gives the velocity that reaches the recorded height within this one step: from 2.5 to 3 in
      // 0.02 it is 25. It is divided by the plain interval because _phy moves the body by that
      // interval.
      if (_hasRecordedData && interval > engine::Tolerance)
        speed.y = (_dataReader.GetPos_y() - _phy.GetPos().y) / interval;
    } else {
      speed = {};
    }
  }

  // A dash skips gravity: without a recording speed.y is still 0 here, while a replay keeps its
  // recorded height change.
  if (IsOnDash()) {
    _dash.UpdateSpeed(dt);
    _phy.UpdatePhy_Dash(interval, speed);
    return;
  }
  const bool onJump = IsOnJump();
  if (!_hasRecordedData) {
    const float lastSpeed_y = _phy.GetMoveSpeed().y;
    speed.y = onJump ? _jump.GetNextSpeed_y(dt, lastSpeed_y) : _freefall.GetNextSpeed_y(dt, lastSpeed_y);
  }
  bool hasMinPos_y, onDown;
  _phy.UpdatePhy(interval, speed, IsOnNoDeathfall(), hasMinPos_y, onDown);
  // The ground found by _phy must not start or stop jumps and falls of a replay; CountTimer ends
  // them from the recording.
  if (_hasRecordedData) return;
  // During a jump no fall is started, and a minimum height found only marks the jump's last
  // update. Without a jump, the runner either starts to fall or has landed, which ends both
  // states.
  if (onJump) {
    if (hasMinPos_y) _jump.SetFinalUpdate();
  } else if (onDown) {
    _freefall.StartFreefall();
  } else {
    _freefall.StopFreefall();
    _jump.StopJump(true);
  }
}

// --- timer step

void Hero::CountTimer(float elapsedTime, float unscaledElapsedTime, FieldPhy* fieldPhy) {
  if (!_moveStarted) return;
  // Effects of an opponent run in his replay's time: at a time scale of 0.5, a step of 0.02 takes
  // 0.01 off them.
  const float time = IsOnUserControl() ? elapsedTime : elapsedTime * _dataReaderTimeScale;
  const bool stuck = IsStuck();
  _stat.CountTimer(time, unscaledElapsedTime);
  _phy.CountTimer(elapsedTime);  // an opponent's velocity already carries its own time
  _scaler.CountTimer(time, stuck);
  if (fieldPhy) fieldPhy->CountTimer(elapsedTime);
  if (IsDead() || IsOnAirborne() || IsOnRepositioning() || stuck) _speedLevel.ResvReset();

  _skill.CountTimer(time, unscaledElapsedTime, this);
  _itemCtrl.CountTimer(time, unscaledElapsedTime, this);
  _buffCtrl.CountTimer(time, unscaledElapsedTime);
  _inven.CountTimer();
  _jump.CountTimer(time, stuck);
  _dash.CountTimer(time, stuck);
  for (TimedEffect* effect : _goodEffects)
    effect->CountTimer(time, unscaledElapsedTime, stuck, _hasRecordedData);
  _shock.CountTimer(time, unscaledElapsedTime);
  _freeze.CountTimer(time, unscaledElapsedTime);
  _slow.CountTimer(time, unscaledElapsedTime);

  // Read before the timer runs, so that the end of this method can recognise the one step in which
  // repositioning ends.
  const bool wasRepositioning = IsOnRepositioning();
  _reposition.CountTimer(time, unscaledElapsedTime, IsOnAirborne(), _hasRecordedData);
  _invincibility.CountTimer(time, unscaledElapsedTime);
  _noDeathfallTimer.CountTimer(time, unscaledElapsedTime);
  _speedLevel.CountTimer(time, unscaledElapsedTime);

  // Catches a dash that ran out in its own timer above; where StopDash ends a dash, it stops the
  // skill itself.
  if (!IsSkillRecorded() && IsOnSkill() && DoesSkillWithDash() && !IsOnDash()) _skill.StopSkill();
  if (_airborne.PopNeedReposition()) AddEvent(HeroEventType::Reposition);

  const int touched = _dataReaderOn && IsOnAir() ? _dataReader.GetTouchedGround() : -1;
  if (touched >= 0) {
    _jump.StopJump(true);
    // The recording touched the ground between two steps, so the spot is calculated back from the
    // present one. With a position time of 120.5, touch index 119 and a step of 0.02, 0.03 have
    // passed; at a move speed of 10 the ground lies 0.3 behind.
    const float since = (_dataReader.GetPosTime() - static_cast<float>(touched)) * elapsedTime;
    _lastGroundPos = {_phy.GetPos().x - since * _ingameSetting->moveSpeed, _dataReader.ReadPos_y(touched)};
    _lastGroundTimeIndex = touched;
  } else if (!IsDead() && _jump.GetRawJumpStack() == 0 && !IsOnFreefall() && !IsOnAirborne() &&
             !wasRepositioning && !IsOnRepositioning()) {
    // Kept up to date only while the runner stands on the ground. The step that ends repositioning
    // is excluded as well, or the body's present place would overwrite the spot it is about to be
    // sent to.
    _lastGroundPos = _phy.GetPos();
    if (_dataWriterOn)
      _lastGroundTimeIndex = _dataWriter.GetTimeIndex();
    else if (_dataReaderOn)
      _lastGroundTimeIndex = _dataReader.GetPosTimeIndex();
  }
  WritePosScoreData();

  if (!wasRepositioning || IsOnRepositioning()) return;
  // With the last ground at index 400 and the run now at 460, a knock-up sets the index back to
  // 400.
  if (IsOnAirborne()) {
    // The time that a knock-up has cost is cut out of the run; a fall stays in it.
    _airborne.StopAirborne();
    if (_dataWriterOn) _dataWriter.SetTimeIndex(_lastGroundTimeIndex);
    if (_dataReaderOn) _dataReader.SetPosTimeIndex(_lastGroundTimeIndex);
  }
  _phy.RepositionAt(_lastGroundPos);
}

}  // namespace Veltharn::Run::Model
