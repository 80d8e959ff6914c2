/*
 * Spawns the mobs of a course as the field reaches them. UpdateWave goes through the waves and
 * lets UpdateWaveNotes handle the notes up to the field's max_x; a note beyond it stops the pass,
 * and the indices keep the place for the next call. SpawnNote turns a note into a spawnMob
 * request. After the last wave, that wave is repeated at growing offsets if CanLoop allows it;
 * otherwise _nextWaveIndex becomes -1 and nothing more is spawned until ResetMngr.
 */
#include "race/model/course/WaveMngr.h"

#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;
using Setting::WaveDataContainer;
using Setting::WaveNoteData;

void WaveMngr::ResetMngr() {
  _nextWaveIndex = _nextWaveNoteIndex = _loopOffset_x = 0;
  _onLoop = false;
}

void WaveMngr::UpdateWave() {
  if (_nextWaveIndex < 0) return;
  const float fieldMax_x = Field::instance().max_x();
  const int waveCount = _ingameSetting ? static_cast<int>(_ingameSetting->waves.size()) : 0;
  if (!_onLoop) {
    for (; _nextWaveIndex < waveCount; ++_nextWaveIndex) {
      const Setting::WaveDataOffset& wave = _ingameSetting->waves[_nextWaveIndex];
      if (!UpdateWaveNotes(wave.data.get(), wave.offset_x, fieldMax_x)) return;
    }
    if (!CanLoop()) {
      _nextWaveIndex = -1;
      return;
    }
    _onLoop = true;
    _nextWaveIndex = waveCount - 1;
    // With a last wave at offset 300 and a waveLoopDist_x of 50, the repeats lie at 350, 400, 450
    // and so on.
    _loopOffset_x = _ingameSetting->waves.back().offset_x + _ingameSetting->waveLoopDist_x;
  }
  while (UpdateWaveNotes(_ingameSetting->waves[_nextWaveIndex].data.get(), _loopOffset_x, fieldMax_x)) {
    // A distance below 1 would not move the next repeat on, so the loop ends after one pass
    // instead of running for ever.
    if (_ingameSetting->waveLoopDist_x < 1 || !CanLoop()) {
      _nextWaveIndex = -1;
      return;
    }
    _loopOffset_x += _ingameSetting->waveLoopDist_x;
  }
}

// A last wave without any mob would be repeated for ever within one step.
bool WaveMngr::CanLoop() const {
  if (!_ingameSetting || !_ingameSetting->waveLoop || _ingameSetting->waves.empty()) return false;
  const WaveDataContainer* last = _ingameSetting->waves.back().data.get();
  const auto hasMob = [](const WaveNoteData& note) { return static_cast<bool>(note.mobTemplate); };
  return last && std::any_of(last->data.notes.begin(), last->data.notes.end(), hasMob);
}

// True when the wave is finished.
bool WaveMngr::UpdateWaveNotes(const WaveDataContainer* wave, int waveOffset_x, float fieldMax_x) {
  for (const int count = wave ? static_cast<int>(wave->data.notes.size()) : 0; _nextWaveNoteIndex < count;
       ++_nextWaveNoteIndex) {
    const WaveNoteData& note = wave->data.notes[_nextWaveNoteIndex];
    if (!note.mobTemplate) continue;
    // Notes must be sorted by x: the first one too far ahead holds back the rest of its wave.
    if (note.pos.x > fieldMax_x - static_cast<float>(waveOffset_x)) return false;
    SpawnNote(note, waveOffset_x);
  }
  _nextWaveNoteIndex = 0;
  return true;
}

void WaveMngr::SpawnNote(const WaveNoteData& note, int waveOffset_x) const {
  Node* mobTemplate = note.mobTemplate.get();
  int pocketIndex = 0;
  if (const Setting::PocketData* pockets = _ingameSetting->pocketData.get();
      pockets && pockets->IsPocket(mobTemplate)) {
    int grade;
    // Pockets can appear in the first pass through the waves, not in the repeats.
    if (_onLoop || !GlobalHandler::instance().TryMakePocket(pocketIndex, grade)) return;
    mobTemplate = pockets->GetPocketTemplate(grade);
    if (!mobTemplate) return;
  }
  const Vec3 offset(static_cast<float>(waveOffset_x), 0);
  ModelArgs::instance().spawnMob.Enqueue(mobTemplate, note.pos + offset, pocketIndex);
}

}  // namespace Veltharn::Run::Model
