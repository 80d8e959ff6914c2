/*
 * Plays the lobby's sounds by type and its music by track, and applies the two switches. Music is
 * switched by muting its source, sounds by pausing audio as a whole. Both are read from the local
 * preferences in InitMngr, which has to run before they take effect, and are saved as 1 or 0 on
 * each change.
 */
#include "core/SoundMngr.h"

#include "core/LocalPrefsHelper.h"

namespace Veltharn {

WIDGET(SoundControl)
COMPONENT(SoundMngr)

namespace {
constexpr std::string_view Music = "Music", Sound = "Sound";
}

void SoundControl::OnCreate() {
  if (!sound) sound = node().GetOrAdd<engine::AudioSource>();
}
void SoundControl::Play() { sound->PlayDelayed(delay); }
void SoundControl::Stop() { sound->Stop(); }

void SoundMngr::InitMngr() {
  // With nothing stored, the default of 1 leaves both switched on.
  _musicOn = LocalPrefs().GetFloat(Music, 1) > 0;
  _soundOn = LocalPrefs().GetFloat(Sound, 1) > 0;
  // Without this, switching the sounds off would pause the music as well.
  bgm->ignoreListenerPause = true;
  bgm->mute = !_musicOn;
  engine::Audio::Get().paused = !_soundOn;
}

const SoundMngr::Control& SoundMngr::Find(SoundType type) const {
  // The order must follow SoundType, starting after None.
  static constexpr Control SoundMngr::*Controls[] = {
      &SoundMngr::touchSound,           &SoundMngr::buttonSound,       &SoundMngr::closeButtonSound,
      &SoundMngr::tabButtonSound,       &SoundMngr::matchingSound,     &SoundMngr::findPlayerSound,
      &SoundMngr::outgameToIngameSound, &SoundMngr::startSound,        &SoundMngr::equipSound,
      &SoundMngr::warningSound,         &SoundMngr::scrollingSound,    &SoundMngr::failSound,
      &SoundMngr::celebrateSound,       &SoundMngr::bigCelebrateSound, &SoundMngr::completeBuySound,
      &SoundMngr::goodsMoveSound,       &SoundMngr::goodsArrivedSound, &SoundMngr::roomInstallSound,
      &SoundMngr::roomInstallDoneSound};
  static const Control none;
  // None becomes the largest size_t and so fails the range check, like any value past the end.
  const auto i = static_cast<size_t>(type) - 1;
  return i < std::size(Controls) ? this->*Controls[i] : none;
}

void SoundMngr::PlayBgm(EBgmType type) {
  const engine::SoundRef clips[] = {room1, room2, room3, room4, room5, shop};
  const auto i = static_cast<size_t>(type);
  // An unknown track leaves the present music alone.
  if (i >= std::size(clips)) return;
  bgm->SetClip(clips[i]);
  if (!bgm->isPlaying()) bgm->Play();
}

void SoundMngr::StopBgm() { bgm->Stop(); }

void SoundMngr::SetMusicOn(bool onOff, bool reset) {
  if (onOff == _musicOn && !reset) return;
  _musicOn = onOff;
  bgm->mute = !onOff;
  LocalPrefsHelper::instance().SetFloat(Music, onOff ? 1 : 0);
}

void SoundMngr::SetSoundOn(bool onOff, bool reset) {
  if (onOff == _soundOn && !reset) return;
  // Sources that do not loop are ended before the pause is lifted; looping ones carry on.
  engine::Audio& audio = engine::Audio::Get();
  // Else all that was asked for in the silence would be heard now.
  if (onOff)
    for (engine::AudioSource* source : audio.Sources())
      if (!source->loop) source->SetEndTime(audio.Time());
  _soundOn = onOff;
  audio.paused = !onOff;
  LocalPrefsHelper::instance().SetFloat(Sound, onOff ? 1 : 0);
}

void SoundMngr::SetListenerOn(bool onOff) {
  // Switching the listener on again does not restart the music; that takes another PlayBgm.
  if (!onOff) StopBgm();
  listener->SetEnabled(onOff);
}

}  // namespace Veltharn
