/*
 * Ties the recording position to the run's lists: SetData binds the run and its tracks, writes
 * land on the current step, and a step back trims what lies beyond it.
 */
#include "race/record/PlayDataWriter.h"

#include <algorithm>

namespace Veltharn::Run::Tool {

void PlayDataWriter::SetData(PlayData* data) {
  _data = data;
  if (data) data->Reserve();
  _tracks.SetData(data);
}

void PlayDataWriter::Rewind() {
  _tracks.Rewind();
  _timeIndex = 0;
}

void PlayDataWriter::SetTimeIndex(int timeIndex) {
  _timeIndex = std::max(timeIndex, 0);
  // Going back to step 10 makes the cut 11: step 10 stays, and the heights shrink to 11 values,
  // for steps 0 to 10.
  const int cut = _timeIndex + 1;
  for (auto* track : {&_tracks.hit, &_tracks.treasureScore, &_tracks.obstacleScore}) track->Remove(cut);
  for (auto& track : _tracks.onOffs) track.Remove(cut);
  if (_data && static_cast<int>(_data->pos_y.size()) > cut) _data->pos_y.resize(cut);
}

void PlayDataWriter::WriteOnOff(int onOffType, bool onOff) {
  if (onOffType >= 0 && onOffType < PlayData::Size) _tracks.onOffs[onOffType].Write(_timeIndex, onOff);
}

void PlayDataWriter::WritePos_y(int timeIndex, float pos_y) {
  if (!_data) return;
  // A step without a height of its own gets the next one.
  if (timeIndex >= static_cast<int>(_data->pos_y.size())) _data->pos_y.resize(timeIndex + 1, pos_y);
  _data->pos_y[timeIndex] = pos_y;
}

}  // namespace Veltharn::Run::Tool
