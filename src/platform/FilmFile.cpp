#include "platform/FilmFile.h"

#include <utility>

namespace Veltharn::platform {

std::unique_ptr<FilmFile> FilmFile::Open(const std::filesystem::path& file, Sounds& sounds) {
  auto film = std::make_unique<FilmFile>();
  if (auto forSound = Media::Open(file)) {
    if (auto samples = forSound->ReadSound(); !samples.empty())
      film->sound = sounds.Make(file.stem().string(), std::move(samples));
  }
  film->media_ = Media::Open(file);
  if (!film->media_ || !film->ReadNext()) return nullptr;
  film->seconds = film->media_->seconds();
  const engine::Vec2 size{static_cast<float>(film->next_.width), static_cast<float>(film->next_.height)};
  film->page_ = std::make_shared<Page>(film->next_);
  film->picture_ = std::make_unique<Picture>(size, Piece{film->page_, 0, 0, size.x, size.y});
  return film;
}

bool FilmFile::ReadNext() {
  ended_ = !media_->ReadPicture(next_, nextAt_);
  return !ended_;
}

const engine::Texture* FilmFile::At(double time) {
  if (time < shownAt_) {
    media_->Rewind();
    shownAt_ = -1;
    ReadNext();
  }
  bool fresh = false;
  while (!ended_ && nextAt_ <= time) {
    if (next_.width != page_->pixels.width || next_.height != page_->pixels.height) break;
    std::swap(page_->pixels.data, next_.data);
    shownAt_ = nextAt_;
    fresh = true;
    ReadNext();
  }
  if (fresh) {
    page_->changedTop = 0;
    page_->changedBottom = page_->pixels.height;
  }
  return picture_.get();
}

}  // namespace Veltharn::platform
