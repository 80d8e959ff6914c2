/*
 * Records and replays events in flat int lists by moving a cursor, _index, which stays on the
 * entry handled last and is -1 before the first. Writing moves the cursor and then stores; reading
 * moves it only past events that are due. In a toggle list the place tells the state: even places
 * turn it on, odd ones off.
 */
#include "race/record/PlayDataHandler.h"

namespace Veltharn::Run::Tool {

// A rewound track keeps its list: what was there is overwritten first.
void PlayDataHandler::Put(int value) {
  if (++_index < Count()) {
    (*_data)[_index] = value;
  } else {
    _data->push_back(value);
  }
}

// Drops whole events from the end, then puts the cursor on the last entry left, so that the next
// Put appends.
void PlayDataHandler::Cut(int minTimeIndex) {
  if (!_data) return;
  while (Count() >= _stride && (*_data)[Count() - _stride] >= minTimeIndex) _data->resize(Count() - _stride);
  _index = Count() - 1;
}

void PlayDataHandler_On::Write(int timeIndex, int id) {
  if (!_data) return;
  Put(timeIndex);
  if (_stride == 2) Put(id);
}

bool PlayDataHandler_On::Read(int timeIndex, int* id) {
  int next = _index, nextTime = 0;
  const bool reached = TryGetNextOn(next, nextTime) && timeIndex >= nextTime;
  if (reached) _index = next;
  if (id) *id = reached ? Data()[next] : 0;
  return reached;
}

bool PlayDataHandler_On::TryGetNextOn(int& dataIndex, int& timeIndex) const {
  timeIndex = -1;
  if (dataIndex + _stride >= Count()) return false;
  timeIndex = Data()[dataIndex + 1];
  dataIndex += _stride;
  return true;
}

void PlayDataHandler_OnOff::Rewind() {
  _index = -1;
  _onOff = false;
}

void PlayDataHandler_OnOff::Write(int timeIndex, bool onOff) {
  if (!_data || onOff == _onOff) return;
  _onOff = onOff;
  Put(timeIndex);
}

void PlayDataHandler_OnOff::Remove(int minTimeIndex) {
  Cut(minTimeIndex);
  _onOff = Count() % 2 == 1;
}

bool PlayDataHandler_OnOff::Read(int timeIndex) {
  _indexDirty = false;
  if (_index + 1 >= Count()) return _onOff = false;
  // One read may pass several toggles: with {5, 8}, going from 4 to 9 ends off, and only
  // _indexDirty tells of the time between.
  while (_index + 1 < Count() && Data()[_index + 1] <= timeIndex) {
    ++_index;
    _indexDirty = true;
  }
  if (_indexDirty) _onOff = IsOnToggle(_index);
  return _onOff;
}

void PlayDataHandler_OnOff::Rewind(int timeIndex) {
  const int before = _index;
  while (_index >= 0 && _index < Count() && Data()[_index] > timeIndex) --_index;
  if (_index == before) return;
  _indexDirty = true;
  // Before the first toggle _index is -1, and -1 % 2 is -1 in C++, so the state is off.
  _onOff = IsOnToggle(_index);
}

bool PlayDataHandler_OnOff::TryGetNextOn(int& dataIndex, int& timeIndex) const {
  timeIndex = -1;
  // The next on toggle is two places after an on toggle, else one: 0 and 1 both lead to 2, and -1
  // leads to 0.
  const int next = dataIndex + (IsOnToggle(dataIndex) ? 2 : 1);
  if (next >= Count()) return false;
  dataIndex = next;
  timeIndex = Data()[next];
  return true;
}

void PlayDataTracks::SetData(PlayData* data) {
  hit.SetData(data ? &data->hit : nullptr);
  shield.SetData(data ? &data->shield : nullptr);
  items.SetData(data ? &data->items : nullptr);
  treasureScore.SetData(data ? &data->treasureScore : nullptr);
  obstacleScore.SetData(data ? &data->obstacleScore : nullptr);
  for (int type = 0; type < PlayData::Size; ++type)
    onOffs[type].SetData(data ? &data->onOffs[type] : nullptr);
}

void PlayDataTracks::Rewind() {
  for (auto* track : {&hit, &shield, &items, &treasureScore, &obstacleScore}) track->Rewind();
  for (auto& track : onOffs) track.Rewind();
}

}  // namespace Veltharn::Run::Tool
