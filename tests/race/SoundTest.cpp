// What a player hears, counted where the loudspeakers would be.
#include <map>

#include "bot/Bot.h"
#include "bot/WholeRace.h"
#include "core/SoundMngr.h"
#include "platform/Media.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {
namespace {

struct Loudspeaker : GameFiles {
  std::map<std::string, engine::SoundClip, std::less<>> clips;
  std::map<std::string, int> heard;
  std::map<Voice, std::string> playing;
  Voice last = 0;

  bool ReadFile(std::string_view path, std::string& bytes) override {
    if (path != "scenes/lobby.xml") return GameFiles::ReadFile(path, bytes);
    bytes = R"(<Scene>
      <Node> <SoundMngr listener="#ears" bgm="#song" room1="room1"/> </Node>
      <Node id="ears"> <AudioListener/> </Node> <Node id="song"> <AudioSource loop="1"/> </Node>
    </Scene>)";
    return true;
  }
  const engine::SoundClip* FindSound(std::string_view name) override {
    engine::SoundClip& clip = clips[std::string(name)];
    clip.name = name;
    clip.seconds = 0.3;
    return &clip;
  }
  Voice Play(const engine::SoundClip& clip, float, bool) override {
    ++heard[clip.name];
    playing[++last] = clip.name;
    return last;
  }
  void Stop(Voice voice) override { playing.erase(voice); }
  bool Plays(const std::string& name) const {
    return std::any_of(playing.begin(), playing.end(), [&](const auto& p) { return p.second == name; });
  }
};

struct HeardRace : WholeRace {
  explicit HeardRace(Loudspeaker& speaker)
      : WholeRace("race/world1", {.level = 10, .items = {1}}, {.stageType = 3, .mapTier = 1, .mapType = 1}, 1,
                  &speaker) {}
  void Frames(int count) {
    while (count-- > 0) Frame();
  }
};

TEST(SoundTest, RacesTakeOverFromTheLobby) {
  Loudspeaker speaker;
  HeardRace race(speaker);
  race.app.LoadSceneNow("lobby");
  SoundMngr::instance()->PlayBgm(EBgmType::Room1);
  race.Frame();
  EXPECT_TRUE(speaker.Plays("room1"));
  race.Start();
  race.Frames(30);
  EXPECT_FALSE(speaker.Plays("room1"));
  EXPECT_TRUE(speaker.Plays("race1"));
  EXPECT_EQ(speaker.heard["countdown"], 3);
  EXPECT_EQ(speaker.heard["go"], 1);
}

TEST(SoundTest, OnlyThePlayersRunnerIsHeard) {
  std::string run;
  {
    Loudspeaker speaker;
    HeardRace race(speaker);
    race.Start();
    race.Frames(30);
    race.match().AddButtonInput(IngameBtnType::Jump);
    race.Frames(100);
    EXPECT_EQ(speaker.heard["jump"], 1);
    run = race.GetPlayData();
  }
  Loudspeaker speaker;
  HeardRace race(speaker);
  race.AddOpponent(2, run);
  race.Start();
  race.Frames(60);
  EXPECT_EQ(speaker.heard["jump"], 0);
  race.match().AddButtonInput(IngameBtnType::Jump);
  race.Frames(8);
  race.match().AddButtonInput(IngameBtnType::Jump);
  race.Frames(3);
  race.match().AddButtonInput(IngameBtnType::Dash);
  race.Frames(10);
  for (const char* name : {"jump", "jump2", "dash"}) EXPECT_EQ(speaker.heard[name], 1) << name;
}

TEST(SoundTest, WhatHappensOnTheWayIsHeard) {
  Loudspeaker speaker;
  HeardRace race(speaker);
  race.Start();
  while (!race.IsOver()) race.Frame();  // straight through everything, until he drops
  race.Frames(3);
  for (const char* name : {"coin", "hit", "item", "skill", "bigcelebrate"})
    EXPECT_GT(speaker.heard[name], 0) << name;
}

// Adds up the game's sounds as they are heard.
struct Mixer : GameFiles {
  struct Clip : engine::SoundClip {
    std::vector<int16_t> samples;
  };
  struct Sound {
    const Clip* clip;
    float volume;
    bool loop, paused = false;
    size_t at = 0;
  };
  std::map<std::string, Clip, std::less<>> clips;
  std::map<Voice, Sound> playing;
  Voice last = 0;
  std::vector<float> mix;
  float peak = 0;

  const engine::SoundClip* FindSound(std::string_view name) override {
    const auto [it, first] = clips.try_emplace(std::string(name));
    Clip& clip = it->second;
    if (!first) return &clip;
    clip.name = name;
    const std::string file = VELTHARN_SOURCE_DIR "/assets/sounds/" + clip.name;
    auto media = platform::Media::Open(file + ".wav");
    if (!media) media = platform::Media::Open(file + ".ogg");
    if (!media) throw std::runtime_error("no sound " + clip.name);
    clip.seconds = media->seconds();
    clip.samples = media->ReadSound();
    return &clip;
  }
  Voice Play(const engine::SoundClip& clip, float volume, bool loop) override {
    playing.emplace(++last, Sound{static_cast<const Clip*>(&clip), volume, loop});
    return last;
  }
  void SetVolume(Voice voice, float volume) override {
    if (const auto it = playing.find(voice); it != playing.end()) it->second.volume = volume;
  }
  void SetPaused(Voice voice, bool paused) override {
    if (const auto it = playing.find(voice); it != playing.end()) it->second.paused = paused;
  }
  void Stop(Voice voice) override { playing.erase(voice); }

  void Hear(double seconds) {
    mix.assign(2 * static_cast<size_t>(seconds * platform::SoundRate), 0);
    for (auto& [voice, sound] : playing) {
      const std::vector<int16_t>& samples = sound.clip->samples;
      for (size_t i = 0; i < mix.size() && !sound.paused; ++i) {
        if (sound.at == samples.size() && sound.loop) sound.at = 0;
        if (sound.at == samples.size()) break;
        mix[i] += sound.volume * samples[sound.at++];
      }
    }
    for (const float sample : mix) peak = std::max(peak, std::abs(sample));
  }
};

TEST(SoundTest, AMinuteFullOfCoinsIsNeverTooLoud) {
  struct Case {
    int world, stageType, hero_id;
  };
  for (const auto& [world, stageType, hero_id] : {Case{1, 1, 1}, Case{2, 3, 7}, Case{5, 3, 16}}) {
    Mixer mixer;
    WholeRace race("race/world" + std::to_string(world),
                   {.hero_id = hero_id, .level = 10, .skillLevel = 1, .items = {1, 2, 6}},
                   {.stageType = stageType, .mapTier = world, .mapType = 1}, 1, &mixer);
    race.Start();
    Bot bot(race.match(), race.setting());
    for (const double end = race.app.time.unscaled + 60; race.app.time.unscaled < end;) {
      bot.Play();
      race.Frame();
      mixer.Hear(race.app.time.unscaledDelta);
    }
    EXPECT_GT(race.hero().GetScore(), 1000);
    EXPECT_GT(mixer.peak, 8000);
    EXPECT_LT(mixer.peak, 32767) << world;
  }
}

}  // namespace
}  // namespace Veltharn::Run
