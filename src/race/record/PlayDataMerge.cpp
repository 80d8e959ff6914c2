// Extends an opponent's run with a longer bot run over the same course.
#include "race/record/PlayDataReader.h"

namespace Veltharn::Run::Tool {
namespace {

// Steps through a run and knows where it may be cut or joined.
class MergeData {
 public:
  explicit MergeData(PlayData& run) : _run(run) { _tracks.SetData(&run); }
  int TimeIndex() const { return _timeIndex; }
  float Height() const { return _run.pos_y[_timeIndex]; }
  bool IsMergeable() const { return _mergeable; }
  bool Move();

 private:
  bool Read(int onOffType, int timeIndex) { return _tracks.onOffs[onOffType].Read(timeIndex); }
  bool IsGround(int timeIndex, bool repos) {
    return !repos && !Read(PlayData::Jump, timeIndex) && !Read(PlayData::Jump2, timeIndex) &&
           !Read(PlayData::Freefall, timeIndex);
  }
  bool IsActing(int timeIndex) {
    for (int type = PlayData::Dash; type <= PlayData::Skill; ++type) {
      if (Read(type, timeIndex)) return true;
    }
    return false;
  }

  const PlayData& _run;
  PlayDataTracks _tracks;
  int _timeIndex = 0, _lastGroundTimeIndex = 0;
  bool _mergeable = true, _repos = false;
};

bool MergeData::Move() {
  const int count = static_cast<int>(_run.pos_y.size());
  int time = _timeIndex + 1, ground = _lastGroundTimeIndex;
  if (time >= count) return false;
  bool repos = Read(PlayData::Reposition, time);
  if (repos || !_repos) {
    if (IsGround(time, repos)) ground = time;
  } else {
    // A reposition puts the runner back to its last ground: the steps since then are run a second time, and
    // only after them is it as far as a runner that did not fall.
    const int repeated = time - 1 - ground - 1;
    ground = time;
    for (int left = repeated; left >= 0;) {
      if (++time >= count) return false;
      const bool before = repos;
      repos = Read(PlayData::Reposition, time);
      if (before && !repos) {
        left = repeated;
        ground = time;
      } else {
        --left;
        if (IsGround(time, repos)) ground = time;
      }
    }
  }
  _timeIndex = time;
  _repos = repos;
  _lastGroundTimeIndex = ground;
  _mergeable = ground == time && !IsActing(time);
  return true;
}

// Position after the last event before timeIndex.
size_t EndBefore(const std::vector<int>& track, int timeIndex, size_t stride) {
  size_t end = track.size() / stride * stride;
  while (end > 0 && track[end - stride] >= timeIndex) end -= stride;
  return end;
}

// Events keep the time indexes of the run that they come from.
void Splice(std::vector<int>& track, int start, const std::vector<int>& merged, int mergedStart,
            size_t stride) {
  track.resize(EndBefore(track, start, stride));
  track.insert(track.end(), merged.begin() + EndBefore(merged, mergedStart, stride), merged.end());
}

}  // namespace

void PlayDataReader::Merge(const PlayDataReader& merged) {
  if (GetPosDataSize() >= merged.GetPosDataSize() || !_data) return;
  PlayData& run = *_data;
  PlayData& bot = *merged._data;

  int start = 0, botStart = 0;
  for (MergeData here(run), there(bot); here.Move() && there.Move();) {
    if (!here.IsMergeable() || !there.IsMergeable()) continue;
    const float difference = here.Height() - there.Height();
    if (difference > -engine::Tolerance && difference < engine::Tolerance) {
      start = here.TimeIndex();
      botStart = there.TimeIndex();
    }
  }
  if (GetPosDataSize() - start >= merged.GetPosDataSize() - botStart) return;

  run.pos_y.resize(start);
  run.pos_y.insert(run.pos_y.end(), bot.pos_y.begin() + botStart, bot.pos_y.end());
  Splice(run.hit, start, bot.hit, botStart, 1);
  for (int type = 0; type < PlayData::Size; ++type) {
    Splice(run.onOffs[type], start, bot.onOffs[type], botStart, 1);
  }
  Splice(run.treasureScore, start, bot.treasureScore, botStart, 2);
  Splice(run.obstacleScore, start, bot.obstacleScore, botStart, 2);
}

}  // namespace Veltharn::Run::Tool
