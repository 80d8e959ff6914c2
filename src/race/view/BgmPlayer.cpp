/*
 * Cross-fades between pieces of music chosen by index, and switches between the race's listener
 * and the other one. ResetMngr prepares the pieces, but they stay silent until the PlayBgm without
 * an index marks the start. UpdateBgm advances the fades while _hasFadeInOut is set.
 */
#include "race/view/BgmPlayer.h"

#include "core/SoundMngr.h"

namespace Veltharn::Run::View {

COMPONENT(BgmPlayer)

void BgmPlayer::ResetMngr() {
  if (!_listener) return;
  const auto sounds = SoundMngr::instance();
  _bgmOn = !sounds || sounds->IsSoundOn();
  // Built once, because _curBgm points into this vector. A missing source leaves an empty entry,
  // so the indices still match.
  if (_bgms.empty()) {
    _bgms.resize(_bgmAudioSources.size());
    for (size_t i = 0; i < _bgms.size(); ++i)
      if (_bgmAudioSources[i]) _bgms[i].emplace().Set(_bgmAudioSources[i].get());
  }
  _fadeInOutTimeInv = _fadeInOutTime > engine::Tolerance ? 1 / _fadeInOutTime : 0;
  EnableListener();
  PlayBgm(0);
}

void BgmPlayer::PlayBgm() {
  _bgmStarted = true;
  PlayBgm(0);
}

void BgmPlayer::PlayBgm(int bgmIndex) {
  if (!_bgmStarted || bgmIndex < 0 || bgmIndex >= static_cast<int>(_bgms.size())) return;
  if (_bgms[bgmIndex]) PlayBgm(*_bgms[bgmIndex]);
}

void BgmPlayer::PlayBgm(Bgm& bgm) {
  // The new piece must accept its fade-in before the old one fades out; a piece without audio
  // leaves the current music playing.
  if (!_listener || &bgm == _curBgm || !bgm.StartFadeIn(!_bgmOn)) return;
  if (_curBgm) _curBgm->StartFadeOut(_fadeInOutTime);
  _hasFadeInOut = true;
  _curBgm = &bgm;
}

void BgmPlayer::UpdateBgm() {
  if (!_hasFadeInOut) return;
  const engine::Time& time = engine::App::Get().time;
  // Fades go on in a pause.
  const float dt = time.scale >= 1 ? time.delta : time.unscaledDelta;
  _hasFadeInOut = false;
  for (size_t i = _bgms.size(); i-- > 0;)
    if (_bgms[i] && _bgms[i]->UpdateFade(dt, _fadeInOutTime, _fadeInOutTimeInv)) _hasFadeInOut = true;
}

// One of the two listeners is on at any time.
void BgmPlayer::EnableListener() {
  _listener->SetEnabled(true);
  if (const auto sounds = SoundMngr::instance()) sounds->SetListenerOn(false);
}

void BgmPlayer::DisableListener() {
  if (const auto sounds = SoundMngr::instance()) sounds->SetListenerOn(true);
  _listener->SetEnabled(false);
}

}  // namespace Veltharn::Run::View
