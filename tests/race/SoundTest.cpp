// What a player hears, counted where the loudspeakers would be.
#include <map>

#include "bot/WholeRace.h"
#include "core/SoundMngr.h"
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

}  // namespace
}  // namespace Veltharn::Run
