#include "engine/VideoPlayer.h"

namespace Veltharn::engine {

COMPONENT(VideoPlayer)

void VideoPlayer::Prepare() {
  if (source) source->SetClip(nullptr);  // the old film takes its sound with it
  texture_ = nullptr;
  film_ = TheMachine().OpenFilm(file);
  time_ = 0;
  prepared_ = true;
  playing_ = false;
  if (film_ && source) source->SetClip(film_->sound.get());
}

void VideoPlayer::Play() {
  if (!prepared_) Prepare();
  if (!film_ || playing_) return;
  if (time_ >= film_->seconds) time_ = 0;
  playing_ = true;
  texture_ = film_->At(time_);
  if (time_ == 0)
    source->Play();
  else
    source->Resume();
}

void VideoPlayer::Pause() {
  playing_ = false;
  source->Pause();
}

void VideoPlayer::OnTween() {
  if (!playing_) return;
  time_ += App::Get().time.unscaledDelta;
  if (time_ >= film_->seconds) {
    playing_ = false;
    if (!loop) return;
    Play();
  }
  texture_ = film_->At(time_);
}

// The last picture stays, since images may still show it.
void VideoPlayer::OnDisable() { Pause(); }

}  // namespace Veltharn::engine
