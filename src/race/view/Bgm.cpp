/*
 * Fades one audio source in and out. _fadeTime is a position between silence and full volume: it
 * rises in a fade-in, falls in a fade-out, and UpdateFade derives the volume from it. The source's
 * volume at Set counts as full.
 */
#include "race/view/Bgm.h"

namespace Veltharn::Run::View {

void Bgm::Set(engine::AudioSource* audio) {
  _audio = audio;
  _volumeMax = audio ? audio->volume : 1;
  if (audio) audio->ignoreListenerPause = true;  // the lobby's switch pauses the listener
  Stop();
}

void Bgm::Stop() {
  if (_audio) _audio->Stop();
  _fadeType = FadeType::None;
  _fadeTime = 0;
}

bool Bgm::StartFadeIn(bool mute) {
  if (!_audio) return false;
  // A fade-in that interrupts a fade-out keeps _fadeTime, so the volume turns round where it is
  // instead of jumping to silence.
  if (_fadeType == FadeType::None) {
    _fadeTime = _audio->volume = 0;
    _audio->node().SetActive(true);
    Mute(mute);
    if (!_audio->isPlaying()) _audio->Play();
  }
  _fadeType = FadeType::In;
  return true;
}

bool Bgm::StartFadeOut(float fadeOutTime) {
  if (!_audio || !_audio->isPlaying() || !_audio->node().active()) return false;
  if (_fadeType == FadeType::None) _fadeTime = fadeOutTime;
  _fadeType = FadeType::Out;
  return true;
}

bool Bgm::UpdateFade(float deltaTime, float fadeInOutTime, float fadeInOutTimeInv) {
  if (!_audio || _fadeType == FadeType::None) return false;
  _fadeTime += _fadeType == FadeType::In ? deltaTime : -deltaTime;
  if (_fadeType == FadeType::Out && _fadeTime <= 0) {
    Stop();
    return false;
  }
  if (_fadeType == FadeType::In && _fadeTime >= fadeInOutTime) {
    _fadeType = FadeType::None;
    _fadeTime = 0;
    _audio->volume = _volumeMax;
    return false;
  }
  // At 1.5 of 3 seconds the volume is half of _volumeMax.
  _audio->volume = _volumeMax * _fadeTime * fadeInOutTimeInv;
  return true;
}

}  // namespace Veltharn::Run::View
