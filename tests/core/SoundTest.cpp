/*
 * Drives the sound manager through simulated frames and watches the audio sources it controls. The
 * fixture builds a music source and a button sound, and Start wires them into a manager before it
 * becomes active. The tests then cover the stored music switch, effects requested while sound is
 * off, and music around a race.
 */
#include "core/LocalPrefsHelper.h"
#include "core/SoundMngr.h"

using namespace Veltharn;
using engine::Node;

namespace {

class SoundTest : public testing::Test {
 protected:
  struct Clip : engine::SoundClip {
    // One second, so the twenty frames of 0.1 seconds used below outlast the clip.
    Clip() { seconds = 1; }
  };
  engine::AudioSource& Source(SoundControl& control) { return *control.sound.get(); }
  SoundControl& MakeControl(float delay) {
    auto& control = Node::Make("sound").Add<SoundControl>();
    control.delay = delay;
    Source(control).clip = &effect;
    return control;
  }
  SoundMngr& Start() {
    Node& node = Node::Make("sounds");
    // The node stays inactive until the fields are set, so activation finds them filled.
    node.SetActive(false);
    auto& sounds = node.Add<SoundMngr>();
    sounds.bgm = music;
    sounds.room1 = &room;
    sounds.shop = &shop;
    sounds.buttonSound = button;
    sounds.listener = Node::Make("ear").Add<engine::AudioListener>();
    node.SetActive(true);
    return sounds;
  }
  void Frame() { app.Frame(0.1, 0.1); }

  // Members are initialised in this order: the app first, then the clips, because the last two
  // make nodes and MakeControl points at effect.
  engine::App app;
  Clip room, shop, effect;
  engine::AudioSource& music = Node::Make("music").Add<engine::AudioSource>();
  SoundControl& button = MakeControl(0);
};

TEST_F(SoundTest, SwitchesAreKept) {
  LocalPrefs().SetFloat("Music", 0.5f);
  SoundMngr& sounds = Start();
  EXPECT_TRUE(sounds.IsMusicOn() && sounds.IsSoundOn());
  sounds.SetMusicOn(false, false);
  EXPECT_TRUE(music.mute);
  // The default of 5 tells a stored 0 from a missing key.
  EXPECT_EQ(LocalPrefs().GetFloat("Music", 5), 0);
  LocalPrefs().DeleteKey("Music");
  // Music is already off, so nothing is written; the second argument set to true forces the write.
  sounds.SetMusicOn(false, false);
  EXPECT_FALSE(LocalPrefs().HasKey("Music"));
  sounds.SetMusicOn(false, true);
  EXPECT_TRUE(LocalPrefs().HasKey("Music"));
}

TEST_F(SoundTest, WhatWasAskedForInSilenceIsNotHeardLater) {
  music.loop = true;
  SoundMngr& sounds = Start();
  auto& engineNoise = Node::Make("noise").Add<engine::AudioSource>();
  engineNoise.clip = &effect;
  engineNoise.loop = true;
  engineNoise.Play();
  sounds.PlayBgm(EBgmType::Room1);
  sounds.SetSoundOn(false, false);
  sounds.PlaySound(SoundType::Button);
  sounds.PlaySound(SoundType::None);
  // No type, a number outside the known sounds and a sound without a control must all pass
  // quietly.
  sounds.PlaySound(static_cast<SoundType>(20));
  sounds.PlaySound(SoundType::Fail);  // has no control
  for (int i = 0; i < 20; ++i) Frame();
  // Two seconds have passed for a one-second clip, so it was held and did not run out. Switching
  // sound on must then drop it, while the looping sources carry on.
  EXPECT_TRUE(Source(button).isPlaying());
  sounds.SetSoundOn(true, false);
  Frame();
  EXPECT_FALSE(Source(button).isPlaying());
  EXPECT_TRUE(engineNoise.isPlaying() && music.isPlaying());
  sounds.PlaySound(SoundType::Button);
  Frame();
  EXPECT_TRUE(Source(button).isPlaying());
}

TEST_F(SoundTest, RacesTakeTheSoundOver) {
  music.loop = true;
  SoundMngr& sounds = Start();
  sounds.PlayBgm(EBgmType::Room1);
  sounds.PlayBgm(EBgmType::Shop);
  EXPECT_TRUE(music.isPlaying() && music.clip == &shop);
  sounds.SetListenerOn(false);
  EXPECT_FALSE(music.isPlaying() || sounds.listener->active());
  sounds.SetListenerOn(true);
  // The listener comes back, but the music has to be asked for again.
  EXPECT_TRUE(!music.isPlaying() && sounds.listener->active());
}

}  // namespace
