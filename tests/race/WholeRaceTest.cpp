// Races on the game's own courses.
#include <set>

#include "bot/WholeRace.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {
namespace {

constexpr Racer Plain{.hero_id = 2, .level = 3, .skillLevel = 1};

void Strengthen(Model::Hero& hero) {
  hero.AddMaxHp(10'000);
  hero.AddHp(10'000);
}

// A jump in the very step of a landing looks like one unbroken jump in the recording.
TEST(WholeRaceTest, OpponentsComeBackWhereTheirPlayersDid) {
  const Setting::RaceRequest request{.teamBattle = true, .stageType = 2, .mapTier = 1, .mapType = 1};
  for (const int interval : {1, 4, 5}) {  // of somebody who hammers the key
    // The places at which a runner is put back after a fall.
    const auto play = [&](WholeRace& race, auto runner) {
      race.Start();
      Strengthen(race.hero());
      Strengthen(runner());
      std::vector<float> places;
      bool fell = false;
      for (int frame = 0; frame < 4500; ++frame) {
        if (frame % interval == 0) race.match().AddButtonInput(IngameBtnType::Jump);
        race.Frame();
        const bool falling = runner().IsOnRepositioning();
        if (std::exchange(fell, falling) > falling) places.push_back(runner().GetPos().x);
      }
      return places;
    };
    std::string run;
    std::vector<float> wanted;
    {
      WholeRace race("race/world1", Plain, request);
      wanted = play(race, [&]() -> Model::Hero& { return race.hero(); });
      run = race.GetPlayData();
    }
    WholeRace race("race/world1", Plain, request);
    race.AddOpponent(Plain.hero_id, run);
    const std::vector<float> places =
        play(race, [&]() -> Model::Hero& { return *race.match().GetVillainMngr().GetVillain(0); });
    EXPECT_GE(wanted.size(), 2u);
    constexpr float Step = 650.0f / 30;
    EXPECT_THAT(places, testing::Pointwise(testing::FloatNear(2 * Step), wanted)) << interval;
  }
}

TEST(WholeRaceTest, ARestartWithTheSamePressesIsTheSameRace) {
  const std::string run = [] {
    WholeRace race("race/world1", Plain, {.stageType = 3, .mapTier = 1, .mapType = 1});
    race.Start();
    for (int frame = 0; frame < 1500; ++frame) race.Frame();
    return race.GetPlayData();
  }();
  for (int hero_id = 1; hero_id <= 24; ++hero_id) {
    WholeRace race("race/world1", {.hero_id = hero_id, .level = 10, .skillLevel = 1, .items = {1, 4, 5}},
                   {.stageType = 3, .mapTier = 1, .mapType = 1});
    for (int i = 0; i < 2; ++i) race.AddOpponent(3 + 9 * i, run);
    std::vector<std::array<float, 5>> first;
    for (int round = 0; round < 2; ++round) {
      race.app.random.Seed(7);
      if (round) race.maker().ResetIngame();
      race.Start();
      for (size_t frame = 0; frame < 3000; ++frame) {
        if (frame % 23 == 0) race.match().AddButtonInput(IngameBtnType::Jump);
        if (frame % 331 == 0) race.match().AddButtonInput(IngameBtnType::Dash);
        if (frame % 150 == 0) race.match().AddButtonInput(IngameBtnType::Inven1);
        race.Frame();
        Model::Hero &hero = race.hero(), &other = *race.match().GetVillainMngr().GetVillain(1);
        const std::array<float, 5> now{hero.GetPos().x, hero.GetPos().y, hero.GetHpRatio(),
                                       static_cast<float>(hero.GetScore()), other.GetPos().x};
        if (round == 0)
          first.push_back(now);
        else
          ASSERT_EQ(now, first[frame]) << "hero " << hero_id << ", frame " << frame;
      }
    }
  }
}

TEST(WholeRaceTest, ItemsLayTheirThingsAheadWhateverTheFrameRate) {
  WholeRace race("race/world1", {.hero_id = 2, .level = 3, .items = {4, 5, 17}},
                 {.stageType = 3, .mapTier = 1, .mapType = 1});
  race.Start();
  Strengthen(race.hero());
  std::set<float> laid;
  for (int frame = 0; frame < 1500; ++frame) {
    race.app.Frame(3 * WholeRace::StepTime, 3 * WholeRace::StepTime / race.app.time.scale);
    const Model::MobMngr& mobs = race.match().GetMobMngr();
    for (size_t i = 0; i < mobs.GetMobCount(); ++i) {
      const Model::Mob& mob = *mobs.GetMob(i);
      if (mob.GetMakerId() != race.hero().GetId() || !laid.insert(mob.GetPos().x).second) continue;
      EXPECT_GT(mob.GetPos().x, race.hero().GetPos().x + 500);
    }
  }
  EXPECT_GT(laid.size(), 20u);
}

}  // namespace
}  // namespace Veltharn::Run
