// The user's hero records his run; an opponent replays one.
#include "engine/App.h"
#include "race/model/hero/Hero.h"

namespace Veltharn::Run::Model {

using Setting::BuffType;
using Tool::PlayData;

// --- recording

void Hero::IncDataWriterTimer() {
  // A pause covers one step: it is cleared here, and the time index stays where it is for that
  // step.
  if (!std::exchange(_dataWriterPaused, false)) _dataWriter.IncTimeIndex();
}

// Writes the state of each action for this step. A dead runner's actions are all written as off,
// whatever their timers still say.
void Hero::WriteOnOffData() {
  if (!_dataWriterOn || _dataWriterPaused) return;
  const bool alive = !IsDead();
  const auto write = [&](OnOffType type, bool on) { _dataWriter.WriteOnOff(type, alive && on); };
  write(PlayData::Jump, IsOnJump());
  write(PlayData::Jump2, IsOnJump2());
  write(PlayData::Freefall, IsOnFreefall());
  write(PlayData::Dash, IsOnDash());
  // The four effects in _goodEffects must keep the order of the PlayData types that start at
  // Booster, here and in both read methods.
  for (int i = 0; i < 4; ++i) write(static_cast<OnOffType>(PlayData::Booster + i), _goodEffects[i]->IsOn());
  write(PlayData::Skill, IsOnSkill());
  // Written without the helper, because _needWriteReposition must get through even for a dead
  // runner. A reposition that is still airborne is not yet marked.
  _dataWriter.WriteOnOff(PlayData::Reposition,
                         (alive && IsOnRepositioning() && !IsOnAirborne()) || _needWriteReposition);
}

// In a paused step nothing is popped, so the gains wait for the next step that is written.
void Hero::WritePosScoreData() {
  if (!_dataWriterOn || _dataWriterPaused) return;
  _dataWriter.WritePos_y(_phy.GetPos().y);
  const int treasureScore = _stat.PopTreasureScoreUp();
  _dataWriter.WriteTreasureScore(treasureScore, treasureScore > 0);
  const int obstacleScore = _stat.PopObstacleScoreUp();
  _dataWriter.WriteObstacleScore(obstacleScore, obstacleScore > 0);
}

// What lasts to the end of the race ends with the run; the step in which a runner died has ended all.
void Hero::StopRecording() {
  // The flag is cleared first, so a second call does nothing.
  if (!std::exchange(_dataWriterOn, false) || IsDead()) return;
  // Moves on from the last written step, so that the off marks do not share its time index.
  IncDataWriterTimer();
  for (int type = 0; type < PlayData::Size; ++type) _dataWriter.WriteOnOff(type, false);
}

// --- replay

void Hero::IncDataReaderTimer() {
  // Stays 0 in a step where the replay does not advance.
  _dataReaderTimeScale = 0;
  if (IsOnUserControl() || !_moveStarted) return;
  const float gameSpeed = engine::App::Get().time.scale;
  if (!IsDead() && !IsOnAirborne() && !IsStuck() && gameSpeed > engine::Tolerance) {
    _buffCtrl.UpdateBuffVal(false);
    // The recording advances with the runner's speed relative to the game speed: 3 at a game speed
    // of 2 gives 1.5. It stands still while he is airborne or stuck, yet the marks at that place
    // are read below.
    _dataReaderTimeScale = GetSpeed() / gameSpeed;
    if (_dataReaderTimeScale > engine::Tolerance) _dataReader.AddTime(_dataReaderTimeScale);
  }
  if (!_dataReaderOn) return;

  _dataReader.ReadOnOff();
  // What has ended is stopped before anything new starts, and death is settled in between, so
  // ReadOnData starts nothing on a dead runner.
  ReadOffData();
  UpdateDead(false);
  if (IsDead())
    _dataReaderOn = false;
  else
    ReadOnData();
}

void Hero::ReadOffData() {
  if (IsDead()) {
    _freefall.StopFreefall();
    _jump.StopJump(true);
    _dash.StopDash();
    for (TimedEffect* effect : _goodEffects) effect->Stop();
    _skill.StopSkill();
    return;
  }
  const bool jump = _dataReader.IsOn(PlayData::Jump) || _dataReader.IsOn(PlayData::Jump2);
  const bool freefall = _dataReader.IsOn(PlayData::Freefall);
  if (IsOnFreefall() && !freefall) {
    _freefall.StopFreefall();
    // A jump that goes on after the freefall in the recording is kept.
    if (!jump) _jump.StopJump(true);
  }
  // The argument is false when the recording goes from the jump into a dash.
  if (IsOnJump() && !jump && !freefall) _jump.StopJump(!_dataReader.IsOn(PlayData::Dash));
  if (IsOnDash() && _dataReader.IsOff(PlayData::Dash)) _dash.StopDash();
  for (int i = 0; i < 4; ++i)
    if (_goodEffects[i]->IsOn() && _dataReader.IsOff(PlayData::Booster + i)) _goodEffects[i]->Stop();
  if (IsOnSkill() && IsSkillRecorded() && _dataReader.IsOff(PlayData::Skill)) _skill.StopSkill();
  // The end of a reposition puts the runner at his last ground position; an airborne one is left
  // to finish first.
  if (IsOnRepositioning() && !IsOnAirborne() && !_dataReader.IsOn(PlayData::Reposition)) {
    _reposition.StopRepositionTimer();
    _phy.RepositionAt(_lastGroundPos);
  }
}

void Hero::ReadOnData() {
  // Jump2 is tested first, so when both marks are on the stack goes to 2 and the single jump is
  // not looked at.
  if (_dataReader.IsOn(PlayData::Jump2)) {
    if (!IsOnJump2()) _jump.SetJumpStack(2);
  } else if (_dataReader.IsOn(PlayData::Jump) && !IsOnJump()) {
    _jump.SetJumpStack(1);
  }
  if (_dataReader.IsOn(PlayData::Freefall)) _freefall.StartFreefall();
  if (_dataReader.IsOn(PlayData::Dash) && !IsOnDash()) _dash.StartDash();
  for (int i = 0; i < 4; ++i)
    if (_dataReader.IsOn(PlayData::Booster + i) && !_goodEffects[i]->IsOn()) _goodEffects[i]->Start();
  if (_dataReader.IsOn(PlayData::Skill) && !IsOnSkill() && IsSkillRecorded()) {
    _skill.StartSkill(this);
    _buffCtrl.UpdateBuffVal(false);  // for the scores of this step already
    ShowSkill();
  }
  // An airborne runner is also taken over into the reposition. The damage for leaving the screen
  // comes first and may kill him, in which case no reposition starts.
  if (_dataReader.IsOn(PlayData::Reposition) && (!IsOnRepositioning() || IsOnAirborne())) {
    _stat.ScreenOut();
    UpdateDead(true);
    if (IsAlive()) StartReposition();
  }
  ReadEvents();
}

// Shields and items come before the scores. The scores go straight to AddScore, because
// AddTreasureScore and AddObstacleScore would also add to the gains kept for a recording. The
// recorded values are those from before the buffs, so this runner's own buffs are applied here.
void Hero::ReadEvents() {
  // A run comes from another device and may claim any number of items at once.
  constexpr int MaxItemsPerStep = 16;

  while (_dataReader.ReadShield()) AddShield(1);
  int itemIndex, score;
  // The count is tested before ReadItem, so an item over the limit is not read in this step.
  for (int i = 0; i < MaxItemsPerStep && _dataReader.ReadItem(itemIndex); ++i)
    _itemCtrl.StartItem(itemIndex, this);
  while (_dataReader.ReadTreasureScore(score)) _stat.AddScore(score, BuffType::TreasureScore);
  while (_dataReader.ReadObstacleScore(score)) _stat.AddScore(score, BuffType::ObstacleScore);
}

}  // namespace Veltharn::Run::Model
