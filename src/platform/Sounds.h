// Sound files and the voices that play them.
#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Machine.h"
#include "platform/Assets.h"

namespace Veltharn::platform {

class Sounds {
 public:
  using Voice = engine::Machine::Voice;

  explicit Sounds(Assets& assets);
  ~Sounds();
  void OpenDevice();  // without it everything stays silent

  const engine::SoundClip* Find(std::string_view name);
  // Takes over samples made elsewhere, such as a film's sound.
  std::unique_ptr<engine::SoundClip> Make(std::string name, std::vector<int16_t> samples);

  Voice Play(const engine::SoundClip& clip, float volume, bool loop);
  void SetVolume(Voice voice, float volume);
  void SetPaused(Voice voice, bool paused);
  void Stop(Voice voice);

 private:
  struct Clip;
  int ChannelOf(Voice voice) const;

  Assets& assets_;
  std::unordered_map<std::string, std::unique_ptr<Clip>> clips_;
  std::vector<Voice> channels_;  // the voice that each channel plays or played last
  Voice lastVoice_ = 0;
  bool open_ = false;
};

}  // namespace Veltharn::platform
