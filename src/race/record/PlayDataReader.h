#pragma once
#include <cstdint>
#include <span>

#include "race/record/PlayDataHandler.h"

namespace Veltharn::Run::Tool {

// Replays one recorded run. Heights and states follow the replay time, which a knock-up sets back; events
// follow the highest time reached, so that none happens twice.
class PlayDataReader {
 public:
  void SetData(PlayData* data);
  PlayData* GetData() const { return _data; }
  void Rewind();
  void AddTime(float time);
  float GetPosTime() const { return _posTime; }
  int GetPosTimeIndex() const { return engine::ToInt(_posTime); }
  void SetPosTimeIndex(int timeIndex);

  float GetStartPos_y() const { return ReadPos_y(0); }
  float GetPos_y() const;
  float ReadPos_y(int timeIndex) const;
  int GetPosDataSize() const { return _data ? static_cast<int>(_data->pos_y.size()) : 0; }
  // For a runner in the air: the last step since the time before in which he was on the ground, or -1. Where
  // he jumps or falls again at once, no recorded state tells.
  int GetTouchedGround() const;
  bool HasNextPosData() const { return GetPosTimeIndex() < GetPosDataSize(); }

  // One event per call; the caller repeats until false.
  bool ReadHit() { return _tracks.hit.Read(SwitchOnTimeIndex()); }
  bool ReadShield() { return _tracks.shield.Read(SwitchOnTimeIndex()); }
  bool ReadItem(int& itemIndex) { return _tracks.items.Read(SwitchOnTimeIndex(), &itemIndex); }
  bool ReadTreasureScore(int& score) { return _tracks.treasureScore.Read(SwitchOnTimeIndex(), &score); }
  bool ReadObstacleScore(int& score) { return _tracks.obstacleScore.Read(SwitchOnTimeIndex(), &score); }

  void ReadOnOff();
  const PlayDataHandler_OnOff* GetOnOffReader(int onOffType) const;
  bool IsOn(int onOffType) const;
  // Also true when the last read passed a toggle: what is running stops, and starts anew if the state is on.
  bool IsOff(int onOffType) const;

  // Sums over the time indexes from start to end, both included.
  static int64_t GetScoreSum(std::span<const int> scoreData, int startTimeIndex, int endTimeIndex);
  int64_t GetTreasureScoreSum(int startTimeIndex, int endTimeIndex) const;
  int64_t GetObstacleScoreSum(int startTimeIndex, int endTimeIndex) const;

  // The time index at which the opponent would die, or its race end.
  int ExpectEndTimeIndex(float restHp, float restTime, float damagePerSecond, float obstacleDamage,
                         float screenOutDamage, float dataToRealTime) const;

  // The straight line on which the opponent runs on after the race.
  void SetAfterRaceData(int afterRaceTimeMin, int afterRaceTimeMax, float afterRaceDistMin,
                        float afterRaceDistMax);
  bool HasAfterRaceData() const { return _hasAfterRaceData; }
  bool IsAfterRaceEnd() const {
    return _hasAfterRaceData && _posTime >= static_cast<float>(_afterRaceTimeMax);
  }
  float GetAfterRaceDist() const;
  void ClearAfterRaceData() { _hasAfterRaceData = false; }

  // Extends the run with a longer one from the last place where both stand on the ground at the same height
  // and do nothing else. Rewind before replaying.
  void Merge(const PlayDataReader& merged);

 private:
  int SwitchOnTimeIndex() const { return engine::ToInt(_switchOnTime); }

  PlayData* _data = nullptr;
  PlayDataTracks _tracks;
  float _posTime = 0, _switchOnTime = 0;
  int _lastPosTimeIndex = 0;
  bool _hasAfterRaceData = false;
  int _afterRaceTimeMin = 0, _afterRaceTimeMax = 0;
  float _afterRaceDistMin = 0, _afterRaceDistMax = 0, _afterRaceTimeToDist = 0;
};

}  // namespace Veltharn::Run::Tool
