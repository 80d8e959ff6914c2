// Sounds and music of the lobby, and the player's two switches for them.
#pragma once
#include "core/Mngr.h"
#include "engine/Audio.h"

namespace Veltharn {

enum class SoundType {
  None,
  Touch,
  Button,
  CloseButton,
  TabButton,
  MatchButton,
  FindPlayer,
  OutgameToIngame,
  Start,
  Equip,
  Warning,
  Scrolling,
  Fail,
  Celebrate,
  BigCelebrate,
  CompleteBuy,
  GoodsMove,
  GoodsArrived,
  RoomInstall,
  RoomInstallDone
};
constexpr std::string_view EnumNames(SoundType) {
  return "None,Touch,Button,CloseButton,TabButton,MatchButton,FindPlayer,OutgameToIngame,Start,Equip,Warning,"
         "Scrolling,Fail,Celebrate,BigCelebrate,CompleteBuy,GoodsMove,GoodsArrived,RoomInstall,"
         "RoomInstallDone";
}

enum class EBgmType { Room1, Room2, Room3, Room4, Room5, Shop };

// One sound that starts a moment after it is asked for. Silent when it is shown again.
class SoundControl : public engine::Component {
 public:
  engine::Ref<engine::AudioSource> sound;  // its own node's, unless set
  float delay = 0;
  FIELDS(engine::Component, sound, delay)
  static void Prepare(engine::Node& node) { node.GetOrAdd<engine::AudioSource>(); }

  void Play();
  void Stop();
  void OnCreate() override;
  void OnEnable() override { Stop(); }
};

class SoundMngr : public Mngr<SoundMngr> {
 public:
  using Control = engine::Ref<SoundControl>;
  engine::Ref<engine::AudioListener> listener;
  engine::Ref<engine::AudioSource> bgm;
  engine::SoundRef room1 = nullptr, room2 = nullptr, room3 = nullptr, room4 = nullptr, room5 = nullptr,
                   shop = nullptr;
  Control touchSound, buttonSound, closeButtonSound, tabButtonSound, startSound, matchingSound,
      findPlayerSound, outgameToIngameSound, equipSound, warningSound, scrollingSound, failSound,
      celebrateSound, bigCelebrateSound, completeBuySound, goodsMoveSound, goodsArrivedSound,
      roomInstallSound, roomInstallDoneSound;
  FIELDS(engine::Component, listener, bgm, room1, room2, room3, room4, room5, shop, touchSound, buttonSound,
         closeButtonSound, tabButtonSound, startSound, matchingSound, findPlayerSound, outgameToIngameSound,
         equipSound, warningSound, scrollingSound, failSound, celebrateSound, bigCelebrateSound,
         completeBuySound, goodsMoveSound, goodsArrivedSound, roomInstallSound, roomInstallDoneSound)

  void PlaySound(SoundType type) const { Find(type)->Play(); }
  void StopSound(SoundType type) const { Find(type)->Stop(); }
  void PlayBgm(EBgmType type);
  void StopBgm();

  // With `reset` also when it is that way already.
  void SetMusicOn(bool onOff, bool reset);
  void SetSoundOn(bool onOff, bool reset);
  bool IsMusicOn() const { return _musicOn; }
  bool IsSoundOn() const { return _soundOn; }
  // Off while a race is heard; that stops the music.
  void SetListenerOn(bool onOff);

 protected:
  void InitMngr() override;

 private:
  const Control& Find(SoundType type) const;
  bool _musicOn = true, _soundOn = true;
};

}  // namespace Veltharn
