/*
 * Replays a recorded run along a clock, _posTime, that counts in time indexes and may lie between
 * two of them. AddTime moves the clock, ReadOnOff then brings the state tracks up to it, and only
 * after that do IsOn and IsOff answer for the new time. Heights and score sums are read straight
 * from the run, without cursors. ExpectEndTimeIndex looks ahead on copies of the cursors, so a
 * forecast does not disturb the replay.
 */
#include "race/record/PlayDataReader.h"

#include <algorithm>

namespace Veltharn::Run::Tool {

void PlayDataReader::SetData(PlayData* data) {
  _data = data;
  _tracks.SetData(data);
  ClearAfterRaceData();
}

void PlayDataReader::Rewind() {
  _tracks.Rewind();
  _posTime = _switchOnTime = 0;
  _lastPosTimeIndex = 0;
  ClearAfterRaceData();
}

void PlayDataReader::AddTime(float time) {
  // Taken before the move, so that GetTouchedGround searches just the steps passed by it.
  _lastPosTimeIndex = GetPosTimeIndex();
  _posTime += time;
  _switchOnTime = std::max(_switchOnTime, _posTime);
}

void PlayDataReader::SetPosTimeIndex(int timeIndex) {
  timeIndex = std::max(timeIndex, 0);
  // This Rewind only goes back; after a jump forward the next ReadOnOff catches up.
  for (auto& track : _tracks.onOffs) track.Rewind(timeIndex);
  _posTime = static_cast<float>(timeIndex);
  _lastPosTimeIndex = timeIndex;
}

float PlayDataReader::ReadPos_y(int timeIndex) const {
  if (timeIndex < 0 || GetPosDataSize() == 0) return 0;
  return _data->pos_y[std::min(timeIndex, GetPosDataSize() - 1)];
}

float PlayDataReader::GetPos_y() const {
  const int index = GetPosTimeIndex();
  const float part = _posTime - static_cast<float>(index);
  // Time 7.25 gives 0.75 of height 7 and 0.25 of height 8. Past the end both are the last height,
  // so the runner stays there.
  return ReadPos_y(index) * (1 - part) + ReadPos_y(index + 1) * part;
}

int PlayDataReader::GetTouchedGround() const {
  const int now = GetPosTimeIndex();
  // Starts no later than the last step but one, because each step is compared with the one after
  // it. The newest touch wins.
  for (int time = std::min(now, GetPosDataSize() - 2); time > _lastPosTimeIndex; --time) {
    const auto isOn = [&](int state, int at) {
      const std::vector<int>& toggles = _data->onOffs[state];
      // Counts the toggles up to and including this time, an odd count being on: {5, 8} is on from
      // 5 to 7.
      return (std::upper_bound(toggles.begin(), toggles.end(), at) - toggles.begin()) % 2 != 0;
    };
    const auto turnsOn = [&](int state) { return isOn(state, time + 1) && !isOn(state, time); };
    // Up again without a new jump in the air, or over an edge: jumps don't turn into falls by themselves.
    const bool up = ReadPos_y(time - 1) >= ReadPos_y(time) && ReadPos_y(time + 1) > ReadPos_y(time);
    if (up && !turnsOn(PlayData::Jump) && !turnsOn(PlayData::Jump2)) return time;
    if (turnsOn(PlayData::Freefall) && isOn(PlayData::Jump, time) && !isOn(PlayData::Jump, time + 1))
      return time;
    // Steps that a faster replay passes over.
    const auto off = [&](int state) { return !isOn(state, time); };
    // The current step does not count by being on the ground alone; it needs one of the two signs
    // above.
    if (time < now && off(PlayData::Jump) && off(PlayData::Jump2) && off(PlayData::Freefall) &&
        off(PlayData::Dash) && off(PlayData::Reposition))
      return time;
  }
  return -1;
}

void PlayDataReader::ReadOnOff() {
  const int timeIndex = GetPosTimeIndex();
  for (auto& track : _tracks.onOffs) track.Read(timeIndex);
}

const PlayDataHandler_OnOff* PlayDataReader::GetOnOffReader(int onOffType) const {
  return onOffType >= 0 && onOffType < PlayData::Size ? &_tracks.onOffs[onOffType] : nullptr;
}

bool PlayDataReader::IsOn(int onOffType) const {
  const PlayDataHandler_OnOff* track = GetOnOffReader(onOffType);
  return track && track->IsOn();
}

bool PlayDataReader::IsOff(int onOffType) const {
  const PlayDataHandler_OnOff* track = GetOnOffReader(onOffType);
  // A toggle passed in the last read means that the state was off on one side of it, so IsOn and
  // IsOff can both be true.
  return track && (!track->IsOn() || track->IsIndexDirty());
}

int64_t PlayDataReader::GetScoreSum(std::span<const int> scoreData, int startTimeIndex, int endTimeIndex) {
  int64_t sum = 0;
  // Stops at the first later entry, so the pairs must be in time order. {3, 10, 7, 20, 9, 5} from
  // 5 to 7 gives 20.
  for (size_t i = 0; i + 1 < scoreData.size() && scoreData[i] <= endTimeIndex; i += 2) {
    if (scoreData[i] >= startTimeIndex) sum += scoreData[i + 1];
  }
  return sum;
}

int64_t PlayDataReader::GetTreasureScoreSum(int startTimeIndex, int endTimeIndex) const {
  return _data ? GetScoreSum(_data->treasureScore, startTimeIndex, endTimeIndex) : 0;
}

int64_t PlayDataReader::GetObstacleScoreSum(int startTimeIndex, int endTimeIndex) const {
  return _data ? GetScoreSum(_data->obstacleScore, startTimeIndex, endTimeIndex) : 0;
}

int PlayDataReader::ExpectEndTimeIndex(float restHp, float restTime, float damagePerSecond,
                                       float obstacleDamage, float screenOutDamage,
                                       float dataToRealTime) const {
  int now = GetPosTimeIndex();
  const int last = GetPosDataSize() - 1;
  if (restHp <= 0 || restTime <= 0 || last < 1) return now;

  const PlayDataHandler_OnOff& repositions = _tracks.onOffs[PlayData::Reposition];
  int repositionIndex = repositions.GetDataIndex(), hitIndex = _tracks.hit.GetDataIndex();
  int repositionTime = 0, hitTime = 0;
  bool repositionNext = repositions.TryGetNextOn(repositionIndex, repositionTime);
  bool hitNext = _tracks.hit.TryGetNextOn(hitIndex, hitTime);
  while (repositionNext || hitNext) {
    const bool isHit = hitNext && (!repositionNext || hitTime <= repositionTime);
    // An event out of order happens late, not in the past.
    const int time = std::max(isHit ? hitTime : repositionTime, now);
    if (time >= last) break;
    const float elapsed = static_cast<float>(time - now) * dataToRealTime;
    const float timeThen = restTime - elapsed;
    float hpThen = restHp - elapsed * damagePerSecond;
    // Time or health runs out before this event, so the end is worked out below from the last
    // point reached alive.
    if (timeThen <= 0 || hpThen <= 0) break;
    // Stored results count a pending fall at every event before it too.
    if (repositionNext) hpThen -= screenOutDamage;
    if (isHit) hpThen -= obstacleDamage;
    if (hpThen <= 0) return time;
    if (repositionNext) repositionNext = repositions.TryGetNextOn(repositionIndex, repositionTime);
    if (isHit) hitNext = _tracks.hit.TryGetNextOn(hitIndex, hitTime);
    now = time;
    restTime = timeThen;
    restHp = hpThen;
  }
  if (damagePerSecond < engine::Tolerance || dataToRealTime < engine::Tolerance) return now;
  // The shorter of time and health decides: 10 s left, health 30 and a loss of 5 per second give 6
  // s, which at 0.02 s a step is about 300 steps.
  const float span = std::min(restTime, restHp / damagePerSecond);
  return static_cast<int>(std::min<int64_t>(last, int64_t{now} + engine::ToInt(span / dataToRealTime)));
}

void PlayDataReader::SetAfterRaceData(int afterRaceTimeMin, int afterRaceTimeMax, float afterRaceDistMin,
                                      float afterRaceDistMax) {
  _hasAfterRaceData = true;
  _afterRaceTimeMin = afterRaceTimeMin;
  _afterRaceTimeMax = afterRaceTimeMax;
  _afterRaceDistMin = afterRaceDistMin;
  _afterRaceDistMax = afterRaceDistMax;
  // Without a span the factor stays as it was; GetAfterRaceDist then gives one of the two end
  // distances and does not use it.
  if (afterRaceTimeMax > afterRaceTimeMin) {
    _afterRaceTimeToDist =
        (afterRaceDistMax - afterRaceDistMin) / static_cast<float>(afterRaceTimeMax - afterRaceTimeMin);
  }
}

float PlayDataReader::GetAfterRaceDist() const {
  if (_posTime >= static_cast<float>(_afterRaceTimeMax)) return _afterRaceDistMax;
  const float time = _posTime - static_cast<float>(_afterRaceTimeMin);
  // With times 100 to 200 and distances 5 to 25 the factor is 0.2, and time 150 gives 15.
  return time <= 0 ? _afterRaceDistMin : _afterRaceDistMin + time * _afterRaceTimeToDist;
}

}  // namespace Veltharn::Run::Tool
