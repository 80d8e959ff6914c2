// A film read from a file, picture by picture.
#pragma once
#include "platform/Media.h"
#include "platform/Picture.h"
#include "platform/Sounds.h"

namespace Veltharn::platform {

class FilmFile : public engine::Film {
 public:
  // Null when the file is missing or shows nothing.
  static std::unique_ptr<FilmFile> Open(const std::filesystem::path& file, Sounds& sounds);
  const engine::Texture* At(double time) override;

 private:
  bool ReadNext();
  std::unique_ptr<Media> media_;
  std::shared_ptr<Page> page_;
  std::unique_ptr<Picture> picture_;
  Pixels next_;  // waits for its time
  double shownAt_ = -1, nextAt_ = 0;
  bool ended_ = false;
};

}  // namespace Veltharn::platform
