#include "engine/Audio.h"

#include <algorithm>

namespace Veltharn::engine {

COMPONENT(AudioSource)
COMPONENT(AudioListener)

void AudioSource::PlayDelayed(double seconds) {
  Stop();
  if (!clip || !active()) return;
  playing_ = true;
  position_ = -std::max(seconds, 0.0);
}

void AudioSource::Stop() {
  if (voice_) TheMachine().Stop(voice_);
  voice_ = 0;
  playing_ = paused_ = false;
  endTime_ = -1;
}

void AudioSource::SetClip(const SoundClip* c) {
  if (c == clip) return;
  const bool goOn = playing_;
  clip = c;
  if (goOn) Play();
}

void AudioSource::OnEnable() {
  Audio::Get().sources_.push_back(this);
  if (playOnEnable) Play();
}

void AudioSource::OnDisable() {
  Stop();
  std::erase(Audio::Get().sources_, this);
}

void AudioSource::Update(double passed, bool audible, bool held) {
  if (!playing_) return;
  if (!clip) return Stop();
  if (endTime_ >= 0 && Audio::Get().Time() >= endTime_) return Stop();
  held = held || paused_;
  Machine& machine = TheMachine();
  if (!held) {
    position_ += passed;
    if (!loop && position_ >= clip->seconds) {
      if (!voicePaused_) voice_ = 0;  // it began a moment late and rings out by itself
      return Stop();
    }
    if (!voice_ && position_ >= 0) {
      if (HasTwin()) return Stop();
      shownVolume_ = audible && !mute ? volume : 0;
      voice_ = machine.Play(*clip, shownVolume_, loop);
      voicePaused_ = false;
      begun_ = Audio::Get().Time();
    }
  }
  if (!voice_) return;
  if (held != voicePaused_) machine.SetPaused(voice_, voicePaused_ = held);
  const float wanted = audible && !mute ? volume : 0;
  if (wanted != shownVolume_) machine.SetVolume(voice_, shownVolume_ = wanted);
}

// Things that happen at once, like a row of coins, are heard once: together they would only be too loud.
bool AudioSource::HasTwin() const {
  constexpr double Moment = 0.05;
  return !loop && std::ranges::any_of(Audio::Get().sources_, [this](const AudioSource* s) {
    return s != this && s->clip == clip && s->voice_ && Audio::Get().Time() - s->begun_ < Moment;
  });
}

void AudioListener::OnEnable() { ++Audio::Get().listeners_; }
void AudioListener::OnDisable() { --Audio::Get().listeners_; }

Audio::Audio(App& app) {
  app.AddSystem(Phase::AfterFrame, [this] { Update(); });
}

void Audio::Update() {
  const double passed = App::Get().time.unscaledDelta;
  for (AudioSource* source : sources_)
    source->Update(passed, listeners_ > 0, paused && !source->ignoreListenerPause);
}

}  // namespace Veltharn::engine
