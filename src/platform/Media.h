// Reads sound and film files of any usual kind.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

#include "platform/Raster.h"

namespace Veltharn::platform {

constexpr int SoundRate = 44100;  // two channels of 16 bits each

class Media {
 public:
  // Null when the file is missing or broken.
  static std::unique_ptr<Media> Open(const std::filesystem::path& file);
  ~Media();

  double seconds() const;
  std::vector<int16_t> ReadSound();  // all of it; leaves the film at its end
  // The next picture, with the time at which it shows. False at the end.
  bool ReadPicture(Pixels& picture, double& at);
  void Rewind();

 private:
  struct State;
  explicit Media(std::unique_ptr<State> state);
  std::unique_ptr<State> state_;
};

}  // namespace Veltharn::platform
