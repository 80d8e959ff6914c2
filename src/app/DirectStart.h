// Begins where somebody wants to look, without logo, terms and title. The player signs in by himself.
#pragma once
#include <functional>
#include <string>

namespace Veltharn {

// 0: as the player has it.
struct ChosenRace {
  int tier = 0, map = 0, type = 0, hero = 0;
};

struct ChosenScreen {
  std::string name;  // of its class
  int id = 0;        // what it shows, where there are many
};

void SignInAtOnce(std::function<void()> then);  // when the lobby scene starts
void StartRace(ChosenRace race);
void ShowScreen(const ChosenScreen& screen);

void ShowServerError(const std::string& why);  // then the game ends

}  // namespace Veltharn
