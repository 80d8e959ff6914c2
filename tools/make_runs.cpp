// Records the runs that players race against until others have left theirs: make_runs FOLDER [WORLD]
//
// Run it after each change of a course: a run fits only the ground on which it was run. World 6 is the
// league; without a world, all are recorded.
#include <fstream>
#include <iostream>

#include "bot/Bot.h"
#include "bot/WholeRace.h"
#include "core/tables/DbStage.h"
#include "core/user/StageRecord.h"

using namespace Veltharn;

namespace {

constexpr int Worlds = 5, LeagueTier = DbStage::RIZUDE_MAP_TIER, MapTypes = 3, SpeedSolo = 1, ItemSolo = 3;

struct Person {
  const char *tag, *name, *country;
  int hero_id;
  int sight;               // of the bot: how well he plays
  std::vector<int> items;  // the first ones are his oldest
};

// Sorted by how well they play. Each world has its own ten.
const Person People[] = {
    {"XKP2R7", "Mira", "de", 2, 30, {1, 5, 15}},      {"XKP2R8", "Tomas", "es", 6, 30, {2, 17, 11}},
    {"XKP2R9", "Hana", "jp", 7, 31, {11, 3, 15}},     {"XKP2RC", "Linh", "vn", 10, 32, {4, 18, 20}},
    {"XKP2RJ", "Budi", "id", 17, 32, {22, 8, 17}},    {"XKP2RK", "Wren", "gb", 1, 33, {13, 15, 9}},
    {"XKP2RL", "Somsak", "th", 9, 34, {5, 20, 3}},    {"XKP2RO", "Jiwoo", "kr", 23, 35, {9, 14, 1}},
    {"XKP2RP", "Marcel", "fr", 22, 36, {15, 22, 17}}, {"XKP2RS", "Yating", "tw", 8, 37, {20, 5, 12}},
    {"XKP2RT", "Aino", "fi", 4, 38, {1, 4, 21}},      {"XKP2RU", "Diego", "mx", 11, 39, {2, 13, 16}},
    {"XKP2RV", "Priya", "in", 5, 40, {6, 9, 18}},     {"XKP2RW", "Luca", "it", 15, 42, {15, 22, 10}},
    {"XKP2RX", "Noor", "nl", 18, 44, {3, 20, 5}},     {"XKP2RY", "Emeka", "ng", 3, 46, {8, 12, 19}},
    {"XKP2RZ", "Anya", "ua", 12, 48, {11, 21, 15}},   {"XKP2S1", "Pavel", "cz", 14, 50, {7, 16, 4}},
    {"XKP2S2", "Sofia", "br", 19, 54, {17, 6, 12}},   {"XKP2S4", "Kenji", "jp", 21, 58, {16, 24, 9}},
    {"XKP2S5", "Ingrid", "no", 16, 62, {10, 18, 23}}, {"XKP2S7", "Omar", "eg", 20, 66, {24, 19, 5}},
    {"XKP2S8", "Mei", "cn", 13, 68, {16, 14, 11}},    {"XKP2S9", "Arthur", "us", 24, 68, {12, 23, 8}}};

// What furnished rooms lend to the five of one race: three last to its end, two drop out on the way.
constexpr int RoomHp[] = {280, 250, 220, 100, 40};

// What the five of one race score, as shares of what the best one does. Each place can be won.
constexpr float Field[] = {1, 0.96f, 0.92f, 0.88f, 0.84f};

// What the best one scores on each track, as a share of what the average of the five would be. Scores of one
// player differ little, so that he beats the same opponents each time: in each world, one track can be won by
// nearly all and one only by those who have grown well. The league comes last.
constexpr float SpeedBest[][MapTypes] = {{1.04f, 0.94f, 1.07f}, {0.98f, 1.1f, 1.21f}, {0.99f, 1.15f, 1.1f},
                                         {0.94f, 1.17f, 1.11f}, {1.16f, 1.03f, 1.1f}, {1.06f, 1.16f, 1.18f}};
constexpr float ItemBest[][MapTypes] = {{1, 1, 1.22f},         {1.17f, 1.14f, 1},     {1.04f, 1.16f, 1.17f},
                                        {1.12f, 1.22f, 1.15f}, {1.15f, 1.04f, 1.18f}, {1.06f, 1.27f, 1.21f}};

// A bonus raises only this share of a score; the rest is for the way.
constexpr float RaisedShare = 0.45f;

// Players of later worlds are faster and tougher.
void Grow(Run::Setting::OutgameBuffData::BuffSummary& bonuses, int world) {
  const auto grown = static_cast<float>(world > Worlds ? 2 : world - 1);  // the league is for all worlds
  bonuses.SetSpeed(0.01f * grown);
  bonuses.SetDamage(-0.02f * grown);
}

size_t ItemCount(int world, int stageType) {
  return world == 1 ? 1 : stageType == SpeedSolo ? std::min(world - 1, 3) : 3;
}

StageUserRecord Record(const Person& person, int world, int mapType, int stageType, int runner, float score) {
  const bool league = world > Worlds;
  const std::string scene =
      league ? "race/league" + std::to_string(mapType) : "race/world" + std::to_string(world);
  StageUserRecord run;
  run.tag = person.tag;
  run.name = person.name;
  run.hero_id = run.deck.heros[0] = person.hero_id;
  run.exp = 60 * world * world;
  run.tier = std::min(world, Worlds);
  run.stage_type = stageType;
  run.map_tier = league ? LeagueTier : world;
  run.map_type = mapType;
  run.VisitFields([&](std::string_view name, auto& value) {
    if constexpr (std::is_same_v<decltype(value), std::string&>)
      if (name == "country") value = person.country;
  });

  std::vector<int> items = person.items;
  items.resize(ItemCount(world, stageType));
  Run::WholeRace race(scene, {person.hero_id, world * 2, world / 2, items},
                      {.stageType = stageType, .mapTier = run.map_tier, .mapType = mapType}, person.hero_id);
  race.Load();
  race.app.Frame(0, 0);
  Run::Setting::OutgameBuffData& bonuses = race.setting().MakeOutgameBuffData();
  bonuses.GetRoom().SetHp(RoomHp[runner] - 15 * world);
  Grow(bonuses.GetRoom(), world);
  bonuses.GetRoom().SetScore(score);
  bonuses.UpdateSum();
  race.maker().ResetIngame();
  race.Start();
  Run::Bot bot(race.match(), race.setting(), true, person.sight);
  while (!race.IsOver()) {
    bot.Play();
    race.Frame();
  }
  run.play_point = race.hero().GetFinalScore();
  run.play_data = race.GetPlayData();
  return run;
}

using Race = std::array<StageUserRecord, std::size(Field)>;

Race RecordRace(int world, int mapType, int stageType) {
  Race runs;
  const auto record = [&](int runner, float score) {
    const int first = (world - 1) * 3, person = first + (runner * 2 + mapType + (stageType == ItemSolo)) % 9;
    runs[runner] = Record(People[std::min<int>(person, std::size(People) - 1)], world, mapType, stageType,
                          runner, score);
  };
  float average = 0;
  for (int i = 0; i < std::ssize(runs); ++i) {
    record(i, 0);
    average += static_cast<float>(runs[i].play_point) / std::size(runs);
  }
  const float best = average * (stageType == SpeedSolo ? SpeedBest : ItemBest)[world - 1][mapType - 1];
  for (int i = 0; i < std::ssize(runs); ++i)  // the same run again, with another score
    record(i, (best * Field[i] / static_cast<float>(runs[i].play_point) - 1) / RaisedShare);
  return runs;
}

bool RecordWorld(const std::string& folder, int world) {
  std::string runs;
  for (int mapType = 1; mapType <= MapTypes; ++mapType)
    for (const int stageType : {SpeedSolo, ItemSolo})
      for (const StageUserRecord& run : RecordRace(world, mapType, stageType)) {
        runs += (runs.empty() ? "[" : ",\n") + engine::ToJson(run);
        std::cout << run.name << ' ' << run.play_point << std::endl;
      }
  const std::string file =
      folder + (world > Worlds ? "/league.json" : "/world" + std::to_string(world) + ".json");
  std::ofstream out(file, std::ios::binary);
  if (out << runs << "]\n" && out.flush()) return true;
  std::cerr << file << ": cannot be written\n";
  return false;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2 && count != 3) return std::cerr << "make_runs FOLDER [WORLD]\n", 2;
  if (count == 3) return RecordWorld(arguments[1], std::atoi(arguments[2])) ? 0 : 1;
  for (int world = 1; world <= Worlds + 1; ++world)
    if (!RecordWorld(arguments[1], world)) return 1;
  return 0;
}
