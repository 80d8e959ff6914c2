// Shows a film on a texture. A missing or broken file counts as a film that has ended.
#pragma once
#include <memory>
#include <string>

#include "engine/Audio.h"

namespace Veltharn::engine {

class VideoPlayer : public Component {
 public:
  std::string file;  // a film's name
  bool loop = false;
  Ref<AudioSource> source;  // plays the film's sound
  FIELDS(Component, file, loop, source)

  void Prepare();
  void Play();  // goes on after a pause; starts again after the end
  void Pause();
  bool isPlaying() const { return playing_; }
  const Texture* texture() const { return texture_; }

  void OnTween() override;
  void OnDisable() override;

 private:
  std::unique_ptr<Film> film_;
  const Texture* texture_ = nullptr;
  double time_ = 0;
  bool prepared_ = false, playing_ = false;
};

}  // namespace Veltharn::engine
