// Sounds in the scenes. What plays follows the app's time, so it is the same with and without loudspeakers.
#pragma once
#include <vector>

#include "engine/App.h"
#include "engine/Machine.h"

namespace Veltharn::engine {

class AudioSource : public Component {
 public:
  SoundRef clip = nullptr;
  float volume = 1;
  bool mute = false, loop = false;
  bool playOnEnable = false;
  bool ignoreListenerPause = false;
  FIELDS(Component, clip, volume, mute, loop, playOnEnable, ignoreListenerPause)

  void Play() { PlayDelayed(0); }  // from the beginning, also when it is playing already
  void PlayDelayed(double seconds);
  void Stop();
  void Pause() { paused_ = true; }  // holds it until Resume or Play
  void Resume() { paused_ = false; }
  bool isPlaying() const { return playing_; }                  // from the call of Play on
  void SetClip(const SoundClip* c);                            // a playing source goes on with the new one
  void SetEndTime(double audioTime) { endTime_ = audioTime; }  // on the clock of Audio::Time

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Audio;
  void Update(double passed, bool audible, bool held);
  bool HasTwin() const;
  bool playing_ = false, paused_ = false;
  double position_ = 0;  // below 0: the delay that is left
  double endTime_ = -1;
  double begun_ = 0;  // on the same clock
  Machine::Voice voice_ = 0;
  float shownVolume_ = 0;
  bool voicePaused_ = false;
};

// Without an enabled one nothing is heard.
class AudioListener : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
};

class Audio {
 public:
  explicit Audio(App& app);
  static Audio& Get() { return App::Get().System<Audio>(); }

  bool paused = false;  // holds all sources that do not ignore it
  double Time() const { return App::Get().time.unscaled; }
  std::vector<AudioSource*> Sources() const { return sources_; }  // all active ones

 private:
  friend class AudioSource;
  friend class AudioListener;
  void Update();
  std::vector<AudioSource*> sources_;
  int listeners_ = 0;
};

}  // namespace Veltharn::engine
