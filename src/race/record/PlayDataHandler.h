// Cursors over the tracks of a run, used to record and to replay it. Without a list they find nothing and
// write nothing.
#pragma once
#include <array>
#include <span>
#include <vector>

#include "race/record/PlayData.h"

namespace Veltharn::Run::Tool {

class PlayDataHandler {
 public:
  void SetData(std::vector<int>* data) { _data = data; }

 protected:
  explicit PlayDataHandler(int stride) : _stride(stride) {}
  std::span<const int> Data() const { return _data ? std::span<const int>(*_data) : std::span<const int>(); }
  int Count() const { return static_cast<int>(Data().size()); }
  void Put(int value);
  void Cut(int minTimeIndex);

  std::vector<int>* _data = nullptr;
  int _stride;      // entries per event, the first of which is its time index
  int _index = -1;  // the entry written or read last
};

// Events at a time index, with a value (item index, score) or without.
class PlayDataHandler_On : public PlayDataHandler {
 public:
  explicit PlayDataHandler_On(bool hasId = false) : PlayDataHandler(hasId ? 2 : 1) {}
  void Rewind() { _index = -1; }

  void Write(int timeIndex, int id = 0);
  void Remove(int minTimeIndex) { Cut(minTimeIndex); }

  // Takes the next event when timeIndex has reached it; one event per call.
  bool Read(int timeIndex, int* id = nullptr);
  int GetDataIndex() const { return _index; }
  // Looks at the event after dataIndex and moves dataIndex there.
  bool TryGetNextOn(int& dataIndex, int& timeIndex) const;
};

// A state that is toggled on and off.
class PlayDataHandler_OnOff : public PlayDataHandler {
 public:
  PlayDataHandler_OnOff() : PlayDataHandler(1) {}
  void Rewind();

  void Write(int timeIndex, bool onOff);
  void Remove(int minTimeIndex);

  // The state at timeIndex, which only grows between rewinds. After the last toggle the state is off, so a
  // run that ends while the state is on shows it for one read.
  bool Read(int timeIndex);
  void Rewind(int timeIndex);
  bool IsOn() const { return _onOff; }
  bool IsIndexDirty() const { return _indexDirty; }  // the last read or rewind passed a toggle
  int GetDataIndex() const { return _index; }
  bool TryGetNextOn(int& dataIndex, int& timeIndex) const;

 private:
  static bool IsOnToggle(int index) { return index % 2 == 0; }
  bool _onOff = false, _indexDirty = false;
};

// All tracks of one run but the heights.
struct PlayDataTracks {
  PlayDataHandler_On hit, shield, items{true}, treasureScore{true}, obstacleScore{true};
  std::array<PlayDataHandler_OnOff, PlayData::Size> onOffs;

  void SetData(PlayData* data);
  void Rewind();
};

}  // namespace Veltharn::Run::Tool
