// Makes up runners to race against until players have recorded runs: make_runs FILE.json
//
// They jump where the obstacles of a plain course stand, and fit every track (tier and map type 0).
#include <fstream>
#include <iostream>

#include "core/user/StageRecord.h"
#include "engine/Json.h"
#include "race/setup/PlayData.h"

using namespace Veltharn;

namespace {

constexpr float Ground = -280, StepLength = 650.0f / 30;
constexpr int Steps = 8000;  // longer than the race, for those who are faster

struct Runner {
  const char *tag, *name, *country;
  int hero_id, exp;
  float speed;  // added to that of others
};

// Runs past gaps and spikes: one every 900 from 2600 on.
std::string Record(const Runner& runner) {
  constexpr int Arc[] = {44,  84,  120, 151, 179, 203, 222, 238, 249, 257, 260,
                         259, 254, 245, 232, 215, 194, 169, 140, 106, 69,  28};
  constexpr int Start = -500, TakeOff = 245;
  Run::Tool::PlayData run;
  run.pos_y.assign(Steps, Ground);
  const float pace = StepLength * (1 + runner.speed);
  for (int obstacle = 2600;; obstacle += 900) {
    const int first = 1 + static_cast<int>(static_cast<float>(obstacle - TakeOff - Start) / pace);
    const int last = first + static_cast<int>(std::size(Arc));
    if (last >= Steps) break;
    for (int i = first; i < last; ++i) run.pos_y[i] += static_cast<float>(Arc[i - first]);
    run.GetOnOffData(Run::Tool::PlayData::Jump)
        ->insert(run.GetOnOffData(Run::Tool::PlayData::Jump)->end(), {first, last});
  }
  for (int i = 60; i < Steps; i += 25 + runner.hero_id)
    run.treasureScore.insert(run.treasureScore.end(), {i, 10});
  run.outgameBuff_speed = runner.speed;
  run.emojis.assign(Deck::MAX_EMOJI_SIZE, 0);
  return run.GetStr(false);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) return std::cerr << "make_runs FILE.json\n", 2;
  constexpr Runner Runners[] = {
      {"XKP2R7", "Mira", "de", 2, 60, -0.05f},    {"XKP2R8", "Tomas", "es", 6, 90, -0.04f},
      {"XKP2R9", "Hana", "jp", 7, 150, -0.03f},   {"XKP2RC", "Linh", "vn", 10, 160, -0.02f},
      {"XKP2RJ", "Budi", "id", 17, 300, -0.01f},  {"XKP2RK", "Wren", "gb", 1, 320, 0.01f},
      {"XKP2RL", "Somsak", "th", 9, 500, 0.02f},  {"XKP2RO", "Jiwoo", "kr", 13, 520, 0.03f},
      {"XKP2RP", "Marcel", "fr", 22, 800, 0.04f}, {"XKP2RS", "Yating", "tw", 8, 1100, 0.05f}};
  std::vector<StageUserRecord> runs;
  for (const Runner& runner : Runners) {
    StageUserRecord& run = runs.emplace_back();
    run.tag = runner.tag;
    run.name = runner.name;
    run.exp = runner.exp;
    run.tier = 1;
    run.VisitFields([&](std::string_view name, auto& value) {
      if constexpr (std::is_same_v<decltype(value), std::string&>)
        if (name == "country") value = runner.country;
    });
    run.hero_id = run.deck.heros[0] = runner.hero_id;
    run.play_data = Record(runner);
  }
  std::ofstream out(arguments[1], std::ios::binary);
  if (out << engine::ToJson(runs) << '\n' && out.flush()) return 0;
  return std::cerr << arguments[1] << ": cannot be written\n", 1;
}
