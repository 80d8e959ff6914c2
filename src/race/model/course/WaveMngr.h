#pragma once
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

// Lays out the course as the field comes to it: wave after wave, and then the last one again and again.
class WaveMngr {
 public:
  explicit WaveMngr(const Setting::IngameSetting* ingameSetting) : _ingameSetting(ingameSetting) {}
  void ResetMngr();
  void UpdateWave();

 private:
  bool CanLoop() const;
  bool UpdateWaveNotes(const Setting::WaveDataContainer* wave, int waveOffset_x, float fieldMax_x);
  void SpawnNote(const Setting::WaveNoteData& note, int waveOffset_x) const;

  const Setting::IngameSetting* _ingameSetting;
  int _nextWaveIndex = 0;  // -1: the layout has ended
  int _nextWaveNoteIndex = 0;
  bool _onLoop = false;
  int _loopOffset_x = 0;
};

}  // namespace Veltharn::Run::Model
