#pragma once
#include "engine/Audio.h"

namespace Veltharn::Run::View {

// One piece of race music.
class Bgm {
 public:
  enum class FadeType { None, In, Out };

  void Set(engine::AudioSource* audio);
  bool StartFadeIn(bool mute);  // false: there is nothing to play
  bool StartFadeOut(float fadeOutTime);
  bool UpdateFade(float deltaTime, float fadeInOutTime, float fadeInOutTimeInv);  // true: still fading
  void Stop();
  void Mute(bool onOff) { _audio->mute = onOff; }

 private:
  engine::Ref<engine::AudioSource> _audio;
  float _volumeMax = 1;
  FadeType _fadeType = FadeType::None;
  float _fadeTime = 0;  // from silence
};

}  // namespace Veltharn::Run::View
