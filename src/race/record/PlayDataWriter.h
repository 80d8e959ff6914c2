#pragma once
#include "race/record/PlayDataHandler.h"

namespace Veltharn::Run::Tool {

// Records the user's run, one time index per fixed step. Without a run every write does nothing.
class PlayDataWriter {
 public:
  void SetData(PlayData* data);
  PlayData* GetData() const { return _data; }
  int GetTimeIndex() const { return _timeIndex; }
  void Rewind();  // the lists keep their entries
  void IncTimeIndex() { ++_timeIndex; }

  // Goes back to an earlier step and drops what was recorded after it. Item uses stay.
  void SetTimeIndex(int timeIndex);

  void WritePos_y(float pos_y) { WritePos_y(_timeIndex, pos_y); }
  void WriteStartPos_y(float pos_y) { WritePos_y(0, pos_y); }
  void WriteOnOff(int onOffType, bool onOff);
  void WriteHit(bool onOff) { Write(_tracks.hit, 0, onOff); }
  void WriteItem(int itemIndex, bool onOff) { Write(_tracks.items, itemIndex, onOff); }
  void WriteTreasureScore(int score, bool onOff) { Write(_tracks.treasureScore, score, onOff); }
  void WriteObstacleScore(int score, bool onOff) { Write(_tracks.obstacleScore, score, onOff); }

 private:
  void WritePos_y(int timeIndex, float pos_y);
  void Write(PlayDataHandler_On& track, int id, bool onOff) {
    if (onOff) track.Write(_timeIndex, id);
  }

  PlayData* _data = nullptr;
  int _timeIndex = 0;
  PlayDataTracks _tracks;
};

}  // namespace Veltharn::Run::Tool
