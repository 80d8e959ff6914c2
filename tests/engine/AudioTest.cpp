#include "engine/Audio.h"

using namespace Veltharn::engine;

namespace {

// Remembers what reaches the loudspeakers.
class Speaker : public Machine {
 public:
  struct Sound {
    std::string name;
    float volume;
    bool paused = false, stopped = false;
  };
  std::vector<Sound> sounds;
  Voice Play(const SoundClip& clip, float volume, bool) override {
    sounds.push_back({clip.name, volume});
    return static_cast<Voice>(sounds.size());
  }
  void SetVolume(Voice v, float volume) override { sounds[v - 1].volume = volume; }
  void SetPaused(Voice v, bool paused) override { sounds[v - 1].paused = paused; }
  void Stop(Voice v) override { sounds[v - 1].stopped = true; }
};

class AudioTest : public testing::Test {
 protected:
  AudioTest() {
    app.machine = &speaker;
    one.name = "one";
    two.name = "two";
    one.seconds = two.seconds = 1;
    source.clip = &one;
  }
  void Run(int tenths) {
    for (int i = 0; i < tenths; ++i) app.Frame(0.1, 0.1);
  }
  Speaker speaker;
  SoundClip one, two;
  App app;
  AudioListener& listener = Node::Make("ear").Add<AudioListener>();
  AudioSource& source = Node::Make("mouth").Add<AudioSource>();
};

TEST_F(AudioTest, SoundsEndByThemselvesAndNewClipsTakeOver) {
  source.Play();
  EXPECT_TRUE(source.isPlaying());
  Run(5);
  source.SetClip(&one);  // is playing already
  ASSERT_EQ(speaker.sounds.size(), 1u);
  source.SetClip(&two);
  Run(8);
  ASSERT_EQ(speaker.sounds.size(), 2u);
  EXPECT_TRUE(speaker.sounds[0].stopped);
  EXPECT_EQ(speaker.sounds[1].name, "two");
  EXPECT_TRUE(source.isPlaying());
  Run(3);
  EXPECT_FALSE(source.isPlaying());

  source.loop = true;
  source.PlayDelayed(0.55);
  Run(5);
  EXPECT_EQ(speaker.sounds.size(), 2u);
  Run(50);
  EXPECT_EQ(speaker.sounds.size(), 3u);
  EXPECT_TRUE(source.isPlaying());
  source.node().SetActive(false);
  EXPECT_TRUE(speaker.sounds[2].stopped);
}

TEST_F(AudioTest, ManyAtOnceAreHeardOnceAndToTheirEnd) {
  AudioSource& twin = Node::Make("twin").Add<AudioSource>();
  twin.clip = &one;
  source.Play();
  twin.Play();
  Run(1);
  EXPECT_EQ(speaker.sounds.size(), 1u);
  source.Play();  // the same source starts over, however soon
  Run(15);
  ASSERT_EQ(speaker.sounds.size(), 2u);
  EXPECT_TRUE(speaker.sounds[0].stopped);
  EXPECT_FALSE(speaker.sounds[1].stopped);
}

TEST_F(AudioTest, ListenerPauseHoldsSoundsUnlessTheyIgnoreIt) {
  AudioSource& music = Node::Make("music").Add<AudioSource>();
  music.clip = &two;
  music.loop = music.ignoreListenerPause = true;
  Audio::Get().paused = true;
  music.Play();
  source.Play();
  Run(30);
  ASSERT_EQ(speaker.sounds.size(), 1u);
  EXPECT_TRUE(source.isPlaying());
  // Ended before the pause is over, it is never heard.
  for (AudioSource* s : Audio::Get().Sources())
    if (!s->loop) s->SetEndTime(Audio::Get().Time());
  Audio::Get().paused = false;
  Run(1);
  EXPECT_EQ(speaker.sounds.size(), 1u);
  EXPECT_FALSE(source.isPlaying());
  source.Play();
  Run(1);
  EXPECT_EQ(speaker.sounds.size(), 2u);
}

TEST_F(AudioTest, WithoutListenerOrMutedNothingIsHeard) {
  source.loop = true;
  source.volume = 0.5f;
  source.Play();
  Run(1);
  EXPECT_EQ(speaker.sounds[0].volume, 0.5f);
  listener.SetEnabled(false);
  Run(1);
  EXPECT_EQ(speaker.sounds[0].volume, 0);
  listener.SetEnabled(true);
  source.mute = true;
  Run(1);
  EXPECT_EQ(speaker.sounds[0].volume, 0);
  source.mute = false;
  Run(1);
  EXPECT_EQ(speaker.sounds[0].volume, 0.5f);
}

}  // namespace
