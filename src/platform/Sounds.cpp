#include "platform/Sounds.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>

#include "platform/Media.h"

namespace Veltharn::platform {
namespace {
constexpr int ChannelCount = 32;
int MixVolume(float volume) {
  return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

// A sound that is cut off clicks. It fades in the next buffer instead, and is silent until its channel ends.
// The mixer calls this on its own thread; a flag is written only while no fade runs on its channel.
bool faded[ChannelCount];
void Fade(int channel, void* buffer, int bytes, void*) {
  auto* samples = static_cast<int16_t*>(buffer);
  const int count = bytes / 2;
  for (int i = 0; i < count; ++i)
    samples[i] = static_cast<int16_t>(faded[channel] ? 0 : samples[i] * (count - i) / count);
  faded[channel] = true;
}
}  // namespace

// Decoded when first heard.
struct Sounds::Clip : engine::SoundClip {
  std::filesystem::path file;
  std::vector<int16_t> samples;
  Mix_Chunk chunk{};

  ~Clip() override {
    if (!Mix_QuerySpec(nullptr, nullptr, nullptr)) return;
    for (int i = 0; i < Mix_AllocateChannels(-1); ++i)
      if (Mix_GetChunk(i) == &chunk) Mix_HaltChannel(i);
  }
  void Load() {
    if (!samples.empty() || file.empty()) return;
    if (const auto media = Media::Open(file)) samples = media->ReadSound();
    file.clear();
  }
};

Sounds::Sounds(Assets& assets) : assets_(assets) {}

Sounds::~Sounds() {
  clips_.clear();
  if (open_) Mix_CloseAudio();
}

void Sounds::OpenDevice() {
  // No changes allowed: the clips are not converted to another rate.
  open_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
          Mix_OpenAudioDevice(SoundRate, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
  if (open_) channels_.resize(Mix_AllocateChannels(ChannelCount));
}

const engine::SoundClip* Sounds::Find(std::string_view name) {
  const auto [it, first] = clips_.try_emplace(std::string(name));
  if (!first) return it->second.get();
  auto clip = std::make_unique<Clip>();
  clip->name = name;
  clip->file = assets_.Find("sounds", name);
  const auto media = clip->file.empty() ? nullptr : Media::Open(clip->file);
  if (media) {
    clip->seconds = media->seconds();
  } else {
    assets_.ReportMissing("sound", name);
    clip->file.clear();
    clip->seconds = 0.1;
    for (int i = 0; i < SoundRate / 10; ++i)  // a blip that can be heard to be wrong
      clip->samples.insert(clip->samples.end(), 2, i / 50 % 2 ? 3000 : -3000);
  }
  it->second = std::move(clip);
  return it->second.get();
}

std::unique_ptr<engine::SoundClip> Sounds::Make(std::string name, std::vector<int16_t> samples) {
  auto clip = std::make_unique<Clip>();
  clip->name = std::move(name);
  clip->seconds = samples.size() / 2.0 / SoundRate;
  clip->samples = std::move(samples);
  return clip;
}

Sounds::Voice Sounds::Play(const engine::SoundClip& sound, float volume, bool loop) {
  if (!open_) return 0;
  Clip& clip = const_cast<Clip&>(static_cast<const Clip&>(sound));
  clip.Load();
  if (clip.samples.empty()) return 0;
  clip.chunk = {0, reinterpret_cast<uint8_t*>(clip.samples.data()),
                static_cast<uint32_t>(clip.samples.size() * sizeof(int16_t)), MIX_MAX_VOLUME};
  const int channel = Mix_PlayChannel(-1, &clip.chunk, loop ? -1 : 0);
  if (channel < 0) return 0;
  Mix_Volume(channel, MixVolume(volume));
  channels_[channel] = ++lastVoice_;
  return lastVoice_;
}

int Sounds::ChannelOf(Voice voice) const {
  const auto it = std::find(channels_.begin(), channels_.end(), voice);
  return voice == 0 || it == channels_.end() ? -1 : static_cast<int>(it - channels_.begin());
}

void Sounds::SetVolume(Voice voice, float volume) {
  if (const int channel = ChannelOf(voice); channel >= 0) Mix_Volume(channel, MixVolume(volume));
}

void Sounds::SetPaused(Voice voice, bool paused) {
  if (const int channel = ChannelOf(voice); channel >= 0) (paused ? Mix_Pause : Mix_Resume)(channel);
}

void Sounds::Stop(Voice voice) {
  const int channel = ChannelOf(voice);
  if (channel < 0 || !Mix_Playing(channel)) return;
  channels_[channel] = 0;
  faded[channel] = false;
  if (Mix_Paused(channel) || !Mix_RegisterEffect(channel, Fade, nullptr, nullptr))
    Mix_HaltChannel(channel);
  else if (Mix_Playing(channel))
    Mix_ExpireChannel(channel, 100);  // some buffers later
  else
    Mix_UnregisterEffect(channel, Fade);  // ended by itself just now; the next sound would fade
}

}  // namespace Veltharn::platform
